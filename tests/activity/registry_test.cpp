// Which activities are open, what waits in them, and the messages that tell it.
#include "app/const/Const.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/activity.h"
#include "app/manager/config/opensvr.h"
#include "app/util.h"
#include "client_test.h"

using namespace Const;
using namespace ActiveManager;

namespace {

// Milliseconds, the unit of the server clock, so a day is 86,400,000. The end times and midnights
// written out further down are whole seconds.
constexpr double kHour = 3'600'000, kDay = 24 * kHour;

// Tests feed the registry with pushed replies or direct calls, then read back statuses, buttons
// and requests. What went out is looked up in `sent`; what was heard after listen() gathers in
// `events`.
class Activities : public ClientTest {
protected:
    Activities() {
        Clock::setZoneOffset(8 * 3600);            // it is Wednesday, 2023-11-15, 06:13:20
        enterGame({{"lv", 310}});
        openedAgo(6.5 * kDay);
        // Requests sent while entering the game must not be mistaken for those a test waits for.
        sent.clear();
    }
    // Three tests put rows of their own into these tables, which outlive the test object. Dropping
    // them keeps those rows from the next test.
    ~Activities() override {
        GameConfigManager::gameActivity.drop();
        GameConfigManager::gameTempActive.drop();
        GameConfigManager::mGameOpenSvrSubActive.drop();
    }

    // Moves the opening and not the clock, so the server's age changes while weekday and hour stay
    // the same. The registry is not told of it; a test that needs the change of day calls
    // updateDayChange() as well.
    static void openedAgo(double ms) { net().serverOpenTime = net().getServerTime() - ms; }
    // Runs the start of the registry again with a record of the test's choosing, which enterGame()
    // had no say in.
    static void loginAgain(const Value& record) {
        init();
        initActive(record);
    }
    // A notice with a single entry. The tests use type 1 to open and type 2 to end an activity;
    // time is a string of milliseconds and may be left out.
    void announce(const Value& id, int type, const Value& time = {}) {
        push(S_1002_HuodongOpenOrCloseResp, {{"list", List{Record{{"id", id}, {"type", type}, {"time", time}}}}});
    }
    // The family travels in the field "alone", and getYunYingDataByAlone() later finds the event
    // by it.
    void announceEvent(const char* id, int family, int status) {
        push(S_1350_OperatingActivitiesicoResp, {{"id", id}, {"alone", family}, {"imgId", "icon"}, {"status", status}});
    }
    // Ids follow the position: parts({2, 1}) gives p1 with status 2 and p2 with status 1.
    static Value parts(std::initializer_list<int> statuses) {
        Value list = List{};
        for (int status : statuses) list.push({{"strValue", "p" + std::to_string(list.size() + 1)}, {"intValue", status}});
        return list;
    }
    // Empties `events` while reading, so each call tells only what came since the one before. A
    // bare call throws away what a test does not care about.
    std::string toldStatuses() {
        std::string told;
        for (const Value& event : std::exchange(events, {})) told += event["id"].str() + "=" + event["status"].str() + " ";
        return told;
    }
    static bool hasButton(const Value& system) { return FunManager::getOpenByDataId(system)["isOpen"] == true; }
};

TEST_F(Activities, AStatusRollsUpToTheTabAndItsWindowOnce) {
    listen(EVENT_ACTIVE_STATUS_CHANGE);
    updateSubActiveStatus("kf_hd001", "a", Active_CanGet, true);
    // The first update has already raised all three levels to 1, so this one changes no total and
    // the list below names each level once.
    updateSubActiveStatus("kf_hd001", "b", Active_CanGet, true);
    EXPECT_EQ(toldStatuses(), "kf_hd001=1 kf_lvcompete=1 kfhd001_kaifu=1 ");
    updateSubActiveStatus("kf_hd002", "c", Active_CanGet, true);
    toldStatuses();

    // Part b can still be claimed, so taking a leaves the total of kf_hd001 as it was and no event
    // goes out.
    updateSubActiveStatus("kf_hd001", "a", Active_HasGet, true);
    EXPECT_EQ(toldStatuses(), "");
    updateSubActiveStatus("kf_hd001", "b", Active_HasGet, true);
    // kf_hd001 falls to 0, but kf_hd002 still has c to claim and holds the tab and the window at
    // 1.
    EXPECT_EQ(toldStatuses(), "kf_hd001=0 kf_lvcompete=1 kfhd001_kaifu=1 ");
    updateSubActiveStatus("kf_hd002", "c", Active_HasGet, true);
    // With the last claim gone the child goes to 0 but the two levels above go to -1. The tab can
    // still be looked up afterwards, yet it does not count as open.
    EXPECT_EQ(toldStatuses(), "kf_hd002=0 kf_lvcompete=-1 kfhd001_kaifu=-1 ");
    EXPECT_TRUE(getActive("kf_lvcompete")) << "a child stands in for it";
    EXPECT_FALSE(activeIsOpen("kf_lvcompete"));
}

TEST_F(Activities, OnlyChildrenInsideTheirHoursGiveADotAndNoOtherHidesIt) {
    openedAgo(1.5 * kDay);
    // At a day and a half this child is outside its hours, so its claim must not reach the tab. It
    // stays registered, and kf_hd001 has to give its dot in spite of it.
    showActive("kf_hd006", true, false, Active_CanGet);
    EXPECT_EQ(getActiveStatus("kf_lvcompete"), Active_NotGet);
    showActive("kf_hd001", true, false, Active_CanGet);
    EXPECT_EQ(getActiveStatus("kf_lvcompete"), Active_CanGet);
    EXPECT_EQ(getActiveStatus(Activity_kfhd), Active_CanGet);

    // A walk over children that did not stop at the activity itself would go round for ever here;
    // the status has to come back as -1.
    createActive("kf_sssg");
    EXPECT_EQ(getActiveStatus("kf_sssg"), -1) << "it is its own parent";

    openedAgo(100 * kDay);
    net().serverMergerTime = net().getServerTime() - kDay;
    EXPECT_FALSE(isInsideHours(GameConfigManager::getOpenSvrActive("hfzp1")));
    EXPECT_TRUE(isInsideHours(GameConfigManager::getOpenSvrActive("hfzp2")));
}

TEST_F(Activities, ANoticeOpensAnActivityUntilItsButtonHasCountedDown) {
    announce(Activity_kfhd, 1, "5000");
    EXPECT_TRUE(hasButton("so_206"));
    EXPECT_NEAR(getActiveLeftTime(Activity_kfhd), 5000, 1);
    // The closing notice has no time of its own and must not cut the countdown short: the 5000 ms
    // of the first notice still run.
    announce(Activity_kfhd, 2, "");
    EXPECT_NEAR(getActiveLeftTime(Activity_kfhd), 5000, 1);
    step(4);
    EXPECT_TRUE(activeIsOpen(Activity_kfhd));
    // Four seconds left one of the five; these three go past the end, and activity and button go
    // together.
    step(3);
    EXPECT_FALSE(activeIsOpen(Activity_kfhd));
    EXPECT_FALSE(hasButton("so_206"));
}

TEST_F(Activities, NoticesAreWeighedAgainstWhatThePlayerHasDone) {
    listen(EVENT_ACTIVE_OPEN_CHANGE);
    // With the status at 3 even a notice of type 0 leaves the activity open, and listeners are
    // told once.
    net().setPlayerValue(attr_kfjbp_status, 3);
    announce(Activity_kf_jbp, 0);
    EXPECT_TRUE(activeIsOpen(Activity_kf_jbp));
    EXPECT_EQ(toldStatuses(), "kf_zcjb=1 ");

    net().setPlayerValue(attr_kfjbp_status, -1);
    net().sszhuanPan = 1;
    net().kgflStatus = 1;
    // Type 1 alone does not open these. The first was open a moment ago, so an earlier opening
    // must not help it either.
    for (const char* refused : {Activity_kf_jbp, Activity_Xyzp, Activity_Kgfl, Activity_Zrfl_1, Activity_Hydzk_1}) {
        announce(refused, 1);
        EXPECT_FALSE(activeIsOpen(refused)) << refused;
    }
    // The time is stored although the button is held back. The attribute push for TASK_XIANSH_FBJH
    // then brings the button out without a second notice.
    announce(Activity_fbjh, 1, "9000");
    EXPECT_NEAR(getActiveLeftTime(Activity_fbjh), 9000, 1) << "kept for its task";
    EXPECT_FALSE(hasButton("so_2004"));
    push(S_3003_updatePlayerAttr, {{"list", List{Record{{"intValue", 10}, {"strValue", std::to_string(TASK_XIANSH_FBJH)}}}}});
    EXPECT_TRUE(hasButton("so_2004"));
}

TEST_F(Activities, ClaimableIdsAreStoredAndEndCloses) {
    push(S_1672_CanRewardIdsResp, {{"list", List{Record{{"id", "kf_fbdb"}, {"list", List{"a", "b"}}}}}});
    EXPECT_EQ(getSubActiveStatus("kf_fbdb", "b"), Active_CanGet);
    EXPECT_EQ(getActiveStatus(Activity_fbcc), Active_CanGet);
    // Here "end" is no part's id but closes the activity, and the stored status of b goes with it.
    push(S_1672_CanRewardIdsResp, {{"list", List{Record{{"id", "kf_fbdb"}, {"list", List{"end"}}}}}});
    EXPECT_FALSE(getSubActiveStatus("kf_fbdb", "b", true));

    // The second number is the end in seconds, one hour after the fixture's clock of
    // 1,700,000,000.
    push(S_1682_NoticeActiveBtn, {{"list", List{Record{{"intValue", 8}, {"intValue2", 1'700'003'600}}}}});
    EXPECT_TRUE(hasButton("so_258"));
    EXPECT_EQ(net().mSsayLikeHdEndTime[Activity_cwxy], 1'700'003'600);
    showActive(Activity_cwxy, false);
    EXPECT_FALSE(hasButton("so_258"));
    // The payment message names the activity and the part. It overwrites the end time with 1 and
    // brings the button back, although 1 read as a time is long past.
    push(S_1676_Str2Msg, {{"strValue", Activity_cwxy}, {"strValue2", "x"}});
    EXPECT_EQ(net().mSsayLikeHdEndTime[Activity_cwxy], 1);
    EXPECT_TRUE(hasButton("so_258")) << "its time ran out during the payment, but what was paid for must be claimed";

    showActive(Activity_cwxy, false);
    // Puts a real end time back; otherwise the check for 1 below would pass on what the payment
    // message left behind.
    net().mSsayLikeHdEndTime.set(Activity_cwxy, 1'700'003'600);
    push(S_1672_CanRewardIdsResp, {{"list", List{Record{{"id", Activity_cwxy}, {"list", List{"x"}}}}}});
    EXPECT_EQ(net().mSsayLikeHdEndTime[Activity_cwxy], 1);
    EXPECT_TRUE(hasButton("so_258")) << "the notice of the payment went with the line";
}

TEST_F(Activities, TheHudShowsOneFirstRechargeAtATime) {
    // Pushes the state of one kind and draws the four buttons as signs, in the order so_211,
    // so_208, so_222, so_221. "-+-+" means that the second and the last are shown.
    auto afterDone = [&](int kind, int state) {
        push(S_1682_NoticeActiveBtn, {{"list", List{Record{{"intValue", kind}, {"intValue2", state}}}}});
        std::string buttons;
        for (const char* system : {"so_211", "so_208", "so_222", "so_221"}) buttons += hasButton(system) ? '+' : '-';
        return buttons;
    };
    // The first three signs take turns: finishing kind 1 moves the plus to the second place, kind
    // 2 to the third, and kind 5 clears it. The last sign is the daily recharge, which appears
    // once kind 1 is done and stays.
    EXPECT_EQ(afterDone(1, 0), "+---");
    EXPECT_EQ(afterDone(1, 1), "-+-+");
    EXPECT_EQ(afterDone(2, 1), "--++");
    EXPECT_FALSE(checkRechageFljl());
    EXPECT_EQ(afterDone(5, 1), "---+");
    EXPECT_TRUE(checkRechageFljl());

    push(S_1661_EveryDayRecharge, {{"list", parts({2, 1})}});
    EXPECT_EQ(getActiveStatus(Activity_Mrcz), Active_CanGet);
    // This answer has no list. Counted as one, it would hold no unclaimed part and take the button
    // away while p2 still waits.
    push(S_1661_EveryDayRecharge, {{"errorNum", 2030}}, -1);
    EXPECT_TRUE(hasButton("so_221")) << "a refusal is no empty list";
    push(S_1661_EveryDayRecharge, {{"list", parts({2, 2})}});
    EXPECT_FALSE(hasButton("so_221"));
}

TEST_F(Activities, TheLoginAndTheEighthDayOpenPlansAndWheels) {
    loginAgain({{"touziStatus", 2}, {"superTouziStatus", 1}, {"sundayWelfare", 1}});
    EXPECT_EQ(getActiveStatus(Activity_Tzjh), Active_CanGet);
    EXPECT_EQ(getActive(Activity_Cjtz)["status"], -1);
    EXPECT_TRUE(activeIsOpen(Activity_Zrfl_1));
    // Zrfl belongs to Mondays and today is a Wednesday; the other three wait for the eighth day,
    // and the server is six and a half days old.
    for (const char* closed : {Activity_Tzjl, Activity_Xyzp, Activity_Zzzp, Activity_Zrfl}) EXPECT_FALSE(activeIsOpen(closed)) << closed;

    // A claim is set before the day changes, so that the last check of this block can show it does
    // not outlive the change.
    showActive("hfzp1", true, false, Active_CanGet);
    openedAgo(7.5 * kDay);
    // openedAgo() only moved the date; this call makes the registry look at it and ask for the
    // data of what has just opened.
    updateDayChange();
    for (const char* open : {Activity_Tzjl, Activity_Xyzp, Activity_Zzzp}) EXPECT_TRUE(activeIsOpen(open)) << open;
    EXPECT_TRUE(takeSent(C_1740_NULL) && takeSent(C_3016_NULL));
    EXPECT_EQ(getActiveStatus("hfzp1"), Active_NotGet);

    // Without a list there is nothing to judge the parts by, so the claim known from the login
    // stays. The next push does have a list, with p1 taken and p2 not ready, and clears it.
    push(S_1690_TouZiPanelResp, {{"touziStatus", 1}});
    EXPECT_EQ(getActiveStatus(Activity_Tzjh), Active_CanGet) << "an empty list says nothing";
    push(S_1692_TouZiPanelResp, {{"touziStatus", 1}, {"list", parts({2, 0})}});
    EXPECT_EQ(getActiveStatus(Activity_Tzjh), Active_NotGet);
    push(S_1740_SSZhuanPanResp, {{"list", List{Record{{"intValue3", 1}}}}});
    EXPECT_FALSE(activeIsOpen(Activity_Xyzp));
}

// Both plans are open after this login, but the activities of the eighth day are not. The two
// requests that the change of day sends for those must therefore be missing.
TEST_F(Activities, AfterALostConnectionOnlyOpenPlansAreAskedFor) {
    loginAgain({{"touziStatus", 1}, {"superTouziStatus", 2}});
    sent.clear();
    sendRefreshActive();
    for (int request : {C_1002_NULL, C_1672_NULL, C_1690_NULL, C_1696_NULL}) EXPECT_TRUE(takeSent(request)) << request;
    EXPECT_NOT_SENT(C_3016_NULL);
    EXPECT_NOT_SENT(C_1740_NULL);
}

TEST_F(Activities, TheWorkStartWelfareIsNotOfferedAgainOnceClaimed) {
    announce(Activity_Kgfl, 1);
    ASSERT_TRUE(activeIsOpen(Activity_Kgfl));
    // The answer to the claim is what has to be remembered: no player value is set by hand here,
    // and the same notice must be refused the second time.
    push(S_1189_NULL);
    EXPECT_FALSE(activeIsOpen(Activity_Kgfl));
    announce(Activity_Kgfl, 1);
    EXPECT_FALSE(activeIsOpen(Activity_Kgfl));
}

TEST_F(Activities, MidnightBringsTheDailyRechargeOnlyAfterAFirstRecharge) {
    // An open first recharge stands for a player who has not paid yet, so the push of the new day
    // must leave the daily one closed. Once it is closed, the same push opens it.
    showActive(Activity_First_j, true);
    showActive(Activity_Mrcz, false);
    push(S_1680_IntIdMsg, {{"intValue", 0}});
    EXPECT_FALSE(activeIsOpen(Activity_Mrcz));
    showActive(Activity_First_j, false);
    push(S_1680_IntIdMsg, {{"intValue", 0}});
    EXPECT_TRUE(activeIsOpen(Activity_Mrcz));
}

TEST_F(Activities, NeitherWeeklyKindBeginsInAMinuteThatEndsItsDay) {
    constexpr double kMondayStart = 1'700'409'600;
    struct Case { double seconds; bool ofMondays, ofOtherDays; };
    // Seconds from Monday 00:00. -61 is Sunday 23:58:59 and still counts for the other days, -30
    // is 23:59:30 and counts for neither; 86,370 is Monday 23:59:30, again for neither.
    const Case cases[]{
        {-61, false, true},
        {-30, false, false},
        {30, true, false},
        {86'370, false, false},
    };
    for (const auto& c : cases) {
        net().setServerTime((kMondayStart + c.seconds) * 1000);
        EXPECT_EQ(checkAcitvieOpenTime(Activity_Zrfl), c.ofMondays) << c.seconds;
        EXPECT_EQ(checkWeekHydAcitvie(Activity_Hydzk_1), c.ofOtherDays) << c.seconds;
    }
}

TEST_F(Activities, SuperValueOffersStayWhileOneIsOnSaleToday) {
    // The row "early" is limited to 3-5, which this server has passed, and its entry in the answer
    // carries no status. It must not hold the offer open once czth01_6 is claimed.
    GameConfigManager::mGameOpenSvrSubActive.setRows(util::decode(R"([{"pid": "kf_czth01", "id": "czth01_6"},
        {"pid": "kf_czth01", "id": "early", "completeConditionPar": [0, 0, "3-5"]}])"));
    for (int status : {Active_NotGet, Active_HasGet}) {
        updateCzthStatus();
        EXPECT_SENT(C_1670_IdMsg, {{"strValue", Activity_Czth}});
        reply(0, {{"list", List{Record{{"id", "czth01_6"}, {"status", status}}, Record{{"id", "early"}}}}});
        EXPECT_EQ(activeIsOpen(Activity_Czth), status == Active_NotGet);
        EXPECT_EQ(net().mChongWuShenLi, status == Active_HasGet);
    }
}

TEST_F(Activities, SalesShowADotForChangedGoodsAndEndWhenBoughtOut) {
    announce(Activity_Fkms, 1);
    EXPECT_SENT(C_2109_IdMsg, {{"strValue", Activity_Fkms}});
    net().setPlayerValue(attr_todayrecharge_rmb, 1000);
    // The same goods are pushed twice. The first list is new and gives a dot; the second changes
    // nothing, and the dot is gone.
    for (int status : {Active_CanGet, Active_NotGet}) {
        push(S_2109_MiaoshaResp, {{"id", Activity_Fkms}, {"list", List{Record{{"strValue", "msI4302019_1"}}}}});
        EXPECT_EQ(getActiveStatus(Activity_Fkms), status);
    }

    announce(Activity_Ryzl, 1);
    // Counts of 1, 2 and 4 leave something to buy, while 1, 2 and 5 are everything, so the button
    // goes with the last one.
    for (int last : {4, 5}) {
        Value bought = List{};
        for (int count : {1, 2, last}) bought.push({{"intValue", bought.size() + 1}, {"intValue2", count}});
        push(S_2306_BuyFashenList, {{"list", bought}});
        EXPECT_EQ(hasButton("so_2006"), last == 4);
    }
}

TEST_F(Activities, AnOperatorsSingleWindowShowsOnceAndGoesWhenAllIsClaimed) {
    listen(EVENT_YUNYING_1353);
    announceEvent("first", 8005, 0);
    EXPECT_SENT(C_1353_IdMsg, {{"strValue", "first"}});
    // A second event of the same family must wait, so the data still holds one entry. The 1 came
    // with "second", yet the dot is expected on "first", the one that is shown.
    announceEvent("second", 8005, 1);
    EXPECT_EQ(getYunYingDatas().size(), 1u);
    EXPECT_EQ(getActiveStatus("first"), Active_CanGet);
    EXPECT_EQ(getActiveStatus(Activity_yyhd), Active_CanGet);
    EXPECT_TRUE(getYunYingDataByAlone(8005)["cmd"].same(List{"open", "Panel_yyhd_hwzl", "first"}));

    // While the window has something to claim it keeps its place. When all is taken "first" gives
    // it up and "second" moves in without a new notice.
    for (int status : {Active_CanGet, Active_HasGet}) {
        push(S_1353_OpenPanelResp, {{"oaid", "first"}, {"imgId", "imgscene/a.jpg"}, {"list", List{Record{{"status", status}}}}});
        EXPECT_EQ(hasButton("first"), status == Active_CanGet);
        EXPECT_EQ(hasButton("second"), status == Active_HasGet) << "it has waited for the window";
        // The path is changed on its way to the listeners: imgscene/ from the server arrives as
        // imgbg/.
        EXPECT_EQ(events.back()["msg"]["imgId"], "imgbg/a.jpg");
    }
    announceEvent("unknown", 8011, -1);
    EXPECT_FALSE(getYunYingDatas()["unknown"]["panelType"]);
}

TEST_F(Activities, FromDayFifteenTheOperatorsEventsShareOneButton) {
    announceEvent("early", 5000, 0);
    // "early" was announced at six and a half days and keeps a button of its own. "late" comes at
    // fourteen and a half, on the fifteenth day, and is reached through the shared one.
    openedAgo(14.5 * kDay);
    announceEvent("late", 5000, 0);
    EXPECT_TRUE(hasButton("early") && hasButton(Activity_yyhd) && !hasButton("late"));
    push(S_1351_IdMsg, {{"strValue", "early"}});
    EXPECT_TRUE(!hasButton("early") && hasButton(Activity_yyhd));
    push(S_1351_IdMsg, {{"strValue", "late"}});
    EXPECT_FALSE(hasButton(Activity_yyhd));

    announce(Activity_kf_gbfl, 1);
    updateActiveStatus(Activity_kf_gbfl, Active_CanGet, true);
    EXPECT_EQ(getActive(Activity_bqzg)["status"], Active_CanGet);
    // A claimed child sets the shared entry to NotGet and not to HasGet.
    updateActiveStatus(Activity_kf_gbfl, Active_HasGet, true);
    EXPECT_EQ(getActive(Activity_bqzg)["status"], Active_NotGet);
    announce(Activity_Gwc, 1);                     // one without a row of its own
    updateActiveStatus(Activity_Gwc, Active_CanGet, true);
    EXPECT_EQ(getActive(Activity_bqzg)["status"], Active_CanGet);
}

TEST_F(Activities, AnEventWithoutAWindowGivesTheirButtonNeitherAPlaceNorADot) {
    openedAgo(14.5 * kDay);
    // It comes with a claim on purpose: neither the shared button nor, once "usual" has opened it,
    // the button's dot may come from an event that has no window.
    announceEvent("windowless", 8002, Active_CanGet);
    EXPECT_FALSE(hasButton(Activity_yyhd));
    announceEvent("usual", 5000, 0);
    EXPECT_TRUE(hasButton(Activity_yyhd));
    EXPECT_EQ(getActiveStatus(Activity_yyhd), Active_NotGet);
    push(S_1351_IdMsg, {{"strValue", "usual"}});
    EXPECT_FALSE(hasButton(Activity_yyhd));
}

TEST_F(Activities, AChannelsEventComesWithItsDatesAndTheRecharge) {
    // The clock stands at 06:13:20 on the 15th. An end on that day without an hour is still ahead,
    // an end at hour 6 passed thirteen minutes ago, and "paid" has no dates but asks for a
    // recharge of 648.
    GameConfigManager::gameTempActive.setRows(util::decode(R"({
        "noon": {"id": "noon", "hdId": "noon", "plat": "all", "startTime": [2023, 11, 1], "endTime": [2023, 11, 15]},
        "over": {"id": "over", "hdId": "over", "plat": "all", "startTime": [2023, 11, 1], "endTime": [2023, 11, 15, 6]},
        "paid": {"id": "paid", "hdId": "paid", "plat": "all", "recharge": 648}})"));
    net().setPlayerValue(attr_ZRMB, 600);
    initPlatActive();
    EXPECT_TRUE(activeIsOpen("noon") && !activeIsOpen("over") && !activeIsOpen("paid"));
    net().setPlayerValue(attr_ZRMB, 648);
    // The event carries no sum, so the attribute has to be set before it is sent.
    net().dispatchEvent(EVENT_RECHARGE_SUCCESS);
    EXPECT_TRUE(hasButton("paid"));
}

TEST_F(Activities, TimesAreToldFromTheOpeningOrTheMerger) {
    net().serverOpenTime = 1'699'804'800'000;      // Monday the 13th, 00:00
    // The merger is a day after the opening, so the two give different dates: the seven days of
    // kf_hflc begin on the 14th, the day of the merger.
    net().serverMergerTime = net().serverOpenTime + kDay;
    auto told = [](const char* id) {
        const Value row = GameConfigManager::getOpenSvrActive(id);
        return getAcitveShowTime(row, 8, row["type"].i());
    };
    EXPECT_EQ(told("kf_sssg"), "11月16日00:00--11月17日23:59");
    EXPECT_EQ(told("kf_hflc"), "11月14日00:00--11月20日23:59");
    EXPECT_EQ(told("kf_hfth"), "即日起--11月20日23:59");
    EXPECT_EQ(getQdhdActiveShowTime(net().serverOpenTime, net().serverMergerTime, 2), "00:00:00--23:59:59");
    // Days left are rounded up: exactly one day is 1, and a single millisecond more makes it 2.
    EXPECT_EQ(getActiveLeftDay(0, kDay), 1);
    EXPECT_EQ(getActiveLeftDay(0, kDay + 1), 2);
}

TEST_F(Activities, TheNextBattleForTheCityIsTheNearestOfItsOpenings) {
    constexpr double kMidnight = 1'699'977'600;    // today's; it is the server's day 7
    struct Case { int openType; const char* range; int activeDay; double hours; };
    // Weekday 3 is today, a Wednesday. 20:00 is still ahead, but 06:00 has begun, so the next one
    // is a week off. Monday is five days on. With activeDay 8 tomorrow's Thursday is passed over
    // for the one after it.
    const Case cases[]{
        {1, "3,20:00-3,21:00", 0, 20},          {1, "3,06:00-3,07:00", 0, 7 * 24 + 6},      {1, "1,20:00-1,21:00", 0, 5 * 24 + 20},
        {1, "4,20:00-4,21:00", 8, 8 * 24 + 20}, {2, "10,20:30-10,21:00", 0, 2 * 24 + 20.5},
    };
    // Replaces the whole table, so each case is judged with a single row.
    auto plan = [](int openType, const char* range, int activeDay) {
        const Value row = {{"id", "hd006_1"}, {"openType", openType}, {"timeRange", List{range}}, {"activeDay", activeDay}};
        GameConfigManager::gameActivity.setRows({{"hd006_1", row}});
        return getXyzbOpenLeftTime();
    };
    for (const auto& c : cases) EXPECT_EQ(plan(c.openType, c.range, c.activeDay).at, kMidnight + c.hours * 3600) << c.range;
    // Type 2 names a day of the server and not of the week, so day 1 does not come round again and
    // the answer is 0.
    EXPECT_EQ(plan(2, "1,20:00-1,21:00", 0).at, 0);
    announce("hd006_1", 1);
    // The row is still the one whose day is past, so `runs` has to come from the notice and not
    // from the planned hours.
    EXPECT_TRUE(getXyzbOpenLeftTime().runs);
}

}  // namespace
