// A light that jumps at random among some cells of a wheel, and lands when its time is up.
#pragma once
#include <algorithm>
#include <cmath>
#include <functional>
#include <utility>
#include <vector>

#include "core/random.h"
#include "engine/node.h"

class HoppingLight {
public:
    struct Run {                                   // in this order
        std::vector<int> cells;
        double pace = 0, seconds = 0;              // between two jumps, and in all; the landing is the last jump
        std::function<void(int cell)> light, land;
    };

    // It ends with the node. "land" gets the target.
    void start(Node owner, int target, Run run) {
        constexpr double kRounding = 1e-6;
        stop();
        owner_ = owner;
        jumpsLeft_ = std::max(1, static_cast<int>(std::ceil(run.seconds / run.pace - kRounding)));
        timer_ = owner.every(run.pace, [this, target, run](double) { jump(run, target); });
    }

    void stop() {                                  // without landing
        owner_.stopTimer(std::exchange(timer_, 0));
        jumpsLeft_ = 0;
    }

    bool isRunning() const { return jumpsLeft_ > 0; }

private:
    void jump(const Run& run, int target) {
        if (--jumpsLeft_ > 0 && !run.cells.empty()) {
            run.light(run.cells[static_cast<size_t>(randomInt(0, static_cast<int>(run.cells.size()) - 1))]);
            return;
        }
        const auto land = run.land;                // the run goes with the timer
        stop();
        land(target);
    }

    Node owner_;
    int timer_ = 0, jumpsLeft_ = 0;
};
