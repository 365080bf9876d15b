// Timers that belong to no node, driven once a frame by the clock.
#pragma once
#include <cstdint>
#include <functional>
#include <utility>

namespace Scheduler {

using Handle = int64_t;                            // never 0 and never used again

// Calls with the true seconds since the last call, at most once a frame. An update loop is not told apart
// about time in the background; its next call has all of it.
Handle every(double seconds, std::function<void(double elapsed)> call, bool updateLoop = false);
// Calls once for each interval with the interval, so that a count-down moves in exact steps. After a long gap
// there is one call with the number of intervals missed.
Handle everyExact(double seconds, std::function<void(double interval)> call);
Handle once(double seconds, std::function<void()> call);
void cancel(Handle timer);                         // 0 and timers that have ended are fine
bool waits(Handle timer);                          // another call will come
void clearAll();
size_t count();                                    // of timers that wait

// For what the world outside tells (a download, the channel SDK): runs between frames, never inside this
// call. clearAll leaves it alone.
void post(std::function<void()> call);

void update();                                     // each frame
void scheduleCallAdds(double seconds);             // back from the background, before the next frame

}  // namespace Scheduler

// A timer that ends with its owner, or when another takes its place.
class OwnedTimer {
public:
    OwnedTimer(Scheduler::Handle timer = 0) : timer_(timer) {}
    OwnedTimer(OwnedTimer&& other) noexcept : timer_(std::exchange(other.timer_, 0)) {}
    OwnedTimer& operator=(OwnedTimer other) noexcept {
        std::swap(timer_, other.timer_);
        return *this;
    }
    ~OwnedTimer() {
        if (timer_) Scheduler::cancel(timer_);
    }
    explicit operator bool() const { return Scheduler::waits(timer_); }

private:
    Scheduler::Handle timer_;
};
