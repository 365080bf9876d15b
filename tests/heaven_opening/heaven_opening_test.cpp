// The ten slots of heaven-opening and their suit.
#include "practice/ways.h"
#include "veteran_page_test.h"

namespace {

using HeavenOpening = VeteranPageTest;

// Two stones pay for exactly two raises here. After the second, the page reads 0/2 for the next
// one and the dot goes out with the stones.
TEST_F(HeavenOpening, TheVeteranRaisesASlotUntilItsStonesAreGone) {
    enterAsVeteran();
    fillBagWith(server, "I4702009,2");
    Player::talkTo("N1010190", "Panel_pangu_base");
    press("开天");
    tap("item_8");
    EXPECT_TRUE(hasDot("item_8"));
    EXPECT_EQ(textOf("txt_cost"), "仙力*20000");
    for (int level : {1, 2}) {
        play("btn_up");
        EXPECT_EQ(net().getKaiTianEquipByIndex(8), level);
    }
    EXPECT_EQ(textIn(shown("item_8"), "txt_lv"), "LV.2");
    EXPECT_EQ(textOf("txt_cost_num"), "0/2");
    EXPECT_FALSE(hasDot("item_8"));
}

TEST_F(HeavenOpening, TheTopLevelHasNoCostAndNoDotButItsButtonSends) {
    enter();
    // Slot 0 starts at level 5, with 99 stones and ample power in hand, so a missing dot can come
    // from the level alone and not from a cost that can't be paid.
    net().setKaiTianEquipByIndex(0, 5);
    net().setPlayerValue(Const::attr_FairyNum, 999999);
    put(0, "I4702001", 99);
    open("Panel_kaitian");
    EXPECT_TRUE(shown("img_full"));
    EXPECT_FALSE(shown("txt_cost"));
    EXPECT_FALSE(hasDot("item_0"));
    // A press at the top level is not held back by the page: the request must still go out, with
    // slot 0 in it.
    tap("btn_up");
    EXPECT_SENT(C_1280_Int2IdMsg, {{"intValue", 0}, {"intValue2", 12}});
}

TEST_F(HeavenOpening, TheSuitTipCountsTheSlotsOfThisLevelAndTheNext) {
    enter();
    struct Case { int slots, level; const char *has, *lacks; };
    // The slots are not reset between cases. The third case must overwrite the five slots that the
    // second left at level 3, so the cases have to run in this order. With all ten at level 5
    // there is no next suit to describe.
    const Case cases[]{
        {0, 0, "开天套装1级(0/10)", "#00FF00"},
        {5, 3, "color='#ae00ff'>坚韧Lv.2", "color='#ae00ff'>金身"},
        {10, 5, "color='#ae00ff'>金身Lv.5", "下级套装属性"},
    };
    for (const auto& [slots, level, has, lacks] : cases) {
        for (int slot = 0; slot < slots; ++slot) net().setKaiTianEquipByIndex(slot, level);
        open("Panel_kaitian");
        press("btn_tips");
        std::string tip = wordsIn(shown("Panel_touch_tips"));
        EXPECT_NE(tip.find(has), std::string::npos) << tip;
        EXPECT_EQ(tip.find(lacks), std::string::npos) << tip;
        shut("Panel_touch_tips");
    }
}

}  // namespace
