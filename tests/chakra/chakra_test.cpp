// The chakra wheel and the tip of its attributes.
#include "with_items.h"

namespace {

// Tests the wheel's draws and the tip, partly on the simulated server and partly with answers
// given by the test. levels builds the list both sides exchange, in pairs of an entry and its
// level. setLunPanList has to come before the window opens, which then shows those levels, and sum
// reads their total from the open window.
class Chakra : public WithItems {
protected:
    static Value levels(std::initializer_list<std::pair<int, int>> pairs) {
        List list;
        for (auto [entry, level] : pairs) list.push({{"intValue", entry}, {"intValue2", level}});
        return list;
    }
    static int sum() { return std::stoi(textOf("txt_lv")); }
};

TEST_F(Chakra, TenDrawsFromTheSkillWindowRaiseTheSum) {
    enterAsVeteran();
    Player::tapFunctionButton("so_1013");
    press("btn_5");
    const int before = sum(), essences = held("I7701000");
    tap("btn_choujiang10");
    step(2);
    EXPECT_EQ(sum(), before + 10);
    EXPECT_EQ(held("I7701000"), essences - 10);

    // Leaves five essences for a draw of fifty, so the other 45 have to be bought by the box
    // ticked below.
    server.run(R"json([["pay", ["I7701000", "${held('I7701000') - 5}"]]])json");
    step();
    tap("check_auto_buy");
    tap("btn_choujiang50");
    step(2);
    EXPECT_EQ(sum(), before + 60);
    EXPECT_EQ(plainText(textOf("txt_consume1")), "消耗：稀世精华 0/1");
}

TEST_F(Chakra, OneDrawRunsAtATimeAndShowsItsGains) {
    enter();
    net().setLunPanList(levels({{5, 9}}));
    open("Panel_lunpan");
    tap("btn_choujiang10");
    EXPECT_SENT(C_3391_Int2IdMsg, {{"intValue", 10}, {"intValue2", 0}});
    tap("btn_choujiang1");
    reply(0, {{"list", levels({{5, 12}, {14, 1}})}});
    // The answer has come but its gains are still being shown, and that blocks a new draw just as
    // the waiting did.
    shown("btn_choujiang1").click();
    EXPECT_NOT_SENT(C_3391_Int2IdMsg);
    step(0.5);
    // Entry 5 rises from 9 to 12, hence +3.
    EXPECT_EQ(textIn(shown("item_5"), "lottery_times"), "+3");
    EXPECT_EQ(textIn(shown("item_5"), "lab_lv"), "12/1000");
    EXPECT_EQ(textIn(shown("right_skill_2"), "skill_lv"), "Lv1:");
    EXPECT_EQ(shown("eff_5").x(), shown("skill_2").x() + 10);

    tap("btn_choujiang1");
    EXPECT_SENT(C_3391_Int2IdMsg, {{"intValue", 1}, {"intValue2", 0}});
    shut("Panel_lunpan");
    // The window is gone, yet the levels must still reach the player's data.
    reply(0, {{"list", levels({{1, 1}})}});
    EXPECT_EQ(net().tbLunPanList[1], 1);
}

TEST_F(Chakra, AFullWheelDrawsNoMore) {
    enter();
    net().setLunPanList(levels({{13, 4}, {14, 4}, {15, 4}, {16, 4}}));
    open("Panel_lunpan");
    EXPECT_TRUE(shown("img_wjh"));
    tap("btn_choujiang50");
    EXPECT_EQ(told(), "已满级，无法启动转盘");
    EXPECT_NOT_SENT(C_3391_Int2IdMsg);
}

TEST_F(Chakra, TheTipTellsThisLevelTheNextAndTheGain) {
    struct Case { int type, level; const char* now; const char* next; };
    enter();
    // Entry 1 gives 110 a level, so level 3 has 330 and the next 440. Level 1000 is the last and
    // has no next line.
    for (Case tip : {Case{1, 3, ":330", ":440     110"}, Case{5, 10, ":0.2%", ":0.22%     0.02%"}, Case{1, 1000, ":110000", nullptr}}) {
        open("Panel_lunpan_attr_tips", {{"type", tip.type}, {"lv", tip.level}});
        EXPECT_EQ(plainText(textOf("txt_now")), textOf("txt_name") + tip.now);
        if (tip.next) EXPECT_EQ(plainText(textOf("txt_next")), textOf("txt_name") + tip.next);
        else EXPECT_FALSE(shown("txt_next"));
        shut("Panel_lunpan_attr_tips");
    }
}

}  // namespace
