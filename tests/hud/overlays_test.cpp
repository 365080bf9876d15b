// Countdown lines, and the comments of spectators.
#include <set>

#include "app/const/Const.h"
#include "app/server_days.h"
#include "client_test.h"

namespace {

// Joins the visible lines in child order with a bar after each, so an empty string means that no
// countdown is showing.
std::string countdownLines() {
    std::string lines;
    for (const Node& line : LayerManager::getPanelByName("time_down")->widget.children())
        if (line.visible()) lines += line.as<Text>().text() + "|";
    return lines;
}

TEST_F(ClientTest, CountdownLinesMergeRunOutAndGoWithTheirPanel) {
    enterGame();
    std::string called;
    auto start = [&](const char* text, double time, const char* mark, const Value& panel = {}) {
        net().showTimeDown({{"text", text}, {"time", time}, {"panel", panel}, {"callFun", [&called, mark] { called += mark; }}});
    };
    start("a%d", 9.5, "first");
    start("a%d", 3, "second");
    start("b%d，100%", 20, "b", "Panel_x");
    // The second "a%d" does not add a line but sets the running one from 9.5 to 3, and the arrival
    // of b takes it to 2. The lone percent sign in the text of b survives the formatting.
    EXPECT_EQ(countdownLines(), "a2|b20，100%|");   // each arrival costs the others a second
    step(1.1);
    EXPECT_EQ(countdownLines(), "a1|b19，100%|");
    step(1);
    EXPECT_EQ(countdownLines(), "b18，100%|");
    // The line of b goes with its panel at 18 seconds, and its callback does not run. The time of
    // 0 that follows runs its callback at once and shows no line. "first" in the result means that
    // the merged line kept the callback it began with.
    net().dispatchEvent(EVENT_CLOSE_TIME_DOWN, {{"pName", "Panel_x"}});
    start("c%d", 0, "now");
    EXPECT_EQ(countdownLines(), "");
    EXPECT_EQ(called, "firstnow");

    // end_time outweighs the time of 1: 60.5 seconds less 30 leave about 30.5, shown as 30.
    net().showTimeDown({{"time", 1}, {"end_time", game::getTime() + 60'500}});
    pass(30);
    step();
    EXPECT_EQ(countdownLines(), "距离活动结束剩余时间：30秒|");
}

class SpectatorTest : public ClientTest {
protected:
    void watch(int phase, double secondsInto) {
        enterGame();
        net().setPlayerValue(Const::attr_kfls_jiandun, phase);
        // The end of the phase is given in milliseconds and a phase counts as 1800 seconds, so
        // 1700 seconds into it the end lies 100000 ms ahead. It is set before the watch mode
        // starts.
        net().mKfLsJieDuanTime = net().getServerTime() + (1800 - secondsInto) * 1000;
        LayerManager::enterWatchWarModel();
        step();
    }
    static std::vector<Node> comments() { return shown("lay_danmu").children(); }
};

TEST_F(SpectatorTest, CommentsAreSentAsTypedAndFlyOnBandsOfTheirOwn) {
    watch(1, 0);
    auto say = [&](const char* text) {
        tap("input_bg");
        EditBox(EditBox::focused().id()).set(text);
        tap("btn_ok");
        tap("btn_send");
    };
    say("  ");
    EXPECT_NOT_SENT(C_2091_IdMsg);
    say("好 球");
    EXPECT_SENT(C_2091_IdMsg, {{"strValue", "好 球"}});

    push(S_2091_IntStr2Msg, {{"intValue", 7}, {"strValue", net().mId}, {"strValue2", "好 球"}});
    for (int i = 0; i < 9; ++i) push(S_2091_IntStr2Msg, {{"intValue", 7}, {"strValue", "r2"}, {"strValue2", "<u>加油"}});
    std::set<float> heights;
    for (const Node& comment : comments()) heights.insert(comment.y());
    // One comment of the player's own and nine of r2 give ten different heights, so no two share a
    // band.
    EXPECT_EQ(heights.size(), 10u);
    EXPECT_EQ(comments()[0].color(), (Color{30, 144, 255}));
    EXPECT_EQ(textOf("txt_num_value"), "8");
    step(12);
    EXPECT_TRUE(comments().empty());               // this phase has no canned ones
}

TEST_F(SpectatorTest, TheFinalHasItsAudienceAndKeepsCommentsOnTheScreen) {
    watch(16, 1700);
    EXPECT_EQ(textOf("txt_num_value"), "1500");
    step(9);
    EXPECT_TRUE(comments().empty());
    step(30);
    EXPECT_EQ(comments().size(), 5u);
    tap("btn_state");
    push(S_2091_IntStr2Msg, {{"strValue2", "加油"}});
    EXPECT_TRUE(comments().empty());
    tap("btn_state");
    // One and not six: the five from before the switch are gone.
    EXPECT_EQ(comments().size(), 1u);
}

}  // namespace
