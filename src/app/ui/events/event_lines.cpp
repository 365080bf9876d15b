/*
 * Small helpers for the texts of event pages: countdowns, time windows, a description fitted to
 * its banner, and coloured amounts. The countdown helpers combine a number of seconds with a
 * format function and leave the ticking to MyUtil::showCountDown. Those about recharging and
 * diamonds compare with the player's present values at the moment of the call, so a page must call
 * them again after a change.
 */
#include "app/ui/events/event_lines.h"

#include <algorithm>

#include "app/AppUtil.h"
#include "app/const/Const.h"
#include "app/const/LangConst.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/myutil/recharge.h"
#include "app/myutil/rich_texts.h"
#include "app/net/NetClient.h"
#include "app/ui/widgets/looks.h"
#include "core/durations.h"
#include "engine/scroll.h"

namespace EventLines {

MyUtil::SecondsFormat labelled(const std::string& label, int form) {
    // The label is captured by value, since the format is called long after this function has
    // returned.
    return [label, form](double seconds) { return label + AppUtil::formatTimer(seconds, form); };
}

MyUtil::SecondsFormat untilGone() {
    return [](double seconds) { return LangConst("txt_xtlb_1", AppUtil::formatTimer(seconds, AppUtil::kShortWords)); };
}

void countToMidnight(Node text, MyUtil::SecondsFormat format, std::function<void()> ended) {
    // getZeroDownTime() takes the present second and gives the seconds left until midnight, not a
    // point in time.
    MyUtil::showCountDown(text, AppUtil::getZeroDownTime(net().getServerTimeSecond()), std::move(format), std::move(ended));
}

void showTimeLeft(Node text, double milliseconds, std::function<void()> ended) {
    text.setVisible(milliseconds > 0);
    // The limit keeps a time that is already over from counting below zero; the text is hidden
    // then.
    MyUtil::showCountDown(text, std::max(0.0, milliseconds / 1000), labelled(LangConst("recyledesc0")), std::move(ended));
}

void showToday(Node text) {
    const double now = net().getServerTimeSecond();
    // At 15:00 nine hours are added, which gives the coming midnight. A day and a minute before it
    // are today's 0:00 and 23:59, passed on in milliseconds.
    const double midnight = now + AppUtil::getZeroDownTime(now);
    const std::string window = ActiveManager::getQdhdActiveShowTime((midnight - kDaySeconds) * 1000, (midnight - kMinuteSeconds) * 1000);
    showWords(text, LangConst("txt_qdhd_time", window));
}

void describe(Node banner, std::string_view markup) {
    constexpr float kUsual = 17, kSmallest = 12;
    const ScrollView view = banner.get<ScrollView>("view_words");
    // The first child of the view's inner node must be the rich text.
    const RichText lines = view.inner().children().front().as<RichText>();
    lines.set(markup);
    // Tries the sizes 17 down to 12 and stops at the first that fits. Text that is too high even
    // at 12 keeps that size and scrolls.
    for (float size = kUsual; lines.setFontSize(size).textSize().h > view.height() && size > kSmallest; --size) {
    }
    // At least the height of the view, so that a short text hangs from the upper edge and does not
    // sink to the bottom.
    const float high = std::max(view.height(), lines.textSize().h);
    view.setInnerSize({view.width(), high}).jumpToPercent(0);
    lines.setSize({lines.width(), high}).setAnchor({0, 1}).setPosition(0, high);
}

// With a threshold of 100 and 30 recharged today, 70 remain; past the threshold it stays at 0.
double stillToRecharge(const Value& threshold) { return std::max(0.0, threshold.num() - net().getTodayRechargeGold().num()); }

void showRechargeLink(Node text) {
    showWords(text, colored(LangConst("txt_hd_sqzl2"), true));
    text.onClick(MyUtil::showRechargePanel);
}

std::function<void(const Value&)> ifRecharged(std::function<void()> then) {
    return [then = std::move(then)](const Value& event) {
        // An update that does not carry today's recharge is ignored, so other changes cause no
        // call.
        if (event["msg"].has(Const::attr_todayrecharge_gold)) then();
    };
}

// Reaching the target counts as met: 3 of 5 gives "3/5" in the colour for unmet, 5 of 5 the other.
std::string progress(double done, double target) { return colored(numberText(done) + "/" + numberText(target), done >= target); }

std::string diamonds(double price) { return colored(numberText(price) + LangConst("common_diamond"), hasDiamonds(price)); }

}  // namespace EventLines
