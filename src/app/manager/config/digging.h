// Mines, treasure digging and maps, the money tree, the tower and the bosses of each level.
#pragma once
#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(gameMines, "GameMines", second);                              // by miner
TABLE(gameMinesConst, "GameMinesConst", second);
inline Value getAllGameMines() { return gameMines.rows(); }
inline constexpr Row getGameMines{gameMines};
inline constexpr Row getGameMinesConst{gameMinesConst};

TABLE(gameTower, "GameTower", second);                              // by floor
inline constexpr Row  getGameTower{gameTower};
inline constexpr Rows getGameTowersByGrade{gameTower, "jieJi"};

TABLE(gameJNBoss, "GameJNBoss", second);
inline constexpr Row getJNBossById{gameJNBoss};
Value getFirstRewardByGroup(const Value& groupId);                  // for the first kill of a group

TABLE(yaoQianShu, "YQSMap", second);                                // the money tree
TABLE(yaoQianShuConst, "YQSConst", second);
inline constexpr Whole getYaoQianShuModel{yaoQianShu};
inline constexpr Whole getYaoQianShuConst{yaoQianShuConst};

TABLE(gameWaBao, "Treasurewabao", second);
TABLE(cangBaoTuCostModel, "CangbaotuCost", lazy);
inline constexpr Row   getWaBaoByIndex{gameWaBao};
inline constexpr Tree  getCangBaoTuCostModel{cangBaoTuCostModel, {"type", "count"}};   // (map id) -> row by count
inline constexpr Whole getAllCangBaoTyCostCfg{cangBaoTuCostModel};
Value getCangBaoTuCfg(bool isSuiPian = false);                      // the items that are treasure maps, or fragments of them

}  // namespace GameConfigManager
