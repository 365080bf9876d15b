#include "app/ui/events/event_lines.h"

#include <algorithm>
#include <cmath>

#include "app/AppUtil.h"
#include "app/const/Const.h"
#include "app/const/LangConst.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/recharge.h"
#include "app/myutil/rich_texts.h"
#include "app/net/NetClient.h"
#include "app/myutil/costs.h"
#include "app/ui/widgets/looks.h"
#include "core/durations.h"

namespace EventLines {

MyUtil::SecondsFormat labelled(const std::string& label, int form) {
    return [label, form](double seconds) { return label + AppUtil::formatTimer(seconds, form); };
}

MyUtil::SecondsFormat untilGone() {
    return [](double seconds) { return LangConst("txt_xtlb_1", AppUtil::formatTimer(seconds, AppUtil::kShortWords)); };
}

void countToMidnight(Node text, MyUtil::SecondsFormat format, std::function<void()> ended) {
    MyUtil::showCountDown(text, AppUtil::getZeroDownTime(net().getServerTimeSecond()), std::move(format), std::move(ended));
}

void showTimeLeft(Node text, double milliseconds, std::function<void()> ended) {
    text.setVisible(milliseconds > 0);
    MyUtil::showCountDown(text, std::max(0.0, milliseconds / 1000), labelled(LangConst("recyledesc0")), std::move(ended));
}

void showToday(Node text) {
    const double now = net().getServerTimeSecond();
    const double midnight = now + AppUtil::getZeroDownTime(now);
    const std::string window = ActiveManager::getQdhdActiveShowTime((midnight - kDaySeconds) * 1000, (midnight - kMinuteSeconds) * 1000);
    showWords(text, "今日" + LangConst("txt_qdhd_time", window));
}

void describe(Node text, std::string_view markup) {
    constexpr float kRoom = 44, kUsual = 17, kSmallest = 11;
    showWords(text, markup);
    const RichText lines(text.id());
    for (float size = kUsual; lines.setFontSize(size).textSize().h > kRoom && size > kSmallest; --size) {
    }
}

double stillToRecharge(const Value& threshold) { return std::max(0.0, threshold.num() - net().getTodayRechargeGold().num()); }

std::string rechargeNeeded(Key words, double diamonds) { return diamonds > 0 ? LangConst(words, diamonds) : "今日充值已达成"; }

void showRechargeLink(Node text) {
    showWords(text, colored(LangConst("txt_hd_sqzl2"), true));
    text.onClick(MyUtil::showRechargePanel);
}

std::string daysShort(double secondsLeft, const Value& target, const Value& done, const Value& perDay) {
    const double days = std::ceil(secondsLeft / kDaySeconds) - (stillToRecharge(perDay) > 0 ? 0 : 1);
    return done.num() + days < target.num() ? LangConst("txt_days_short") : std::string();
}

std::string daysShort(const Value& event, const Value& target, const Value& done, const Value& perDay) {
    return daysShort(ActiveManager::leftTimeOf(event) / 1000, target, done, perDay);
}

std::function<void(const Value&)> ifRecharged(std::function<void()> then) {
    return [then = std::move(then)](const Value& event) {
        if (event["msg"].has(Const::attr_todayrecharge_gold)) then();
    };
}

std::string progress(double done, double target) { return colored(numberText(done) + "/" + numberText(target), done >= target); }

std::string diamonds(double price) { return colored(numberText(price) + LangConst("common_diamond"), hasDiamonds(price)); }

}  // namespace EventLines
