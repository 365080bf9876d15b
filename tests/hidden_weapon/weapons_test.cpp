// The page of the hidden weapons.
#include "practice/ways.h"
#include "veteran_page_test.h"

namespace {

class HiddenWeapons : public VeteranPageTest {
protected:
    void openPage() { show("Panel_yuansu_base", {{"tab", 3}}); }
    // Weapons are numbered from 1 and their buttons are named after them, so choose(6) clicks
    // btn_6.
    static void choose(int weapon) { shown("lay_btns").get("btn_" + std::to_string(weapon)).click(); }
};

TEST_F(HiddenWeapons, AreActivatedAndRefined) {
    // Activation and refined values are emptied before the veteran enters, so that the page opens
    // with the weapons still to be activated.
    server.veteran()["pre2"].set("anqiJiHuoStauts", 0);
    server.veteran()["pre2"].set("anqiLvResp", List{});
    enterAsVeteran();
    Player::tapFunctionButton("so_348");
    tapInTip("暗器");
    EXPECT_EQ(textOf("txt_active_cost"), "8888钻石");
    play("btn_active");
    shut("Panel_skill_open");
    // One refining adds 800, from 800 to 1600 of 20400, and uses up one of the five diamond
    // refinings, so the label falls from (5) to (4).
    EXPECT_EQ(textOf("txt_amount"), "800/20400");
    play("btn_xilian_gold");
    play("钻石洗练(5)");
    EXPECT_EQ(textOf("txt_level_value"), "3");
    EXPECT_EQ(textOf("txt_amount"), "1600/20400");
    EXPECT_TRUE(shown("钻石洗练(4)"));

    choose(6);
    EXPECT_EQ(in("btn_active_one", "txt_active").color(), Const::COLOR_RED);
    choose(3);
    EXPECT_EQ(textOf("txt_amount"), "160200/160200");
    play("btn_active_one");
    EXPECT_EQ(textOf("txt_level_value"), "0");
}

TEST_F(HiddenWeapons, TheBandOfTheLevelCapsTheBars) {
    enterAsVeteran();
    openPage();
    // From here on the test gives the answers itself, which lets it choose the level and values
    // the page receives.
    takeOver();
    // The values stay the same in all cases and only the cap moves with the level. 30200 of 20400
    // would be 148%, so the bar stops at 100; 30200 of 60400 is 50%; 30200 of 200400 is about
    // 15.07%, hence the tolerance in the comparison.
    const List values{{{"strValue", "fysbaojishanghai_zl_a"}, {"strValue2", "30200"}}, {{"strValue", "ysbaoji_zl"}, {"strValue2", "0.1"}}};
    const struct {
        int level;
        const char *plain, *share;
        float bar;
    } cases[] = {
        {50, "30200/20400", "10.0%/10.0%", 100}, {120, "30200/60400", "10.0%/20.0%", 50}, {500, "30200/200400", "10.0%/55.0%", 15.07f}};
    for (const auto& one : cases) {
        choose(1);
        answer(C_3201_IntIdMsg, {{"lv", one.level}, {"list", values}});
        EXPECT_EQ(textOf("txt_amount", 1), one.plain);
        EXPECT_EQ(textOf("txt_amount", 2), one.share);
        EXPECT_NEAR(filled("bar_attr", 1), one.bar, 0.01);
    }
    // This looks at the page as the last case, level 500, has left it: full, with its level shown
    // and no refining button.
    EXPECT_TRUE(shown("img_full_1") && shown("txt_level_value") && !shown("btn_xilian_gold"));
}

TEST_F(HiddenWeapons, LateAnswersGoToTheWeaponThatWasAskedFor) {
    enterAsVeteran();
    openPage();
    takeOver();
    tap("btn_skill_up");
    shut("Panel_anqi_skillup");
    net().setAnQiLevelByType(6, 1);
    choose(6);
    EXPECT_EQ(in("btn_xilian_diamond", "txt_active").as<Text>().text(), "2000钻石") << "twice that of the others";
    choose(2);
    answer(C_3201_IntIdMsg, {{"lv", 121}});
    // The answer is credited to weapon 1, although weapon 2 is on show by now; weapon 2 keeps its
    // own 36.
    EXPECT_EQ(net().getAnQiLevelByType(1), 121);
    EXPECT_EQ(net().getAnQiLevelByType(2), 36);
    EXPECT_EQ(textOf("txt_level_value"), "36");

    tap("btn_xilian_gold");
    shut("Panel_yuansu_base");
    // The type in the answer is not the weapon's number: 37 must reach weapon 2, for which the
    // button was tapped before the window closed.
    answer(C_3205_Int2IdMsg, {{"type", 1}, {"lv", 37}});
    EXPECT_EQ(net().getAnQiLevelByType(2), 37);

    openPage();
    choose(4);
    tap("btn_active_one");
    shut("Panel_yuansu_base");
    answer(C_3202_IntStrMsg);
    // Level 0 is that of a weapon just activated, and it must be recorded even though no window
    // was open to receive the answer.
    EXPECT_EQ(net().getAnQiLevelByType(4), 0);

    openPage();
    choose(5);
    tap("btn_active_one");
    choose(1);
    // Weapon 5's activation is confirmed while weapon 1 is on show. The next refining must still
    // name weapon 1, so a late answer may not change the choice.
    answer(C_3202_IntStrMsg);
    tap("btn_xilian_diamond");
    EXPECT_SENT(C_3205_Int2IdMsg, {{"intValue", 1}, {"intValue2", 0}});
}

}  // namespace
