// Buffs of all that stands on the map.
#pragma once
#include "core/value.h"

namespace BuffManager {

double getSkillCdByTempId(const Value& skill);     // what buffs leave of its cooldown

}  // namespace BuffManager
