// Buffs of all that stands on the map.
#pragma once
#include "core/value.h"

namespace BuffManager {

void resetSelfBuffs();                             // forgets the own ones; the server sends those that last
double getSkillCdByTempId(const Value& skill);     // what buffs leave of its cooldown
bool checkBuffByTemplateId(const Value& entity, const Value& buff);

}  // namespace BuffManager
