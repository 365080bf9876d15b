// The open-server pages, the bargaining window and the rebate.
#include "app/manager/config/opensvr.h"
#include "app/AppUtil.h"
#include "app/const/Const.h"
#include "app/myutil/items.h"
#include "app/session.h"
#include "app/ui/widgets/Com_listView.h"
#include "event_test.h"

using namespace Const;

namespace {

constexpr double kHour = 3'600'000;

// After enter a scripted server answers, and the test reads or changes its state; after
// enterUnserved the test gives the answers itself through reply and answerQuery. Pages are opened
// by name with an optional argument: "tehui;2" becomes "Panel_opensvr_tehui;2".
class OpenServer : public EventTest {
protected:
    void openPage(const std::string& page) { show("Panel_opensvr_base", "Panel_opensvr_" + page); }
    static Com_item prize(int slot) { return MyUtil::getItemIcon(shown("img_zhuanpan").get("img_" + std::to_string(slot))); }
};

}  // namespace

TEST_F(OpenServer, AContestsRewardIsClaimedAndItsDotsGo) {
    enter();
    step(1);
    EXPECT_TRUE(hasDot("开服活动"));
    walkTo("开服活动", "角色竞技");
    EXPECT_EQ(textIn(shown("Panel_content", 1), "txt_con2"), "2");
    EXPECT_TRUE(shown("Panel_btnlist", 1).get("img_red").visible());
    int feathers = held("I2300001");

    press("领取奖励");
    EXPECT_GT(held("I2300001"), feathers);
    EXPECT_EQ(textIn(shown("Panel_content", 6), "txt_con2"), "1");
    EXPECT_TRUE(shown("Panel_content", 6).get("img_get").visible());
    auto waits = [](int contest) { return shown("Panel_btnlist", contest).get("img_red").visible(); };
    EXPECT_FALSE(waits(1));
    EXPECT_TRUE(waits(2)) << "though it was never looked at";
    for (int contest = 2; contest <= 6; ++contest) {
        press("Panel_btnlist", contest);
        // The bound of ten presses turns a dot that will not go out into a failure below instead
        // of an endless loop.
        for (int goals = 10; waits(contest) && goals > 0; --goals) press("领取奖励");
        EXPECT_FALSE(waits(contest)) << contest;
    }
    EXPECT_NE(ActiveManager::getActiveStatus("kf_lvcompete"), Active_CanGet);
}

TEST_F(OpenServer, ContestsOpenDayByDayAndEachIsAskedForUntilItAnswers) {
    enterUnserved();
    // A hundred hours are four days and four hours, so the fifth day runs: contest 4 can be shown
    // and contest 6 is still to come.
    net().serverOpenTime = net().getServerTime() - 100 * kHour;
    openPage("rolefight;4");
    EXPECT_EQ(textIn(shown("Panel_btnlist", 6), "title"), "敬请期待");
    EXPECT_FALSE(shown("Panel_btnlist", 6).touchable());
    EXPECT_SENT(C_1670_IdMsg, {{"strValue", "kf_hd004"}});
    reply(0, {{"id", "kf_hd004"}});
    EXPECT_EQ(shown("Panel_content", 1).get<RichText>("txt_title").markup(), "翅膀达到3阶");

    press("Panel_btnlist", 2);
    EXPECT_SENT(C_1670_IdMsg, {{"strValue", "kf_hd002"}});
    EXPECT_FALSE(shown("立即提升"));
    press("Panel_btnlist", 4);
    // Contest 4 was answered and is not asked for again, but contest 2, whose question stayed
    // open, is asked for a second time below.
    EXPECT_NOT_SENT(C_1670_IdMsg);
    press("Panel_btnlist", 2);
    EXPECT_SENT(C_1670_IdMsg, {{"strValue", "kf_hd002"}});
}

TEST_F(OpenServer, TheWheelsPrizeComesWhenItStops) {
    enter();
    walkTo("开服活动", "幸运抽奖");
    Value prizes = GameConfigManager::getKaiFuZhuanPanCfg("kfzp");
    std::vector<int> before;
    // This vector counts from 0 while slots and the lists of the game count from 1, hence slot - 1
    // below.
    for (const Value& row : prizes.items()) before.push_back(held(row["itemId"]));

    tap("btn_start");
    press("btn_start");
    press("btn_start");
    EXPECT_EQ(told(), "转盘正在转动中");
    ASSERT_EQ(server.state()["activity"]["of"]["kfzp"]["won"].size(), 1u);
    int slot = server.state()["activity"]["of"]["kfzp"]["won"][1].i();
    // The server has settled the prize already, but the bag must not give it away while the wheel
    // turns.
    EXPECT_EQ(held(prizes[slot]["itemId"]), before[slot - 1]);

    step(5);
    EXPECT_EQ(held(prizes[slot]["itemId"]), before[slot - 1] + prizes[slot]["itemCount"].i());
    EXPECT_NEAR(prize(slot).worldBox().x, shown("zhizhen").worldBox().x + 25, 2);
    EXPECT_TRUE(prize(slot).gray());
    // The neighbour wraps around the nine places: 4 is followed by 5, 9 by 1.
    EXPECT_FALSE(prize(slot % 9 + 1).gray());
}

TEST_F(OpenServer, LeavingTheWheelHandsOutTheLastPrizeAndEndsItsDot) {
    enter();
    // Eight of nine prizes are gone and one turn is left, so the draw can just hit slot 4.
    server.run(R"([["set", "activity.of.kfzp.count", 1], ["set", "activity.of.kfzp.won", [1, 2, 3, 5, 6, 7, 8, 9]]])");
    openPage("xycj");
    int feathers = held("I2300001");
    press("btn_start");
    // Changing the page in mid-spin takes the place of the stop: the 500 are in the bag without
    // waiting for it.
    press("list_type", 1);
    EXPECT_EQ(held("I2300001"), feathers + 500);
    EXPECT_EQ(ActiveManager::getActiveStatus("kfzp"), Active_NotGet);
    recharge(100);
    press("list_type", 4);
    EXPECT_EQ(textOf("txt_cost"), "") << "no turn is promised without a prize";
    EXPECT_EQ(shown("img_zhuanpan").rotation(), 0);
    EXPECT_FALSE(shown("btn_start").touchable());
}

TEST_F(OpenServer, ABoughtGiftLeadsToTheFirstThatIsLeft) {
    enter();
    // Opens at the second gift. Of the prices 288, 688 and 1288 it costs 688, so buying it leads
    // back to 288, the first that is left, and not on to 1288.
    openPage("tehui;2");
    EXPECT_EQ(textOf("txt_price"), "688");
    EXPECT_EQ(listOf("Panel_itemlist").getItemNums(), 2);
    EXPECT_EQ(listOf("Panel_itemlist_bottom").getItemNums(), 3);
    double diamonds = net().getDiamond();

    press("立即购买");
    EXPECT_EQ(net().getDiamond(), diamonds - 688);
    EXPECT_EQ(textOf("txt_price"), "288");
    EXPECT_FALSE(shown("Panel_itemlist_bottom"));
    press("立即购买");
    EXPECT_EQ(textOf("txt_price"), "288") << "the second half of a double click";
    step(1.1);
    press("立即购买");
    EXPECT_EQ(textOf("txt_price"), "1288");
    press("list", 1);
    EXPECT_FALSE(shown("立即购买"));
    EXPECT_TRUE(shown("img_get"));
}

TEST_F(OpenServer, TheFirstGiftIsBoughtFromTheHudAndTheNextSelected) {
    enter();
    walkTo("开服活动", "特惠礼包");
    double diamonds = net().getDiamond();
    press("立即购买");
    EXPECT_EQ(net().getDiamond(), diamonds - 288);
    EXPECT_EQ(textOf("txt_price"), "688");
}

TEST_F(OpenServer, RentedTitlesLowerThePriceOfTheBundle) {
    enter();
    openPage("shenli");
    double diamonds = net().getDiamond();
    press("btn_zulin", 1);
    EXPECT_EQ(textOf("txt_price"), "1500钻石");
    EXPECT_EQ(textOf("txt_goldvalue", 3), "1000");
    press("btn_zulin", 2);
    EXPECT_EQ(textOf("txt_goldvalue", 3), "500");
    press("btn_zulin_all");
    // 2500 is the sum of three purchases, the two single titles and the reduced bundle.
    EXPECT_EQ(net().getDiamond(), diamonds - 2500);
    EXPECT_EQ(textOf("txt_price"), "0钻石");
    EXPECT_FALSE(shown("btn_zulin", 3).touchable());

    EXPECT_EQ(net().hero["titleList"].size(), 3u);
    constexpr double kWeek = 7 * 86400;
    // Moves the wall clock on by 604,800 seconds and leaves the running clock where it was, so the
    // titles run out while timers do not jump. The step gives time for the titles to be taken
    // away.
    Clock::setManual(Clock::now(), Clock::wallSeconds() + kWeek);
    step(2);
    EXPECT_TRUE(net().hero["titleList"].empty()) << "they were rented for the event's days";
}

TEST_F(OpenServer, RefiningGoesStepByStepAndNeverTwiceUnseen) {
    enterUnserved();
    openPage("zhenbaofuli");
    // Status counts the refinings done: 4 of 5 leave 1, and the 5 of the next test leaves none.
    answerQuery({{"id", "kf_hdzbfl"}, {"list", List{Record{{"id", "hdzbfl_7"}, {"status", 4}}}}});
    EXPECT_EQ(textOf("txt_times"), "剩余炼制次数：1/5");
    press("炼制");
    press("炼制");
    EXPECT_EQ(claimed(), "hdzbfl_7");
    // The second press sends nothing while the first awaits its answer; the count falls with the
    // reply, not with the press.
    EXPECT_EQ(claimed(), "");
    reply(0);
    EXPECT_EQ(textOf("txt_times"), "剩余炼制次数：0/5");
    EXPECT_EQ(MyUtil::getItemIcon(shown("txt_times").parent().get("icon")).param().count, 15);
    EXPECT_FALSE(shown("炼制").touchable());
}

TEST_F(OpenServer, ANewDayBringsItsOwnRefiningWhileThePageShows) {
    enterUnserved();
    // A later opening makes the server a day younger, so the page deals with hdzbfl_6. Taking the
    // day back and announcing the change brings hdzbfl_7 to the open page, with a new query.
    net().serverOpenTime += 24 * kHour;
    openPage("zhenbaofuli");
    answerQuery({{"id", "kf_hdzbfl"}, {"list", List{Record{{"id", "hdzbfl_6"}, {"status", 5}}}}});
    EXPECT_FALSE(shown("炼制").touchable());

    net().serverOpenTime -= 24 * kHour;
    net().dispatchEvent(EVENT_DAY_UPDATE);
    answerQuery({{"id", "kf_hdzbfl"}});
    EXPECT_EQ(textOf("txt_event"), "神石炼制");
    press("炼制");
    EXPECT_EQ(claimed(), "hdzbfl_7");
    chooseTab("神石炼制");
}

TEST_F(OpenServer, RefiningNeedsARecharge) {
    enter();
    // 99 still counts as no recharge, so the press ends in a hint and no claim is sent.
    server.run(R"([["set", "attr_ZRMB", 99]])");
    openPage("zhenbaofuli");
    press("炼制");
    EXPECT_EQ(told(), "实际充值任意金额即可炼制");
    EXPECT_EQ(claimed(), "");
}

TEST_F(OpenServer, PacksFashionAndRechargeGoalsShowWhatWasTaken) {
    enter();
    recharge(6);
    openPage("chargeout");
    press("btn_getgift2");
    EXPECT_EQ(told(), "活动条件尚未满足");
    press("btn_getgift1");
    EXPECT_TRUE(shown("img_get1"));
    EXPECT_FALSE(shown("img_get2"));

    server.run(R"~([["set", "pre.newfashion[strValue='fs002'].intValue", 10]])~");
    press("list_type", 8);
    auto titleOf = [](int piece) { return shown("btn_buy", piece).as<Button>().title(); };
    EXPECT_EQ(titleOf(1), "已购买") << "he has the first, refined to the top";
    press("btn_buy", 2);
    EXPECT_EQ(held("I29002003"), 1) << "the refinement of the second takes more of it";
    EXPECT_EQ(titleOf(3), "立即抢购");
    press("btn_buy", 3);
    EXPECT_EQ(held("I29004002"), 1);
    EXPECT_EQ(titleOf(3), "已购买");

    press("list_type", 6);
    press("领取奖励");
    EXPECT_TRUE(shown("list", 1).get("img_get").visible());
    press("前往充值");
    EXPECT_FALSE(isOpen("Panel_opensvr_base"));
}

TEST_F(OpenServer, ThePostersLeadToTheirMapsOnlyWhileTheseAreOpen) {
    enter();
    server.run(R"([["set", "attr_smbzCount", 0]])");
    // The step lets the count of 0 reach the client before the server falls silent, so that the
    // checks below can look at what the client itself sends.
    step();
    serve(false);
    ActiveManager::showActive("hd015", false);
    openPage("shenmo");
    press("btn_goto");
    EXPECT_EQ(told(), "剩余次数不足");
    // This page has its own condition: the count of 0 does not matter here, the activity hd015
    // does.
    press("list_type", 9);
    press("btn_goto");
    EXPECT_EQ(told(), "暂未开放或已结束");
    EXPECT_NOT_SENT(C_160_IdMsg);

    ActiveManager::showActive("hd015", true);
    press("btn_goto");
    EXPECT_TRUE(takeSent(C_160_IdMsg));
    EXPECT_FALSE(isOpen("Panel_opensvr_base"));
}

TEST_F(OpenServer, TheBattlefieldOfItsFirstDaysIsLeftWithTheLastOfThem) {
    enterAsVeteran();
    for (auto [day, map] : {std::pair(6, "m50501"), {8, "m10101"}}) {
        // The opening lies day - 1 days before today: 5 days back is day 6, when he stays, and 7
        // back is day 8, when midnight sends him to m10101.
        server.run(R"([["go", "m50501"], ["set", "player.openSvrTime", "${today - %d * 86400000}"], ["emit", "midnight"]])", {day - 1});
        step(2);
        EXPECT_EQ(net().mCurMapId, map) << "day " << day;
    }
}

TEST_F(OpenServer, BargainingLowersThePriceAndBuyingEndsTheActivity) {
    enter();
    server.run(R"([["set", "attr_todayrecharge_rmb", 680]])");
    step();
    show("Panel_paydown", "kf_over;kf_czjh");
    EXPECT_EQ(textOf("txt_leftcount"), "2");
    press("砍一刀");
    press("砍一刀");
    EXPECT_EQ(textOf("txt_leftcount"), "0");
    // After 680 the next cut lacks 320, for it comes at 1000. With the day's recharge back at 0
    // the full 1000 are missing, while the cuts already made keep the price at 5440.
    EXPECT_NE(textOf("txt_price").find("5440"), std::string::npos);
    EXPECT_NE(textOf("txt_nextprice").find("320"), std::string::npos);
    server.run(R"([["set", "attr_todayrecharge_rmb", 0]])");
    shut("Panel_paydown");
    show("Panel_paydown", "kf_czjh");
    EXPECT_NE(textOf("txt_nextprice").find("1000"), std::string::npos) << "the next day";

    double diamonds = net().getDiamond();
    press("立即购买");
    confirm();
    step(0.6);
    EXPECT_EQ(net().getDiamond(), diamonds - 5440);
    EXPECT_FALSE(ActiveManager::activeIsOpen("kf_czjh"));
    EXPECT_TRUE(shown("img_buy"));
    EXPECT_FALSE(shown("砍一刀"));
}

TEST_F(OpenServer, MoreBargainsThanTiersCostWhatTheLastTierCosts) {
    enter();
    // Nine cuts go beyond the price tiers, so the lookup has to stop at the last, 2040, and no
    // further cut is offered.
    server.run(R"([["set", "attr_todayrecharge_rmb", 10000], ["set", "opensvr.bargains", 9]])");
    show("Panel_paydown", "kf_czjh");
    EXPECT_NE(textOf("txt_price").find("2040"), std::string::npos);
    EXPECT_FALSE(shown("砍一刀"));
    press("立即购买");
    EXPECT_EQ(claimed(), "czjh1_1");
}

TEST_F(OpenServer, TheRebateShowsDearTiersLateAndEndsWithItsLast) {
    enterUnserved();
    ActiveManager::showActive("kf_hfzsfl", true);
    open("Panel_hfhd_zsfl", "kf_hfzsfl");
    // At 99,999 five tiers are listed; at 360,000 the seventh can be pressed, so the dear ones
    // depend on the count.
    answerQuery({{"count", 99999}});
    EXPECT_EQ(listOf("list").getItemNums(), 5);
    EXPECT_EQ(textOf("txt_time"), "活动时间：合服后7天内");

    net().dispatchEvent(EVENT_ATTRIBUTE_CHANGE, {{"msg", {{attr_Vip_Exp, 1}}}});
    List tiers;
    // Six tiers are taken, status 2, and the seventh waits, status 1, so its claim is the last and
    // closes window and activity.
    for (int tier = 1; tier <= 7; ++tier) tiers.push({{"id", "hfzsfl1_" + std::to_string(tier)}, {"status", tier < 7 ? 2 : 1}});
    answerQuery({{"count", 360000}, {"list", tiers}});
    EXPECT_EQ(textOf("txt_num"), "累计返利：33900钻石");
    press(shown("list", 7).get("btn_get"));
    EXPECT_EQ(claimed(), "hfzsfl1_7");
    reply(0);
    step(0.6);
    EXPECT_FALSE(isOpen("Panel_hfhd_zsfl"));
    EXPECT_FALSE(ActiveManager::activeIsOpen("kf_hfzsfl"));
}

TEST_F(OpenServer, AMergedServerHasItsRebateAndItsOwnWheel) {
    enter();
    server.run(R"([["do", "gmmerge"]])");
    net().sendPbMsg(C_2_IdMsg, {{"strValue", game::selectedId}});      // the next login
    walkTo("钻石返利");
    // The day of the merge is the first of seven, so the last is six days on. The server time is
    // in milliseconds and the formatter takes seconds.
    std::string lastDay = AppUtil::formatSeconds2Date((net().getServerTime() + 6 * 24 * kHour) / 1000, 4);
    EXPECT_NE(textOf("txt_time").find(lastDay), std::string::npos) << textOf("txt_time");
    double diamonds = net().getDiamond();
    press("领取");
    EXPECT_EQ(net().getDiamond(), diamonds + 750);
    press("btn_close");

    walkTo("合服庆典", "合服转盘");
    press("btn_start");
    step(5);
    int slot = server.state()["activity"]["of"]["hfzp1"]["won"][1].i();
    ASSERT_GT(slot, 0);
    EXPECT_TRUE(prize(slot).gray());
}
