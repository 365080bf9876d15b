// The element chapter: its levels, the stone mine and its gems, holy souls and holy artefacts.
#pragma once
#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(gameYuanSuLevelCfgs, "GameYuanSuLevelCfgs", lazy);
TABLE(gameYuanSuConst, "GameYuanSuConst", lazy);
// Each type has its own run of levels, so a level means nothing without its type. The type comes
// first, then the level.
inline constexpr Tree  getYuanSuCfgByTypeAndLevel{gameYuanSuLevelCfgs, {"type", "lv"}};
// Yields the "value" field and not the row, so the caller has the constant itself.
inline constexpr Cell  getYuanSuConstByKey{gameYuanSuConst, "value"};

TABLE(gameYuanSuMineCfg, "GameYuanSuMineCfg", lazy);                // the gems
TABLE(gameYuanSuMineOpen, "GameYuanSuMineOpen", lazy);              // by the equipment's place
TABLE(gameYuanSuMineSuit, "GameYuanSuMineSuit", lazy);
TABLE(gameYuanSuMineMiShu, "GameYuanSuMineMiShu", lazy);
TABLE(gameYuanSuMineZhaoMu, "GameYuanSuMineZhaoMu", lazy);
TABLE(gameYuanSuMineBagOpen, "GameYuanSuMineBagOpen", lazy);
TABLE(gameYuanSuMineConst, "GameYuanSuMineConst", lazy);
inline constexpr Row   getGameYuanSuMineCfgById{gameYuanSuMineCfg};
// The gem table is keyed by id, so a colour and a level have to be searched for, and both must
// match.
inline constexpr Find  gemOf{gameYuanSuMineCfg, {"color", "lv"}};
// Leads from colour and level back to the id that getGameYuanSuMineCfgById takes. To find the next
// gem of a colour, pass the same colour and the level plus one.
inline Value getGameYuanSuMineIdByColorAndLv(const Value& color, const Value& level) { return gemOf(color, level)["id"]; }
inline constexpr Row   getGameYuanSuMineOpenByPlace{gameYuanSuMineOpen};
// The empty braces mean no field to filter by: the result is the whole table, put in the order of
// "targetLv".
inline constexpr Rows  getGameYuanSuMineSuit{gameYuanSuMineSuit, {}, sortedBy("targetLv")};
// Reads only the row under the text key "1". A further row would need an accessor of its own.
inline Value getGameYuanSuMineMiShu() { return gameYuanSuMineMiShu["1"]; }
inline constexpr Row   getGameYuanSuMineZhaoMuByCount{gameYuanSuMineZhaoMu};
inline constexpr Row   getGameYuanSuMineBagOpenById{gameYuanSuMineBagOpen};
inline constexpr Cell  getGameYuanSuMineConstByKey{gameYuanSuMineConst, "value"};

TABLE(gameShengHunCfg, "GameShengHunCfg", lazy);
TABLE(gameShengHunCharge, "GameShengHunCharge", lazy);
TABLE(gameShengHunSuitCfg, "GameShengHunSuitCfg", lazy);
inline constexpr Row   getGameShengHunCfgByLv{gameShengHunCfg};
inline constexpr Row   getGameShenHunExChargeCfg{gameShengHunCharge};
inline constexpr Row   getGameShengHunSuitCfg{gameShengHunSuitCfg};

TABLE(gameShengHunMapCfg, "GameShengHunMapCfg", lazy);              // by boss
TABLE(gameShengHunMapConst, "GameShengHunMapConst", lazy);
// When the player has no server level yet, or the lookup for that level gives nothing, the bosses
// of level 6 are returned. A level 4 without rows therefore shows the list of level 6.
Value getGameShengHunMapCfgs();                                     // the bosses of this server's level
// One boss by its key, whatever the server's level, unlike the list above.
inline constexpr Row   getGameShengHunMapMonster{gameShengHunMapCfg};
inline constexpr Cell  getGameShengHunMapConst{gameShengHunMapConst, "value"};

TABLE(gameYuanSuShengQiCfg, "GameYuanSuShengQiCfg", lazy);
TABLE(gameYuanSuShengQiSZCfg, "GameYuanSuShengQiZSCfg", lazy);
TABLE(gameYuanSuShengQiConst, "GameYuanSuShengQiConst", lazy);
// orEmpty is for a place without rows: the caller gets something empty to index by level.
inline constexpr Tree  getGameYuanSuShengQiCfgByPlace{gameYuanSuShengQiCfg, {"place", "lv"}, orEmpty};          // (place) -> row by level
// Takes the same keys in the same order as the lookup above, so one place and level address both
// tables.
inline constexpr Tree  getGameYuanSuShengQiSZCfgByPlace{gameYuanSuShengQiSZCfg, {"place", "lv"}, orEmpty};
inline constexpr Cell  getGameYuanSuShengQiConst{gameYuanSuShengQiConst, "value"};

}  // namespace GameConfigManager
