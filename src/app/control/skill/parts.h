// What the files of the skill control use of each other.
#pragma once
#include <array>
#include <deque>
#include <optional>

#include "app/control/ghost_tile.h"
#include "app/control/skill/SkillControl.h"

namespace SkillControl {

constexpr double defaultPublicSkillCd = 850;       // ms, at attack speed 1

struct Parts {                                     // as new in each login
    int defaultSkillId = 0;
    double publicSkillCd = defaultPublicSkillCd;
    double lastUseSkillTime = 0;                   // ms, of the last cast that started the public cooldown
    std::deque<int> autoUseQueue, skill2Queue;
    std::vector<Node> othersNumbers;               // of blows that the main role has no part in
    bool nextGoesLeft = true;                      // special numbers take turns
};
inline Parts parts;

std::string fullIdOf(const Value& row);
bool isReady(int prefix);                          // learnt, and its own cooldown is over

void stepCombo(const Value& row);                  // after each cast: what follows it
void playCastEffects(const Value& casterId, const Value& row, int direction, Tile target, bool own);  // of the suit, a rune or the skill

// What one blow took, beside the plain loss of life. Losses are negative.
struct Losses {
    std::optional<double> plain;                   // nothing when the blow left the life alone
    std::array<double, 4> shields{};               // wind, fire, ice, thunder
};
// All numbers of one blow, one after the other. True when an enchantment showed.
bool showNumbers(const Value& hit, const Losses& losses, const Avatar& avatar, Sides sides, Tile target);

}  // namespace SkillControl
