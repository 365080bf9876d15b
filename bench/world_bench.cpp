// The whole HUD over a fight among a hundred figures. Drawing apart, a frame may take 2 ms.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <vector>

#include "app/const/Const.h"
#include "app/control/main_role/MainRole.h"
#include "app/net/NetClient.h"
#include "core/clock.h"
#include "core/random.h"
#include "engine/rich_text.h"
#include "engine/view.h"
#include "game.h"
#include "native/world/avatars.h"
#include "native/world/ghosts.h"
#include "practice/player.h"

namespace {

// Life is so large that a fight of 3,600 frames, taking one point a frame, hardly dents it: no
// figure made here dies and leaves the scene.
constexpr int kPairs = 50, kFramesPerSecond = 60, kFullLife = 100'000'000;
constexpr int kMiddle = 20, kSpread = 6;           // tiles

// The two of a pair share its number: fighter7 and beast7 strike each other.
std::string playerId(int pair) { return "fighter" + std::to_string(pair); }
std::string monsterId(int pair) { return "beast" + std::to_string(pair); }
// At most six tiles from tile 20, so between 14 and 26: the crowd stays close together.
int nearMiddle() { return kMiddle + randomInt(-kSpread, kSpread); }

// Timed buttons fill the top grid, and two lines count down.
void startTimers() {
    // Button 4 gets row 2 and column 4. All end a day later, far beyond the minute that is
    // measured, so none disappears on the way.
    constexpr int kButtons = 30, kPlatformActivity = 3, kDay = 86400;
    for (int i = 0; i < kButtons; ++i) {
        Record row{{"id", "offer" + std::to_string(i)},
                   {"name", "限时活动"},
                   {"aid", 0},
                   {"rowId", i % 3 + 1},
                   {"colId", i},
                   {"activityType", kPlatformActivity},
                   {"endTime", net().getServerTimeSecond() + kDay}};
        net().dispatchEvent(EVENT_SYSTEM_OPEN, {{"data", row}});
    }
    for (const char* line : {"%d秒后开始", "%d秒后结束"}) net().showTimeDown({{"time", kDay}, {"text", line}});
}

// The order matters: the figures are sent only once the client is on the new map, and a monster
// can be selected only after the client has had time to create it.
void gatherFighters(PracticeServer& server) {
    server.run(R"([["go", "m30204", 20, 20]])");
    Player::until("the field", [] { return net().mCurMapId == "m30204"; });
    Player::pass(1);
    // Without this the player's own fighting would mix with the blows that fightOn() sends.
    MainRole::stopAutoFight();
    List players, monsters;
    for (int pair = 0; pair < kPairs; ++pair) {
        players.push(
            {{"id", playerId(pair)},
             {"name", "yy_s2.侠客" + std::to_string(pair)},
             {"serverId", "yy_s2"},
             {"lv", 600},
             {"vocation", pair % 3},
             {"currentX", nearMiddle()},
             {"currentY", nearMiddle()},
             {"moveSpeed", 100},
             {"curHp", kFullLife},
             {"maxHp", kFullLife},
             {"kuafujifen", -1}});
        monsters.push({{"id", monsterId(pair)},
                       {"templateId", "Mo3020301"},
                       {"currentX", nearMiddle()},
                       {"currentY", nearMiddle()},
                       {"moveSpeed", 100},
                       {"curHp", kFullLife},
                       {"hp", kFullLife}});
    }
    server.send(S_4001_InitEyePlayer, {{"chrList", players}});
    server.send(S_4002_InitEyeMonster, {{"chrList", monsters}});
    Player::pass(1);
    CCGhostManager::selectSomeOne(monsterId(0));
}

// One message with a single target. The last argument is the life that is left after the blow, not
// the damage; the aimed-at tile is drawn anew and need not be where the target stands.
void strike(PracticeServer& server, const std::string& from, const std::string& to, const char* skill, int life) {
    Record hit{{"id", to}, {"status", 1}, {"attackResult", 1}, {"curHp", life}, {"death", 0}};
    for (Key shield : {Key("curneijia"), Key("curfengHp"), Key("curhuoHp"), Key("curbingHp"), Key("curleiHp")}) hit.set(shield, -1);
    server.send(S_351_SkillUseResp,
                {{"id", from}, {"skillId", skill}, {"type", 0}, {"targetX", nearMiddle()}, {"targetY", nearMiddle()}, {"list", List{hit}}});
}

// Each figure strikes more than once a second, and walks every few seconds. The player is the fighter of the first pair.
void fightOn(PracticeServer& server, int frame) {
    // Every pair has its turn each 50 frames, 1.2 times a second. Frame 53 is that of pair 3, with
    // a life of 99,999,947, so life falls from one turn to the next.
    int pair = frame % kPairs, life = kFullLife - frame;
    strike(server, pair == 0 ? net().mId : playerId(pair), monsterId(pair), "100002001", life);
    // The player was not created here with kFullLife, so his life is a small number of its own,
    // drawn anew each time and never zero.
    if (pair == 0) strike(server, monsterId(pair), net().mId, "300000001", randomInt(1000, 2000));
    else strike(server, monsterId(pair), playerId(pair), "300000001", life);
    // Starting at 1 keeps the first pair in place, and with it the selected monster. Odd frames
    // move a player, even ones a monster.
    int walker = randomInt(1, kPairs - 1);
    server.send(S_154_MoveResp, {{"id", frame % 2 ? playerId(walker) : monsterId(walker)}, {"x", nearMiddle()}, {"y", nearMiddle()}});
}

// The time is that of the client's frame: messages read and handled, timers, actions.
void HudOverAFight(benchmark::State& state) {
    PracticeServer& server = playingGame();
    gatherFighters(server);
    startTimers();
    // Its length also serves as the number of the frame, so exactly one time must be added each
    // round.
    std::vector<double> times;
    double drawn = 0;
    for (auto _ : state) {
        // Messages are sent and the clock is moved before the watch starts, so only the client's
        // handling of them falls into the measured span.
        fightOn(server, static_cast<int>(times.size()));
        Clock::step(1.0 / kFramesPerSecond);
        const Stopwatch watch;
        View::frame(false);
        // The first figure ends after the layout; the second runs on from the same start through
        // one more frame, so it contains the first.
        const Took took = watch.stopAndDraw();
        times.push_back(took.millis);
        drawn += took.drawn;
        // The library takes seconds.
        state.SetIterationTime(times.back() / 1000);
    }
    std::ranges::sort(times);
    // Of 3,600 sorted times this is number 3564 counted from 0, which leaves 35 slower ones.
    // Multiplying first keeps the whole-number division exact.
    state.counters["p99_ms"] = times[times.size() * 99 / 100];
    state.counters["drawn_ms"] = drawn / static_cast<double>(times.size());
    state.counters["nodes"] = static_cast<double>(scene::nodeCount());
    // Guards against measuring an idle scene: had the client ignored the blows, this monster would
    // still have its full life.
    double life = NetCC::getGhostByID(monsterId(1)).NetAttr(Const::net_hp).num();
    if (life <= 0 || life >= kFullLife) state.SkipWithError("the fight did not take place");
}
// A fixed count, a minute at 60 frames a second, so that the 99th percentile always rests on
// equally many frames.
BENCHMARK(HudOverAFight)->Iterations(60 * kFramesPerSecond)->UseManualTime()->Unit(benchmark::kMillisecond);

// The HUD writes its texts whenever they may have changed; only a change is laid out.
template <class Label> void writeAndMeasure(benchmark::State& state, Label label) {
    const std::string lines[]{"前往挑战材料BOSS(8/12)", state.range(0) ? "前往挑战材料BOSS(9/12)" : "前往挑战材料BOSS(8/12)"};
    size_t turn = 0;
    for (auto _ : state) benchmark::DoNotOptimize(label.set(lines[++turn % 2]).textSize());
    // The label is removed, and a frame run, after the timing, so that nothing is left for the
    // next benchmark.
    label.remove();
    View::frame(false);
}

void WriteText(benchmark::State& state) {
    playingGame();
    writeAndMeasure(state, Text::create());
}
BENCHMARK(WriteText)->ArgName("changed")->Arg(0)->Arg(1);

void WriteRichText(benchmark::State& state) {
    playingGame();
    writeAndMeasure(state, RichText::create(0));
}
BENCHMARK(WriteRichText)->ArgName("changed")->Arg(0)->Arg(1);

}  // namespace
