// The veteran's whole game: its login, a change of the bag with all red dots and hints, and every window that there is.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include <algorithm>
#include <chrono>
#include <cstdio>

#include "app/const/GlobalDef.h"
#include "app/net/NetClient.h"
#include "game.h"
#include "practice/showcase.h"

namespace {

using Time = std::chrono::steady_clock;

double millisSince(Time::time_point start) { return std::chrono::duration<double, std::milli>(Time::now() - start).count(); }

// The longest stretch without a new frame, in ms, while something is done. The practice server's share is in it.
double longestFrameOf(const std::function<void()>& action) {
    static Time::time_point last;
    static double longest = 0;
    static bool isWatching = false;
    auto mark = [] {
        longest = std::max(longest, millisSince(last));
        last = Time::now();
    };
    if (!std::exchange(isWatching, true)) View::onFrame(mark);
    last = Time::now();
    longest = 0;
    action();
    mark();
    return longest;
}

void Login(benchmark::State& state) {
    playingGame();
    for (auto _ : state) {
        game::ExitToReSelect();
        Player::until("the characters", [] { return bool(Player::find("btn_play")); });
        Player::tap("btn_role1");
        const auto start = Time::now();
        Player::tap("btn_play");
        Player::until("the game", [] { return MAIN_IS_IN_GAME; });
        Player::pass(0.1);
        state.SetIterationTime(millisSince(start) / 1000);
    }
}
BENCHMARK(Login)->Iterations(5)->UseManualTime()->Unit(benchmark::kMillisecond);

// One piece of each material in turn, since each wakes other checks.
void BagChangeWithDotsAndHints(benchmark::State& state) {
    PracticeServer& server = playingGame();
    std::vector<std::string> materials;
    for (const Value& item : server.state()["items"].items())
        if (item["currentIndexX"] == 1 && item["count"].num() > 1) materials.push_back(item["id"].str());
    size_t next = 0;
    double slowest = 0;
    for (auto _ : state) {
        server.run(R"([["give", ")" + materials[next++ % materials.size()] + R"(,1"]])");
        const double time = longestFrameOf([] { Showcase::settle(0.6); });
        slowest = std::max(slowest, time);
        state.SetIterationTime(time / 1000);
    }
    state.counters["slowest_ms"] = slowest;
}
BENCHMARK(BagChangeWithDotsAndHints)->Iterations(200)->UseManualTime()->Unit(benchmark::kMillisecond);

struct Opening {
    double millis;
    std::string name;
    auto operator<=>(const Opening&) const = default;
};

// The quickest first. The way to a window's map is not counted.
std::vector<Opening> openAll(Showcase& showcase, const std::vector<Sight>& sights) {
    std::vector<Opening> openings;
    for (const Sight& sight : sights) {
        showcase.supply(sight);
        const std::string map = net().mCurMapId;
        const double millis = longestFrameOf([&] {
            showcase.open(sight);
            Showcase::settle();
        });
        if (net().mCurMapId == map) openings.push_back({millis, sight.name()});
        showcase.clear();
    }
    std::ranges::sort(openings);
    return openings;
}

void tellSlowest(const char* round, const std::vector<Opening>& openings) {
    constexpr size_t kTold = 8;
    for (size_t place = 1; place <= kTold; ++place) {
        const Opening& opening = openings[openings.size() - place];
        std::printf("%s: %6.1f ms  %s\n", round, opening.millis, opening.name.c_str());
    }
}

void OpenEveryWindow(benchmark::State& state) {
    constexpr int kRounds = 5;
    playingGame();
    Showcase showcase;
    for (auto _ : state) {
        std::vector<Sight> sights;
        state.counters["first_of_hosts_ms"] = longestFrameOf([&] { sights = showcase.survey(); });
        const std::vector<Opening> first = openAll(showcase, sights);
        const double memoryOnce = static_cast<double>(mallinfo2().uordblks);
        std::vector<Opening> again;
        for (int round = 2; round <= kRounds; ++round) again = openAll(showcase, sights);

        tellSlowest("first", first);
        tellSlowest("again", again);
        state.counters["windows"] = static_cast<double>(again.size());
        state.counters["first_slowest_ms"] = first.back().millis;
        state.counters["again_middle_ms"] = again[again.size() / 2].millis;
        state.counters["again_slowest_ms"] = again.back().millis;
        state.counters["memory_growth_%"] = (static_cast<double>(mallinfo2().uordblks) / memoryOnce - 1) * 100;
    }
}
BENCHMARK(OpenEveryWindow)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
