// The lines that the windows of events share: their time, what is still to be recharged, counts and prices in green or red.
#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "app/AppUtil.h"
#include "app/myutil/numbers.h"

namespace EventLines {

MyUtil::SecondsFormat labelled(const std::string& label, int form = AppUtil::kDaysInWords);    // "剩余时间：03时20分05秒"
MyUtil::SecondsFormat untilGone();                                                 // "03时20分05秒后消失"
void countToMidnight(Node text, MyUtil::SecondsFormat format, std::function<void()> ended = {});
void showTimeLeft(Node text, double milliseconds, std::function<void()> ended);    // hidden where none is left
void showToday(Node text);                         // of an event that runs for the server's day

// In an <EventBanner/> or <OperatorBanner/>, which has room for two lines: more are written smaller, and scroll in the end.
void describe(Node banner, std::string_view markup);

double stillToRecharge(const Value& threshold);    // diamonds, today; never below 0
void showRechargeLink(Node text);
// For EVENT_ATTRIBUTE_CHANGE. The window stays open behind the recharge window, and has to follow what is paid there.
std::function<void(const Value& event)> ifRecharged(std::function<void()> then);

// Markup
std::string progress(double done, double target);  // "3/5"
std::string diamonds(double price);                // "300钻石", by what the player holds

}  // namespace EventLines
