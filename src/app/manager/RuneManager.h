// The runes that change skills, of the player and of others.
#pragma once
#include "core/value.h"

namespace RuneManager {

void initUserRunes(const Value& playerId, const Value& runes);
void updateUserRunes(const Value& playerId, const Value& change);      // {token, list}: the runes of one skill

}  // namespace RuneManager
