// From when to when activities run, as texts, countdowns and day numbers; and when the element assistant is over.
#include <algorithm>
#include <cmath>
#include <optional>

#include "app/AppUtil.h"
#include "app/const/LangConst.h"
#include "app/const/elements.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/activity/state.h"
#include "app/manager/config/activity.h"
#include "app/manager/config/elements.h"
#include "app/server_days.h"
#include "app/util.h"
#include "core/clock.h"
#include "core/durations.h"

namespace ActiveManager {

namespace {

// Turns the day and hour numbers of activity rows into date texts, milliseconds left and day
// numbers. A row counts from the server's opening or from its merger: its end becomes an offset
// from that moment, and the time passed since is subtracted. Weekly and one-time openings work in
// seconds and local clock times instead, and the search keeps the earliest one. Lists from
// splitList() are read from index 1.
constexpr int kOfMerger = 2;                       // a row's "type"
constexpr double kLastMinuteMs = kMinuteMs;        // an activity ends this much before its last hour is full

// Days count from 1: day 1 starts at 0 ms, day 3 at 2 * 86,400,000 = 172,800,000 ms after the
// base.
double startOfDay(const Value& day) { return (day.num() - 1) * kDayMs; }
// With showTime 3 and endTime 24 this is 48 h + 24 h - 1 min, so 71 h 59 min after the base.
double countdownEnd(const Value& row) { return startOfDay(row["showTime"]) + row["endTime"].num() * kHourMs - kLastMinuteMs; }
double sinceBase(const Value& row) { return row["type"] == kOfMerger ? game::getSvrMergerSkipTime() : game::getSvrSkipTime(); }
std::string dateText(double ms, int format) { return AppUtil::formatSeconds2Date(ms / 1000, format); }

// "20:15" on the local date so many days after that of "from"; in seconds.
double clockTimeAfter(double from, int days, const std::string& clock) {
    const Value parts = util::splitList(clock, ":");
    Clock::Date date = Clock::localDate(Value(from).i64());
    // Moves the calendar day rather than adding seconds, so the hour and minute set below stay
    // local clock time.
    date.day += days;
    date.hour = parts[1].i();
    date.minute = parts[2].i();
    date.second = 0;
    return static_cast<double>(Clock::fromLocalDate(date));
}

// Of one entry "5,16:30-5,17:00" of a calendar row. For a week after a merger the server's days count from that.
std::optional<double> nextOpening(const Value& row, const Value& range) {
    constexpr int kWeekly = 1, kOnce = 2, kWeek = 7;
    // Only the part before "-" matters here: "5,16:30" gives start[1] = 5 and start[2] = "16:30".
    const Value start = util::splitList(util::splitList(range, "-")[1], ",");
    const double now = net().getServerTimeSecond();
    const int mergeDay = game::getSvrMergerDay();
    const bool justMerged = mergeDay >= 1 && mergeDay <= kWeek;

    if (row["openType"] == kOnce) {
        double base = (justMerged ? net().getSvrMergeTime() : net().getSvrOpenTime()) / 1000;
        // For a one-time opening start[1] is a day number, and day 1 is the base's own date, hence
        // the - 1.
        double opening = clockTimeAfter(base, start[1].i() - 1, start[2].str());
        return opening > now ? std::optional(opening) : std::nullopt;
    }
    if (row["openType"] != kWeekly) return {};
    // Here start[1] is a weekday: for 5, a today of 3 gives 2 days and a today of 6 gives (5 - 6 +
    // 7) % 7 = 6.
    int days = (start[1].i() - AppUtil::getWeek(now) + kWeek) % kWeek;
    // Openings up to day activeDay are passed over: on day 4, with 2 days to go and activeDay 7, 6
    // <= 7 makes it 9 days.
    if (days + (justMerged ? mergeDay : game::getSvrOpenDay()) <= row["activeDay"].i()) days += kWeek;
    double opening = clockTimeAfter(now, days, start[2].str());
    // Happens when today is the weekday but the hour has gone by.
    return opening < now ? opening + kWeek * kDaySeconds : opening;
}

}  // namespace

std::string getAcitveShowTime(const Value& row, int format, int timeBase) {
    const bool merged = timeBase == kOfMerger;
    const double start = (merged ? net().getSvrMergeTime() : net().getSvrOpenTime()) + startOfDay(row["startTime"]);
    // Unlike the countdowns, this counts closeTime from the start: startTime 2 and closeTime 48
    // run from 24 h to 71 h 59 min after the base.
    const double end = start + row["closeTime"].num() * kHourMs - kLastMinuteMs;
    return (merged && row["id"] != "kf_hflc" ? LangConst("txt_hf_txt1") : dateText(start, format)) + "--" + dateText(end, format);
}

double getLeftTime(const Value& row) { return countdownEnd(row) - game::getSvrSkipTime(); }
double getMergeLeftTime(const Value& row) { return countdownEnd(row) - game::getSvrMergerSkipTime(); }
// Picks the base by the row's type, where the two above have theirs fixed. A negative result means
// the end has passed.
double leftTimeOf(const Value& row) { return countdownEnd(row) - sinceBase(row); }

bool isInsideHours(const Value& row) {
    const double running = sinceBase(row) - startOfDay(row["showTime"]);
    return running >= 0 && running < row["closeTime"].num() * kHourMs;
}

std::string titleOf(const Value& row) {
    if (row["id"] != Const::Activity_zbfl) return row["activeName"].str();
    const Value names = util::splitList(row["activeName"], ",");
    // Held within the list: with 7 names, day 9 still shows the seventh, and a day below 1 the
    // first.
    return names[std::max(1, std::min(game::getSvrOpenDay(), static_cast<int>(names.size())))].str();
}

std::string getQdhdActiveShowTime(double start, double end, int format) {
    // The end itself is excluded, so one at midnight shows the date before.
    return dateText(start, format) + "--" + dateText(end - 1000, format);
}
int getQdhdActiveDay(double start) { return getActiveLeftDay(start); }
int getActiveLeftDay(double start, const Value& end) {
    // Without an end this is the day that now runs: 30 hours after the start, 1.25 rounds up to 2.
    return Value(std::ceil(((end ? end.num() : net().getServerTime()) - start) / kDayMs)).i();
}

NextOpening getXyzbOpenLeftTime() {
    constexpr double kNever = 99'999'999'999;
    NextOpening next{.left = kNever};
    for (const Value& row : GameConfigManager::getGameActivityByShow().items()) {
        if (!row["id"].str().starts_with("hd006")) continue;
        if (activeIsOpen(row["id"])) return {.runs = true};
        for (const Value& range : row["timeRange"].items()) {
            std::optional<double> opening = nextOpening(row, range);
            // An "at" of 0 means that none was found yet; if that stays so, "left" keeps kNever.
            if (opening && (next.at == 0 || *opening < next.at)) next = {*opening, *opening - net().getServerTimeSecond()};
        }
    }
    return next;
}

bool checkFinishYuanSuAcitve() {
    constexpr int kCloakLevel = 3;
    if (net().mYsOneKeyFinish == 1) return true;
    for (const char* task : Elements::kTasks)
        if (!TaskControl::hasFinishTask(task)) return false;
    for (int element = 1; element <= Elements::kCount; ++element)
        if (net().getYuanSuLevelByIndex(element) < GameConfigManager::getYuanSuConstByKey("yszsmaxlv").num()) return false;
    if (net().mYuanSuPetStatus == 0) return false;
    const Value& wing = net().getWingInfo();
    // Someone without a wing passes, as does one who bought the cloak or has it at level 3.
    return net().mYscloakBuy.i() != 0 || !wing || wing["ysCloaklv"].i() >= kCloakLevel;
}

}  // namespace ActiveManager
