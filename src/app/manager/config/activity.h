// The activity calendar, the events of a channel, daily tasks that can be made up for, and their rewards.
#pragma once
#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(gameActivity, "GameActivity", start, variant);
inline constexpr Row getGameActivityById{gameActivity};
Value getGameActivityByShow();                                      // those that the calendar lists

TABLE(gameTempActive, "GameTempActive", start);
Value getGameTempActive(const Value& id = {});                      // without an id those for this channel, server and device

TABLE(gameWxhlgGift, "GameWxhlgGift", start);
inline constexpr Row getGameWxhlgGift{gameWxhlgGift, orAll};

TABLE(gameSundayWelfareTask, "GameSundayWelfareTask", start);
TABLE(gameSundayWelfareTaskConst, "GameSundayWelfareTaskConst", start);
inline constexpr Row  getGSWTById{gameSundayWelfareTask};
inline constexpr Find getGSWTByDay{gameSundayWelfareTask, "day"};
inline constexpr Row  getGameSWTConstByKey{gameSundayWelfareTaskConst};

TABLE(gameGemMap, "GameGemMap", start);
inline constexpr Row getGemMapInfoByKey{gameGemMap};

TABLE(gameTaskJGinfo, "GameTaskJGinfo", start);                     // prestige tasks
TABLE(gameTaskJGAward, "GameTaskJGrewards", start);
TABLE(gameTaskCMAward, "GameTaskCMRewards", lazy);                  // demon hunting
inline constexpr Row getJGTaskInfo{gameTaskJGinfo};
inline Value getJGTaskAward() { return gameTaskJGAward[1]; }
Value getCMAwardInfo();                                             // key -> list of texts

TABLE(gameTaskRecovery, "GameTaskRecovery", start);
TABLE(gameRecoveryconst, "GameRecoveryConst", start);
inline constexpr Whole getRecoveryTaskConst{gameTaskRecovery};
inline constexpr Row   getRecoveryAward{gameTaskRecovery};
inline constexpr Row   getRecoveryconst{gameRecoveryconst};

}  // namespace GameConfigManager
