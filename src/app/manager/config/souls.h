// Soul hunting and its twin, the beast souls.
#pragma once
#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(gameLieHunCfg, "GameLieHunCfg", lazy);
TABLE(gameLieHunPlace, "GameLieHunPlace", lazy);
TABLE(gameLieHunCost, "GameLieHunCost", lazy);
TABLE(gameLieHunConst, "GameLieHunConst", lazy);
// The id alone gives a record of rows by level; id and level give the row.
inline constexpr Tree  getLieHunCfgByIdLevel{gameLieHunCfg, {"id", "lv"}};
// Places are keyed from 0: slot 1 asks for key 0, slot 4 for key 3.
inline Value getLieHunOpenPlaceCost(int slot) { return gameLieHunPlace[slot - 1]; }
inline constexpr Row   getGameLieHunCostByIndex{gameLieHunCost};
inline constexpr Cell  getGameLieHunConstByKey{gameLieHunConst, "value"};

// The same lookups over tables of their own; a change to the declarations above does not reach
// these, so both halves have to be kept in step.
TABLE(gameShouHunCfg, "GameShouHunCfg", lazy);
TABLE(gameShouHunPlace, "GameShouHunPlace", lazy);
TABLE(gameShouHunCost, "GameShouHunCost", lazy);
TABLE(gameShouHunConst, "GameShouHunConst", lazy);
inline constexpr Tree  getShouHunCfgByIdLevel{gameShouHunCfg, {"id", "lv"}};
inline Value getShouHunOpenPlaceCost(int slot) { return gameShouHunPlace[slot - 1]; }
inline constexpr Row   getGameShouHunCostByIndex{gameShouHunCost};
inline constexpr Cell  getGameShouHunConstByKey{gameShouHunConst, "value"};

}  // namespace GameConfigManager
