// The dragon pearls.
#include "app/const/LangConst.h"
#include "practice/ways.h"
#include "with_items.h"

namespace {

using Pearls = WithItems;

// Slots are counted from 0 in container 45, so the seventh pearl is at index 6. Putting it in
// completes the set and raises the sums; taking it off ends the summoning.
TEST_F(Pearls, TheSeventhPearlSummonsTheDragonOfTheLowestLevel) {
    enterAsVeteran();
    Player::tapFunctionButton("so_1013", "龙珠");
    EXPECT_TRUE(shown("img_weijihuo"));
    std::string before = textOf("txt", 1);
    play("img_add");
    EXPECT_EQ(net().getItemInfo(45, 6)["id"], "LZ3007005");
    EXPECT_NE(textOf("txt", 1), before);
    EXPECT_FALSE(shown("img_weijihuo"));
    EXPECT_FALSE(shown("img_item_6").get("img_add").visible());
    EXPECT_TRUE(textOf("txt_skill").ends_with(" LV.1</font>")) << "level 4 is the first of the second skill";

    press("img_icon", 7);
    press(LangConst("common_off"));
    EXPECT_TRUE(shown("img_weijihuo"));
}

TEST_F(Pearls, TheSumsStayTheSameAtEachRefresh) {
    enter();
    put(0, "LZ3001001", 1, false, 45);
    put(3, "LZ3004002", 1, false, 45);
    open("Panel_longzhu");
    // The sums have to start from zero at each refresh. If they were added to the old ones, the
    // second round would already show 1800-3600.
    for (int refresh = 0; refresh < 3; ++refresh) {
        EXPECT_TRUE(textOf("txt", 1).ends_with("900-1800</font>")) << textOf("txt", 1);
        net().dispatchEvent(EVENT_ITEM_CHANGE);
    }
    // The pearls lie in slots 0 and 3, so slot 1 is empty.
    tap("img_item_1");
    EXPECT_EQ(told(), "该位置尚未佩戴龙珠");
}

}  // namespace
