// The recharge hub and its pages, the daily recharge and the super VIP's window.
#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/recharge.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/manager/recharge/VipManager.h"
#include "app/ui/widgets/Com_listView.h"
#include "client_test.h"
#include "engine/codes.h"
#include "engine/files.h"
#include "engine/input.h"

using namespace Const;

namespace {

// Plays the recharge hub from the buyer's side: buying, claiming, switching tabs, and what server
// messages and the passing of days do to the pages. Some tests enter as the veteran and let the
// practice server answer, others push the server's messages themselves to reach a certain state.
// The helpers look up the shown page and its cells anew at each call, since a tab change or an
// update may replace them. Red dots are checked in VipManager and on the widgets, because both
// must agree with what is left to claim.
class RechargeHubTest : public ClientTest {
protected:
    static double own(int attribute) { return net().getPlayerValue(attribute).num(); }
    static std::string shownPage() { return pageIn("Panel_hd_sclb_base"); }
    // The hub has to be open and a page shown; the results are followed without a check.
    static Node page() { return LayerManager::getPanelByName("Panel_hd_sclb_base")->shownPage()->widget; }
    static Node cell(int position, const char* list = "list") { return Com_listView(page().get(list).id()).getItemAtIndex(position); }
    // Positions count from 1. For types 6, 4, 7 the type 4 gives 2; a type that is not offered
    // gives one past the end, where there is no tab.
    static int tabOf(int type) {
        const Value types = VipManager::getTabHdTypeArr();
        int tab = 1;
        while (types[tab] && types[tab] != type) ++tab;
        return tab;
    }
    static void choose(int type) {
        tap("list_type", tabOf(type));
        step(0.5);
    }
    // Looks at the dot the player sees on the tab, not at the state behind it.
    static bool hasDot(int type) {
        const Node tabs = LayerManager::getPanelByName("Panel_hd_sclb_base")->widget.get("list_type");
        return Com_listView(tabs.id()).getItemAtIndex(tabOf(type)).get("img_red").visible();
    }
    void openHub(const Value& args) { show("Panel_hd_sclb_base", args); }
};

TEST_F(RechargeHubTest, TheMonthCardGivesWhatItPromisesAlsoWhenOneIsBoughtBeforeItEnds) {
    constexpr int kMonthCard = 201;
    // The first jump of the clock is half a day and the later ones a whole day, so after day 0 the
    // claims are 24 hours apart.
    constexpr double kDay = 86400, kToNextMorning = kDay / 2;
    enterAsVeteran();
    const double before = net().getDiamond();
    for (int day = 0; day < 65; ++day) {
        // The second card is bought on day 10 while the first still runs. Its days must be added,
        // not lost.
        if (day == 0 || day == 10) server.run(R"([["emit", "recharge", {"gift": {"type": 7}, "goods": {"goodId": 201}}]])");
        // The answer is ignored: claims after the cards have ended may fail, and the sum at the
        // end is what counts.
        net().sendPacketCallBack(C_3007_IdMsg, {{"strValue", kMonthCard}}, [](const Value&, int) {});
        step(1.1);
        // The running clock is handed back as it is; just the wall time jumps. The steps on both
        // sides let the client and server act before and after the change of day.
        Clock::setManual(Clock::now(), Clock::wallSeconds() + (day ? kDay : kToNextMorning));
        step(1.1);
    }
    // Two cards of some 30 days need about 60 claims. The 65 days leave a few over, which must not
    // pay anything more.
    EXPECT_EQ(net().getDiamond() - before, 2 * GameConfigManager::getGameRechargeCard(kMonthCard)["totalReward"].num());
}

TEST_F(RechargeHubTest, StandsBetweenTheDialogThatLedToItAndItsOwnQuestions) {
    // Taps a point on the screen instead of the widget itself, so a window lying above would take
    // the touch. That is what makes the order of the layers visible.
    auto touch = [](Node what) {
        Input::tap(what.worldBox().centre());
        step(0.5);
    };
    enterAsVeteran();
    open("Panel_relive");
    openHub({});
    const std::string first = shownPage();
    touch(shown("list_type", tabOf(recharge_czjj)));
    // The page changed, so the touch reached the hub and not the dialog opened before it.
    EXPECT_NE(shownPage(), first);
    PromptManager::showPrompt("是否购买？");
    step(0.5);
    // Now the question has to lie above the hub, or its cancel button would not be hit.
    touch(shown("btn_cancel"));
    EXPECT_FALSE(isOpen("Panel_prompt"));
}

TEST_F(RechargeHubTest, DiamondsAFreePackTheMonthCardAndTheFirstDayOfCumulativeRecharge) {
    enterAsVeteran();
    const double gold = own(attr_gold), bound = own(attr_bind_gold);
    press("btn_chongzhi");
    ASSERT_EQ(shownPage(), "Panel_hd_sclb_vip");
    // The bonus mark stands there until these goods have been bought once.
    EXPECT_TRUE(cell(1, "list_2").get("lay_bonus").visible());
    press("list_2", 1);
    EXPECT_EQ(own(attr_gold), gold + 1200);
    EXPECT_EQ(textIn(page(), "txt_amount"), "50600/100000");
    EXPECT_FALSE(cell(1, "list_2").get("lay_bonus").visible());

    choose(recharge_mrlb);
    // The dot on the button marks the free pack and goes once the limit reads 1/1.
    EXPECT_TRUE(cell(1).get("btn_buy").child("img_red").visible());
    press("btn_buy", 1);
    EXPECT_EQ(textIn(cell(1), "txt_limit"), "1/1");
    EXPECT_FALSE(cell(1).get("btn_buy").child("img_red").visible());

    choose(recharge_zszs);
    // The same button has two uses: this press buys the card, the next one claims the 500 bound
    // diamonds of the day.
    press("btn_get", 1);
    EXPECT_EQ(held("I3804011"), 0) << "a card that has worked already is no thing for the bag";
    EXPECT_TRUE(textIn(cell(1), "txt_time").find("29天") != std::string::npos ||
                textIn(cell(1), "txt_time").find("30天") != std::string::npos);
    // Buying leaves the first day unclaimed, so the dot has to light up between the two presses.
    EXPECT_TRUE(hasDot(recharge_zszs));
    press("btn_get", 1);
    EXPECT_EQ(own(attr_bind_gold), bound + 500);
    EXPECT_FALSE(hasDot(recharge_zszs));

    choose(recharge_ljcz);
    EXPECT_EQ(textIn(page(), "txt_days"), "已累计充值1天");
    // The purchases above have made this the first recharge day, so row 1 can be claimed.
    press("btn_get", 1);
    EXPECT_EQ(net().continuityMaps[1], Active_HasGet);
    EXPECT_FALSE(VipManager::checkVipRed(recharge_ljcz));

    choose(recharge_zszs);
    press("btn_get", 2);
    EXPECT_TRUE(BuffManager::checkBuffByTemplateId(net().mId, Buff_heika)) << "the lifelong card brings it";
}

TEST_F(RechargeHubTest, TheOpenerNamesATabAndAWindowToGoBackTo) {
    enterAsVeteran();
    // The opener may pass a bare value or a record. Where type and tab are both given the type
    // decides: 4 opens its own page although the tab says 6.
    const std::pair<Value, const char*> cases[] = {
        {"6", "Panel_hd_sclb_vip"},
        {Record{{"tab", 6}}, "Panel_hd_sclb_vip"},
        {Record{{"type", 4}, {"tab", 6}}, "Panel_hd_sclb_jrtj"},
        {997, "Panel_hd_sclb_card"}};
    for (const auto& [args, expected] : cases) {
        openHub(args);
        EXPECT_EQ(shownPage(), expected);
        // Closing the hub makes the next case start from its own arguments, not from the page left
        // open.
        shut("Panel_hd_sclb_base");
    }
    // The window named in pre is opened again when the hub is closed.
    openHub({{"pre", Record{{"name", "Panel_everydayrecharge"}}}});
    press("btn_close");
    EXPECT_TRUE(isOpen("Panel_everydayrecharge"));
}

TEST_F(RechargeHubTest, TheGameHallShowsItsOwnGoodsWithTheMembersPrice) {
    enterAsVeteran();
    // The platform has to be set before the hub opens, as the goods and their price text depend on
    // it.
    PlatformManager::device().platformId = "kzgame";
    openHub(recharge_cz);
    EXPECT_EQ(textIn(cell(1), "txt_desc_vq"), "大厅特惠：4.8元");
}

TEST_F(RechargeHubTest, TheGrowthFundPaysOnlyOnceItIsBought) {
    enterAsVeteran();
    const double bound = own(attr_bind_gold);
    openHub(recharge_czjj);
    // A tier pressed before the purchase must not send a claim.
    press("list", 1);
    EXPECT_NOT_SENT(C_1671_Str2Msg);
    press("btn_touzi");
    EXPECT_TRUE(VipManager::checkVipRed(recharge_czjj));
    EXPECT_EQ(shownPage(), "Panel_hd_sclb_czjj");
    EXPECT_TRUE(cell(1).child("img_red").visible());
    press("list", 1);
    // After the purchase the same press pays 2000 and takes the dot away.
    EXPECT_EQ(own(attr_bind_gold), bound + 2000);
    EXPECT_FALSE(cell(1).child("img_red").visible());
    EXPECT_EQ(net().mVipCzjjPoint, 1);
}

TEST_F(RechargeHubTest, ANewLevelOfTheGrowthFundIsTold) {
    enterGame({{"lv", 149}});
    serve();
    // The first tier is marked as taken, so at level 149 nothing is left to claim; a dot seen
    // later can come from the new level alone.
    server.run(R"([["set", "net_level", 149], ["set", "recharge.hasFund", 1], ["set", "recharge.tiersTaken.czjj_1", 1]])");
    ASSERT_FALSE(VipManager::checkVipRed(recharge_czjj));
    server.run(R"([["do", "rise to level", 150]])");
    step(1);
    EXPECT_TRUE(VipManager::checkVipRed(recharge_czjj));
}

TEST_F(RechargeHubTest, ABoughtGrowthFundIsNotForSaleWhileItsStateIsAwaited) {
    enterGame({{"lv", 120}});
    for (int bought : {1, 0}) {
        net().setGrowthFund(bought);
        openHub(recharge_czjj);
        // The empty message leaves out the fund's state, so the page must rely on what
        // setGrowthFund noted. With 1 the button sends no purchase, with 0 it does.
        push(S_3006_OpenRechargeResp, Record{});
        step();
        press("btn_touzi");
        EXPECT_EQ(bool(takeSent(C_3004_Int2IdMsg)), !bought);
        shut("Panel_hd_sclb_base");
    }
    // Drains the state questions left over from the loop, so that the one checked below belongs to
    // the new opening.
    while (takeSent(C_1670_IdMsg)) {
    }
    openHub(recharge_czjj);
    push(S_3006_OpenRechargeResp, Record{});
    EXPECT_SENT(C_1670_IdMsg, {{"strValue", Activity_CZJJ}});
    // The server's answer is what corrects the client: it still held the fund as not bought.
    reply(0, {{"list", List{Record{{"id", Activity_CZJJ}, {"status", 1}}}}});
    EXPECT_EQ(net().mVipCzjjPoint, 1) << "it was paid for as the line was lost";
}

TEST_F(RechargeHubTest, AfterMidnightTheRecommendedTabMayStayWithNothingToBuy) {
    enterAsVeteran();
    openHub(recharge_jrtj);
    ASSERT_TRUE(shown("btn_buy"));
    // The opening time counts in milliseconds, 86400000 to a day, so the server becomes 10000 days
    // older.
    net().serverOpenTime -= 10000 * 86400000.0;    // beyond the last pack's last day
    VipManager::initVipData();
    step(0.5);
    // Without this condition the checks below would say nothing about an empty page.
    ASSERT_EQ(GameConfigManager::getGameGift(recharge_jrtj).size(), 0u);
    EXPECT_EQ(shownPage(), "Panel_hd_sclb_jrtj");
    EXPECT_TRUE(shown("txt_empty"));
    EXPECT_FALSE(shown("btn_buy"));
}

TEST_F(RechargeHubTest, AMonthCardThatRunsOutIsOfferedAgain) {
    enterGame();
    openHub(recharge_zszs);
    // The card ends 3 seconds from now. The page has to notice that by its own clock, since no
    // further message comes during the 5 seconds.
    const double end = net().getServerTimeSecond() + 3;
    push(S_3006_OpenRechargeResp, {{"cardMap", List{Record{{"strValue", "201"}, {"intValue", 1}, {"intValue2", end}}}}});
    step();
    EXPECT_NE(textOf("btn_get", 1), "30元");
    step(5);
    EXPECT_EQ(textOf("btn_get", 1), "30元");
    EXPECT_FALSE(VipManager::checkVipRed(recharge_zszs)) << "nothing is left to claim";
}

TEST_F(RechargeHubTest, OnTheTwelfthDayTheBowlIsBoughtAndItsFirstDayClaimed) {
    // The day is moved before the player enters, so the client sees day 12 from the start.
    server.run(R"([["gm", "gmday;12"]])");
    enterAsVeteran();
    // 3600 seconds are the full hour online that a day of the bowl asks for.
    server.run(R"([["set", "week.online", 3600]])");
    press("btn_chongzhi");
    choose(recharge_jbp);
    ASSERT_EQ(shownPage(), "Panel_hd_sclb_jbp");
    press("btn_touzi");
    EXPECT_TRUE(VipManager::checkVipRed(recharge_jbp));
    const double bound = own(attr_bind_gold);
    press("btn_get", 1);
    EXPECT_EQ(own(attr_bind_gold), bound + 9888);
    EXPECT_FALSE(VipManager::checkVipRed(recharge_jbp));
    // Marks the days of the table as claimed, with keys such as "hdId_id" joined from the row, and
    // then has the bowl filled again for the client.
    arrange(
        R"([["for", "row in GameSevenDays", [["set", "recharge.bowlDays[join([row.hdId, row.id], '_')]", 2]]], ["do", "fill bowl", "1"]])");
    EXPECT_FALSE(VipManager::checkVipRed(recharge_jbp)) << "all its days were claimed";
}

TEST_F(RechargeHubTest, ARechargeCountsTowardsTheGoalsOfTheActivities) {
    enterAsVeteran();
    const double before = net().getTodayRecharge().num();
    openHub(recharge_cz);
    press("list_2", 3);
    // The third offer counts 6800 towards today's sum, and the goals below are measured by it.
    EXPECT_EQ(net().getTodayRecharge().num(), before + 6800);
    // Status 1 is a goal reached, 0 one still open: 6800 is enough for xbzl3_5 but not for
    // xbzl3_6.
    for (auto [activity, goal, status] : {std::tuple{"kf_xbzl3", "xbzl3_5", 1}, {"kf_xbzl3", "xbzl3_6", 0}, {"kf_xbljcz", "xbljcz_4", 1}})
        EXPECT_EQ(ActiveManager::getSubActiveStatus(activity, goal).i(), status) << goal;
    const Value activities = server.state()["activity"]["of"];
    // 6800 holds six full thousands, so six draws join the three already there; the remaining 800
    // give none.
    EXPECT_EQ(activities["kfzp"]["count"], 3 + 6) << "a draw for each thousand, while the wheel holds something";
    EXPECT_EQ(activities["kf_hdlxcz"]["count"], 4);
    EXPECT_EQ(activities["kf_jpmgbz"]["count"], 6800);
}

TEST_F(RechargeHubTest, TheBowlCountsTheTimeOnlineAndLeavesWhenItIsOver) {
    enterGame();
    net().serverOpenTime -= 10 * 86400000.0;
    net().setPlayerValue(attr_sclb_jbp_status, 1);
    openHub(recharge_jbp);
    push(S_3006_OpenRechargeResp, Record{});
    Value days = Value::list();
    // Days 1 to 8 are claimed, which is 2, and day 9 still waits with 0.
    for (int day = 1; day <= 9; ++day) days.push({{"intValue", day < 9 ? 2 : 0}});
    // 3590000 milliseconds are 59:50. Ten seconds are missing, and the 15 that pass must stop at
    // 60:00 instead of running on.
    push(S_3065_RandomItemlowResp, {{"count", 3590000}, {"list", days}});
    EXPECT_EQ(textIn(page(), "txt_time"), "今日在线：59:50/60:00");
    step(15);
    EXPECT_EQ(textIn(page(), "txt_time"), "今日在线：60:00/60:00");

    // Day 9 now becomes claimable. Once its claim is answered, mSclbJbp falls to 0 and a start
    // time in the future is stored.
    days[9].set("intValue", 1);
    net().mSclbJbp = 1;
    push(S_3065_RandomItemlowResp, {{"count", -1}, {"list", days}});
    step();
    press("btn_get", 9);
    EXPECT_SENT(C_3066_IntStrMsg, {{"intValue", 9}, {"strValue", "1"}});
    reply(0);
    EXPECT_EQ(net().mSclbJbp, 0);
    EXPECT_GT(UserConfig::getConf("gjjbpStartTime").num(), net().getServerTimeSecond());

    // With status -1 the bowl is over; the hub must leave its page for another that still exists.
    net().setPlayerValue(attr_sclb_jbp_status, -1);
    push(S_3065_RandomItemlowResp, {{"count", -1}, {"list", days}});
    push(S_3006_OpenRechargeResp, Record{});
    EXPECT_EQ(shownPage(), "Panel_hd_sclb_card");
}

TEST_F(RechargeHubTest, CumulativeRechargeInGroupsShowsTheGroupOfToday) {
    enterGame();
    // Rows come in groups of seven, and the first seven are claimed. With nothing recharged today
    // the next group starts at row 8; with 2000 today the day still belongs to the first group,
    // from row 1.
    net().mContinuityNewTime = 1;
    for (int row = 1; row <= 7; ++row) net().continuityMaps.set(row, Active_HasGet);
    openHub(recharge_ljcz);
    for (auto [recharged, firstRow] : {std::pair{0, 8}, {2000, 1}}) {
        net().setPlayerValue(attr_todayrecharge_gold, recharged);
        push(S_3006_OpenRechargeResp, Record{});
        const Value rows = Com_listView(page().get("list").id()).getData();
        EXPECT_EQ(rows.size(), 7u);
        EXPECT_EQ(rows[1]["id"], firstRow);
    }
}

TEST_F(RechargeHubTest, TheDailyRechargeMovesOnToTheNextTier) {
    enterAsVeteran();
    show("Panel_everydayrecharge");
    EXPECT_EQ(textOf("txt_need"), "300");
    VipManager::sendRecharge(20001);
    step(0.5);
    press("btn_get");
    // Claiming the 300 tier moves the window on to the next sum.
    EXPECT_EQ(textOf("txt_need"), "500");
    server.run(R"([["do", "gmmidnight"]])");
    step(2);
    EXPECT_EQ(textOf("txt_need"), "300") << "the new day's sum begins at nothing";
}

TEST_F(RechargeHubTest, TheDailyRechargeIsThereAgainTheDayAfterItsLastTier) {
    enterAsVeteran();
    // Enough to reach the tiers of the day at once, so they can be claimed one after another until
    // the button is gone.
    server.run(R"([["do", "count recharge", {"rmb": 9999}]])");
    show("Panel_everydayrecharge");
    while (shown("btn_get")) press("btn_get");
    // With the last tier taken the activity closes, and it takes the change of day to open it
    // again.
    EXPECT_FALSE(ActiveManager::activeIsOpen(Const::Activity_Mrcz));
    server.run(R"([["do", "gmmidnight"]])");
    step(2);
    EXPECT_TRUE(ActiveManager::activeIsOpen(Const::Activity_Mrcz));
}

TEST_F(RechargeHubTest, WindowsThatNameAnAmountAskAgainOnceItWasPaid) {
    enterGame();
    for (auto [window, question] : {std::pair{"Panel_everydayrecharge", C_1661_NULL}, {"Panel_chaoji_vip", C_1844_NULL}}) {
        open(window);
        // Taking the first question out of the sent packets means the second check needs a new
        // one, asked because of the payment.
        ASSERT_TRUE(takeSent(question)) << window;
        push(S_3005_Int2IdMsg, {{"intValue", 20001}});
        EXPECT_TRUE(takeSent(question)) << window;
        shut(window);
    }
}

TEST_F(RechargeHubTest, TheSuperVipsWindowFollowsTheStanding) {
    enterGame();
    open("Panel_chaoji_vip");
    push(S_1844_Int2IdMsg, {{"intValue2", 3}});
    // The 3 in the message becomes 300 diamonds, a hundred for each unit.
    EXPECT_EQ(textOf("txt_progress"), "再充值300钻石即可成为超级VIP");
    // A standing of -1 closes the window that is already open.
    push(S_1844_Int2IdMsg, {{"intValue2", -1}});
    EXPECT_FALSE(isOpen("Panel_chaoji_vip"));
}

TEST_F(RechargeHubTest, TheCodeComesOnlyFromAPictureInOurOwnFolders) {
    enterGame();
    Files::write("pay/code", "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==");
    // This file is valid base64 as well but holds plain words, so decoding alone must not be
    // enough to show it.
    Files::write("pay/text", base64Encode("no picture"));
    // With the folder on the search path the bare name "code" is found.
    Files::addSearchPath(Files::writablePath() + "pay", Files::At::front);
    // The last two cases point at the very picture of the first; it is the climbing or absolute
    // path that keeps it hidden.
    const std::pair<std::string, bool> cases[] = {
        {"code", true}, {"text", false}, {"../pay/code", false}, {Files::writablePath() + "pay/code", false}};
    for (const auto& [file, shows] : cases) {
        EXPECT_EQ(open("Panel_quick_recharge", file).widget.get("img_code").visible(), shows) << file;
        // A payment closes the window, so the next case opens it anew with its own file.
        push(S_3005_Int2IdMsg, {{"intValue", 20001}});
        EXPECT_FALSE(isOpen("Panel_quick_recharge"));
        step(0.5);
    }
}

}  // namespace
