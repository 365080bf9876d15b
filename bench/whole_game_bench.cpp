// The veteran's whole game: its login, a change of the bag with all red dots and hints, and every window that there is.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include <algorithm>
#include <cstdio>
#include <map>
#include <ranges>
#include <set>
#include <stdexcept>

#include "app/manager/layers/LayerManager.h"
#include "app/net/NetClient.h"
#include "core/json.h"
#include "engine/view.h"
#include "game.h"
#include "practice/player.h"
#include "practice/showcase.h"

namespace {

// What each of many things took. Of several tries the quickest counts: the others were disturbed.
class Times {
public:
    void add(const std::string& name, Took took) {
        Took& least = byName_.try_emplace(name, took).first->second;
        least = {std::min(least.millis, took.millis), std::min(least.drawn, took.drawn)};
    }

    void tell(const std::string& title) const {
        tell(title, &Took::millis);
        tell(title + ", drawn", &Took::drawn);
    }

private:
    void tell(const std::string& title, double Took::* figure) const {
        constexpr size_t kNamed = 5;
        std::vector<std::pair<double, std::string>> sorted;
        for (const auto& [name, took] : byName_) sorted.emplace_back(took.*figure, name);
        std::ranges::sort(sorted, std::greater());
        std::printf("%s: the middle one of %zu takes %.2f ms, the slowest\n", title.c_str(), sorted.size(), sorted[sorted.size() / 2].first);
        for (const auto& [millis, name] : sorted | std::views::take(kNamed)) std::printf("%10.2f ms  %s\n", millis, name.c_str());
    }

    std::map<std::string, Took> byName_;
};

// Login ----------------------------------------------------------------------------------------------------------

void Login(benchmark::State& state) {
    playingGame();
    for (auto _ : state) state.SetIterationTime(logInAgain().millis / 1000);
    state.counters["first_ms"] = firstLogin().millis;
    state.counters["first_drawn_ms"] = firstLogin().drawn;
}
BENCHMARK(Login)->Iterations(5)->UseManualTime()->Unit(benchmark::kMillisecond);

// The bag --------------------------------------------------------------------------------------------------------

// The frame in which the message arrives, and those of the next second, in which the checks that were put off run.
Took change(const Value& step) {
    playingGame().run(toJson(List{step}));
    const Stopwatch watch;
    Showcase::settle(1);
    return watch.stopAndDraw();
}

void takeAndGiveBack(const Value& item, Times& times) {
    const std::string id = item["id"].str();
    const int held = net().getItemCountAll(id);
    times.add(id + " goes", change(List{"pay", id + ",1"}));
    if (net().getItemCountAll(id) != held - 1) throw std::runtime_error(id + " does not leave the bag");
    times.add(id + " comes", change(List{"give", (item["isBinded"] == 1 ? "" : "_") + id + ",1"}));
}

// Of all that the bag holds, with each system's materials in turn, since each wakes other checks.
void BagChangeWithDotsAndHints(benchmark::State& state) {
    constexpr int kTries = 3;
    PracticeServer& server = playingGame();
    const Showcase showcase;
    std::set<std::string> systems, tried;
    for (const std::string& subject : Showcase::subjects()) systems.insert(Showcase::systemOf(subject));
    for (auto _ : state) {
        Times times;
        for (const std::string& system : systems) {
            server.supply(system);
            Player::pass(0.1);
            fillBag();
            for (const auto& [slot, item] : net().getBagItemInfo().copy().fields()) {
                if (!tried.insert(item["id"].str()).second) continue;
                for (int attempt = 0; attempt < kTries; ++attempt) {
                    showcase.clear();
                    takeAndGiveBack(item, times);
                }
            }
        }
        times.tell("a bag change");
        state.counters["without_a_change_ms"] = change(List{"give", ""}).millis;
    }
}
BENCHMARK(BagChangeWithDotsAndHints)->Iterations(1)->Unit(benchmark::kSecond);

// Windows --------------------------------------------------------------------------------------------------------

// Without the textures, which come and go with the map on the screen: a new view has none.
double megabytesInUse() {
    View::open({.window = false, .design = View::design()});
    const auto heap = mallinfo2();
    return static_cast<double>(heap.uordblks + heap.hblkhd) / (1 << 20);
}

// An opening is all that is done from the tap until the window stands still, filled with the server's answers.
void openEach(const std::vector<Sight>& sights, Showcase& showcase, Times& times) {
    static Stopwatch watch;
    showcase.beforeTap = [] {
        View::frame();
        watch = {};
    };
    for (const Sight& sight : sights) {
        try {
            showcase.open(sight);
        } catch (const std::runtime_error&) {      // the day's entries to its map are used up
            continue;
        }
        Showcase::settle();
        if (Showcase::shown(sight)) times.add(sight.name(), watch.stopAndDraw());
        showcase.clear();
    }
}

void OpenEveryWindow(benchmark::State& state) {
    constexpr int kRounds = 5;
    playingGame();
    Showcase showcase;
    for (auto _ : state) {
        Times first, again;
        std::vector<Sight> windows;                // before the survey, which opens those with tabs
        for (const std::string& name : Showcase::subjects())
            if (LayerManager::getComponentByName(name)) windows.push_back({name, name});
        openEach(windows, showcase, first);
        const std::vector<Sight> sights = showcase.survey();
        std::vector<Sight> pages = sights;
        std::erase_if(pages, [](const Sight& sight) { return !sight.window.empty() && sight.tabs.empty(); });
        openEach(pages, showcase, first);
        const double once = megabytesInUse();
        for (int round = 2; round <= kRounds; ++round) openEach(sights, showcase, again);

        first.tell("opening for the first time");
        again.tell("opening again");
        state.counters["memory_once_MB"] = once;
        state.counters["memory_growth_%"] = (megabytesInUse() / once - 1) * 100;
    }
}
BENCHMARK(OpenEveryWindow)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
