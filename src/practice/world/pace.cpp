#include "practice/world/pace.h"

#include <algorithm>
#include <cmath>

#include "core/clock.h"
#include "core/random.h"
#include "practice/game.h"
#include "practice/rules/tables.h"
#include "practice/world/attributes.h"
#include "practice/world/fighters.h"
#include "practice/world/might.h"
#include "practice/world/world.h"

namespace Practice {

bool hasOneMinute(const Value& foe) {
    const Value boss = rowWith("GameTJBoss", {{"monConfig", foe["templateId"]}});
    return boss && rowWith("GameBossgroup", {{"id", boss["groupId"]}})["headText"].str().starts_with("1分钟内");
}

namespace {

// The share of blows struck with the largest attack: with nine of luck all.
double luck(const Value& state) { return std::min(1.0, attribute(state, "attr_Lucky").num() / 9); }

// Ascension adds to the attack, most against its own bosses.
double attackOn(const Value& state, const Value& foe, double plain) {
    constexpr double kPlain = 0.25, kOfAscension = 8;          // as the boss hall tells
    const double ascended = attribute(state, "attr_feisheng_attack").num();
    return isAscensionBoss(foe) ? kPlain * plain + kOfAscension * ascended : plain + ascended;
}

constexpr double kBlowsASecond = 4.8;              // of one who uses his skills

double wholeLife(const Value& foe) {
    double life = foe["hp"].num();
    for (Key shield : {Key("fenghp"), Key("huohp"), Key("binghp"), Key("leihp")}) life += foe[shield].num();
    return life;
}

// What the fight would last if nothing changed the blows.
double plainSeconds(const Call& call, const Value& foe) {
    const Value player = call.player();
    const double most = player["maxAttack"].num();
    const double spread = most - player["minAttack"].num();
    const double attack = attackOn(call.state(), foe, most - (1 - luck(call.state())) * spread / 2);
    return std::max(0.1, wholeLife(foe) / std::max(1.0, attack * usualHarm(call.state(), kindOf(foe)) * kBlowsASecond));
}

constexpr double kFullFromLevel = 100;             // a beginner's bosses are below it

// The plain seconds of one whose blows are as strong as is usual at the boss's level.
double usualPlainSeconds(const Value& boss) {
    constexpr double kOfTheFirst = 35;
    constexpr double kHarm = 0.14, kGrowth = 2.35; // of a usual blow, by the level
    constexpr int kLastWithLittleLife = 200;       // some have a tenth of their neighbours' life
    const double level = levelOf(boss);
    if (level < kFullFromLevel) return kOfTheFirst;
    const double seconds = wholeLife(boss) / (kBlowsASecond * kHarm * std::pow(level, kGrowth));
    return level <= kLastWithLittleLife ? std::max(kOfTheFirst, seconds) : seconds;
}

// What the fight with a boss lasts instead. Who has doubled his attack needs less time, and a beginner's bosses fall sooner: the
// first in under two minutes, and at once when he comes back much stronger.
double secondsOfMatch(const Value& boss, double plain) {
    constexpr double kShortest = 138, kLongest = 210, kUsual = 148;
    constexpr double kFirst = 0.75;
    const double level = std::min(1.0, levelOf(boss) / kFullFromLevel);
    const double grown = kFirst + (1 - kFirst) * level;
    const double felt = std::min(0.5, 0.25 + 0.4 * level);         // how much his attack shortens the fight
    const double match = kUsual * std::pow(plain / usualPlainSeconds(boss), felt);
    return grown * std::clamp(match, kShortest * level * level, kLongest);
}

}  // namespace

// A boss falls in two to four minutes of good play, whatever life his row has, unless the player has long outgrown him or a
// minute must do. Others fall soon enough.
double paceAgainst(const Call& call, const Value& foe) {
    constexpr double kOutgrown = 0.7;              // of the player's level
    constexpr double kWithinAMinute = 40, kShortestInTower = 12;   // seconds
    constexpr double kLongest[]{0, 6, 20, 240};    // by quality
    const bool isInTower = bool(rowWith("GameTower", {{"mapId", here(call.state()).map}}));
    if (isPlayer(foe) || (call.game.hurried && !isInTower)) return 1;
    const double seconds = plainSeconds(call, foe);
    if (hasOneMinute(foe)) return seconds / kWithinAMinute;
    if (isInTower) return std::min(1.0, seconds / kShortestInTower);   // it measures the player's strength
    const int quality = qualityOf(foe);
    const bool isMatch = quality == MonsterQuality::Boss && levelOf(foe) >= call.player()["lv"].num() * kOutgrown;
    return seconds / (isMatch ? secondsOfMatch(foe, seconds) : std::min(seconds, kLongest[quality]));
}

double ownAttack(const Call& call, const Value& foe) {
    constexpr double kWeight = 2.6, kWhenOpen = 2;
    const Value player = call.player();
    const bool isLucky = randomReal() < luck(call.state());
    const int most = player["maxAttack"].i();
    const double drawn = isLucky ? most : randomInt(player["minAttack"].i(), most);
    const double attack = kWeight * grownHarm(call.state(), kindOf(foe)) * attackOn(call.state(), foe, drawn);
    const bool isOpen = Clock::wallMillis() < call.state()["combat"]["foes"][foe["id"]]["openUntil"].num();
    const double fury = call.state()["combat"]["fury"].num() + ofForm(call.state(), "harm");
    return attack * paceAgainst(call, foe) * (1 + fury) * (isOpen ? kWhenOpen : 1);
}

}  // namespace Practice
