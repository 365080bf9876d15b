// Time, date, duration and text helpers that depend on nothing else of the game. Times are seconds since 1970.
#pragma once
#include <string>
#include <string_view>

#include "core/value.h"
#include "engine/types.h"

namespace AppUtil {

// A duration as text. "type" chooses the form (see the table in AppUtil.cpp); hours are totals unless days are shown.
std::string formatTimer(double seconds, int type = 0);
std::string setTimeFormat(double milliseconds, int type = 0);
struct Duration { int days, hours, minutes, seconds, milliseconds; };   // hours in total
Duration durationParts(double seconds);            // type 5 of both

// A date as text, in the device's time zone; "" for a value that is no number.
std::string formatSeconds2Date(const Value& seconds, int type = 1);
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
