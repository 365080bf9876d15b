// Wings, fashions and titles.
#pragma once
#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(gameWingInfo, "GameWingInfo", second);                        // by level
TABLE(gameYuanSuWingInfo, "GameYuanSuWingInfo", second);
TABLE(gameWingSuit, "GameWingSuit", lazy);
inline constexpr Row  getWingInfo{gameWingInfo};
inline constexpr Row  getYuanSuWingInfo{gameYuanSuWingInfo};
inline constexpr Find getGameWingInfo{gameWingSuit, {"place", "jieJi"}};

TABLE(fashion, "GameFashion", start);
TABLE(fashionSuit, "GameFashionSuit", start);
inline constexpr Row  getFashionById{fashion};
inline constexpr Find getFashionByItemId{fashion, "itemid"};
inline constexpr Rows getFashionByType{fashion, "type"};
inline constexpr Row  getFashionSuitById{fashionSuit};
// What is drawn. Jobs count from 0; sex 1 is male.
Value getFashionResIdById(const Value& id, int job);
Value getFashionShowId(const Value& id, int sex, int job, int showIndex = 1);   // of a fashion or of an item

TABLE(gameTitle, "GameTitle", start);
inline constexpr Row getGameTitleById{gameTitle};

TABLE(gameHuanHuaCfg, "GameHuanHuaCfg", lazy);                      // looks of equipment: the levels and the pieces
TABLE(gameHuanHuaActiveCfg, "GameHuanHuaActiveCfg", lazy);
inline constexpr Row   getGameHuanHuaCfgByLv{gameHuanHuaCfg};
inline constexpr Whole getGameHuanHuaActiveCfgs{gameHuanHuaActiveCfg};
inline constexpr Row   getGameHuanHuaActiveCfgById{gameHuanHuaActiveCfg};

}  // namespace GameConfigManager
