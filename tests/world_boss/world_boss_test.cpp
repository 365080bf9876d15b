// The ranking of the world boss.
#include "all_systems.h"
#include "app/AppUtil.h"
#include "app/const/Const.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/maps.h"
#include "app/myutil/items.h"
#include "client_test.h"
#include "join_event.h"
#include "native/world/avatars.h"

using WorldBoss = ClientTest;

TEST_F(WorldBoss, TheTrackerAndTheWindowFollowTheRanking) {
    enterAsVeteran();
    openCalendar();
    joinEvent("世界BOSS");
    step(3);
    EXPECT_EQ(textOf("txt_rank_index"), "0") << "before his first blow";
    server.paused = true;
    // Shares count in hundredths of a percent, 10000 being the whole boss. At 0.85 of its health
    // 15.00% is gone, of which the rivals hold 9.00% and 1.00%, so 5.00% is the player's. That
    // puts him second, between the two, and his row is the green one.
    server.run(
        R"([["set", "battles.worldBoss.shares", [{"strValue": "yy_s2.清风", "intValue": 900}, {"strValue": "yy_s7.血手", "intValue": 100}]],
                   ["set", "sight.monsters[1].curHp", "${sight.monsters[1].hp * 0.85}"], ["do", "tell contest"]])");
    step();
    EXPECT_EQ(textOf("txt_score"), "5.00%");
    EXPECT_EQ(shown("txt_damage", 2).color(), (Color{0, 255, 0}));
    EXPECT_EQ(shown("txt_damage", 1).color(), (Color{190, 143, 85}));

    // An answer without a body clears the tracker, yet the window still lists the rows of the
    // ranking before it: 900, 500 and 100, hence 1.00% in the third.
    push(S_3037_Czlb);
    EXPECT_FALSE(shown("txt_damage"));
    EXPECT_EQ(textOf("txt_score"), "0.00%");
    press("btn_rank");
    EXPECT_EQ(textOf("txt_fenshu", 3), "1.00%") << "the last ranking that had a body";
    // The place comes from count and not from the position in the list, so 7 is shown although the
    // list has one row.
    push(S_3037_Czlb, {{"list", List{Record{{"strValue", "甲"}, {"intValue", 10000}}}}, {"count", 7}});
    EXPECT_EQ(textOf("txt_fenshu"), "100.00%");
    press("btn_close");
    EXPECT_EQ(textOf("txt_rank_index"), "7");

    tap("btn_out");
    // Without a serving server nothing answers the request to leave, so the tracker has to close
    // on the confirmation itself.
    serve(false);
    confirm();
    EXPECT_SENT(C_161_IdMsg, {{"strValue", "m85901"}});
    EXPECT_FALSE(isOpen("Panel_shijie_boss_track"));
}

TEST_F(WorldBoss, WhoFightsTheGuildsBossGetsWhatItsTrackerShows) {
    NEEDS_ALL_SYSTEMS();
    enterAsVeteran();
    for (const char* map : {"m83003", "m83053"}) {
        // Starting from 0 makes the value after the kill equal to the reward alone, which can then
        // be compared with the count on the icon.
        server.run(R"([["go", "%s"], ["set", "attr_family_gongxian", 0]])", {map});
        step(3);
        ASSERT_TRUE(shown("list_reward", 2)) << map;
        server.run(R"([["emit", "kill", {"templateId": "${sight.monsters[1].templateId}"}]])");
        step();
        EXPECT_EQ(net().getPlayerValue(Const::attr_family_gongxian), MyUtil::getItemIcon(shown("list_reward", 2)).param().count) << map;
    }
}

TEST_F(WorldBoss, ABossWhomNobodyHereStrikesFallsToTheRivalsAndLeavesNothing) {
    enterAsVeteran();
    server.run(R"([["go", "m83003"]])");
    step(3);
    // With 9990 of 10000 shares given to the first rival and a thousandth of the health left, just
    // 10 shares are open. The rivals must take them within the ten seconds below, while the player
    // never strikes.
    server.run(
        R"([["for", "one in battles.honourBoss.shares", [["set", "one.intValue", 0]]], ["set", "battles.honourBoss.shares[1].intValue", 9990], ["set", "sight.monsters[1].curHp", "${sight.monsters[1].hp / 1000}"]])");
    step(10);
    const Value state = server.state();
    EXPECT_EQ(state["sight"]["monsters"][1]["death"], 1);
    EXPECT_TRUE(state["battles"]["honourBoss"]["place"] == 0 && state["drops"]["m83003"].empty());
    // The last blow may not overshoot: whoever of the rivals lands it, the shares add up to
    // exactly 10000.
    double shares = 0;
    for (const Value& guild : state["battles"]["honourBoss"]["shares"].items()) shares += guild["intValue"].num();
    EXPECT_EQ(shares, 10000);
}

TEST_F(WorldBoss, TheGuildsBossIsOpenOnTheDaysThatItsDoorTells) {
    constexpr double kDay = 86400;
    enterAsVeteran();
    server.hurry(false);
    server.run(R"([["day", 10]])");
    // Goes back to m10101 before each try, since a player still standing on the target map from
    // the try before would pass for one who was let in.
    auto enters = [this](const char* map) {
        server.run(R"([["go", "m10101"]])");
        step(1.1);
        net().flyByTransfer(map);
        step(1.1);
        return net().mCurMapId == map;
    };
    for (int day = 0; day < 7; ++day) {
        const int weekday = AppUtil::getWeek(net().getServerTimeSecond());
        for (auto [map, npc, event] : {std::tuple{"m83003", "N8300301", "hd030"}, {"m83053", "N8305301", "hd031"}}) {
            const std::string days = GameConfigManager::getMapEnter(npc)["refreshTime"].str();
            const char* names[] = {"一", "二", "三", "四", "五", "六", "日"};
            // Weekdays run from 1 to 7 and the names from 0, so weekday 3 looks for "三" and 7 for
            // "日" in the text of the door.
            const bool isTold = days.find(names[weekday - 1]) != std::string::npos;
            EXPECT_EQ(enters(map), isTold) << map << " " << weekday;
            EXPECT_EQ(ActiveManager::getActiveLeftTime(event) > 0, isTold) << event << " " << weekday;
        }
        // Moves the wall clock alone by a day and keeps the running clock as it is, so timers
        // don't see 24 hours pass. Seven rounds cover each weekday, whichever comes first.
        Clock::setManual(Clock::now(), Clock::wallSeconds() + kDay);
        step(1.1);
    }
    // Fixes the weekday at 1, at most six days on, so that the check without a guild doesn't
    // depend on the day on which the test began.
    while (AppUtil::getWeek(net().getServerTimeSecond()) != 1) {
        Clock::setManual(Clock::now(), Clock::wallSeconds() + kDay);
        step(1.1);
    }
    server.run(R"([["set", "player.familyId", ""]])");
    EXPECT_FALSE(enters("m83003")) << "without a guild";
}

TEST_F(WorldBoss, TheEnvoysTellOfEachNewDay) {
    constexpr double kDay = 86400;
    enterAsVeteran();
    server.hurry(false);
    server.run(R"([["day", 10], ["go", "m10201"]])");
    step(1.1);
    for (int day = 0; day < 7; ++day) {
        for (auto [npc, event] : {std::pair{"N8300301", "hd030"}, {"N8305301", "hd031"}}) {
            const Text line = CCGhostManager::getPixesGhostByID(npc).getNameSprite().child("active_time").as<Text>();
            ASSERT_TRUE(line) << npc;
            // Compares both ways: the closing countdown must stand above the envoy while the event
            // has time left, and must be missing on the other days.
            EXPECT_EQ(line.text().starts_with("关闭倒计时"), ActiveManager::getActiveLeftTime(event) > 0) << npc << " " << line.text();
        }
        Clock::setManual(Clock::now(), Clock::wallSeconds() + kDay);
        step(1.1);
    }
}
