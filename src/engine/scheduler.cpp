#include "engine/scheduler.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <utility>
#include <vector>

#include "core/clock.h"
#include "core/report.h"

namespace {

enum class Kind { elapsed, updateLoop, exact, once };

struct Timer {
    Scheduler::Handle handle;
    Kind kind;
    double interval;                               // all times in ms
    double due, last;
    std::function<void(double)> call;
    bool alive = true;
};
using TimerPtr = std::shared_ptr<Timer>;           // a timer may cancel itself while it runs

struct State {
    std::vector<TimerPtr> timers;
    std::vector<std::function<void()>> posted;
    Scheduler::Handle lastHandle = 0;
    double lastUpdate = -1;
};
State state;

// More intervals than this are told as a number: a gap, not a slow frame.
constexpr double kGap = 10;

Scheduler::Handle add(Kind kind, double seconds, std::function<void(double)> call) {
    double now = Clock::now();
    double interval = std::max(seconds, kind == Kind::exact ? 0.001 : 0.0) * 1000;
    state.timers.push_back(std::make_shared<Timer>(Timer{++state.lastHandle, kind, interval, now + interval, now, std::move(call)}));
    return state.lastHandle;
}

std::vector<TimerPtr>::iterator find(Scheduler::Handle handle) {
    auto timer = std::lower_bound(state.timers.begin(), state.timers.end(), handle, [](const TimerPtr& t, Scheduler::Handle h) {
        return t->handle < h;
    });
    return timer != state.timers.end() && (*timer)->handle == handle ? timer : state.timers.end();
}

void run(Timer& timer, double argument) {
    if (timer.alive) guarded("timer", [&] { timer.call(argument); });
}

void tick(Timer& timer, double now) {
    if (timer.kind == Kind::once) {
        Scheduler::cancel(timer.handle);           // it no longer waits when its call starts
        guarded("timer", [&] { timer.call(0); });
    } else if (timer.kind == Kind::exact) {
        double count = std::floor((now - timer.due) / timer.interval) + 1;
        timer.due += count * timer.interval;
        if (count > kGap) return run(timer, count);
        for (; count > 0; --count) run(timer, timer.interval / 1000);
    } else {
        double elapsed = (now - timer.last) / 1000;
        timer.last = now;
        timer.due += timer.interval;
        if (timer.due <= now) timer.due = now + timer.interval;
        run(timer, elapsed);
    }
}

}  // namespace

namespace Scheduler {

Handle every(double seconds, std::function<void(double)> call, bool updateLoop) {
    return add(updateLoop ? Kind::updateLoop : Kind::elapsed, seconds, std::move(call));
}

Handle everyExact(double seconds, std::function<void(double)> call) { return add(Kind::exact, seconds, std::move(call)); }

Handle once(double seconds, std::function<void()> call) {
    return add(Kind::once, seconds, [call = std::move(call)](double) { call(); });
}

void cancel(Handle handle) {
    auto timer = find(handle);
    if (timer == state.timers.end()) return;
    (*timer)->alive = false;
    state.timers.erase(timer);
}

bool waits(Handle handle) { return find(handle) != state.timers.end(); }

size_t count() { return state.timers.size(); }

void clearAll() {
    for (const TimerPtr& timer : state.timers) timer->alive = false;
    state.timers.clear();
}

void post(std::function<void()> call) { state.posted.push_back(std::move(call)); }

void update() {
    for (const auto& call : std::exchange(state.posted, {})) guarded("message from outside", call);
    double now = Clock::now();
    state.lastUpdate = now;
    std::vector<TimerPtr> due;
    std::copy_if(state.timers.begin(), state.timers.end(), std::back_inserter(due), [&](const TimerPtr& t) { return t->due <= now; });
    std::stable_sort(due.begin(), due.end(), [](const TimerPtr& a, const TimerPtr& b) { return a->due < b->due; });
    for (const TimerPtr& timer : due)
        if (timer->alive) tick(*timer, now);
}

// Count-downs stood still while no frame ran: they go on from there, after one call for the time away.
void scheduleCallAdds(double seconds) {
    double now = Clock::now();
    double away = state.lastUpdate < 0 ? 0 : now - state.lastUpdate;
    state.lastUpdate = now;
    for (const TimerPtr& timer : std::vector(state.timers)) {
        if (timer->kind == Kind::elapsed) {
            timer->due += away;
            timer->last += away;
            run(*timer, seconds);
        } else if (timer->kind == Kind::exact) {
            double count = std::floor(seconds * 1000 / timer->interval);
            timer->due += away - (seconds * 1000 - count * timer->interval);
            if (count > 0) run(*timer, count);
        }
    }
}

}  // namespace Scheduler
