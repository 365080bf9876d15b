/*
 * Checks the forms of durations and dates, and the counting, cutting and checking of typed UTF-8
 * text. The clock tests share a fixture that fixes the zone, so their dates don't depend on the
 * machine they run on. The text tests need no such state.
 */
#include <gtest/gtest.h>

#include "app/AppUtil.h"
#include "core/clock.h"

class TimeTest : public testing::Test {
protected:
    void SetUp() override { Clock::setZoneOffset(8 * 3600); }
    void TearDown() override { Clock::setReal(); }
};

TEST_F(TimeTest, DurationsInEveryForm) {
    struct Case { int type; const char *day, *hour, *minute, *second; };   // 1 day 1:01:01, 1:02:05, 2:05, 0:05
    // One row per type, with 90061, 3725, 125 and 5.9 seconds across. The forms differ in what
    // becomes of the larger units: type 0 lets the hours run on to 25, type 1 drops them, type 3
    // turns them into minutes (25 * 60 + 1 = 1501) and type 9 splits off the day. Type 13 gives
    // one day even for five seconds, type 20 gives nothing below an hour, and type 22 has no form
    // at all.
    const Case cases[]{
        {0, "25时01分01秒", "01时02分05秒", "00时02分05秒", "00时00分05秒"},
        {1, "01分01秒", "02分05秒", "02分05秒", "00分05秒"},
        {2, "25:01:01", "01:02:05", "00:02:05", "00:00:05"},
        {3, "1501:01", "62:05", "02:05", "00:05"},
        {6, "01:01:01:01", "01:02:05", "00:02:05", "00:00:05"},
        {7, "25小时01分钟01秒", "01小时02分钟05秒", "00小时02分钟05秒", "00小时00分钟05秒"},
        {8, "1501分01秒", "62分05秒", "02分05秒", "00分05秒"},
        {9, "01天01时01分01秒", "01时02分05秒", "00时02分05秒", "00时00分05秒"},
        {10, "01:01:01:01", "01:02:05", "02:05", "00:05"},
        {11, "01天01时", "01时02分", "00时02分", "05秒"},
        {12, "01天", "01时02分", "00时02分", "05秒"},
        {13, "1天", "1天", "1天", "1天"},
        {14, "01天01时01分01秒", "01时02分05秒", "02分05秒", "00分05秒"},
        {15, "25h01m01s", "01h02m05s", "00h02m05s", "00h00m05s"},
        {16, "1天", "1小时", "02分钟", "05秒"},
        {17, "25时1分", "1时2分", "0时2分", "0时0分"},
        {18, "01分01秒", "02分05秒", "02分05秒", "05秒"},
        {19, "25:01", "01:02", "00:02", "00:00"},
        {20, "1天", "1小时", "", ""},
        {21, "25时", "01时", "00时", "00时"},
        {22, "", "", "", ""},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(AppUtil::formatTimer(90061, c.type), c.day) << c.type;
        EXPECT_EQ(AppUtil::formatTimer(3725, c.type), c.hour) << c.type;
        EXPECT_EQ(AppUtil::formatTimer(125, c.type), c.minute) << c.type;
        // The fraction is cut off, not rounded: 5.9 seconds show as 05.
        EXPECT_EQ(AppUtil::formatTimer(5.9, c.type), c.second) << c.type;
    }
    // 3605 seconds are 1 hour, 0 minutes and 5 seconds. Type 18 ignores the hour, and without
    // minutes it leaves them out.
    EXPECT_EQ(AppUtil::formatTimer(3605, 18), "05秒");
    // This one counts in milliseconds: 3723045 is 1:02:03 and 45 ms. The 90000000 below are 25
    // hours.
    EXPECT_EQ(AppUtil::setTimeFormat(3723045), "1时2分3秒45");
    EXPECT_EQ(AppUtil::setTimeFormat(90000000, 6), "1天1时0分");
}

TEST_F(TimeTest, DatesFollowTheDeviceAndMidnightFollowsTheServer) {
    const int64_t sunday = 1709424305;             // 2024-03-03 08:05:05 at UTC+8
    EXPECT_EQ(AppUtil::formatSeconds2Date(sunday), "2024年03月03日 08:05:05");
    // Digits in a text are accepted as seconds, while a text that is no number gives an empty
    // date.
    EXPECT_EQ(AppUtil::formatSeconds2Date(std::to_string(sunday), 8), "03月03日08:05");
    EXPECT_EQ(AppUtil::formatSeconds2Date("soon"), "");
    // The week runs from Monday as 1 to Sunday as 7, not from Sunday as 0.
    EXPECT_EQ(AppUtil::getWeek(sunday), 7);
    EXPECT_EQ(AppUtil::getWeek(sunday + 86400), 1);
    EXPECT_EQ(AppUtil::getDay(sunday), "03");
    // Five days earlier is 27 February 2024, in a leap year.
    EXPECT_EQ(AppUtil::getMonthDays(sunday - 5 * 86400), 29);
    // With the device at UTC, 16:00 is midnight at UTC+8. The count still restarts there, so it
    // follows the server's day: at midnight itself a full day is left, not 0.
    Clock::setZoneOffset(0);
    EXPECT_EQ(AppUtil::getZeroDownTime(16 * 3600), 86400);
    EXPECT_EQ(AppUtil::getZeroDownTime(16 * 3600 + 1), 86399);
}

TEST(TypedText, CountsAndCutsCharactersOfEveryLength) {
    const std::string text = "仙侠é😀ab";
    EXPECT_EQ(AppUtil::utfstrlen(text), 6);
    // Four bytes hold 仙 and the first byte of 侠; a text that ends inside a character counts as 0,
    // not as 1.
    EXPECT_EQ(AppUtil::utfstrlen(text.substr(0, 4)), 0);
    // Positions count from 1 and in characters, whether these take two, three or four bytes.
    // Asking for more than is left, as below, gives the rest.
    EXPECT_EQ(AppUtil::subUTF8String(text, 2, 3), "侠é😀");
    EXPECT_EQ(AppUtil::subUTF8String(text, 5, 9), "ab");
}

TEST(TypedText, NamesAllowLettersDigitsAndChinese) {
    struct Case { const char* text; bool strict, withSymbols; };
    // True means that the name is refused. Spaces and underscores pass when symbols are allowed;
    // an emoji or a character cut short is refused either way.
    const Case cases[]{
        {"剑魂01ab", false, false}, {"剑 魂", true, false}, {"a_b", true, false}, {"剑😀", true, true}, {"剑\xE4", true, true},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(AppUtil::checkInvalidChar2(c.text, false), c.strict) << c.text;
        EXPECT_EQ(AppUtil::checkInvalidChar2(c.text, true), c.withSymbols) << c.text;
    }
    // The function without the 2 is more lenient: neither the space nor the emoji makes it refuse.
    EXPECT_FALSE(AppUtil::checkInvalidChar("剑 魂😀", false));
}
