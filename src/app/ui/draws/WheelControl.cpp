/*
 * Turns a node over a fixed time to a chosen sector, after several whole rounds. rollWheel() only
 * notes start and way; updateWheel() moves the disc, tells the pointer's callback, and at the end
 * calls back once.
 */
#include "app/ui/draws/WheelControl.h"

#include <algorithm>
#include <cmath>

static constexpr double kSeconds = 4.2, kRounds = 5;

// The share of the way at a share of the time: gathers speed, then slows down for long.
static double eased(double t) {
    // "slow" and "fast" follow from "a" so that both curves meet there in place and in speed;
    // changing one alone makes the wheel jerk.
    constexpr double a = 0.15, slow = 1 / ((1 - a) * (1 - a) * (1 + a / 2)), fast = 1.5 * slow * (1 - a) * (1 - a) / a;
    return t < a ? fast * t * t : 1 - slow * std::pow(1 - t, 3);
}

static double within(double angle) { return angle - 360 * std::floor(angle / 360); }

double WheelControl::angleOf(int sector) const { return within(-360.0 * (sector - 1) / std::max(1, sectors_)); }

void WheelControl::rollWheel(int sector, Callback<void(double)> stopped) {
    from_ = wheel_.rotation();
    // Always forwards: from 90 degrees to sector 3 of 8, which lies at 270, it is 1800 + 180.
    way_ = kRounds * 360 + within(angleOf(sector) - from_);
    time_ = 0;
    stopped_ = std::move(stopped);
    state = kTurning;
}

void WheelControl::rollTarget(int sector) {
    state = kRest;
    wheel_.setRotation(static_cast<float>(angleOf(sector)));
}

void WheelControl::updateWheel(double seconds) {
    if (state == kRest) return;
    time_ += seconds;
    bool ends = time_ >= kSeconds;
    double angle = within(from_ + way_ * (ends ? 1 : eased(time_ / kSeconds)));
    wheel_.setRotation(static_cast<float>(angle));
    double step = 360.0 / std::max(1, sectors_);
    double border = std::fmod(angle + step / 2, step) / step;      // a border passes at 0
    arrow_(angle, border > 0.3);
    if (!ends) return;
    state = kRest;
    // Taken out, and the state set to rest, before the call, because the callback may start the
    // next roll and store a new one.
    auto call = std::exchange(stopped_, {});
    call(angle);
}
