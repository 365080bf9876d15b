// The auction's three pages.
#include "app/panels/operator/closing_time.h"
#include "core/clock.h"
#include "core/format.h"
#include "engine/input.h"
#include "operator/operator_test.h"

namespace {

// Plays the pages in two ways: enter brings the scripted server, whose bids and mails the test can
// alter, while openPage and sendContent show rows that the test builds itself.
class OperatorAuctionTest : public OperatorTest {
protected:
    static Value slot(int day, const char* hours, const char* bids = "") {
        const Value lots = List{items("I2600001")[1], items("I2600003")[1]};
        // A colon parts the two lots, and the day and the hours stand in the first: slot(2,
        // "10-00,11-00") gives "0,0,0,100,2,10-00,11-00:0,0,0,200".
        return {{"para", formatText("0,0,0,100,%d,%s:0,0,0,200", {day, hours})}, {"itemList", lots}, {"spare1", bids}};
    }
    static void setDeviceTime(int hour, int minute, int second) {
        Clock::Date date = Clock::localDate(static_cast<int64_t>(net().getServerTimeSecond()));
        date.hour = hour;
        date.minute = minute;
        date.second = second;
        // Sets the time 0.9 seconds short of the one named: 9:30:00 becomes 9:29:59.1, so a
        // countdown to 10:00 has 1800.9 seconds left and reads 00:30:00.
        net().setServerTime(static_cast<double>(Clock::fromLocalDate(date)) * 1000 - 900);
    }
    static std::string badge() { return shown("img_jb") ? textIn(cell(1).get("img_jb"), "txt_words") : ""; }
};

TEST_F(OperatorAuctionTest, TheVeteranBidsAndBuysARowOut) {
    enter();
    walkToEvent("5001");
    const std::string own = "最高出价者：s2.凌霄";
    press(cell(2).get("btn_add_2"));
    EXPECT_EQ(wordsOf("txt_cur_price", 2), "当前价：1200积分");
    EXPECT_EQ(wordsOf("txt_player", 2), own);

    chooseTab("极速拍卖");
    press(cell(3).get("btn_add_1"));
    EXPECT_EQ(wordsOf("txt_cur_price", 3), "当前价：1250积分");
    EXPECT_EQ(wordsOf("txt_player", 3), own);

    chooseTab("拍卖商城");
    press("btn_buy");
    EXPECT_TRUE(cell(1).get("img_buy").visible());
    EXPECT_EQ(wordsOf("txt_score"), "当前积分：2050") << "both bids and the goods are paid";
}

TEST_F(OperatorAuctionTest, WhoWasOutbidAnswersOnceAndTheScoreComesBack) {
    enter();
    walkToEvent("5001");
    press(cell(2).get("btn_add_1"));
    EXPECT_EQ(wordsOf("txt_score"), "当前积分：3650");
    // Both values share their data with the server: setting answersAt makes the rival bid, and box
    // shows mails that come later.
    const Value bid = server.state()["operator"]["bids"][1], box = server.state()["mail"]["box"];
    const size_t mails = box.size();
    bid.set("answersAt", net().getServerTime());
    step(2);
    EXPECT_EQ(wordsOf("txt_cur_price", 2), "当前价：1200积分");
    EXPECT_EQ(wordsOf("txt_player", 2), "最高出价者：s1.月下独酌");
    // The 1150 of the lost bid are back: 3650 + 1150. The next bid, 50 above the rival's 1200,
    // takes 1250 and leaves 3550.
    EXPECT_EQ(wordsOf("txt_score"), "当前积分：4800");
    ASSERT_EQ(box.size(), mails + 1);
    EXPECT_NE(box[mails + 1]["msg"].str().find("100万元宝"), std::string::npos);
    press(cell(2).get("btn_add_1"));
    EXPECT_EQ(wordsOf("txt_score"), "当前积分：3550");
    EXPECT_EQ(bid["answersAt"], 0);
    server.run(R"([["pay", "I3100003,300"]])");
    chooseTab("极速拍卖");
    EXPECT_EQ(wordsOf("txt_score"), "当前积分：3580") << "spending brings score";
}

TEST_F(OperatorAuctionTest, ARaisedBidIsPaidOnceAndTheLotComesByMailAtTheClose) {
    enter();
    walkToEvent("5001");
    for (const char* button : {"btn_add_1", "btn_add_3"}) press(cell(1).get(button));
    // Just the last price is paid: 4800 - 4100 = 700, not the sum of both bids.
    EXPECT_EQ(wordsOf("txt_score"), "当前积分：4100");
    const Value bid = server.state()["operator"]["bids"][1], box = server.state()["mail"]["box"];
    EXPECT_NEAR((bid["ends"].num() - net().getServerTime()) / 1000, secondsToClose(), 2);

    const size_t mails = box.size();
    bid.set("ends", net().getServerTime() + 2000);
    step(1);
    EXPECT_EQ(box.size(), mails);
    step(4);
    ASSERT_EQ(box.size(), mails + 1);
    EXPECT_EQ(box[mails + 1]["items"][1]["id"], "I3807007");
}

TEST_F(OperatorAuctionTest, TheDailyAuctionTakesBidsForTodayUntilTen) {
    openPage("81", List{});
    Value rows = List{};
    for (int lot = 0; lot < 16; ++lot)
        rows.push({{"status", lot / 4 == 2 ? 0 : 2}, {"itemList", items("I2600001")}, {"spare2", "x_<b>甲"}});
    // 7205 seconds before midnight is 21:59:55, so the steps below cross the close at ten. Of the
    // 16 lots, four a day, those of day 3 have status 0 and are open.
    setClockBeforeMidnight(7205);
    sendContent("a", "81", rows);
    EXPECT_EQ(wordsOf("txt_player"), "最高出价者：<b>甲");
    press(cell(2).get("btn_add_3"));
    // The lot is counted from 0 through the days: two days of four and the second card make 2 * 4
    // + 1 = 9.
    EXPECT_SENT(C_1354_Int2Str2Msg, {{"strValue", "a"}, {"intValue", 9}, {"intValue2", 3}});

    EXPECT_FALSE(cell(4, "list_day").touchable());
    press("list_day", 1);
    EXPECT_EQ(badge(), "竞拍结束");
    press("list_day", 3);
    EXPECT_TRUE(shown("btn_add_1").touchable());
    step(4);
    EXPECT_EQ(wordsOf("txt_time"), "今日竞拍已结束");
    EXPECT_FALSE(shown("btn_add_1").touchable());
}

TEST_F(OperatorAuctionTest, TheSlotAuctionFollowsItsSchedule) {
    openPage("83", List{});
    const Value rows = List{slot(1, "10-00,11-00"), slot(2, "10-00,11-00"), slot(2, "12-00,13-00", "0,x_甲;250,x_乙"), slot(3, "9-00,10-00")};
    struct Case { double daysRun; int hour; const char *line, *badge; };
    const Case cases[]{
        {1.5, 9, "00:30:00后开始", "敬请期待"},  {1.5, 11, "00:30:00后开始", "竞拍结束"}, {1.5, 13, "19:30:00后开始", "竞拍结束"},
        {2.5, 13, "今日拍卖已结束", "竞拍结束"}, {1.5, 12, "00:30:00后结束", ""},
    };
    // On day 2 at 9:30 the next slot is half an hour off; at 11:30 it is the one at 12:00; at
    // 13:30 it is tomorrow's at 9:00, 10.5 + 9 = 19.5 hours on. The case at 12:30 comes last, for
    // the bid below needs a running slot.
    for (const auto& each : cases) {
        setDeviceTime(each.hour, 30, 0);
        sendContent("a", "83", rows, {{"desc", begunDaysAgo(each.daysRun)}});
        EXPECT_EQ(wordsOf("txt_time_cur"), each.line);
        EXPECT_EQ(badge(), each.badge) << each.hour;
    }
    EXPECT_EQ(wordsOf("txt_player", 1) + wordsOf("txt_player", 2), "最高出价者：最高出价者：乙");
    press(cell(2).get("btn_add_1"));
    // Row 2, counted from 0, is the slot at 12:00; then come the button and, as text, the second
    // lot, also from 0.
    EXPECT_SENT(C_1354_Int2Str2Msg, {{"strValue", "a"}, {"intValue", 2}, {"intValue2", 1}, {"strValue2", "1"}});

    // This is 13:00:00.1, just past the close. The page asks once for new content and then is
    // quiet.
    setDeviceTime(13, 0, 1);
    step(1.1);
    EXPECT_EQ(badge(), "竞拍结束");
    EXPECT_EQ(asked(), "a");
    step(3);
    EXPECT_EQ(asked(), "");
}

TEST_F(OperatorAuctionTest, TheNewDaysSlotsShowThoughTheirAnswerCameBeforeMidnight) {
    constexpr double kSecondsOfDay = 86'400, kLeft = 2.9;
    openPage("83", List{});
    setDeviceTime(23, 59, 58);
    // 2.9 seconds short of a full day, to agree with the clock, which stands at 23:59:57.1: the
    // event's day and the date change together.
    const Value schedule{{"desc", begunDaysAgo(1 - kLeft / kSecondsOfDay)}};
    const Value rows = List{slot(1, "10-00,11-00"), slot(2, "12-00,13-00")};
    sendContent("a", "83", rows, schedule);
    EXPECT_EQ(wordsOf("txt_time_cur"), "12:00:02后开始");
    for (int frame = 0; frame < 50; ++frame) {
        if (asked() == "a") sendContent("a", "83", rows, schedule);
        step();
    }
    EXPECT_NE(textIn(cell(1, "list_time"), "txt_time").find("12:00--13:00"), std::string::npos);
}

TEST_F(OperatorAuctionTest, ADoubleTapBidsOnce) {
    enter();
    walkToEvent("5001");
    const Vec2 button = cell(1).get("btn_add_1").worldBox().centre();
    Input::tap(button);
    step(0.15);
    EXPECT_TRUE(claimSent());
    Input::tap(button);
    EXPECT_FALSE(claimSent());
}

TEST_F(OperatorAuctionTest, AScoreThatIsPaidAfterTheAnswerShows) {
    setValues({{Const::attr_pmh_score, 150}});
    openPage("82", List{Record{{"itemList", items("I2600001")}, {"para", "100"}, {"playersurpluscount", 9}}});
    press("btn_buy");
    answerClaim();
    // The lower score arrives after the answer to the purchase, so the page has to follow the
    // value itself.
    setValues({{Const::attr_pmh_score, 50}});
    EXPECT_EQ(wordsOf("txt_score"), "当前积分：50");
}

TEST_F(OperatorAuctionTest, ADayWithoutSlotsHasNoCardsAndAsksNoMore) {
    openPage("83", List{});
    sendContent("a", "83", List{slot(2, "10-00,11-00")});
    step(3);
    EXPECT_EQ(wordsOf("txt_time_cur"), "今日拍卖已结束");
    EXPECT_FALSE(shown("btn_add_1"));
    // With no slot today there is nothing to wait for, and the page must not keep asking.
    EXPECT_EQ(asked(), "");
}

}  // namespace
