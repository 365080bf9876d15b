// The runes that change how skills look. It keeps those of the players in view; the own ones are in net().
#pragma once
#include <optional>

#include "core/value.h"

namespace RuneManager {

void init();
void dispose();

void initUserRunes(const Value& playerId, const Value& skills);        // a list of the following
void updateUserRunes(const Value& playerId, const Value& skill);       // {token = the skill's prefix, list = its five slots}
void removeUserRunes(const Value& playerId);
void cleanAllData();
Value getUserRunesBySkillId(const Value& playerId, const Value& prefix);   // five ids, "null" in an empty slot

enum Variant {
    Ring = 1,                                      // the skill's effect also plays around the target: [[radius, count]]
    OtherEffects = 2                               // these in place of the skill's own
};
struct RuneAction {
    int b_type;                                    // a Variant
    Value params;
};
std::optional<RuneAction> getSkillRuneAction(const Value& playerId, const Value& prefix);
int checkChangeFJDZEffectId(const Value& playerId, int effect);        // what is drawn for this effect of a buff

}  // namespace RuneManager
