#include "practice/world/pace.h"

#include <algorithm>
#include <cmath>

#include "practice/game.h"
#include "practice/rules/tables.h"
#include "practice/world/attributes.h"
#include "practice/world/fighters.h"
#include "practice/world/world.h"

namespace Practice {

bool hasOneMinute(const Value& foe) {
    const Value boss = rowWith("GameTJBoss", {{"monConfig", foe["templateId"]}});
    return boss && rowWith("GameBossgroup", {{"id", boss["groupId"]}})["headText"].str().starts_with("1分钟内");
}

double luck(const Value& state) { return std::min(1.0, attribute(state, "attr_Lucky").num() / 9); }

// A boss falls in two to four minutes of good play, whatever life his row has, unless the player has long outgrown him or a
// minute must do. So this multiplies each blow that he takes; others fall soon enough. Still, who has doubled his attack needs less
// time, and a beginner's bosses fall sooner: the first in under two minutes, and at once when he comes back much stronger.
double paceAgainst(const Call& call, const Value& foe) {
    constexpr double kHarmASecond = 4.8;           // in attacks, of one who uses his skills
    constexpr double kOutgrown = 0.7, kWithinAMinute = 40, kShortestInTower = 12;
    constexpr double kLongest[]{0, 6, 20, 240};    // by quality
    constexpr double kShortestMatch = 130, kLongestMatch = 210, kMatch = 148, kUsualSeconds = 35;
    constexpr double kFirstMatch = 0.75, kFullFromLevel = 100;
    const bool isInTower = bool(rowWith("GameTower", {{"mapId", here(call.state()).map}}));
    if (isPlayer(foe) || (call.game.hurried && !isInTower)) return 1;
    const Value player = call.player();
    const double most = player["maxAttack"].num(),
                 attack = (most - (1 - luck(call.state())) * (most - player["minAttack"].num()) / 2) * usualHarm(call.state(), kindOf(foe));
    double life = foe["hp"].num();
    for (Key shield : {Key("fenghp"), Key("huohp"), Key("binghp"), Key("leihp")}) life += foe[shield].num();
    const double seconds = std::max(0.1, life / std::max(1.0, attack * kHarmASecond));
    if (hasOneMinute(foe)) return seconds / kWithinAMinute;
    if (isInTower) return std::min(1.0, seconds / kShortestInTower);   // it measures the player's strength
    const int quality = qualityOf(foe);
    if (quality == MonsterQuality::Boss && levelOf(foe) >= player["lv"].num() * kOutgrown) {
        const double level = std::min(1.0, levelOf(foe) / kFullFromLevel);
        const double grown = kFirstMatch + (1 - kFirstMatch) * level;
        const double felt = std::min(0.5, 0.25 + 0.4 * level);         // how much his attack shortens the fight
        const double match = kMatch * std::pow(seconds / kUsualSeconds, felt);
        return seconds / (grown * std::clamp(match, kShortestMatch * level * level, kLongestMatch));
    }
    return seconds / std::min(seconds, kLongest[quality]);
}

}  // namespace Practice
