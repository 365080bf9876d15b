// Fights that run by themselves or alone: offline hosting, the boss sweep, personal boss maps.
#pragma once
#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(gameHangupMap, "GameHangupMap", lazy);
TABLE(gameHangupLv, "GameHangupLv", lazy);                          // hours by the player's level
TABLE(gameHangupTime, "GameHangupTime", lazy);                      // grants of minutes
inline constexpr Lists getHangupMaps{gameHangupMap, "type", sortedBy("firstNum")};
inline constexpr Row   getGameHangupMapInfoById{gameHangupMap};
inline constexpr Whole getGameHangupLv{gameHangupLv};
inline constexpr Row   getGameHangupTimeById{gameHangupTime};
int getAllHangupTime();                                             // the most minutes that a day can grant

TABLE(gameSaoDangCfg, "GameSaoDangCfg", lazy);
TABLE(gameSaoDangBoss, "GameSaoDangBoss", lazy);
inline constexpr Row   getGameSaoDangCfg{gameSaoDangCfg, sortedBy("id")};
inline constexpr Whole getGameSaoDangBoss{gameSaoDangBoss};

TABLE(gameSoloMap, "GameSoloMap", lazy);
TABLE(gameSoloGuWu, "GameSoloGuWu", lazy);                          // by how often the player was inspired
TABLE(gameSoloSHGuWu, "GameSoloSHGuWu", lazy);
Value getSoloMapRecharge(const Value& type);                        // its recharge steps, lowest first
inline constexpr Row   getGameGuWuCfgByCount{gameSoloGuWu}, getGameSHGuWuCfgByCount{gameSoloSHGuWu};

}  // namespace GameConfigManager
