// Immortal ranks and what buys immortal power; guard sets; the divine furnace; spirit weapons.
#pragma once
#include <string>

#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(GameFairy, "GameFairy", start);
TABLE(FairyExchange, "FairyExchange", start);                       // by the count of the day
TABLE(XiuweiExchange, "GameFeishengDh", start);
TABLE(FariyContant, "FariyContant", start);                         // how often a day, by the server's day
TABLE(GameFeishengConst, "GameFeishengConst", start);
inline constexpr Row getFairyCfg{GameFairy};
inline std::string getFairyName(const Value& rank) { return getFairyCfg(rank)["name"].str(); }
inline constexpr Row getFairyExChange{FairyExchange};
inline constexpr Row getXiuweiExChange{XiuweiExchange};

TABLE(GameGuard, "GameGuard", start);                               // sets of 6 and of 12 pieces, by grade
inline constexpr Whole getGameGuard{GameGuard};
Value getGuildInfo6Bylevel(const Value& grade);
Value getGuildInfo12Bylevel(const Value& grade);

TABLE(shenluModel, "ShenLuDatas", lazy);                            // level n stands at position n of its kind
TABLE(shenluType, "ShenLuTypes", start);
inline constexpr Lists getShenluModelByType{shenluModel, "type", sortedBy("index")};
inline constexpr Find  getShenluModelByTypeIndex{shenluModel, {"type", "index"}};
inline constexpr Row   getShenluType{shenluType};

TABLE(qilingTransfer, "QilingTransfer", start);
TABLE(qilingMade, "QiLingMade", start);
inline constexpr Whole getQilingTransfer{qilingTransfer};
inline constexpr Row   getQiLingMadeInfoById{qilingMade};
Value getQiLingMadeInfoByType(const Value& type);                   // rows of this type or sub-type
Value getQiLingNeedItem();                                          // every item that any of them takes, as {id = true}

TABLE(yuanSuFuMoCfg, "GameYuanSuFuMoCfgs", lazy);
TABLE(gameWeekTaskReward, "GameWeekTaskReward", lazy);
inline constexpr Find getYuanSuFuMoCfgs{yuanSuFuMoCfg, {"type", "lv"}};
inline constexpr Tree getWeekReward{gameWeekTaskReward, {"type", "index", "count"}};

}  // namespace GameConfigManager
