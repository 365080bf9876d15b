/*
 * Plays the battle for the king's city from two sides. Some tests run server scripts and read the
 * server's state to check rulers, seats, titles and opening hours; others push messages by hand
 * and read what the windows and the map make of them. The pushed ones go through tell(), after
 * enterBattle() has put the player on the battlefield with a tracker that knows nothing yet.
 * Messages build on one another, so their order within a test matters.
 */
#include "core/clock.h"
#include "core/search.h"
#include "native/world/ghosts.h"
#include "native/world/map.h"
#include "play_test.h"

namespace {

class KingCity : public PlayTest {
protected:
    // Can be called again within a test: on the battlefield already, it merely shows the tracker,
    // which is how a test gets a fresh one after shutting it.
    void enterBattle() {
        if (net().mCurMapId != "m80601") {
            goTo("m80601");                        // where the practice game has begun a battle of its own
            // A zero wait lifts the barrier that the practice battle may have put up, and closing
            // the tracker drops the figures it has gathered.
            tell({{"canUseTime", 0}});
            shut("Panel_activity_xyzb_zhuizong");
        }
        show("Panel_activity_xyzb_zhuizong");
    }
    void tell(const Value& news) { push(S_1037_KingCityCMMsgPanelResp, news); }
    static std::string figures() { return textOf("txt_01") + textOf("txt_diaoxianghp") + " " + textOf("Text5_1") + textOf("txt_jifen"); }
    // One passable cell of area 1 is enough for false. A map without that area would count as
    // barred, so a false result also proves that the area exists.
    static bool isBarred() {
        WorldMap& map = *NetCC::getMap();
        for (int y = 0; y < map.LogicHeight(); ++y)
            for (int x = 0; x < map.LogicWidth(); ++x)
                if (map.getArea(x, y) == 1 && !map.getLogicBlock(x, y)) return false;
        return true;
    }
};

}  // namespace

TEST_F(KingCity, TheLeaderAppointsAndDismisses) {
    show("Panel_activity_xyzb_base");
    press("btn_3");
    EXPECT_FALSE(rowOf("listv_people", 1).get("btn_renming").visible()) << "the player's own row";
    EXPECT_EQ(rowOf("listv_people", 1).get<Text>("txt_job").text(), "帮主");
    std::string chosen = rowOf("listv_people", 2).get<Text>("txt_name").text();
    // Row 1 is the player himself and has no button, so row 2 is the first that can be appointed.
    // The choice closes the list, and pressing btn_3 again then dismisses the holder.
    rowOf("listv_people", 2).get("btn_renming").click();
    step(0.5);
    EXPECT_FALSE(shown("listv_people"));
    EXPECT_EQ(textOf("name_3"), chosen);
    press("btn_3");
    EXPECT_EQ(textOf("name_3"), "");
    EXPECT_TRUE(shown("img_3"));
}

TEST_F(KingCity, TheLeaderOfTheWinnersIsItsLordUntilAnotherGuildWins) {
    const auto isLord = [this] { return !entriesWith(server.state()["player"]["title"], "strValue", "ch0011").empty(); };
    arrangeUnserved(R"([["do", "take the city", "${player.familyName}"]])");
    EXPECT_EQ(server.state()["kingCity"]["seats"][1]["id"], net().mId);
    EXPECT_TRUE(isLord());
    arrangeUnserved(R"([["do", "take the city", "听雨阁"]])");
    EXPECT_FALSE(isLord());
}

TEST_F(KingCity, ItsBattlefieldOpensAtItsHours) {
    server.hurry(false);
    // Returns the map the player ends up on and not whether he was let in; a refusal shows as
    // m10101.
    auto entered = [] {
        net().enterMap("m80601");
        step(3);
        return net().mCurMapId;
    };
    EXPECT_EQ(entered(), "m10101");
    server.run(R"([["do", "gmbattle"]])");
    EXPECT_EQ(entered(), "m80601");
    net().sendPbMsg(C_865_NULL);
    step(1);
    EXPECT_EQ(told(), "条件不足，暂时无法进行此操作") << "nobody leaves the guild meanwhile";
}

TEST_F(KingCity, TheGuildThatHoldsTheSealForAQuarterOfAnHourWins) {
    constexpr double kStatueAndPriority = 150, kQuarterOfAnHour = 900;     // s
    // Makes the rivals rulers first, so that a change proves a victory. The battle is closed at
    // the end, which lets the next call begin a new one.
    auto rulersAfter = [this](double seconds) {
        server.run(R"([["set", "kingCity.rulers", "听雨阁"], ["go", "m80601"]])");
        step(kStatueAndPriority);
        server.run(R"([["go", "m10101"]])");       // his guild goes on without him
        // Moves the clock in a single jump. The step after it gives the game time to act on that.
        Clock::step(seconds);
        step(3);
        const std::string rulers = server.state()["kingCity"]["rulers"].str();
        server.run(R"([["do", "close battle", "kingCity"]])");
        return rulers;
    };
    server.hurry(false);
    EXPECT_EQ(rulersAfter(kQuarterOfAnHour), "青云门");
    EXPECT_EQ(rulersAfter(4 * kQuarterOfAnHour), "青云门") << "long after the battle's end, too";
    // The player's guild had 150 + 840 s since he entered, more than a quarter of an hour, and
    // still has not won: the time at the statue and of the priority does not count as holding the
    // seal.
    EXPECT_EQ(rulersAfter(kQuarterOfAnHour - 60), "听雨阁");
}

TEST_F(KingCity, ItsOfficesLastUntilTheNextBattle) {
    Clock::setZoneOffset(8 * 3600);
    server.run(R"([["day", 10]])");
    // There are five seats, and an empty one has an empty id.
    auto holders = [this] { return 5 - entriesWith(server.state()["kingCity"]["seats"], "id", "").size(); };
    // Ten seconds before 16:30. After 5 s the offices are still held; after 8 more it is 16:30:03
    // and they are vacant.
    Clock::setManual(Clock::now(), Clock::fromLocalDate({2023, 11, 20, 16, 29, 50}));
    step(5);
    EXPECT_GT(holders(), 0u);
    step(8);
    EXPECT_EQ(holders(), 0u);
}

TEST_F(KingCity, ANewListClearsTheSeats) {
    show("Panel_activity_xyzb_base");
    // Counts the nodes inside the parts of a seat, since the parts themselves are there without a
    // holder too. Seat 3 is the measure for an empty one.
    auto drawn = [](const char* seat) {
        size_t nodes = 0;
        for (Node part : shown(seat).children()) nodes += part.childCount();
        return nodes;
    };
    ASSERT_GT(drawn("node_modle_1"), drawn("node_modle_3"));
    push(S_1040_KingCityMsgPanelResp, {{"familyName", "听雨阁"}});
    step();
    EXPECT_EQ(drawn("node_modle_1"), drawn("node_modle_3"));
    EXPECT_FALSE(shown("btn_1")) << "another guild rules";
}

TEST_F(KingCity, TheCityStaysBarredUntilTheStart) {
    enterBattle();
    ASSERT_FALSE(isBarred());
    tell({{"type", 0}, {"canUseTime", 3000}});
    // Neither -1 nor a message without canUseTime may end the wait of 3000 ms that is already
    // running.
    tell({{"index", 5}, {"canUseTime", -1}});
    tell({{"hp", 100}});
    EXPECT_TRUE(isBarred());
    step(3.5);
    EXPECT_FALSE(isBarred());

    tell({{"canUseTime", 60000}});
    EXPECT_TRUE(isBarred());
    tell({{"canUseTime", 0}});
    EXPECT_FALSE(isBarred());
}

TEST_F(KingCity, TheStagesOnlyGoForward) {
    enterBattle();
    told();
    tell({{"time", 600000}, {"type", 1}, {"hp", 30}, {"maxhp", 100}, {"index", 10}});
    EXPECT_EQ(told(), "");
    // The first score of 10 was taken silently; now 25 - 10 = 15 is announced. The -1 and the
    // empty name leave the statue at 30/100, and the new time does not replace the 10:00.
    tell({{"time", 5000}, {"hp", -1}, {"name", ""}, {"index", 25}});
    EXPECT_EQ(told(), "获得15积分");
    EXPECT_EQ(figures() + " " + textOf("txt_left_time"), "城主雕像血量:30/100 我的积分:25 10:00");

    tell({{"hp", 0}, {"count", 2000}, {"name", "青云门"}});
    EXPECT_EQ(figures(), "优先占领权:青云门 优先占领时间:00:02");
    step(2.2);
    EXPECT_EQ(figures(), "玉玺归属:无 占领玉玺时间:00:00");
    // The statue's life is back at 50, but the stage of the seal stays. The holding time counts
    // upwards: 60000 ms and the 2.2 s that follow give 01:02.
    tell({{"hp", 50}, {"familyName", "听雨阁"}, {"x", 60000}});
    step(2.2);
    EXPECT_EQ(figures(), "玉玺归属:听雨阁(帮派) 占领玉玺时间:01:02");

    shut("Panel_activity_xyzb_zhuizong");
    enterBattle();
    tell({{"index", 1}});
    EXPECT_EQ(figures(), "城主雕像血量:0/0 我的积分:1");
}
