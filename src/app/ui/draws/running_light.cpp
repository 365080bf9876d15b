/*
 * Moves a light one slot per timer tick until a count of moves, fixed at the start, is used up.
 * The lit slot is kept between rolls, and build() lights it again.
 */
#include "app/ui/draws/running_light.h"

#include <string>
#include <utility>

void RunningLight::build(Node ring, int slots) {
    ring_ = ring;
    slots_ = slots;
    for (int number = 1; number <= slots; ++number) slot(number).get("img_select").setVisible(number == index_);
}

Node RunningLight::slot(int number) const { return ring_.get("item_" + std::to_string(number - 1)); }

bool RunningLight::startRoll(int target, std::function<void()> stopped) {
    constexpr int kRounds = 3;
    constexpr double kMoveSeconds = 0.1;
    // Comes before the check, so a wrong target also halts a running light.
    stop();
    if (target < 1 || target > slots_) return false;
    // With 12 slots, from 10 to 3 it is 36 + (3 - 10 + 12) % 12 = 41 moves. A target that is
    // already lit gets exactly three rounds.
    movesLeft_ = kRounds * slots_ + (target - index_ + slots_) % slots_;
    stopped_ = std::move(stopped);
    timer_ = ring_.every(kMoveSeconds, [this](double) { move(); });
    move();
    return true;
}

void RunningLight::stop() {
    ring_.stopTimer(std::exchange(timer_, 0));
    movesLeft_ = 0;
}

void RunningLight::move() {
    slot(index_).get("img_select").setVisible(false);
    index_ = index_ % slots_ + 1;
    slot(index_).get("img_select").setVisible(true);
    if (--movesLeft_ > 0) return;
    stop();
    // Emptied before the call, so the callback may start a new roll and store its own.
    std::exchange(stopped_, {})();
}
