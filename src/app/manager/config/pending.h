// Look-ups of families that have no header yet. One of the same name in GameConfigManager itself takes precedence.
#pragma once
#include "app/manager/config/table.h"

namespace GameConfigManager {
namespace pending {

inline constinit Table gameCard{"GameCard", When::lazy}, gameShenShou{"GameShenShou", When::lazy}, gameHangupLv{"GameHangupLv", When::lazy},
    gameZhenBao{"GameZhenBao", When::lazy}, gameShengShouCfg{"GameShengShouCfg", When::lazy},
    liuDaoQiangHuaUpgrade{"GameLiuDaoQiangHuaUpLevel", When::lazy};

inline constexpr Row   getCardInfo{gameCard};
inline constexpr Whole getGameHangupLv{gameHangupLv};
inline constexpr Row   getGameZhenBao{gameZhenBao, orAll};
inline constexpr Tree  getShenShouCfgByTypeAndLevel{gameShengShouCfg, {"ssIndex", "ssLevel"}};
inline constexpr Find  getLiuDaoUpgradeTbByLv{liuDaoQiangHuaUpgrade, "strengLv"};
inline constexpr Find  shenShouByItem{gameShenShou, "itemId"};
inline Value getGameShenShouTypeByItemId(const Value& itemId) { return shenShouByItem(itemId)["type"]; }

}  // namespace pending
using namespace pending;
}  // namespace GameConfigManager
