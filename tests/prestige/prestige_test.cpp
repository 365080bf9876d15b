// The prestige page.
#include "practice/ways.h"
#include "with_items.h"

namespace {

// Checks the window Panel_weiming in two ways. Two tests write level and points straight into
// net() or feed a list answer, then read the widgets. The other two enter as a veteran and let the
// practice server supply the ranking and raise the title, so they need steps of time before the
// result can be read.
class Prestige : public WithItems {};

TEST_F(Prestige, TheTitleStandsBesideTheNextOneWhereThereAreBoth) {
    struct Case { int level, points; bool now, next; const char* amount; float percent; };
    enter();
    // The amount shows the raw points, but the bar stops at 100: 9000/4000 would be 225 percent.
    // Level 0 has no present title and level 15 no next one, so one side is hidden at either end.
    const Case cases[]{
        {0, 500, false, true, "500/1000", 50},
        {1, 9000, true, true, "9000/4000", 100},
        {15, 225000, true, false, "225000/225000", 100},
    };
    for (const Case& one : cases) {
        net().setPlayerValue(Const::attr_WMLevel, one.level);
        net().setPlayerValue(Const::attr_WMNums, one.points);
        open("Panel_weiming");
        EXPECT_EQ(bool(shown("lay_now")), one.now);
        EXPECT_EQ(bool(shown("lay_next")), one.next);
        EXPECT_EQ(textOf("txt_amount"), one.amount);
        EXPECT_EQ(shown("bar_exp").as<ProgressBar>().percent(), one.percent);
        shut("Panel_weiming");
    }
}

TEST_F(Prestige, MissingPlacesStayEmptyAndTheLadderTellsOfEachTitle) {
    enter();
    open("Panel_weiming");
    // One record fills the first place. The second has none and must show img_nobody instead.
    answer(C_1301_NULL, {{"list", List{Record{{"name", "yy_s2.清风"}, {"vocation", 1}}}}});
    EXPECT_NE(textIn(shown("lay_player_1"), "txt_name").find("清风"), std::string::npos);
    EXPECT_TRUE(shown("lay_player_2").get("img_nobody").visible());

    tap("btn_switch");
    play("list_ladder", 15);
    EXPECT_EQ(wordsOn("img_touxian"), "无名小卒");
    EXPECT_TRUE(says("txt_attr", "30-60"));
    play("txt_attr");
    step(0.5);
    EXPECT_FALSE(isOpen("Panel_weiming_tips"));
}

TEST_F(Prestige, InThePracticeGameTheHonourWindowLeadsToItAndItsLeaders) {
    enterAsVeteran();
    Player::tapFunctionButton("so_1019");
    play("威名");
    step(0.5);
    EXPECT_EQ(textIn(shown("lay_player_2"), "txt_name"), "孤鸿") << "second in the ranking, too";
    EXPECT_EQ(textOf("txt_amount"), "41200/49000");
}

TEST_F(Prestige, TheVeteransTitleRisesWithHisPrestige) {
    enterAsVeteran();
    step(2);
    EXPECT_EQ(net().getPlayerValue(Const::attr_WMLevel), 6);
    // The points are set to exactly what '2_7' needs, so reaching the number is enough to rise
    // from 6 to 7.
    server.run(R"([["set", "attr_WMNums", "${GameWeiMing['2_7'].needExp}"]])");
    step(3);
    EXPECT_EQ(net().getPlayerValue(Const::attr_WMLevel), 7);
}

}  // namespace
