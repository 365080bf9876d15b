/*
 * Works out what passive skills add to a fight: extra harm on a blow, the beast's work every ten
 * seconds, and the dragon. Rates and sizes come from the passives, while rests and the dragon's
 * times are kept under "combat" in wall-clock milliseconds. callDragon has to set those times
 * before letDragonStrike does anything.
 */
#include "practice/world/wonders.h"

#include <string>
#include <utility>
#include <vector>

#include "core/clock.h"
#include "core/random.h"
#include "practice/game.h"
#include "practice/world/fighters.h"
#include "practice/world/might.h"
#include "practice/world/pace.h"
#include "practice/world/passives.h"

namespace Practice {

namespace {

constexpr double kSecond = 1000;                   // ms

// Of a divine beast or the dragon, whose texts tell a share of the player's attack.
double blowOfHelper(const Call& call, const Value& foe, double share) {
    return share * ownAttack(call, foe) * mightOf(call.state(), {}, kindOf(foe)).harm;
}

}  // namespace

// In a hurried game nothing happens by chance, and no random number is drawn.
bool happens(const Call& call, double rate) { return !call.game.hurried && randomReal() < rate; }

// The rest begins only after a success, so a failed roll may be tried again at once. It is kept
// under the words of the pause; 10 seconds set it to now + 10000, and 0 seconds set none.
bool happensAgain(const Call& call, double rate, Passive pause) {
    const Value resting = call.state()["combat"]["resting"];
    const double now = Clock::wallMillis();
    const std::string name(wordsOf(pause));
    if (now < resting[name].num() || !happens(call, rate)) return false;
    if (const double seconds = passiveNumber(call.state(), pause); seconds > 0) resting.set(name, now + kSecond * seconds);
    return true;
}

double timesBySets(const Call& call, const Value& foe) {
    if (call.game.hurried) return 1;
    const Value state = call.state(), combat = state["combat"];
    double times = 1;
    if (qualityOf(foe) == MonsterQuality::Boss && happens(call, passiveShare(state, Passive::WrathRate))) times *= 2;
    const bool isHeld = combat["heldUntil"][foe["id"]].num() > Clock::wallMillis();
    // isHeld comes first, so that a blow on a foe who is not held cannot use up the rest.
    if (isHeld && happensAgain(call, passivePercent(state, Passive::ThunderRate), Passive::ThunderPause)) times *= 2;
    // A foe listed in "foes" takes the full stack at once: 2% and 10 blows give 1.2.
    if (combat["foes"].has(foe["id"].str()))
        times *= 1 + passivePercent(state, Passive::Pursuit) * passiveNumber(state, Passive::PursuitBlows);
    return times;
}

void workEachTenSeconds(Call& call) {
    const Value player = call.player();
    heal(call, player["hp"].num() * passiveShare(call.state(), Passive::HealingEachTenSeconds));
    // Strength raises the beast's own share: 0.5 with 0.2 more is 0.6. Without a beast it is 0,
    // and only the healing above takes place.
    const double share = passiveShare(call.state(), Passive::BeastHarm) * (1 + passiveShare(call.state(), Passive::BeastStrength));
    if (share <= 0) return;
    for (const Value& foe : livingFoes(call.state())) {
        weaken(call, foe, blowOfHelper(call, foe, share));
        for (const auto& [does, buff] : {std::pair{Passive::BeastBurns, "TY_zhuoshao"}, {Passive::BeastFreezes, "TY_bingdong"}})
            if (passiveShare(call.state(), does) > 0) afflict(call, foe, buff);
        if (passiveShare(call.state(), Passive::BeastParalyses) > 0) paralyse(call, foe);
        if (passiveShare(call.state(), Passive::BeastHeals) > 0) heal(call, player["minAttack"].num() * share);
    }
}

// "造成伤害时，有20%的概率召唤守护神龙，神龙持续30秒，神龙存在期间，每1.5秒对周围随机目标造成一次50%攻击力的伤害"
void callDragon(Call& call) {
    const Value state = call.state();
    const double now = Clock::wallMillis();
    // A dragon that is still there is neither called anew nor prolonged. As next starts at now,
    // its first strike need not wait.
    if (now < state["combat"]["dragon"]["until"].num()) return;
    state["combat"].set("dragon", {{"until", now + kSecond * passiveNumber(state, Passive::DragonSeconds)}, {"next", now}});
    call.send(S_15_NoticeClientScript, {{"id", "e_dragon"}});
}

void letDragonStrike(Call& call) {
    const Value state = call.state(), dragon = state["combat"]["dragon"];
    const double now = Clock::wallMillis();
    if (now >= dragon["until"].num() || now < dragon["next"].num()) return;
    // Set before the foes are looked up, so a strike that finds nobody still costs the whole
    // pause.
    dragon.set("next", now + kSecond * passiveNumber(state, Passive::DragonPause));
    const std::vector<Value> foes = livingFoes(state);
    if (foes.empty()) return;
    const Value foe = foes[static_cast<size_t>(randomInt(0, static_cast<int>(foes.size()) - 1))];
    weaken(call, foe, blowOfHelper(call, foe, passiveShare(state, Passive::DragonHarm)));
}

}  // namespace Practice
