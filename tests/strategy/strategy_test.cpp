/*
 * Checks the window Panel_gonglue_base by the texts it shows, the requests it sends and the red
 * dots it lights. Some tests let the server answer through serve() or enterAsVeteran(). Others
 * check a request with EXPECT_SENT and hand in its answer with reply(), which lets them choose the
 * moment at which it arrives. Where the window opens with a list, a step() comes before its texts
 * are read.
 */
#include "all_systems.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "client_test.h"

class StrategyTest : public ClientTest {
protected:
    static std::string title(std::string_view button) { return shown(button).as<Button>().title(); }
};

TEST_F(StrategyTest, ThePlayersCardLeadsToTheRankAndItsReward) {
    NEEDS_ALL_SYSTEMS();
    enterAsVeteran();
    press("btn_tisheng");
    press("攻略");
    EXPECT_EQ(textOf("txt_rank"), "3");
    EXPECT_TRUE(RedNodeManager::checkIsShowRed("gl_gl"));
    // The veteran may hold some of these already, so only the difference of one is checked.
    const int before = net().getItemCountById({}, "I3800009");
    press("btn_get_reward");
    EXPECT_EQ(title("btn_get_reward"), "已领取");
    EXPECT_EQ(net().getItemCountById({}, "I3800009"), before + 1);
    EXPECT_FALSE(RedNodeManager::checkIsShowRed("gl_gl"));
    hearFloatingTexts();
    // The button can still be pressed after the claim; the second press brings a notice.
    press("btn_get_reward");
    EXPECT_EQ(told(), "奖励已经领取");

    press("btn_strong");
    EXPECT_FALSE(shown("scroll_gonglue"));
    EXPECT_EQ(textOf("txt_name", 1), "装备强化");
}

TEST_F(StrategyTest, TheHeaderTellsOfSuperVipsAndOfNoRank) {
    enterGame({{"vip", 13}});
    open("Panel_gonglue_base", {{"tab", 2}});
    EXPECT_SENT(C_3021_NULL, {});
    // An intValue2 of 0 shows as 未上榜 and an intValue3 of 1 as 已领取, while the vip of 13 shows as
    // SVIP1. Joining the four texts checks them all in one comparison.
    reply(0, {{"intValue2", 0}, {"intValue3", 1}});
    EXPECT_EQ(textOf("txt_words") + textOf("txt_vip") + textOf("txt_rank") + title("btn_get_reward"), "SVIP1未上榜已领取");
}

TEST_F(StrategyTest, ABeginnerStandsWhereTheRankingHasHim) {
    enterGame();
    serve();
    open("Panel_gonglue_base", {{"tab", 2}});
    step(0.2);
    // The beginner stands behind everybody in the server's list: with 20 people in it, he is
    // number 21.
    EXPECT_EQ(textOf("txt_rank"), std::to_string(server.state()["friend"]["people"].size() + 1)) << "the last";
}

TEST_F(StrategyTest, ABeginnerSeesWhatComesAndCannotTurnToTheOpenedSystems) {
    enterGame();
    open("Panel_gonglue_base");
    step(1);
    EXPECT_EQ(textOf("txt_condition", 1) + textOf("txt_condition", 2) + textOf("txt_condition", 3), "11级开启12级开启15级开启");
    // The tap on the other tab must have no effect for a beginner, so img_2 stays hidden.
    tap("已开启");
    EXPECT_FALSE(shown("img_2"));
}

TEST_F(StrategyTest, ADotTellsOfTheRewardOfASystemThatHasOpened) {
    rich = true;
    enterGame({{"lv", 269}});
    serve();
    // One level below the opening and the opening itself. The window is shown anew at each, and
    // only 270 may light the dot.
    for (const int level : {269, 270}) {
        server.run(R"([["do", "rise to level", %d]])", {level});
        show("Panel_gonglue_base");
        EXPECT_EQ(RedNodeManager::checkIsShowRed("gl_sys"), level == 270);
        shut("Panel_gonglue_base");
    }
}

TEST_F(StrategyTest, WhatComesNextIsNearAtHand) {
    enterGame({{"lv", 120}});
    open("Panel_gonglue_base");
    step(1);
    tap("即将开启");
    // At level 120 the list starts with the nearest opening, 130. Joining the texts checks their
    // order too.
    EXPECT_EQ(textOf("txt_condition", 1) + textOf("txt_condition", 2) + textOf("txt_condition", 3), "130级开启140级开启160级开启");
}

TEST_F(StrategyTest, AClaimChangesTheClaimedSystemWhateverIsSelectedByThen) {
    enterAsVeteran();
    open("Panel_gonglue_base");
    step(1);
    // From here on the test answers by itself, so that another system can be selected between the
    // claim and its reply. Clearing sent drops the requests made while the window opened.
    serve(false);
    sent.clear();
    ASSERT_EQ(textOf("txt_sys_name"), "元素");
    tap("btn_reward");
    EXPECT_SENT(C_3022_IdMsg, {{"strValue", "so_348"}});
    tap("list_open", 2);
    // The answer belongs to entry 1, though entry 2 is selected by now. Entry 2 must keep its
    // button and its dot, and entry 1 must lose its own.
    reply(0);
    EXPECT_EQ(title("btn_reward"), "领取");
    EXPECT_FALSE(hasDot("list_open", 1));
    EXPECT_TRUE(hasDot("list_open", 2));
    tap("list_open", 1);
    EXPECT_EQ(title("btn_reward"), "前往");
    EXPECT_FALSE(shown("list_reward"));
}

TEST_F(StrategyTest, ASystemToComeTellsWhichTierOrElementLevelOpensIt) {
    enterGame();
    // The Value refers to the table's own row, so each set() below changes what the window reads.
    const Value system = FunManager::getAllData()["so_1171"];
    // No other row may be previewed, or it could take the first place in the list, which is where
    // the loop reads its text.
    for (const auto& [id, other] : FunManager::getAllData().fields()) other.remove("previewMode");
    system.set("par", List{9, 4, 12});             // day, tier, level
    struct Case { int mode; Value pars; const char* text; };
    // The previewPar of mode 22 is empty, so the 12 in its text can only come from the level in
    // par. For mode 20 the 30 comes from previewPar.
    const Case cases[]{
        {17, List{1}, "化身一阶灵智境·一重开启"}, {20, List{30}, "任意元素30级开启"}, {21, List{10, 2}, "任意元素2级开启"},
        {21, List{10, 1}, "3天后开启"},           {22, List{}, "化生12级开启"},
    };
    for (const auto& [mode, pars, text] : cases) {
        system.set("previewMode", mode);
        system.set("previewPar", pars);
        open("Panel_gonglue_base", {{"tab", 1}});
        step(1);
        EXPECT_EQ(textOf("txt_condition", 1), text);
        shut("Panel_gonglue_base");
    }
}
