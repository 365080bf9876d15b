// The Pangu gear and its refining.
#include "app/manager/red_dots/RedNodeManager.h"
#include "core/format.h"
#include "with_items.h"

namespace {

// Adds a reader for the suit tip to the tests that put items in place themselves. It needs the
// Pangu panel open and leaves it so.
class Pangu : public WithItems {
protected:
    static std::string suitTip() {
        press("btn_tips");
        std::string text;
        // Each RichText replaces the text of the one before, so what is returned is the last one
        // in the list, without its markup.
        for (Node part : LayerManager::getPanelByName("Panel_touch_tips")->widget.get("list").children())
            if (part.kind() == "RichText") text = plainText(part.as<RichText>().markup());
        EXPECT_FALSE(shown("img_next"));
        shut("Panel_touch_tips");
        return text;
    }
};

TEST_F(Pangu, ASlotIsRaisedAndRefined) {
    enterAsVeteran();
    Player::talkTo("N1010190", "Panel_pangu");
    press("btn_close");
    Player::tapFunctionButton("so_117");
    EXPECT_TRUE(RedNodeManager::checkIsShowRed("pg_tab"));
    EXPECT_TRUE(RedNodeManager::checkIsShowRed("pg_jl"));
    // Read before anything is raised, since both costs are checked against them.
    const int stones = held("I4701004"), essences = held("I4703002");
    press("item_3");
    press("btn_up");
    EXPECT_EQ(textIn(shown("item_se"), "txt_lv"), "LV.4");
    EXPECT_LT(held("I4701004"), stones);

    press("btn_jinglian");
    press("item_2");
    press("btn_up");
    EXPECT_EQ(textIn(shown("item_se"), "txt_lv"), "LV.1");
    // The first refining used one essence, and the second number is the price of the next level,
    // which is 2.
    EXPECT_EQ(textOf("txt_cost_num_1"), formatText("%d/2", {essences - 1}));
    shut("Panel_pangu_jinglian");

    press("btn_2");
    open("Panel_pangu_base", {{"tab", 1}});
    EXPECT_TRUE(isOpen("Panel_kaitian"));
}

TEST_F(Pangu, TheSuitTipTellsWhatIsMissingAndEndsAtTheTop) {
    enter();
    // Fills slots 0 to 10 and leaves slot 11 empty. Although these slots have level 10, the suit
    // counts as inactive, and the tip names level 1 as the next aim, with 11 of 12.
    for (int slot = 0; slot < 11; ++slot) net().setPanGuEquipByIndex(slot, 10);
    open("Panel_pangu_base");
    std::string text = suitTip();
    EXPECT_TRUE(text.starts_with("当前未激活套装属性"));
    EXPECT_NE(text.find("Lv.1(11/12)"), std::string::npos);
    EXPECT_TRUE(shown("img_next"));

    // The last slot comes by message while the panel is open. All twelve are then at level 10, so
    // the tip gives the active suit and there is no next one to show.
    push(S_1280_Int3IdMsg, {{"intValue", 11}, {"intValue2", 10}, {"intValue3", 0}});
    text = suitTip();
    EXPECT_TRUE(text.starts_with("全身盘古神装等级Lv.10(12/12)"));
    EXPECT_TRUE(text.ends_with("100%"));
    EXPECT_FALSE(shown("img_next"));
}

// At level 15 the panel shows only the present values, with no cost and no next level.
TEST_F(Pangu, RefiningEndsAtLevel15AndKeepsALateAnswer) {
    enter();
    net().setPanGuJingLianLevel(0, 15);
    open("Panel_pangu_jinglian");
    EXPECT_NE(textOf("list_now").find("16400-32800"), std::string::npos);
    EXPECT_NE(textOf("list_now").find("28.0%"), std::string::npos);
    EXPECT_TRUE(shown("img_full"));
    EXPECT_FALSE(shown("img_item") || shown("list_next"));

    press("item_7");
    tap("btn_up");
    EXPECT_SENT(C_2231_Int2IdMsg, {{"intValue", 7}, {"intValue2", 5}});
    // The panel is closed before the answer arrives. The new level must still be stored, so
    // handling the answer may not depend on the panel.
    shut("Panel_pangu_jinglian");
    reply(0, {{"intValue", 7}, {"intValue2", 1}});
    EXPECT_EQ(net().getPanGuJingLianLevel(7), 1);
}

}  // namespace
