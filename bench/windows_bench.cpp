// Windows full of things, in a game against the practice server: opened, changed, and left alone.
#include <benchmark/benchmark.h>

#include "app/manager/config/items.h"
#include "app/manager/layers/LayerManager.h"
#include "app/net/NetClient.h"
#include "core/clock.h"
#include "engine/view.h"
#include "game.h"
#include "practice/player.h"

namespace {

struct Game {
    // The game must be running before net() is filled. Items and chat lines are put straight into
    // the client's store, without passing through the server.
    Game() {
        playingGame();
        net().mBagExpand = 50;
        int slot = 0;
        // The first 150 rows of the table fill slots 0 to 149, with counts from 1 to 150; further
        // rows are passed over.
        for (const Value& row : GameConfigManager::itemConfigs.rows().items())
            if (slot < 150) {
                const Value item{
                    {"id", row["id"]}, {"realId", row["id"]}, {"count", slot + 1}, {"currentIndexX", 1}, {"currentIndexY", slot}};
                net().setBagItemInfo(slot, item, 1);
                ++slot;
            }
        // Enough lines for ChatLine to start with its history already full.
        for (int i = 0; i < 250; ++i) say();
    }
    void say() {
        // The growing number at the end makes each message a new text, so none equals one that was
        // laid out before.
        const Value line{
            {"type", 1},
            {"msg", "收一批三级攻击宝石 /wx，我在*lualocal_goto_m10101_43_48_lua新手村(43,48)abiaoqian " + std::to_string(++said)},
            {"chrId", "r2"},
            {"name", "yy_s2.清风"},
            {"id", ""},
            {"serverId", "yy_s2"},
            {"lv", 132},
            {"vocation", 1},
            {"voiceUrl", ""},
            {"voiceTime", 0},
        };
        net().addToMsgHistory(line);
    }
    // Set before the constructor's body runs, so the lines said there are numbered 1 to 250 and
    // later ones go on from 251.
    int said = 0;
};

// Built at the first call and then shared by all benchmarks here. Each calls it before its loop,
// so the building is never timed.
Game& play() {
    static Game game;
    return game;
}

// Each round times one opening with the frame that follows it. Closing, and the tenth of a second
// after it, happen while the clock stands, so that every round opens a window that was closed.
void OpenWindow(benchmark::State& state, const char* panel) {
    play();
    for (auto _ : state) {
        LayerManager::open(panel, {}, false, true);
        View::frame(false);
        state.PauseTiming();
        LayerManager::close(panel);
        Player::pass(0.1);
        state.ResumeTiming();
    }
}
BENCHMARK_CAPTURE(OpenWindow, bag, "Panel_bag")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(OpenWindow, chat, "Panel_chat")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(OpenWindow, forging, "Panel_casting_base")->Unit(benchmark::kMillisecond);

void BagChange(benchmark::State& state) {
    play();
    LayerManager::open("Panel_bag", {}, false, true);
    for (auto _ : state) {
        // Only the event is sent and the bag stays as it is, so the time is that of the open
        // window's response and a frame.
        net().dispatchEvent(EVENT_ITEM_CHANGE);
        View::frame(false);
    }
    LayerManager::close("Panel_bag");
    Player::pass(0.1);
}
BENCHMARK(BagChange)->Unit(benchmark::kMillisecond);

void ChatLine(benchmark::State& state) {           // when the history is full
    play();
    LayerManager::open("Panel_chat", {}, false, true);
    Player::pass(0.5);
    for (auto _ : state) {
        play().say();
        // A little over a tenth of a second, so that work put off by that long falls due in the
        // same round.
        Clock::step(0.11);
        View::frame(false);
    }
    LayerManager::close("Panel_chat");
    Player::pass(0.1);
}
BENCHMARK(ChatLine)->Unit(benchmark::kMillisecond);

void Frame(benchmark::State& state, const char* panel) {
    play();
    // An empty name opens nothing: that variant is the base from which the cost of an open window
    // can be told.
    if (*panel) LayerManager::open(panel, {}, false, true);
    // Lets the work of opening run out, so that the loop sees only a window at rest.
    Player::pass(1);
    for (auto _ : state) {
        Clock::step(0.016);
        View::frame(false);
    }
    if (*panel) LayerManager::close(panel);
    Player::pass(0.1);
}
BENCHMARK_CAPTURE(Frame, without, "")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Frame, with_bag, "Panel_bag")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Frame, with_chat, "Panel_chat")->Unit(benchmark::kMicrosecond);

}  // namespace
