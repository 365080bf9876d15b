/*
 * Shows the blessing gathered on a wing's level and counts down to its clearing where it is
 * limited in time. bind comes first, as it fetches the nodes that the rest draws on. show stores
 * the level's maximum in need_ before anything is drawn, since set measures the amount against it;
 * flowTo uses set as well, to learn where its animation ends.
 */
#include "app/panels/wing/blessing_bar.h"

#include <cmath>

#include "app/AppUtil.h"
#include "app/myutil/effects.h"
#include "app/myutil/numbers.h"
#include "app/net/NetClient.h"
#include "engine/actions.h"

void BlessingBar::bind(Node page) {
    constexpr int kHeadGlow = 470016;
    frame_ = page.get("lay_bar");
    bar_ = Com_progressBar(page.get("bar_lucky"));
    head_ = bar_.add(Node::create(), 1).setVisible(false);
    MyUtil::showBinEffect(kHeadGlow, head_);
    time_ = page.get<Text>("txt_time");
}

void BlessingBar::show(const WingLine& line, bool gained) {
    constexpr int kFlash = 470015;
    const Value row = line.row(line.level());
    need_ = row["zhuFuMax"].num();
    if (gained) {
        MyUtil::removeBinEffectFrom(frame_);
        MyUtil::showBinEffect(kFlash, frame_, {.loop = 1});
        flowTo(line.blessing());
    } else {
        set(line.blessing());
    }

    MyUtil::stopCountDown(time_);
    time_.set("本阶祝福为限时24小时").setVisible(row["isShowTime"] == 1);
    if (!time_.visible() || line.blessing() <= 0) return;
    // From milliseconds to seconds, rounded up: 90500 ms left count as 91.
    const double left = std::ceil((line.blessingEnd() - net().getServerTime()) / 1000);
    auto words = [](double seconds) { return "祝福值清空倒计时:" + AppUtil::formatTimer(seconds); };
    auto clear = [this] {
        time_.set("本阶祝福值为限时24小时");
        set(0);
    };
    // If no countdown could be started, the blessing is shown as cleared at once.
    if (!MyUtil::showCountDown(time_, left, words, clear)) clear();
}

void BlessingBar::set(double blessing) const {
    bar_.stopAllActions();
    bar_.setAmount(blessing, need_);
    head_.setVisible(false);
}

void BlessingBar::flowTo(double blessing) const {
    constexpr int kSteps = 24;
    constexpr double kStepSeconds = 1.0 / 60;
    constexpr float kHeadAhead = 4;
    // Taken before set moves the bar. If an earlier flow is still under way, the new one goes on
    // from where that stands.
    const float from = bar_.percent();
    set(blessing);
    const float to = bar_.percent();
    // An almost empty bar, as after a new level, stays as set has left it and doesn't flow
    // backwards.
    if (to <= 1) return;
    auto advance = [bar = bar_, head = head_, step = (to - from) / kSteps] {
        bar.setPercent(bar.percent() + step);
        head.setVisible(true).setPosition(bar.width() * bar.percent() / 100 + kHeadAhead, bar.height() / 2);
    };
    auto arrive = [bar = bar_, head = head_, to] {
        bar.setPercent(to);
        head.setVisible(false);
    };
    bar_.setPercent(from);
    // From 20 to 44 percent makes 24 steps of 1, in about 0.4 seconds. arrive then sets the exact
    // end, so rounding in the steps leaves no trace.
    bar_.run(act::sequence({act::repeat(act::sequence({act::delay(kStepSeconds), act::call(advance)}), kSteps), act::call(arrive)}));
}
