// The awakening floors: the way in, and the bands on them.
#include "app/myutil/links.h"
#include "engine/input.h"
#include "play_test.h"

namespace {

// Most tests here give the server's answers by hand; the last one calls serve() and plays the
// whole way.
class AwakeningFloors : public PlayTest {
protected:
    void awaken() { arrangeUnserved(R"([["set", "pre2.runePanelOpen", 1], [3340]])"); }
    // Expects the window's question first, then answers with the number of entries made and one
    // boss whose wait is -1, meaning that it is there already.
    void answerStates(int entries) {
        EXPECT_SENT(C_2233_IntIdMsg, {{"intValue", 99}});
        reply(0, {{"count", entries}, {"list", List{Record{{"strValue", "Mb890113"}, {"strValue2", "-1"}}}}});
        step();
    }
};

TEST_F(AwakeningFloors, WhoIsNotAwakenedEntersOnlyTheFirstPersonalFloor) {
    arrangeUnserved("[]");
    show("Panel_juexing_map", {{"tab", 3}});
    EXPECT_EQ(told(), "请先激活觉醒系统");
    // The second personal floor is refused with the same hint as the tab itself; the first sends
    // its map.
    tap("list_mon", 2);
    tap("btn_enter");
    EXPECT_EQ(told(), "请先激活觉醒系统");
    tap("list_mon", 1);
    tap("btn_enter");
    EXPECT_SENT(C_160_IdMsg, {{"strValue", "m90011"}});
}

TEST_F(AwakeningFloors, APaidFloorShowsNoPriceAndTakesNobodyUntilTheServerHasTold) {
    awaken();
    // One stone less than the 50 that an entry costs.
    hold("I8010001", 49);
    show("Panel_juexing_map");
    EXPECT_TRUE(shown("txt_free"));
    tap("守护者之巅");
    // The price depends on the number of entries, which only the answer tells. Until then neither
    // text is shown and the button sends nothing.
    EXPECT_FALSE(shown("txt_free") || shown("txt_cost"));
    tap("btn_enter");
    EXPECT_NOT_SENT(C_157_Str2Msg);

    answerStates(0);
    EXPECT_EQ(textOf("txt_state", 2), "已刷新");
    EXPECT_NE(plainText(textOf("txt_cost")).find("49/50"), std::string::npos);
    tap("btn_enter");
    EXPECT_EQ(told(), "消耗道具不足");

    tap("守护者之巅");
    tap("btn_enter");
    answerStates(9);
    EXPECT_TRUE(plainText(textOf("txt_cost")).ends_with("1000"));
    // A bare tap right after the one before must send nothing. After half a second the same button
    // works.
    Input::tap(shown("btn_enter").worldBox().centre());
    EXPECT_NOT_SENT(C_157_Str2Msg);
    step(0.5);
    tap("btn_enter");
    EXPECT_SENT(C_157_Str2Msg, {{"strValue", "m89001"}, {"strValue2", "m10101"}});
}

TEST_F(AwakeningFloors, TheEntriesOfOtherMapsDoNotChangeThePrice) {
    awaken();
    show("Panel_juexing_map", {{"tab", 3}});
    answerStates(1);
    // The answer belongs to another map's boss and counts 0 entries. If it were taken for this
    // map, the price would fall from 1000 again.
    push(S_2233_ShengLingMapResp, {{"count", 0}, {"list", List{Record{{"strValue", "Mb87001001"}, {"strValue2", "-1"}}}}});
    EXPECT_TRUE(plainText(textOf("txt_cost")).ends_with("1000"));
}

TEST_F(AwakeningFloors, TheLastPersonalPriceHoldsForAllFurtherEntries) {
    // Seven entries are made, and the payment leaves exactly 499 for a price of 500, so no request
    // may go out.
    arrangeUnserved(R"([["set", "attr_juexing_gere_times", 7], ["pay", ["I3100003", "${held('I3100003') - 499}"]]])");
    show("Panel_juexing_map");
    EXPECT_TRUE(plainText(textOf("txt_cost")).ends_with("500"));
    tap("btn_enter");
    EXPECT_NOT_SENT(C_160_IdMsg);
}

TEST_F(AwakeningFloors, TheBandCountsDownTheFirstThreeBosses) {
    goTo("m89006");
    List bosses;
    // Four bosses for a band of three rows. The waits are milliseconds and are rounded up: 1500
    // shows as two seconds and has run out after 2.1.
    for (const char* wait : {"1500", "-1", "3600000", "-1"}) bosses.push({{"strValue", "Mb890714"}, {"strValue2", wait}});
    push(S_1091_ShengXiaoMapResp, {{"counter", 0}, {"count", 40}, {"list", bosses}});
    EXPECT_EQ(textOf("txt_percent"), "40/100");
    EXPECT_EQ(rowsOf("list_boss"), 3);
    EXPECT_EQ(rowOf("list_boss", 1).get<Text>("name").text() + rowOf("list_boss", 1).get<Text>("state").text(), "武曲星君:00时00分02秒");
    step(2.1);
    EXPECT_EQ(rowOf("list_boss", 1).get<Text>("state").text(), "已刷新");
}

TEST_F(AwakeningFloors, TheOldManLeadsToAFloorAndTheBandBackToTheCity) {
    awaken();
    serve();
    MyUtil::clickUrl("event:flynpc,N1100116");
    awaitOpen("Panel_juexing_map");
    // Counted before the floor is chosen, so that the difference is the price of this one entry.
    const int stones = held("I8010001");
    press("守护者之巅");
    tap("btn_enter");
    awaitOpen("Panel_juexing_track");
    EXPECT_EQ(stones - held("I8010001"), 50);
    EXPECT_EQ(rowsOf("list_boss"), 2);
    tap("btn_tuichu");
    confirm();
    Player::until("the city", [] { return net().mCurMapId == "m10101"; });
    step(1);
    // The band belongs to the floor and has to be gone shortly after the arrival in the city.
    EXPECT_FALSE(isOpen("Panel_juexing_track"));
}

}  // namespace
