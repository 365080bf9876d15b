/*
 * Puts a remaining time on the top buttons and keeps it running. setUp picks the source of the
 * time from the button's row, either an end of its own or one of the refresh functions, which can
 * also be called alone when their data changes. A time that has to run goes through count, which
 * cancels the former countdown before it starts a new one. Some endings raise an event or call a
 * refresh again, so one count can lead to the next.
 */
#include "app/panels/hud/top/badges.h"

#include <cmath>

#include "app/AppUtil.h"
#include "app/const/Const.h"
#include "app/const/system_ids.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/costs.h"
#include "app/myutil/numbers.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"
#include "core/durations.h"

using namespace Const;

namespace Badges {

namespace {

constexpr int kPlatformActivity = 3;
constexpr Color kGreen{0, 255, 0};

// Read in both directions: setUp goes from system to activity, systemOfOffer back, so one entry
// serves both.
struct Offer { const char *system, *activity; };
constexpr Offer kOffers[]{{SystemId::kBeastArcana, Activity_cwfj},       {SystemId::kPetLuck, Activity_cwxy},
                          {SystemId::kCurseWeapon, Activity_zzhw},       {SystemId::kLuckArrives, Activity_xyld},
                          {SystemId::kExclusiveBlessing, Activity_zszf}, {SystemId::kTreasurePrivilege, Activity_zbtq}};

void setShown(const TopButton& button, bool shown) {
    button.child("txt_time").setVisible(shown);
    button.child("img_bg").setVisible(shown);
}

// Stops the countdown and also the call that count put off to the next frame; left pending, it
// could end a time that has since been renewed.
void hide(const TopButton& button) {
    setShown(button, false);
    MyUtil::stopCountDown(button.child("txt_time"));
    button.child("txt_time").stopTimer(button.fields()["ending"].i());
}

// The badge hides at zero. What is over already ends in the next frame, because its end may take the button away.
void count(const TopButton& button, double seconds, MyUtil::SecondsFormat format, std::function<void()> ended = {}, double tick = 1) {
    hide(button);
    Node text = button.child("txt_time");
    if (seconds < 1) {
        if (ended) button.fields().set("ending", text.after(0, ended));
        return;
    }
    setShown(button, true);
    auto atZero = [button, ended] {
        setShown(button, false);
        if (ended) ended();
    };
    MyUtil::showCountDown(text, seconds, std::move(format), atZero, {.delay = tick});
}

bool isOwnActivity(const Value& row) { return row["activityId"] && row["activityType"].i() == 0; }

void countToTimeOver(const TopButton& button, double seconds) {
    // The row is captured at the start, so the event names the activity this count was begun for.
    // Rows of other kinds just lose the badge at zero.
    count(button, seconds, AppUtil::kClock, [row = button.row()] {
        if (isOwnActivity(row) || (row["activityId"] && row["activityType"] == kPlatformActivity))
            net().dispatchEvent(EVENT_ACTIVE_TIME_OVER, {{"id", row["activityId"]}});
    });
}

// False: the row has no end of its own.
bool countToOwnEnd(const TopButton& button) {
    constexpr double kForEver = -1;
    // True means the row was dealt with, not that a count runs: a platform activity with hideTime
    // and an activity that lasts for ever show no time, yet setUp looks no further.
    Value row = button.row();
    if (row["id"] == SystemId::kTreasureBowl) {
        refreshKfjbpTimer(button);
    } else if (row["activityType"] == kPlatformActivity) {
        if (!row["hideTime"]) countToTimeOver(button, row["endTime"].num() - net().getServerTimeSecond());
    } else if (isOwnActivity(row)) {
        double left = ActiveManager::getActiveLeftTime(row["activityId"]);
        // The time left comes in milliseconds, while count takes seconds.
        if (left != kForEver) countToTimeOver(button, left / 1000);
    } else if (row["id"] == SystemId::kLimitedTasks && net().xianshiEndTime > 0) {
        countToTimeOver(button, (net().xianshiEndTime - game::getTime()) / 1000);
    } else {
        return false;
    }
    return true;
}

std::string untilOpening(double seconds) {
    constexpr int kMostDays = 7;
    if (seconds < kDaySeconds) return AppUtil::formatTimer(seconds, AppUtil::kLargestUnit) + "后开启";
    // Days change at midnight, not every 24 hours from now. With 36000 seconds to midnight and
    // 130000 to the opening, 94000 / 86400 gives 1, and 1 more makes 2 days; the result stays
    // within 1 to 7.
    double afterMidnight = seconds - AppUtil::getZeroDownTime(net().getServerTimeSecond());
    return std::to_string(std::clamp(Value(afterMidnight / kDaySeconds).i(), 0, kMostDays - 1) + 1) + "天后开启";
}

void countToOpening(const TopButton& button, double seconds) {
    constexpr double kLastStretch = 3700, kMinute = 60;
    if (seconds <= kLastStretch) return count(button, seconds, untilOpening);
    // Ticks by the minute until at most 3700 seconds are left. For 4010 seconds, 310 / 60 rounds
    // up to 6 minutes, so rest is 3650 and a count of 360 runs first.
    double rest = seconds - std::ceil((seconds - kLastStretch) / kMinute) * kMinute;       // at the first tick within the last stretch
    auto write = [rest](double left) { return untilOpening(left + rest); };
    // Works from a fixed server time, so a late tick does not shift the opening.
    auto goOn = [button, at = net().getServerTimeSecond() + seconds] { countToOpening(button, at - net().getServerTimeSecond()); };
    count(button, seconds - rest, write, goOn, kMinute);
}

}  // namespace

void setUp(TopButton button, bool inDropDown) {
    Value id = button.row()["id"];
    for (const Offer& offer : kOffers)
        if (id == offer.system) return refreshSsayTimer(button, offer.activity);
    if (id == SystemId::kSupremePower) return;
    if (countToOwnEnd(button)) {
        if (inDropDown) setShown(button, false);
    } else if (id == SystemId::kMysteryPack) refreshSmlbTimer(button);
    else if (id == SystemId::kCrossServerContest) refreshXyzbTimer(button);
    else if (id == SystemId::kFirstRecharge) refreshZzflTimer(button);
    else if (id == SystemId::kLeague) refreshKfLsTimer(button);
}

Value systemOfOffer(const Value& activity) {
    for (const Offer& offer : kOffers)
        if (activity == offer.activity) return offer.system;
    return {};
}

void refreshSsayTimer(TopButton button, const Value& activity) {
    constexpr int kBought = 1;
    // The stored value is either an end time or 1 for bought.
    Value end = net().mSsayLikeHdEndTime[activity];
    bool staysOpen = activity == Activity_zszf || activity == Activity_zbtq;
    if (!button || staysOpen || !end || end == kBought) return hide(button);
    count(button, end.num() - net().getServerTimeSecond(), AppUtil::kClock, [activity] { ActiveManager::showActive(activity, false); });
}

void refreshKfjbpTimer(TopButton button) {
    if (!button || net().getPlayerValue(attr_kfjbp_status).i() != 0) return hide(button);
    count(button, ActiveManager::getActiveLeftTime(button.row()["activityId"]) / 1000, AppUtil::kClock);
}

void refreshSmlbTimer(TopButton button) {
    button.child("txt_time").setColor(kGreen);
    double end = playerValue(attr_smlb_time);
    double left = end - net().getServerTimeSecond();
    if (end <= 0) hide(button);
    else if (left > 0) count(button, left, AppUtil::kClock);
}

void refreshXyzbTimer(TopButton button) {
    constexpr int kLastDay = 6;
    if (!button) return;
    // The button has one of two pictures, depending on whether the cross-server system is open,
    // and follows that at each refresh.
    Value picture = FunManager::getOpenByDataId(
        FunManager::isOpenById(SystemId::kCrossServer) ? SystemId::kCrossServerContest : SystemId::kRealmContest)["btnId"];
    if (picture) button.load(picture.str() + ".png");
    ActiveManager::NextOpening next = ActiveManager::getXyzbOpenLeftTime();
    if (next.at == 0 || game::getSvrOpenDay() > kLastDay) hide(button);
    else countToOpening(button, next.left);
}

void refreshZzflTimer(TopButton button) {
    hide(button);
    Value end = net().getSettingInfo(net_set_auto_zzfl);
    // Rounded up because count treats less than 1 as over: with 0.4 left it would call this
    // function again frame after frame until the time had passed.
    double left = std::ceil(end.num() - net().getServerTimeSecond());
    button.load(end && left <= 0 ? "sc2.png" : "xfys.png");
    if (left <= 0) return;
    button.child("txt_time").setColor(kGreen);
    count(button, left, AppUtil::kMinutesInWords, [button] { refreshZzflTimer(button); });
}

void refreshKfLsTimer(TopButton button) {
    // The same rounding, here from milliseconds: 400 left become 1 second, and 0 hides the badge.
    double left = std::ceil((net().mKfLsJieDuanTime - net().getServerTime()) / 1000);
    if (left > 0) count(button, left, AppUtil::kMinutesInWords, [button] { refreshKfLsTimer(button); });
    else hide(button);
}

void refreshSHZCTimer(TopButton button) { hide(button); }

}  // namespace Badges
