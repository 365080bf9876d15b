/*
 * Drives the scheduler by hand: a test sets timers, frames moves the manual clock and then
 * updates, and the callbacks note what they were told. The timers are reached through static
 * calls, so the fixture clears them before and after each test. Otherwise a leftover callback
 * would write into the locals of a finished test.
 */
#include "engine/scheduler.h"

#include <gtest/gtest.h>

#include <numeric>
#include <vector>

#include "core/clock.h"

namespace {

class SchedulerTest : public testing::Test {
protected:
    void SetUp() override {
        Clock::setManual(5000, 1700000000);
        Scheduler::clearAll();
        Scheduler::update();
    }
    void TearDown() override {
        Scheduler::clearAll();
        Clock::setReal();
    }
    void frames(int count, double seconds) {
        for (int i = 0; i < count; ++i) {
            Clock::step(seconds);
            Scheduler::update();
        }
    }
};

double sum(const std::vector<double>& calls) { return std::accumulate(calls.begin(), calls.end(), 0.0); }

}  // namespace

TEST_F(SchedulerTest, RepeatingTimersTellElapsedTimeOrExactSteps) {
    std::vector<double> elapsed, exact, everyFrame;
    Scheduler::every(0.1, [&](double s) { elapsed.push_back(s); });
    Scheduler::everyExact(0.1, [&](double s) { exact.push_back(s); });
    Scheduler::every(0.01, [&](double s) { everyFrame.push_back(s); });
    // A frame lasts 0.0234 s, longer than the 0.01 s interval, so that timer runs once a frame and
    // is told the whole time passed.
    frames(64, 1 / 64.0 * 1.5);                    // slow frames for 1.5 s
    EXPECT_EQ(everyFrame.size(), 64u);
    EXPECT_NEAR(sum(everyFrame), 1.5, 1e-9);
    EXPECT_NEAR(static_cast<double>(elapsed.size()), 15, 1);
    EXPECT_EQ(exact, std::vector(15, 0.1));
    frames(1, 60);
    // Normally everyExact tells its interval, 0.1. After the gap it makes a single call with the
    // count, 60 / 0.1 = 600.
    EXPECT_EQ(exact.back(), 600) << "a gap is told as a number of intervals";
    EXPECT_EQ(exact.size(), 16u);
    EXPECT_NEAR(sum(elapsed), 61.5, 0.1);
    size_t before = elapsed.size();
    // Together these frames last 0.08 s, less than one interval.
    frames(4, 0.02);
    EXPECT_EQ(elapsed.size(), before) << "no second call right after the gap";
}

TEST_F(SchedulerTest, TimersCancelThemselvesAndOthersWhileTheyRun) {
    std::vector<int> calls;
    Scheduler::Handle own = 0, later = 0;
    // The handles are captured by reference because they are assigned only after this callback is
    // made. Cancelling later works even though it is due in the same frame.
    own = Scheduler::every(1, [&](double) {
        calls.push_back(1);
        Scheduler::cancel(own);
        Scheduler::cancel(later);
    });
    later = Scheduler::once(1, [&] { calls.push_back(2); });
    // A timer set inside a callback waits for the next update, even with a delay of 0, so 3 comes
    // one frame later.
    Scheduler::Handle fired = Scheduler::once(0.5, [&] { Scheduler::once(0, [&] { calls.push_back(3); }); });
    frames(1, 1);
    EXPECT_EQ(calls, std::vector({1}));
    frames(1, 1);
    EXPECT_EQ(calls, std::vector({1, 3}));
    Scheduler::Handle next = Scheduler::once(2, [&] { Scheduler::clearAll(); });
    Scheduler::everyExact(0.5, [&](double) { calls.push_back(4); });
    Scheduler::once(2, [&] { calls.push_back(5); });
    // Handles of finished timers, and 0, must not match a new timer, or cancelling them would stop
    // it.
    for (Scheduler::Handle old : {fired, own, later, Scheduler::Handle(0)}) {
        EXPECT_NE(old, next);
        Scheduler::cancel(old);
    }
    // The exact timer runs at 0.5, 1 and 1.5 s. At 2 s clearAll comes first, so neither a fourth 4
    // nor the 5 follows.
    frames(9, 0.5);
    EXPECT_EQ(calls, std::vector({1, 3, 4, 4, 4}));
}

TEST_F(SchedulerTest, TimeInTheBackgroundMovesCountDownsAndSparesUpdateLoops) {
    std::vector<double> elapsed, exact, loop;
    Scheduler::every(1, [&](double s) { elapsed.push_back(s); });
    Scheduler::everyExact(2, [&](double n) { exact.push_back(n); });
    Scheduler::every(1, [&](double s) { loop.push_back(s); }, true);
    frames(1, 0.5);
    Clock::step(1200);
    // The 900 s reach the first two timers at once, the exact one as 900 / 2 = 450 intervals. The
    // timer set with true is passed over.
    Scheduler::scheduleCallAdds(900);
    EXPECT_EQ(elapsed, std::vector({900.0}));
    EXPECT_EQ(exact, std::vector({450.0}));
    EXPECT_TRUE(loop.empty());
    frames(1, 0.5);
    // The half second from before the pause still counts, and the 1200 s are not told again. The
    // loop gets it all: 0.5 + 1200 + 0.5.
    EXPECT_EQ(elapsed, std::vector({900.0, 1.0}));
    EXPECT_EQ(exact.size(), 1u);
    EXPECT_EQ(loop, std::vector({1201.0}));
    frames(1, 1);
    EXPECT_EQ(exact, std::vector({450.0, 2.0}));
}
