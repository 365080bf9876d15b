// The stamina tracker, as the dizang map has it.
#include "play_test.h"

namespace {

// Stands on m82015 and plays the server's part by pushing messages. In spend(), the first value is
// the time left as text and the second the number of restorations already used, which sets the
// price of the next one: 10 after one, 15 after two.
class Stamina : public PlayTest {
protected:
    Stamina() { goTo("m82015"); }
    static Value boss(const char* id, const char* wait) { return {{"strValue", id}, {"strValue2", wait}}; }
    void spend(const char* left, int restores) { push(S_1103_IntStrMsg, {{"strValue", left}, {"intValue", restores}}); }
};

}  // namespace

TEST_F(Stamina, BossesStandWeakestFirstAndComeBackByThemselves) {
    // A wait of "-1" means that the boss is there, and "2500" that it comes in 2.5 seconds. The
    // unknown id gets no row, so three entries make two rows, sorted by level, 450 before 455.
    List bosses{boss("Mb82015002", "-1"), boss("Mb_unknown", "-1"), boss("Mb82015001", "2500")};
    push(S_2232_ShengXiaoMapResp, {{"counter", 80}, {"count", 20}, {"list", bosses}});
    auto line = [](int row) {
        Node cell = rowOf("list_boss", row);
        return cell.get<Text>("name").text() + cell.get<Text>("state").text();
    };
    EXPECT_EQ(rowsOf("list_boss"), 2);
    EXPECT_EQ(line(1), "摄魂鬼差(450级)未刷新");
    EXPECT_EQ(line(2), "勾魂使者(455级)已刷新");

    // A message with 0 and -1 must not overwrite the figures, which stay at 20/80.
    push(S_2232_ShengXiaoMapResp, {{"counter", 0}, {"count", -1}});
    EXPECT_EQ(textOf("txt_percent"), "20/80");
    // Longer than the 2500 of the waiting boss, whose row changes without another message.
    step(3.1);
    EXPECT_EQ(line(1), "摄魂鬼差(450级)已刷新");
}

TEST_F(Stamina, IsRestoredForTicketsThatAreHeld) {
    hold("I2214001", 12);
    spend("0", 0);
    EXPECT_FALSE(isOpen("Panel_time_altas"));
    spend("30000", 2);
    step();
    EXPECT_TRUE(isOpen("Panel_time_altas"));
    EXPECT_EQ(promptText(), "") << "the third costs 15";

    // One restoration fewer brings the price to 10, which the 12 tickets cover.
    spend("30000", 1);
    step(0.5);
    EXPECT_EQ(promptText(), "是否消耗讨伐令10恢复体力");
    confirm();
    EXPECT_SENT(C_2234_NULL, {});
    // Forgets the earlier messages, so that the request below must come from the reply.
    sent.clear();
    reply(0);
    EXPECT_SENT(C_2232_NULL, {});
    EXPECT_FALSE(isOpen("Panel_time_altas"));
}

TEST_F(Stamina, ToldTwiceItIsOfferedOnce) {
    hold("I2214001", 40);
    // Both messages arrive before any time passes, and a second offer would turn up after the
    // first is confirmed.
    spend("30000", 0);
    spend("29000", 0);
    step(0.5);
    confirm();
    EXPECT_SENT(C_2234_NULL, {});
    reply(0);
    step(0.5);
    EXPECT_EQ(promptText(), "") << "it is full again";
}

TEST_F(Stamina, TheOfferGoesWithTheTracker) {
    hold("I2214001", 12);
    spend("30000", 0);
    step(0.5);
    ASSERT_NE(promptText(), "");
    shut("Panel_dizangmaptab");
    EXPECT_EQ(promptText(), "");
}

TEST_F(Stamina, ANewStayEndsTheCountDownOfTheFormer) {
    spend("30000", 0);
    step();
    // The empty stay comes first, so that its count-down is open when the map is entered again
    // with 100.
    for (int stamina : {0, 100}) {
        arrangeUnserved(R"([["set", "stamina.left", "%d"]])", {stamina});
        enterMapAgain();
        EXPECT_EQ(isOpen("Panel_time_altas"), stamina == 0);
    }
}
