// The cave paradise, the maze, the thieves, the demons and the beast invasions.
#include "app/control/main_role/MainRole.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/activity.h"
#include "app/manager/config/items.h"
#include "app/myutil/items.h"
#include "core/clock.h"
#include "join_event.h"
#include "native/world/ghosts.h"
#include "on_the_map.h"
#include "play_test.h"

using EventTrackers = PlayTest;

TEST_F(EventTrackers, TheCalendarLeadsIntoEachEventAndItsTrackerOutAgain) {
    struct Case { const char *event, *tracker; bool hasNpc; };
    for (const Case& c : {Case{"洞天福地", "Panel_activity_dtfd_zhuizong", true}, {"群雄战魔神", "Panel_demon", false}}) {
        openCalendar();
        joinEvent(c.event);
        // Where an NPC stands in between, his window has to be confirmed first; the other event
        // leads straight to its tracker.
        if (c.hasNpc) {
            awaitOpen("Panel_activity");
            tap("btn_enter");
        }
        awaitOpen(c.tracker);
        press("btn_tuichu");
        EXPECT_FALSE(isOpen(c.tracker));
    }
}

TEST_F(EventTrackers, WhoPlaysIsCalledWhenAnEventBegins) {
    Clock::setZoneOffset(8 * 3600);
    Clock::setManual(Clock::now(), Clock::fromLocalDate({2023, 11, 15, 15, 59, 55}));
    step(2);
    // It is 15:59:57 and whatever was said so far is dropped. The next step passes 16:00, so the
    // text read afterwards belongs to the beginning of the event.
    told();
    step(5);
    EXPECT_EQ(told(), "双倍押运已开启，快来参加吧！");
}

TEST_F(EventTrackers, TheMazeIsPlayedToItsReward) {
    openCalendar();
    auto guardStones = [] { return net().getAllItemCountById({}, "I2603001"); };
    const int before = guardStones();
    joinEvent("四象迷阵");
    awaitOpen("Panel_activity");
    tap("btn_enter");
    awaitOpen("Panel_activity_sxmz_zhuizong");
    press("Button5_2");
    EXPECT_EQ(MyUtil::getItemIcon(shown("Image5_2")).param().count, 2);
    awaitOpen("Panel_activity_sxmz_res", 60);
    EXPECT_GT(guardStones(), before);
    EXPECT_FALSE(isOpen("Panel_activity_sxmz_zhuizong"));
}

TEST_F(EventTrackers, WhoStaysInACursedQuarterOfTheMazeLosesLifeUntilHeDrinksAPotionOrLeaves) {
    goTo("m80401");
    serve();
    step(12);
    // With 900 players left and five minutes to go, the battle cannot end during the test, neither
    // by a last survivor nor by its time.
    arrangeUnserved(
        R"([["set", "battles.maze.left", 900], ["set", "battles.maze.ends", "${now + 300000}"], ["set", "player.currentX", 10], ["set", "player.currentY", 10]])");
    serve();
    auto life = [] { return net().getPlayerValue(Const::net_hp).num(); };
    const double whole = life();
    step(26);
    EXPECT_EQ(life(), whole);
    // No life is lost in the first 26 s, but some is within the 8 that follow.
    step(8);
    const double cursed = life();
    EXPECT_LT(cursed, whole);
    press("Button5_2");
    step(6);
    EXPECT_GT(life(), cursed);
    // The quarter stays passable while the player is in it, so that he can get out. Once he has
    // been moved to (20, 20), cell (10, 10) is blocked behind him.
    EXPECT_FALSE(NetCC::getMap()->getLogicBlock(10, 10));
    server.run(R"([["set", "player.currentX", 20], ["set", "player.currentY", 20]])");
    step(2);
    EXPECT_TRUE(NetCC::getMap()->getLogicBlock(10, 10));
    EXPECT_FALSE(NetCC::getMap()->getLogicBlock(20, 20));
}

TEST_F(EventTrackers, WhoIsLeftWhenTheMazeClosesHasWon) {
    server.hurry(false);
    goTo("m80401");
    serve();
    step(12);
    // The player has far more life than he can lose, and the battle ends in 75 s. The check after
    // 5 s shows that still 4 are left, so it is the closing time and not the death of the others
    // that brings the victory.
    server.run(
        R"([["set", "battles.maze.left", 4], ["set", "battles.maze.ends", "${now + 75000}"], ["set", "player.hp", 1e12], ["set", "net_hp", 1e12]])");
    step(5);
    EXPECT_EQ(server.state()["battles"]["maze"]["left"], 4);
    awaitOpen("Panel_activity_sxmz_res", 75);
    EXPECT_TRUE(says("lb_temp", "击杀")) << textOf("lb_temp");
}

TEST_F(EventTrackers, TheThievesAreBeatenInTheirCamp) {
    openCalendar();
    joinEvent("魔盗入侵");
    awaitOpen("Panel_thief");
    EXPECT_EQ(textOf("txt_wabingvalue") + " " + textOf("txt_wawangvalue"), "4/4 0/1 (未出现)");
    MainRole::startAutoFight();
    Player::until("the last chest", [] { return !isOpen("Panel_thief"); }, 90);
    // currentX is the number of chests still lying there, the first figure of txt_goldgiftvalue,
    // so zero means that the camp is cleared.
    EXPECT_EQ(net()._shiefInfo["currentX"], 0);
    EXPECT_FALSE(ActiveManager::activeIsOpen("hd001"));
}

TEST_F(EventTrackers, TheParadiseShowsGainsUntilItsTimeIsUp) {
    serve(false);
    show("Panel_activity_dtfd_zhuizong");
    auto tell = [&](const Value& points, int seconds) {
        // The end is sent as a point in server time, in milliseconds, and not as a duration.
        push(S_1068_FirePanelResp, {{"list", points}, {"lv", 2}, {"time", (net().getServerTimeSecond() + seconds) * 1000}});
    };
    tell(List{Record{{"intValue", 30}}}, 4);
    // The empty list must not reset the points: the gain shown below is 45 - 30 = 15.
    tell(List{}, 100);
    tell(List{Record{{"intValue", 45}}}, 100);
    EXPECT_EQ(textOf("BitmapFontLabel_2") + " " + textOf("txt_jifen"), "+15 45");
    // The first message ended the event after 4 s. The 100 s of the later ones do not prolong it.
    step(4.5);
    EXPECT_FALSE(isOpen("Panel_activity_dtfd_zhuizong"));
}

TEST_F(EventTrackers, TheMazeCountsToItsStartOnce) {
    serve(false);
    show("Panel_activity_sxmz_zhuizong");
    push(S_1062_LakeInfResp, {{"count", 12}, {"life", 3}, {"canUseTime", 2000}});
    // -1 means no change, and a countdown that has begun is not set anew. The joined text is 12
    // players, 3 lives and the label with 00:02.
    push(S_1062_LakeInfResp, {{"count", -1}, {"life", -1}, {"time", -1}, {"canUseTime", 60000}});
    EXPECT_EQ(textOf("lb_PeopleNums") + textOf("lb_ReLifeTimes") + textOf("Text2_1") + textOf("lb_RemainingTime"), "123开始倒计时：00:02");
    step(2.5);
    EXPECT_EQ(textOf("txt_words", 1) + textOf("txt_words", 2), "战斗开始");
    // After the start the clock shows the remaining time, 3725000 ms as 01:02:05, and another
    // canUseTime does not bring the first countdown back.
    push(S_1062_LakeInfResp, {{"time", 3'725'000}, {"canUseTime", 5000}});
    EXPECT_EQ(textOf("Text2_1") + textOf("lb_RemainingTime"), "剩余时间：01:02:05");

    listen(EVENT_TIME_DOWN);
    push(S_1063_IntIdMsg, {{"intValue", 5}});
    // A key without a text must raise no event. The known key 1070 does, with %d still in place
    // for the seconds.
    push(S_1070_IntStrMsg, {{"strValue", "987654"}});
    EXPECT_TRUE(events.empty());
    push(S_1070_IntStrMsg, {{"strValue", "1070"}});
    EXPECT_EQ(events.at(0)["params"]["text"], "%d秒后青龙区域将降下诅咒");
}

TEST_F(EventTrackers, TheMazeClosesAndCursesTheAreasThatTheServerNames) {
    serve(false);
    layGroundWithAreas();
    show("Panel_activity_sxmz_zhuizong");
    push(S_1062_LakeInfResp, {{"list", List{2, 4}}});
    // The numbers of the closed areas are joined, so "24" stands for areas 2 and 4.
    EXPECT_EQ(closedAreas(), "24");

    push(S_1063_IntIdMsg, {{"intValue", 2}});
    EXPECT_FALSE(onTheMap("effect 460003").empty());
}

TEST_F(EventTrackers, TheParadiseLightsItsMap) {
    serve(false);
    show("Panel_activity_dtfd_zhuizong");
    EXPECT_EQ(onTheMap("effect 409001").size(), 7u);
}

TEST_F(EventTrackers, KillStreaksHaveTheirBanners) {
    serve(false);
    show("Panel_activity_sxmz_zhuizong");
    // The words change by steps: 2 and 3 differ, and 10 begins a higher one than 9. Without kills
    // the banner has no text.
    for (auto [kills, words] : {std::pair(0, ""), {2, "斩杀"}, {3, "三连"}, {9, "疯狂"}, {10, "超凡"}}) {
        Record changes{{Const::net_conKillNum, Record{{"newValue", kills}}}};
        net().dispatchEvent(EVENT_ATTRIBUTE_CHANGE, {{"msg", changes}});
        EXPECT_EQ(shown("img_half").find("txt_words").as<Text>().text(), words);
        step(2);
    }
}

TEST_F(EventTrackers, TheMazeRewardsVictoryAndDefeat) {
    for (auto [outcome, rewards] : {std::pair(1, 3), {0, 2}}) {
        push(S_1066_IntIdMsg, {{"intValue", outcome}});
        step(0.5);
        EXPECT_EQ(rowsOf("listv_items"), rewards);
    }
    // Defeat came last, so its text has to have replaced that of the victory.
    EXPECT_EQ(textOf("lb_temp"), "您在活动中已战败!");
}

TEST_F(EventTrackers, TheThievesEndWithTheirChests) {
    announce("hd001");
    net().dispatchEvent(EVENT_ACTIVE_AREA_CHANGE, {{"pars", List{"hd001"}}, {"type", 1}});
    step(0.5);
    EXPECT_FALSE(shown("txt_wabingvalue") || shown("txt_goldgiftvalue"));
    // Status 1 means that the chief has appeared. 61500 ms are shown as 62 s, so a begun second
    // counts in full.
    push(S_1069_DaobaozeiResp, {{"count", 60}, {"x", 0}, {"status", 1}, {"time", 61500}});
    EXPECT_EQ(textOf("txt_wabingvalue") + " " + textOf("txt_wawangvalue") + " " + textOf("txt_left_time"), "0/60 1/1 (已出现) 00:01:02");
    // With status 0 the display turns to the chests, currentX of currentY, and takes its time from
    // clientTime. When that reaches zero, the tracker closes and the event counts as over.
    push(S_1069_DaobaozeiResp, {{"status", 0}, {"currentX", 7}, {"currentY", 20}, {"clientTime", 9000}});
    EXPECT_EQ(textOf("txt_goldgiftvalue") + " " + textOf("txt_left_time"), "7/20 00:00:09");
    push(S_1069_DaobaozeiResp, {{"status", 0}, {"clientTime", 0}});
    step();
    EXPECT_FALSE(isOpen("Panel_thief") || ActiveManager::activeIsOpen("hd001"));
}

TEST_F(EventTrackers, TheDemonsAnnounceChangesOfSide) {
    serve(false);
    show("Panel_demon");
    // Takes out the request sent on opening; the reply below is its answer.
    takeSent(C_1951_NULL);
    reply(0, {{"strValue", "30000"}, {"strValue2", "0"}});
    EXPECT_TRUE(isOpen("Panel_time_altas"));
    struct Case { bool own; int side; const char* begins; };
    // The rows form one story, and the words depend on the side the player leaves as well as on
    // the new one. Side 1 reads differently after 2 than after 3, and side 2 differently after 0,
    // 1 and 4. Reordering the rows would change what is said.
    const Case cases[]{
        {false, 4, ""},           {true, 0, ""},           {true, 2, "瘟疫爆发"},
        {false, 4, "最后的仙班"}, {false, 3, ""},          {true, 1, "你被魔神成员杀害"},
        {true, 3, "你被感染"},    {true, 1, "你失去了"},   {true, 2, "你获得了净化"},
        {true, 4, "你已化身"},    {true, 2, "仙班的危机"},
    };
    for (const Case& c : cases) {
        told();
        push(S_1952_IntStr2Msg, {{"strValue", c.own ? net().mId : "r3"}, {"intValue", c.side}});
        std::string said = told();
        EXPECT_TRUE(*c.begins ? said.starts_with(c.begins) : said.empty()) << c.begins << ": " << said;
    }
}

TEST_F(EventTrackers, TheDemonsRankByPoints) {
    serve(false);
    show("Panel_demon");
    // The first value is only a starting point, the rise from 10 to 15 is announced as 5, and a
    // fall to 12 is passed over in silence.
    for (auto [points, said] : {std::pair(10, ""), {15, "获得5积分"}, {12, ""}}) {
        told();
        push(S_1956_IntIdMsg, {{"intValue", points}});
        EXPECT_EQ(told(), said);
    }
    Record rival{{"strValue", "yy_s7.血手"}, {"intValue", 90}};
    push(S_1953_ZombieJifenResp, {{"list", List{rival}}});
    // The list has one entry and the player is not in it, so he is told that he is outside the
    // first 1.
    EXPECT_EQ(textOf("txt_rank_index"), "1名以外");
    show("Panel_demon_rank", {{"list", List{rival}}});
    push(S_1953_ZombieJifenResp, {{"list", List{rival, Record{{"strValue", net().mOriganlName}, {"intValue", 12}}}}});
    EXPECT_EQ(rowsOf("list_rank"), 2);
    // Asks for the node of Panel_demon by name, because Panel_demon_rank is open as well. The
    // player is found under mOriganlName in the second place.
    EXPECT_EQ(LayerManager::getTargetNode("Panel_demon", "txt_rank_index").as<Text>().text(), "2");
}

TEST_F(EventTrackers, TheInvasionMapFollowsTheEventThatRuns) {
    goTo("m80901");
    step(1);                                       // what is told of its own event
    announce("hd015_10", true, "60000");
    // The later announcement replaces the title and time of the earlier one: 3725000 ms are
    // 01:02:05. The end of hd015_11 then brings back the general title and a zero time.
    announce("hd015", true, "3725000");
    auto title = [] { return shown("lay_band").get<Text>("txt_title").text(); };
    EXPECT_EQ(title() + textOf("txt_left_time"), "洪荒神兽01:02:05");
    announce("hd015_11", false);
    EXPECT_EQ(title() + textOf("txt_left_time"), "活动BOSS00:00:00");
}

TEST_F(EventTrackers, AnEventsMapCountsToItsOwnEndAndLeadsOutThen) {
    Clock::setZoneOffset(8 * 3600);
    server.run(R"([["day", 7]])");
    auto moveTo = [](int hour, int minute) { Clock::setManual(Clock::now(), Clock::fromLocalDate({2023, 11, 15, hour, minute, 0})); };
    moveTo(19, 5);
    step(2);
    serve();
    server.run(R"([["go", "m80902"]])");
    step(3);
    EXPECT_EQ(textOf("txt_title"), "活动BOSS") << "though the beasts of another map are there all day";
    // Texts of the form hh:mm:ss have a fixed width, so comparing them as strings orders them by
    // time.
    EXPECT_LT(textOf("txt_left_time"), "00:16:00");
    moveTo(19, 21);
    step(3);
    EXPECT_EQ(net().mCurMapId, "m10101");

    server.run(R"([["go", "m80901"]])");
    moveTo(23, 59);
    // From 23:59:00 this leads to 00:00:05 of the next day, where almost a whole day has to be
    // left again.
    step(65);
    EXPECT_GT(textOf("txt_left_time"), "23:59:00") << "an event of all day begins anew at midnight";
}

TEST_F(EventTrackers, EachBattleGivesWhatTheCalendarShowsForIt) {
    constexpr double kLongest = 330;               // s
    for (const char* event : {"hd001", "hd002", "hd004_1", "hd006", "hd025"}) {
        const Value row = GameConfigManager::getGameActivityById(event);
        // I3100002 is the money, which is kept in mMoney and not among the items, so it needs a
        // way of its own.
        auto heldOf = [](const Value& prize) {
            const std::string id = GameConfigManager::plainItemId(prize);
            return id == "I3100002" ? static_cast<double>(net().mMoney) : net().getAllItemCountById({}, id);
        };
        std::vector<double> before;
        for (const Value& prize : row["fbInfoPanelItems"].items()) before.push_back(heldOf(prize));
        serve();
        server.hurry(row["id"] != "hd002");        // there one scores against rivals, who strike only at their own pace
        server.run(R"([["go", "%s"]])", {row["mapID"][1]});
        step(2);
        MainRole::startAutoFight();
        // Being back on m10101 is the sign that the battle has ended. The step after it leaves
        // time for the rewards to arrive.
        Player::until(row["name"].str(), [] { return net().mCurMapId == "m10101"; }, kLongest);
        step(2);
        for (size_t at = 0; at < before.size(); ++at)
            EXPECT_GT(heldOf(row["fbInfoPanelItems"][at + 1]), before[at])
                << row["name"].str() << " " << row["fbInfoPanelItems"][at + 1].str();
    }
}

TEST_F(EventTrackers, WhoStaysInTheDemonBattleIsToldItsOutcome) {
    // The listener stays registered after the test body has ended, so it shares ownership of the
    // text; a reference to a local string would then dangle.
    auto words = std::make_shared<std::string>();
    net().addEventListener(EVENT_TEXT_TIPS, [words](const Value& event) { *words += event["params"]["text"].str() + "\n"; });
    serve();
    server.run(R"([["go", "m80801"]])");
    step(310);
    EXPECT_NE(words->find("群雄战魔神结束"), std::string::npos) << *words;
    EXPECT_EQ(net().mCurMapId, "m10101");
}

TEST_F(EventTrackers, WhoWasFelledInABattleLiesUntilItsEnd) {
    // Goes in anew and counts the rivals whose figures on the map are not marked dead, so it
    // checks what the player sees and not just the server's entry.
    auto living = [this] {
        serve();
        server.run(R"([["go", "m80401"]])");
        step(1);
        int count = 0;
        for (const Value& rival : server.state()["players"]["m80401"].items())
            count += !NetCC::getGhostByID(rival["id"]).NetAttr(Const::net_dead);
        return count;
    };
    EXPECT_EQ(living(), 3);
    // Fells all rivals in the server's state and then leads the player out, so that the next count
    // comes from a new entry into the same battle. Only closing that battle brings the three back.
    server.run(R"([["for", "rival in players['m80401']", [["set", "rival.death", 1], ["set", "rival.curHp", 0]]], ["go", "m10101"]])");
    step(1);
    EXPECT_EQ(living(), 0);
    server.run(R"([["do", "close battle", "maze"]])");
    step(1);
    EXPECT_EQ(living(), 3);
}
