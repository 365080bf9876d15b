// VIP levels and the service of the highest, the battle pass, the maze, and what is recommended today.
#pragma once
#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(vipConfig, "VipConfig", start, variant);                      // by VIP level
TABLE(superVip, "VipSuperVip", start, variant);                     // privilege cards
TABLE(vipDesc, "VipDesc", lazy, variant);
TABLE(gameChaojiVip, "GameChaojiVip", start);
inline constexpr Row   getVipInfoByLv{vipConfig};
Value getNextVipNeedMoney(const Value& nextLevel, double vipExp);   // still to pay, in money
inline constexpr Whole getVipTeQuanModel{superVip};
inline constexpr Row   getVipDesc{vipDesc};
Value getGameChaojiVip();                                           // the contact for this channel and server

TABLE(gameZztxzReward, "GameZztxzReward", start);
TABLE(gameZztxzExp, "GameZztxzExp", start);
TABLE(gameZztxzConst, "GameZztxzConst", start);
TABLE(gameZztxzMonster, "GameZztxzMonster", start);
inline constexpr Row  getGameZztxzRewardById{gameZztxzReward, orAll};
inline constexpr Rows getGameZztxzReward{gameZztxzReward, "type"};
inline constexpr Row  getGameZztxzExp{gameZztxzExp};
inline constexpr Row  getGameZztxzConst{gameZztxzConst};
inline Value getGameZztxzMonster(const Value& id = {}) { return id ? gameZztxzMonster[id] : gameZztxzMonster.rows(); }

TABLE(gameMgGezi, "GameMgGezi", start);
TABLE(gameMgRenwu, "GameMgRenwu", start);
TABLE(gameMgXianlu, "GameMgXianlu", start);
Value getGameMgGezi(const Value& cell, const Value& eventId);       // one cell; without it, or where it is missing, all by number
inline constexpr Row getGameMgRenwu{gameMgRenwu};
inline constexpr Row getGameMgXianlu{gameMgXianlu, orAll};

TABLE(gameJinRiTuiJian, "GameJinRiTuiJian", start, variant);
inline constexpr Row getGameJinRiTuiJian{gameJinRiTuiJian, orAll};

}  // namespace GameConfigManager
