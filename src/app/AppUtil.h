// Time, date, duration and text helpers that depend on nothing else of the game. Times are seconds since 1970.
#pragma once
#include <string>
#include <string_view>

#include "core/value.h"
#include "engine/types.h"

namespace AppUtil {

// How a duration is written. Hours are totals unless days are shown.
enum TimeForm : int {
    kHoursInWords = 0,                             // 03时20分05秒
    kMinutesInWords = 1,                           // 20分05秒
    kClock = 2,                                    // 03:20:05
    kMinuteClock = 3,                              // 200:05
    kDayClock = 6,                                 // 02:03:20:05, without the days where there are none
    kLongWords = 7,                                // 03小时20分钟05秒
    kTotalMinutes = 8,                             // 200分05秒
    kDaysInWords = 9,                              // 02天03时20分05秒, without the days where there are none
    kShortClock = 10,                              // 20:05; hours and days only where there are any
    kTwoUnits = 11,                                // 02天03时, 03时20分, 05秒
    kDaysElseUnits = 12,                           // 02天, 03时20分, 05秒
    kWholeDays = 13,                               // 2天, at least one
    kShortWords = 14,                              // 20分05秒; hours and days only where there are any
    kPictureClock = 15,                            // 03h20m05s, for picture fonts
    kLargestUnit = 16,                             // 2天, 3小时, 20分钟 or 05秒
    kHoursAndMinutes = 17,                         // 3时20分
    kMinutesIfAny = 18,                            // 20分05秒 or 05秒
    kDaysOrHours = 20,                             // 2天 or 3小时
};
std::string formatTimer(double seconds, int form = kHoursInWords);
std::string setTimeFormat(double milliseconds, int type = 0);
struct Duration { int days, hours, minutes, seconds, milliseconds; };   // hours in total
Duration durationParts(double seconds);            // type 5 of both

enum DateForm : int {
    kDateAndTime = 1,                              // 2024年03月03日 08:05:05
    kTimeOfDay = 2,                                // 08:05:05
    kNumericDate = 3,                              // 2024-03-03
    kDate = 4,                                     // 2024年03月03日
    kMonthDayAndTime = 5,                          // 03月03日 08:05:05
    kSlashes = 6,                                  // 2024/03/03/08/05/05
    kHourAndMinute = 7,                            // 08:05
    kMonthDayHourAndMinute = 8,                    // 03月03日08:05
};
// At UTC+8, as the server counts its days; "" for a value that is no number.
std::string formatSeconds2Date(const Value& seconds, int form = kDateAndTime);
double localTime(const Value& date);               // of the list {year, month, day, hour, minute, second}; without an hour, noon
int getMonthDays(double seconds);
std::string getDay(double seconds);                // day of the month in two digits; markers compare it as text
int getWeek(double seconds);                       // 1 Monday to 7 Sunday

// At UTC+8, whatever the device's zone.
int getZeroDownTime(double seconds);               // until the next midnight, never 0
int getHourTime(double seconds);                   // changes at every full hour

inline bool equal(const Value& a, const Value& b) { return a.same(b); }
void shuffle(const Value& list);
double getAngleByPos(Vec2 from, Vec2 to);          // degrees from -180 to 180, counter-clockwise from the right

// Texts that players type
int utfstrlen(std::string_view text);              // in characters; 0 when the last one is cut off
std::string subUTF8String(std::string_view text, int first, int count);   // characters, from 1
// True when a character is not allowed: an emoji, or without "symbols" anything but letters, digits and Chinese.
bool checkInvalidChar2(std::string_view text, bool symbols);
bool checkInvalidChar(std::string_view text, bool symbols);   // tests only where symbols are allowed

}  // namespace AppUtil
