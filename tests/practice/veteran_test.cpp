// The veteran as the client sees him.
#include <set>

#include "app/const/Const.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/server_days.h"
#include "client_test.h"
#include "core/clock.h"
#include "native/world/ghosts.h"
#include "practice/world/attributes.h"
#include "practice/world/bag.h"

TEST_F(ClientTest, TheVeteranHasAGuildFriendsAndRoomInTheBag) {
    server.veteran()["attributes"].set("attr_shengwang_num", 77);  // no login record carries it
    enterAsVeteran();
    EXPECT_GT(net().mLevel, 600);
    EXPECT_EQ(net().getPlayerValue(Const::attr_Fairy), 20);
    EXPECT_EQ(net().getFamilyInfoByKey("familyname"), "青云门");
    // friendList is counted from 0 here, unlike the lists of the state.
    EXPECT_GT(net().friendList[0].size(), 2u);
    EXPECT_EQ(net().getPlayerValue(Const::attr_shengwang_num), 77);
    EXPECT_GE(net().getLeftBagNum(), 25) << "things for the bag belong under \"materials\"";

    double money = net().mMoney;
    // Composing needs its materials, and the veteran doesn't carry them before they are supplied.
    server.supply("compose");
    net().sendPbMsg(C_325_EqupCompose, {{"realId", "I2701002"}, {"count", 1}, {"isBinded", 1}});
    step();
    EXPECT_LT(net().mMoney, money);
    // Both sides must agree on what is left after paying.
    EXPECT_EQ(server.state()["player"]["bindMoney"], net().mMoney);
}

TEST_F(ClientTest, TheVeteransValuesStayAboveNothingWhicheverPieceComesOff) {
    enterAsVeteran();
    const auto settle = [] {                       // growth is settled after each request
        net().sendPacketCallBack(C_41_NULL, {}, [](const Value&, int) {});
        step();
    };
    // Settled once before anything comes off, so that the first piece is compared with a finished
    // state.
    settle();
    const Value items = server.state()["items"];
    int looked = 0;
    for (size_t at = 1; at <= items.size(); ++at) {
        // The entry is the server's own record and not a copy, so setting a field moves the thing
        // in the game.
        const Value item = items[at];
        const int place = item["currentIndexX"].i();
        // What lies in a store isn't worn, and taking it out would change no value.
        if (Practice::isStore(place)) continue;
        ++looked;
        // Container 1 is the bag: the piece is taken off but still owned.
        item.set("currentIndexX", 1);
        settle();
        for (const auto& [name, amount] : server.state()["gives"].fields())
            if (Practice::isAttribute(name.text()))
                EXPECT_GE(Practice::attribute(server.state(), name.text()).num(), 0) << name.text() << " without " << item["id"].str();
        // Put back and settled before the next one, so that just one piece is missing at a time.
        item.set("currentIndexX", place);
        settle();
    }
    // Without this the test would also pass if no piece had been looked at.
    EXPECT_GT(looked, 50);
}

TEST_F(ClientTest, OnlyActivitiesAndSpecialOccasionsAreShutToTheVeteran) {
    constexpr int kByLevel = 0, kByDayAndLevel = 7;
    const std::set<std::string> occasions{"so_349", "so_357", "so_111"};  // for lower levels; of some channels; while a bounty is out
    enterAsVeteran();
    // These are the rows that still wait to be opened. Those tied to an activity or a platform are
    // passed over. None of the others may wait for a level, or for a day and a level, as the
    // veteran has reached both.
    for (const Value& row : FunManager::getNeedTrigger().items()) {
        if (row["activityId"] || row["platformId"] || occasions.contains(row["id"].str())) continue;
        EXPECT_TRUE(row["mode"] != kByLevel && row["mode"] != kByDayAndLevel) << row["id"].str();
    }
}

TEST_F(ClientTest, BoughtLevelsOpenTheSystemsOnTheWay) {
    // Two levels below the 400 that the system asks for, so it starts out shut.
    enterAsVeteran({{"lv", 398}});
    auto starCoresAreOpen = [] { return FunManager::checkIsOpen("Panel_skill_baseExt", 4, true); };        // from level 400 on
    EXPECT_FALSE(starCoresAreOpen());
    // The request takes the player from 398 to 600 at once, past the level at which the system
    // opens. The client must notice that without a new login.
    net().sendPbMsg(C_3123_NULL);
    step();
    EXPECT_EQ(net().mLevel, 600);
    EXPECT_TRUE(starCoresAreOpen());
}

TEST_F(ClientTest, WhatFallsLiesForThreeMinutes) {
    auto lying = [] { return NetCC::getNearGhost(Const::GHOST_ITEM).size(); };
    enterGame();                                   // the veteran has a pet that picks things up
    serve();
    // Other things may lie there already, so the test counts from their number.
    const size_t fromTheStart = lying();
    server.run(R"([["drop", "I2600001", 40, 41]])");
    // 170 and 2 seconds make 172, short of the 180, and the thing still lies there. Another 10
    // make 182, and it is gone for the client and the server alike.
    Clock::step(170);
    step(2);
    EXPECT_EQ(lying(), fromTheStart + 1);
    step(10);
    EXPECT_EQ(lying(), fromTheStart);
    EXPECT_EQ(server.state()["drops"]["m10101"].size(), fromTheStart);
}

TEST_F(ClientTest, DaysOfRechargingCountInARowAndArtefactsByTheirLevels) {
    enterAsVeteran();
    auto activity = [this](Key id) { return server.state()["activity"]["of"][id]; };
    auto rechargeOn = [this](int day) {
        // Setting today's amount back to 0 makes each call the first recharge of its day. The
        // steps then count the recharge and tell the other systems of it.
        server.run(R"([["day", %s], ["set", "attr_todayrecharge_gold", 0],
                       ["do", "count recharge", {"rmb": 10}], ["emit", "recharge", {"goods": {"rmb": 10}}]])",
                   {day});
    };
    // The gap at day 9 starts the row anew, so 10, 11 and 12 count 3. With 13 and 14 it reaches 5,
    // and the reward can be fetched.
    for (int day : {8, 10, 11, 12}) rechargeOn(day);
    EXPECT_EQ(activity("kf_jplcdl")["counts"]["jplcdl_6"], 3) << "the ninth day was missed";
    EXPECT_FALSE(activity("kf_jplcdl")["status"]["jplcdl_6"]);
    for (int day : {13, 14}) rechargeOn(day);
    EXPECT_EQ(activity("kf_jplcdl")["status"]["jplcdl_6"], Const::Active_CanGet);
    EXPECT_EQ(activity("kf_hdlxcz")["count"], 5);
    EXPECT_EQ(server.state()["operator"]["pages"]["t67"]["rows"][4]["status"], Const::Active_CanGet);

    EXPECT_FALSE(activity("kf_fbdb")["status"]["fbdb_1"]);
    server.run(R"([["set", "artefacts.owned[kind=1, type=1].lv", 9], ["do", "count artefact levels"]])");
    EXPECT_EQ(activity("kf_fbdb")["count"], 10);
    EXPECT_EQ(activity("kf_fbdb")["status"]["fbdb_2"], Const::Active_CanGet);
}

TEST_F(ClientTest, EventsOpenAndCloseAtTheHoursOfTheCalendar) {
    // Only the date is set, while the running time goes on from where it was.
    Clock::setManual(Clock::now(), Clock::fromLocalDate({2031, 3, 3, 16, 55, 0}));     // a Monday
    // The day is changed before he enters, so the login already finds it.
    server.changeVeteran(R"([["day", 9]])");
    enterAsVeteran();
    EXPECT_TRUE(ActiveManager::activeIsOpen("hd001")) << "all day";
    EXPECT_TRUE(ActiveManager::activeIsOpen("hd006")) << "from 16:30 to 17:00";
    EXPECT_TRUE(ActiveManager::activeIsOpen("hd007")) << "from 16:00 to 17:00";
    // 420 seconds are 7 minutes: from 16:55 to 17:02, past the end of both events.
    Clock::step(420);
    step(2);
    EXPECT_FALSE(ActiveManager::activeIsOpen("hd006") || ActiveManager::activeIsOpen("hd007"));

    // Day 7 is the last of the first week and day 8 the first one after it.
    for (int day : {7, 8}) {
        server.run(R"([["day", %d], ["set", "timedEvents.minute", 0]])", {day});
        step(2);
        EXPECT_EQ(ActiveManager::activeIsOpen("hd019"), day == 7) << "only in the first week";
    }
}

TEST_F(ClientTest, WhoWasAwayFindsWhatHeEarnedMeanwhile) {
    // Times are in milliseconds here: 7200000 are 120 minutes. At this zhanDouLi each minute earns
    // 947, so 120 * 947 = 113640 are expected.
    server.changeVeteran(
        R"([["set", "welfare.offline", []], ["set", "welfare.seen", "${now - 7200000}"], ["set", "player.zhanDouLi", 450000]])");
    enterAsVeteran();
    EXPECT_EQ(server.state()["welfare"]["offline"][1]["intValue"], 120 * 947);
    EXPECT_EQ(server.state()["welfare"]["doubling"], 1 + 11 + 13) << "diamonds, by what is doubled";

    // The first "play" has already moved the time at which he was last seen, so the second finds
    // no new absence.
    for (int again = 0; again < 2; ++again) server.run(R"([["emit", "play"]])");
    EXPECT_EQ(server.state()["welfare"]["minutesAway"], 120) << "an absence counts once";
    // Ten more minutes on top of the 120.
    server.run(R"([["set", "welfare.seen", "${now - 600000}"], ["emit", "play"]])");
    EXPECT_EQ(server.state()["welfare"]["minutesAway"], 130) << "what was not claimed adds up";
    // Two days would be 2880 minutes, but the sum stops at 480, which is eight hours.
    server.run(R"([["set", "welfare.seen", "${now - 172800000}"], ["emit", "play"]])");
    EXPECT_EQ(server.state()["welfare"]["minutesAway"], 480);
}

TEST_F(ClientTest, WhatWasLeftUndoneYesterdayCanBeRetrieved) {
    enterAsVeteran();
    // Taken before the steps below, as the number of times that a fresh day allows.
    const int usual = TaskControl::getDailyTaskCount("100");
    // Kind 6 is left with 4 turns, and the single one of kind 100 is used up. Setting the day to 0
    // then makes today a new day, whichever date it is.
    server.run(R"~([["set", "pre.dailyCounts[strValue='6'].intValue", 4], ["set", "pre.dailyCounts[strValue='100'].intValue", 1],
                    ["do", "use daily count", ["100"]], ["set", "calendar.day", 0]])~");
    step(2);
    EXPECT_EQ(TaskControl::getDailyTaskCount("100"), usual) << "and it can be done again";
    const Value welfare = server.state()["welfare"];
    EXPECT_EQ(welfare["missed"][1]["count"], 4);
    // The list holds only kinds with something left, so the entry after the first is already that
    // of index 3.
    EXPECT_EQ(welfare["missed"][2]["index"], 3) << "the second kind was done";
    EXPECT_EQ(welfare["signed"].size(), 0u) << "a new month";
}

TEST_F(ClientTest, AWeekAndAMonthBeginAlsoForWhoWasAwayOnTheirFirstDay) {
    constexpr double kWednesday = 1'700'640'000;
    Clock::setManual(Clock::now(), kWednesday);
    enterAsVeteran();
    // The two answers say whether the weekly pack can be bought again, and whether the monthly
    // pack can be and the month's count on the wheel is back at 0.
    auto isBoughtAgain = [this](int daysAway) {
        server.run(R"~([["set", "recharge.packs", {"21001": 1, "31001": 1}], ["set", "wheels.lucky.months", [5, 0, 0, 0]],
                                   ["set", "calendar.day", "${today - %d * 86400000}"]])~",
                   {daysAway});
        step(2);
        const Value packs = server.state()["recharge"]["packs"];
        return std::pair(!packs["21001"], !packs["31001"] && server.state()["wheels"]["lucky"]["months"][1] == 0);
    };
    // It is Wednesday the 22nd of November. Two days back is Monday of the same week, three days
    // back is Sunday of the week before, and 22 days back is the 31st of October.
    EXPECT_EQ(isBoughtAgain(2), std::pair(false, false)) << "since Monday";
    EXPECT_EQ(isBoughtAgain(3), std::pair(true, false)) << "since Sunday";
    EXPECT_EQ(isBoughtAgain(22), std::pair(true, true)) << "since the last month";
}

TEST(Systems, AWindowKnowsItsFolder) { EXPECT_EQ(Panels::systemOf("Panel_prompt"), "prompt"); }

// Runs the same check for each date given at the end, by setting the clock to it before the
// veteran enters.
class ServerDay : public ClientTest, public testing::WithParamInterface<Clock::Date> {};

TEST_P(ServerDay, IsTheSeventh) {
    Clock::setManual(Clock::now(), Clock::fromLocalDate(GetParam()));
    enterAsVeteran();
    // The opening day is reckoned back from the date of the clock, so it comes out as 7 on any of
    // them.
    EXPECT_EQ(game::getSvrOpenDay(), 7);
}

// The edges of the calendar: the first moment of a March, with the seven days reaching back into
// February, and ten seconds before the end of a leap year.
INSTANTIATE_TEST_SUITE_P(WhateverTheDate, ServerDay,
                         testing::Values(Clock::Date{2031, 3, 1, 0, 0, 0}, Clock::Date{2024, 12, 31, 23, 59, 50}));
