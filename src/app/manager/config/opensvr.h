// Events of newly opened and merged servers.
#pragma once
#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(mGameOpenSvrActive, "GameOpenSvrActive", lazy, variant);
TABLE(mGameOpenSvrSubActive, "GameOpenSvrSubActive", lazy, variant);
inline constexpr Row getOpenSvrActive{mGameOpenSvrActive, orAll};
Value getOpenSvrByHdId(const Value& groupId, bool running = false);
bool isDrawnOut(const Value& row);                 // the page of the server's treasure hunt, which ends when its prizes are drawn
Value getOpenSvrSubActive(const Value& activityId, const Value& subId = {}, bool notSort = false);   // one row, or the list by "index"
inline constexpr Find getOpenSvrSubActiveByIndex{mGameOpenSvrSubActive, {"pid", "index"}};
Value getOpenSvrSubActiveByArer(const Value& activityId, int showArea = 0);

TABLE(mGameKaiFuZhuanPan, "GameKaiFuZhuanPan", lazy);               // the wheel
inline constexpr Rows getKaiFuZhuanPanCfg{mGameKaiFuZhuanPan, "activeId"};
inline constexpr Find getKFZPCfgById{mGameKaiFuZhuanPan, {"index", "activeId"}};

TABLE(gameLlbtCfg, "GameLlbtCfg", lazy);
inline constexpr Rows getLlbtCfg{gameLlbtCfg, "count"};

TABLE(gameGongGao1, "GameGongGao1", lazy);                          // the lines of the update notice

}  // namespace GameConfigManager
