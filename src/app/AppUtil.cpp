/*
 * Turns durations and dates into text and offers small helpers for lists, angles and UTF-8. A
 * duration is split by durationParts() and written by fill() into a form picked by number; a date
 * is first bounded by wholeSeconds(), then split by the clock. The two kinds of form use the same
 * marks with different meanings: $m is minutes in a duration but the month in a date, so forms
 * cannot be exchanged. An unknown form number gives an empty text. Nothing is remembered between
 * calls.
 */
#include "app/AppUtil.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <iterator>
#include <numbers>

#include "app/StartApp.h"
#include "app/const/LangConst.h"
#include "core/clock.h"
#include "core/random.h"

namespace AppUtil {

// Durations -----------------------------------------------------------------------------------------------------

Duration durationParts(double seconds) {
    // Negative lengths count as zero, and the upper bound keeps the hours within an int. The tiny
    // addition mends products that land just below a whole number: 1.005 * 1000 comes out a trace
    // under 1005 and would lose a millisecond.
    int64_t ms = static_cast<int64_t>(std::floor(std::clamp(seconds, 0.0, 1e12) * 1000 + 1e-6));
    int64_t hours = ms / 3600000;
    // The hours are those of the whole length, not what the days leave over: 90061 seconds give 1
    // day, 25 hours, 1 minute and 1 second. fill() takes the remainder where a form wants the hour
    // of the day.
    return {static_cast<int>(hours / 24), static_cast<int>(hours), static_cast<int>(ms / 60000 % 60), static_cast<int>(ms / 1000 % 60),
            static_cast<int>(ms % 1000)};
}

// The blanks of a form. Those on the left have at least two digits:
//   $D $d days      $H $n hours in total      $h $i hours of the day      $M $m minutes      $S $s seconds
//   $T minutes in total                       $f milliseconds, as they are
static std::string fill(std::string_view form, const Duration& t) {
    std::string text;
    auto put = [&text](int number, bool twoDigits) {
        if (twoDigits && number < 10) text += '0';
        text += std::to_string(number);
    };
    // Going byte by byte is enough for Chinese forms too, since no byte of a longer UTF-8
    // character equals the mark.
    for (size_t at = 0; at < form.size(); ++at) {
        if (form[at] != '$') {
            text += form[at];
            continue;
        }
        // Steps onto the letter, so a form must have one after every mark. An unknown letter
        // vanishes together with its mark.
        switch (form[++at]) {
            case 'D': put(t.days, true); break;
            case 'd': put(t.days, false); break;
            case 'H': put(t.hours, true); break;
            case 'n': put(t.hours, false); break;
            case 'h': put(t.hours % 24, true); break;
            case 'i': put(t.hours % 24, false); break;
            case 'M': put(t.minutes, true); break;
            case 'm': put(t.minutes, false); break;
            case 'T': put(t.hours * 60 + t.minutes, true); break;
            case 'S': put(t.seconds, true); break;
            case 's': put(t.seconds, false); break;
            case 'f': put(t.milliseconds, false); break;
        }
    }
    return text;
}

std::string formatTimer(double seconds, int type) {
    // With at least a day, an hour, a minute, or less.
    struct Forms { const char *day, *hour, *minute, *second; };
    static constexpr auto always = [](const char* form) { return Forms{form, form, form, form}; };
    // The place in this table is the type that callers pass, so rows must not move and new ones
    // belong at the end. For 90061 seconds type 2 gives 25:01:01 and type 6 gives 01:01:01:01.
    static constexpr Forms forms[]{
        /*  0 */ always("$H时$M分$S秒"),
        /*  1 */ always("$M分$S秒"),
        /*  2 */ always("$H:$M:$S"),
        /*  3 */ always("$T:$S"),
        /*  4 */ always("$H时$M分$S秒"),
        /*  5 */ always(""),  // the parts, see durationParts()
        /*  6 */ {"$D:$h:$M:$S", "$H:$M:$S", "$H:$M:$S", "$H:$M:$S"},
        /*  7 */ always("$H小时$M分钟$S秒"),
        /*  8 */ always("$T分$S秒"),
        /*  9 */ {"$D天$h时$M分$S秒", "$H时$M分$S秒", "$H时$M分$S秒", "$H时$M分$S秒"},
        /* 10 */ {"$D:$h:$M:$S", "$H:$M:$S", "$M:$S", "$M:$S"},
        /* 11 */ {"$D天$h时", "$H时$M分", "$H时$M分", "$S秒"},
        /* 12 */ {"$D天", "$H时$M分", "$H时$M分", "$S秒"},
        /* 13 */ {"$d天", "1天", "1天", "1天"},
        /* 14 */ {"$D天$h时$M分$S秒", "$H时$M分$S秒", "$M分$S秒", "$M分$S秒"},
        /* 15 */ always("$Hh$Mm$Ss"),  // for picture fonts
        /* 16 */ {"$d天", "$n小时", "$M分钟", "$S秒"},
        /* 17 */ always("$n时$m分"),
        /* 18 */ {"$M分$S秒", "$M分$S秒", "$M分$S秒", "$S秒"},
        /* 19 */ always("$H:$M"),
        /* 20 */ {"$d天", "$n小时", "", ""},
        /* 21 */ always("$H时"),
    };
    if (type < 0 || type >= static_cast<int>(std::size(forms))) return "";
    Duration t = durationParts(seconds);
    const Forms& form = forms[type];
    constexpr int kWithoutHours = 18;              // at any length
    // Looks at the minutes part alone, so 3605 seconds, an hour and five seconds, become 05秒.
    if (type == kWithoutHours && t.minutes == 0) return fill(form.second, t);
    // Days are asked first, because a length with days has hours as well.
    if (t.days) return fill(form.day, t);
    if (t.hours) return fill(form.hour, t);
    return fill(t.minutes ? form.minute : form.second, t);
}

std::string setTimeFormat(double milliseconds, int type) {
    // These types are numbered apart from those of formatTimer(), and the time comes in
    // milliseconds, which are written without leading zeros: 65432 with type 1 gives 1分5秒432.
    static constexpr const char* forms[]{
        "$n时$m分$s秒$f", "$m分$s秒$f", "$H:$M:$S", "$M:$S", "$n时$m分$s秒", "", "$d天$i时$m分", "$n小时$m分钟$s秒$f"};
    if (type < 0 || type >= static_cast<int>(std::size(forms))) return "";
    return fill(forms[type], durationParts(milliseconds / 1000));
}

// Dates ---------------------------------------------------------------------------------------------------------

// The server may name any time; this is one that a calendar has.
static int64_t wholeSeconds(double seconds) {
    constexpr int64_t kFarthest = 253'402'214'400; // the last day of the year 9999
    // Rounds down rather than towards zero, so half a second before the epoch belongs to second
    // -1.
    return std::clamp(Value(std::floor(seconds)).i64(), -kFarthest, kFarthest);
}

static Clock::Date dateOf(double seconds) { return Clock::localDate(wholeSeconds(seconds)); }

static std::string twoDigits(int number) { return (number < 10 ? "0" : "") + std::to_string(number); }

static std::string dateForm(int form) {
    switch (form) {
        case 0:
        case kDateAndTime: return LangConst("time_for");
        case kTimeOfDay: return "$H:$M:$S";
        case kNumericDate: return "$Y-$m-$d";
        case kDate: return LangConst("time_for_1");
        case kMonthDayAndTime: return LangConst("time_for_2");
        case kSlashes: return "$Y/$m/$d/$H/$M/$S";
        case kHourAndMinute: return "$H:$M";
        case kMonthDayHourAndMinute: return "$m月$d日$H:$M";
        default: return "";
    }
}

std::string formatSeconds2Date(const Value& seconds, int which) {
    // The time may come as a number or as text. Text that is no number becomes NAN, which the next
    // line answers with an empty text, as it does infinity.
    double time = seconds.isNumber() ? seconds.num() : numberOf(seconds.str(), NAN);
    if (!std::isfinite(time)) return "";
    const std::string form = dateForm(which);
    // A negative time is not converted: the form comes back with its marks unfilled.
    if (time < 0) return form;
    Clock::Date date = dateOf(time);
    std::string text;
    for (size_t at = 0; at < form.size(); ++at) {
        // Zero stands for an ordinary byte and also for a mark at the very end, which has no
        // letter to read.
        char part = form[at] == '$' && at + 1 < form.size() ? form[at + 1] : 0;
        switch (part) {
            case 'Y': text += std::to_string(date.year); break;
            case 'm': text += twoDigits(date.month); break;
            case 'd': text += twoDigits(date.day); break;
            case 'H': text += twoDigits(date.hour); break;
            case 'M': text += twoDigits(date.minute); break;
            case 'S': text += twoDigits(date.second); break;
            // This continue belongs to the loop and skips the extra step below. An unknown letter
            // is therefore kept along with its mark, unlike in fill().
            default: text += form[at]; continue;
        }
        ++at;
    }
    return text;
}

double localTime(const Value& date) {
    // The list counts from 1: year, month, day, hour, minute, second. Noon is taken where the
    // entry for the hour tests false.
    return Clock::fromLocalDate(
        {.year = date[1].i(),
         .month = date[2].i(),
         .day = date[3].i(),
         .hour = date[4] ? date[4].i() : 12,
         .minute = date[5].i(),
         .second = date[6].i()});
}

int getMonthDays(double seconds) {
    Clock::Date date = dateOf(seconds);
    // Day 0 of the next month is the last day of this one: for February 2024 it asks for March 0
    // and gets 29. In December the month is 13, so this relies on the clock carrying it into the
    // next year. Noon keeps the result away from the edges of the day.
    return Clock::localDate(Clock::fromLocalDate({.year = date.year, .month = date.month + 1, .day = 0, .hour = 12})).day;
}

std::string getDay(double seconds) { return twoDigits(dateOf(seconds).day); }

int getWeek(double seconds) {
    int day = dateOf(seconds).weekday;
    // A weekday of 0 becomes 7, so the result runs from 1 to 7.
    return day ? day : 7;
}

// The zone is added so that days break at local midnight. Exactly at midnight the answer is a
// whole day, not zero.
int getZeroDownTime(double seconds) { return kDaySeconds - static_cast<int>((wholeSeconds(seconds) + StartApp::kZone) % kDaySeconds); }
// Counts the local hours since the epoch, not the hour of the day: two times in the same hour give
// the same number.
int getHourTime(double seconds) { return Value(std::floor((seconds + StartApp::kZone) / kHourSeconds)).i(); }

// Lists and points ----------------------------------------------------------------------------------------------

void shuffle(const Value& list) {
    // Goes from the end down and swaps each place with one from 1 to i, itself included, so that
    // an entry may also stay. The caller's own list is changed; one with fewer than two entries is
    // left as it is.
    for (int i = static_cast<int>(list.size()); i > 1; --i) {
        int j = randomInt(1, i);
        Value moved = list[i];
        list.set(i, list[j]);
        list.set(j, moved);
    }
}

// In degrees from -180 to 180, measured from the x axis: from 0, 0 to 0, 5 it is 90. Two equal
// points give 0.
double getAngleByPos(Vec2 from, Vec2 to) { return std::atan2(double{to.y - from.y}, double{to.x - from.x}) * 180 / std::numbers::pi; }

// Texts ---------------------------------------------------------------------------------------------------------

// The first byte of a character of several begins with a one for each of them.
static size_t characterSize(char lead) { return static_cast<size_t>(std::clamp(std::countl_one(static_cast<unsigned char>(lead)), 1, 6)); }

int utfstrlen(std::string_view text) {
    int count = 0;
    size_t at = 0;
    for (; at < text.size(); ++count) at += characterSize(text[at]);
    // A character cut off at the end carries the position past the text, and then the whole count
    // is 0: 回a gives 2, but 回 without its last byte gives 0.
    return at == text.size() ? count : 0;
}

// The first character is number 1: from a回b, first 2 and count 1 take 回. Where the text ends
// early, less comes back, or nothing.
std::string subUTF8String(std::string_view text, int first, int count) {
    size_t at = 0;
    for (int skipped = 1; skipped < first && at < text.size(); ++skipped) at += characterSize(text[at]);
    // A cut-off character may have carried the position past the end, where substr() would throw.
    size_t begin = std::min(at, text.size());
    for (int taken = 0; taken < count && at < text.size(); ++taken) at += characterSize(text[at]);
    return std::string(text.substr(begin, at - begin));
}

// True means that the text is refused. With symbols off, only digits, Latin letters and characters
// with a lead byte from 0xE4 to 0xEF get through.
bool checkInvalidChar2(std::string_view text, bool symbols) {
    constexpr unsigned kFirstLead = 0xC0, kFirstChinese = 0xE4, kFirstEmoji = 0xF0;  // first bytes of characters
    auto continues = [text](size_t at) { return at < text.size() && (static_cast<unsigned char>(text[at]) & 0xC0) == 0x80; };
    for (size_t at = 0; at < text.size(); ++at) {
        const unsigned byte = static_cast<unsigned char>(text[at]);
        // Continuation bytes land here too. Leads from 0xC0 to 0xE3 match no branch, so the bytes
        // after them are judged singly: é passes with symbols on and is refused with them off.
        if (byte < kFirstLead) {
            bool plain = (byte >= '0' && byte <= '9') || (byte >= 'A' && byte <= 'Z') || (byte >= 'a' && byte <= 'z');
            if (!symbols && !plain) return true;
        } else if (byte >= kFirstEmoji) {
            return true;
        } else if (byte >= kFirstChinese) {
            // Such a character needs two continuation bytes, so one that is cut short is refused.
            // They are then stepped over, as the first branch would otherwise refuse them when
            // symbols are off.
            if (!continues(at + 1) || !continues(at + 2)) return true;
            at += 2;
        }
    }
    return false;
}

bool checkInvalidChar(std::string_view text, bool symbols) { return symbols && checkInvalidChar2(text, symbols); }

}  // namespace AppUtil
