/*
 * Plays through the investment plans and the gifts for a first payment, and checks what is shown,
 * what is sent and whether an activity stays open. Some tests let the practice server answer and
 * move its day or level with server.run(); others check a request and answer it by hand with
 * reply() or push(). Either way the outcome is read from the open panel or from ActiveManager.
 * Where the day is moved, the client learns of it by a new login message or by the calendar's
 * turn.
 */
#include <set>

#include "app/const/Const.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/myutil/items.h"
#include "app/session.h"
#include "client_test.h"
#include "practice/ways.h"

using namespace Const;
using namespace ActiveManager;

using InvestTest = ClientTest;

TEST_F(InvestTest, TheVeteranClaimsTheFirstRechargeAndInvests) {
    enterAsVeteran();
    Player::tapTopButton("首充");
    play("btn_get");
    EXPECT_FALSE(activeIsOpen(Activity_First));
    EXPECT_TRUE(shown("img_get"));
    press("btn_close");

    struct Plan { const char *system, *plan, *firstDay; };
    const Plan plans[]{
        {"投资计划", Activity_Tzjh, "T1"},
        {"超级投资", Activity_Cjtz, "ST1"},
        {"投资接力", Activity_Tzjl, "JL1"},
    };
    for (const auto& [system, plan, firstDay] : plans) {
        Player::tapTopButton(system);
        tap("btn_invest");
        step();
        EXPECT_FALSE(shown("btn_invest")) << plan;
        // Taken after the investment, so that its price doesn't count and the claim alone has to
        // raise the balance.
        const double diamonds = net().getDiamond();
        play("btn_get", 1);
        EXPECT_EQ(getSubActiveStatus(plan, firstDay), Active_HasGet) << plan;
        EXPECT_GT(net().getDiamond(), diamonds) << plan;
        press("btn_close");
    }
}

TEST_F(InvestTest, AFirstPaymentEarnsThePreliminaryGiftAndTheRealOne) {
    // This is the state with which the veteran logs in, so it has to be changed before he enters.
    // He then starts without the first payment, and the real gift's button appears only after the
    // preliminary one is claimed.
    server.veteran()["activity"]["buttons"].set("1", 0);
    for (const Key id : {Key("kf_hdsc13"), Key("kf_hdsc14")}) server.veteran()["activity"]["of"].remove(id);
    enterAsVeteran();
    step(1);
    EXPECT_FALSE(shown("首充"));
    Player::tapTopButton("首充豪礼");
    press("前往充值");
    press("list_2", 1);
    press("btn_close");
    press("领取奖励");
    EXPECT_TRUE(shown("img_get"));
    press("btn_close");
    EXPECT_FALSE(shown("首充豪礼"));
    Player::tapTopButton("首充");
    press("领取奖励");
    EXPECT_TRUE(shown("img_get"));
}

TEST_F(InvestTest, WhoLacksLevelPillsIsLedToAGiftThatHoldsSome) {
    enterGame({{"lv", 60}});
    serve();
    // The server has to be given the same level as the client, which enterGame() has set for
    // itself only.
    server.run(R"([["set", "net_level", 60]])");
    open("Panel_role_level");
    tap("btn_shengji");
    ASSERT_TRUE(isOpen("Panel_go_active"));
    press("btn_go");
    std::set<std::string> offered;
    // Runs until a place has no row, so the number of gifts needn't be known.
    for (int place = 1; shown("list_reward", place); ++place)
        offered.insert(MyUtil::getItemIcon(shown("list_reward", place).get("node_item")).getItemID().str());
    EXPECT_TRUE(offered.contains(net().mLevelUpNeed));
}

TEST_F(InvestTest, ClosingThePreliminaryPageAfterTheSecondVipGiftLeadsToTheRealOne) {
    enterGame();
    // The first answer leaves the second gift waiting, and closing leads nowhere; the second
    // reports it as claimed, and the real page opens.
    for (int status : {Active_CanGet, Active_HasGet}) {
        open("Panel_firstrecharge_f");
        step(1);
        tap("btn_close");
        EXPECT_SENT(C_2011_NULL, {});
        reply(0, {{"vipStatus", List{Active_HasGet, status}}});
        step(1);
        EXPECT_EQ(isOpen("Panel_firstrecharge"), status == Active_HasGet);
    }
    EXPECT_SENT(C_17_NULL, {});
}

TEST_F(InvestTest, APlanIsStillOpenWhenItsOwnerLogsInLater) {
    enterGame();
    serve();
    // On day 7 neither plan is open, on day 15 only the super one, on day 8 both. Day 8 comes last
    // because the relay must be open for the loop below.
    for (int day : {7, 15, 8}) {                   // what a login has opened stays open to the next ones
        server.run(R"([["day", %s]])", {day});
        net().sendPbMsg(C_2_IdMsg, {{"strValue", game::selectedId}});
        step(1);
        EXPECT_EQ(ActiveManager::activeIsOpen(Const::Activity_Tzjl), day == 8) << "the relay is sold for two days; " << day;
        EXPECT_EQ(ActiveManager::activeIsOpen(Const::Activity_Cjtz), day != 7) << day;
    }
    for (int day : {9, 10}) {
        // No login follows here: setting calendar.day to 0 makes the server notice the new day and
        // tell the client that is still playing.
        server.run(R"([["day", %s], ["set", "calendar.day", 0]])", {day});
        step(2);
        EXPECT_EQ(ActiveManager::activeIsOpen(Const::Activity_Tzjl), day == 9) << "whoever plays on hears of its end";
    }
}

TEST_F(InvestTest, APlanEndsWithItsLastClaim) {
    enterAsVeteran();
    // Marks every reward but ST8 as taken, so that the one click below is the last claim.
    server.run(R"~([["set", "invest.bought.super", 1], ["set", "invest.since.super", 1], ["do", "tell super plan"],
                    ["for", "row in GameSuperTouZi", [["if", "row.id != 'ST8'", [["set", "invest.taken[row.id]", 2]]]]]])~");
    open("Panel_supertouzi");
    step(0.5);
    shown("lay_honour").find("btn_get").click();
    step(1);
    EXPECT_FALSE(ActiveManager::activeIsOpen(Const::Activity_Cjtz));
    server.run(R"([["day", 16]])");
    net().sendPbMsg(C_2_IdMsg, {{"strValue", game::selectedId}});
    step(1);
    EXPECT_FALSE(ActiveManager::activeIsOpen(Const::Activity_Cjtz)) << "nor does it come back";
}

TEST_F(InvestTest, TheTraditionalEditionSellsAPlanForMoney) {
    enterAsVeteran();
    PlatformManager::device().platformId = "tw";
    open("Panel_7ritouzi");
    step(1);
    press("btn_invest");
    // Paying with money must not send the request that buys the plan in the other editions, yet
    // the plan counts as bought.
    EXPECT_NOT_SENT(C_1692_NULL);
    EXPECT_TRUE(shown("img_invested"));
}

TEST_F(InvestTest, TheRelayIsNotSoldForMoneyAfterItsLastDay) {
    enterAsVeteran();
    PlatformManager::device().platformId = "tw";
    // Day 10 has to come first: once the plan is bought on day 9, the mark would show on any day.
    for (int day : {10, 9}) {
        // The half puts the clock in the middle of a day: day 9 means opened 8.5 days ago, each
        // day having 86,400,000 milliseconds.
        net().serverOpenTime = net().getServerTime() - (day - 0.5) * 86'400'000;
        open("Panel_touzijieli");
        step(1);
        press("btn_invest");
        EXPECT_EQ(bool(shown("img_invested")), day == 9);
        shut("Panel_touzijieli");
    }
}

TEST_F(InvestTest, ALevelThatAPlanRewardsCanBeClaimedAtOnce) {
    enterGame({{"lv", 99}, {"touziStatus", 1}});
    serve();
    server.run(R"([["set", "net_level", 99], ["do", "begin investment", "seven"]])");
    open("Panel_7ritouzi");
    // Level 99 is one short of the reward, so it must become claimable by this rise alone, while
    // the plan is running.
    server.run(R"([["do", "rise to level", 100]])");
    step(1);
    EXPECT_EQ(getSubActiveStatus(Activity_Tzjh, "T8"), Active_CanGet);
}

TEST_F(InvestTest, OnlyAnAnswerThatSaysSoEndsThePlan) {
    enterGame({{"touziStatus", 1}});
    push(S_1690_TouZiPanelResp,
         {{"touziStatus", 1}, {"list", List{Record{{"strValue", "T1"}, {"intValue", 1}}, Record{{"strValue", "T2"}, {"intValue", 1}}}}});
    open("Panel_7ritouzi");
    step(1);
    tap("btn_get", 1);
    EXPECT_SENT(C_1691_IdMsg, {{"strValue", "T1"}});
    // An answer without a body must not be read as the end of the plan, although intValue2 is
    // missing just as if it were 0. T1 still counts as claimed, so the first row now holds T2.
    reply(0);
    EXPECT_TRUE(activeIsOpen(Activity_Tzjh));
    tap("btn_get", 1);
    EXPECT_SENT(C_1691_IdMsg, {{"strValue", "T2"}});
    reply(0, {{"strValue", "T2"}, {"intValue", 2}, {"intValue2", 0}});
    EXPECT_FALSE(activeIsOpen(Activity_Tzjh));
    EXPECT_TRUE(shown("img_get", 2));
}

TEST_F(InvestTest, TheRelayOpensOnTheDayThatWaitsAndMarksOnlyThatOne) {
    enterGame();
    open("Panel_firstrecharge_fljl");
    step(1);
    EXPECT_SENT(C_1670_IdMsg, {{"strValue", Activity_First2}});
    // The first day is claimed, the second waits and the third is not yet due, so the page has to
    // open on the second, as the request below shows.
    reply(0, {{"list", List{Record{{"id", "hdsc15_1"}, {"status", 2}}, Record{{"id", "hdsc15_2"}, {"status", 1}},
                            Record{{"id", "hdsc15_3"}, {"status", 0}}}}});
    tap("btn_get");
    EXPECT_SENT(C_1671_Str2Msg, {{"strValue", Activity_First2}, {"strValue2", "hdsc15_2"}});
    // Turned to the third day before the answer comes: the answer must mark the day that was asked
    // for, not the one in view.
    tap("第三天");
    reply(0);
    EXPECT_EQ(textOf("btn_get"), "明日可领");
    EXPECT_EQ(getSubActiveStatus(Activity_First2, "hdsc15_2"), Active_HasGet);
    EXPECT_TRUE(activeIsOpen(Activity_First2));
}
