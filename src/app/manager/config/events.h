// Events with tables of their own: exchanges, draws, red packets, returning players, the game hall's gifts, the survey.
#pragma once
#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(gameZhenfaHd, "GameZhenfaHd", lazy);
TABLE(gameZhenfaHdConst, "GameZhenfaHdConst", lazy);
inline constexpr Row   getGameZhenfaHd{gameZhenfaHd, orAll};
// Needs both the event's id and the type, and gives a list, since several rows can share the pair.
// The getter above goes by the row's own key instead.
inline constexpr Rows  getGameZhenfaHdByHdidType{gameZhenfaHd, {"activeId", "type"}};
// The constant's name stands in the field "key", so it is searched for. The result is the row, and
// the caller still has to pick the field.
inline constexpr Find  getGameZhenfaHdConst{gameZhenfaHdConst, "key"};

TABLE(gameSQZLReward, "GameSQZLReward", lazy);                      // the draws of the artefacts' spirits
TABLE(gameSQZLCost, "GameSQZLCost", lazy);
TABLE(gameSQZLCharge, "GameSQZLCharge", lazy);
// With the type alone this gives the rewards of that draw; with a "sortIndex" as well, the single
// reward.
inline constexpr Tree  getGameSQZLRewardsByType{gameSQZLReward, {"type", "sortIndex"}};   // (type) -> reward by cell
inline constexpr Tree  getGameSQZLCostByType{gameSQZLCost, {"type", "count"}};            // (type) -> cost by draws made
// Only the "gold" of the row comes back.
inline constexpr Cell  getGameSQZLChargeByType{gameSQZLCharge, "gold"};

TABLE(gameHBDBValue, "GameHBDBValue", lazy);
inline constexpr Whole getgameHBDBValue{gameHBDBValue};
double getCurMaxValue();                                            // today's target of red packets

TABLE(gameHuiGuiCfg, "GameHuiGuiCfg", lazy);
TABLE(gameZhaoHuiFuLi, "GameZhaoHuiFuLi", lazy);
inline constexpr Row   getGameHuiGuiCfg{gameHuiGuiCfg};
// The position counts places in the sorted list and is not compared with "index". With indexes 1,
// 2 and 4, position 3 gives the row whose index is 4.
Value getGameZhaoHuiFuLi(const Value& position = {});               // by "index"; without a position all

TABLE(gameKZDTHDPlayer, "GameKZDTHDPlayer", lazy);
TABLE(gameKZDTHDLevel, "GameKZDTHDLevel", lazy);
inline constexpr Row   getGameKZDTHDPlayer{gameKZDTHDPlayer};
inline constexpr Row   getGameKZDTHDLevel{gameKZDTHDLevel, sortedBy("lv")};
// Types from 4 up are answered by level alone, so 4 and 5 give the same row at the same level.
// Lower types are themselves the key in the player table, and the level is ignored: type 3 reads
// row 3.
inline Value getKZDTHDByType(const Value& type, const Value& level = {}) {
    return type && type.num() >= 4 ? getGameKZDTHDLevel(level) : getGameKZDTHDPlayer(type);
}

TABLE(gameKZLZHDPlayer, "GameKZLZHDPlayer", lazy);
TABLE(gameKZLZHDDaily, "GameKZLZHDDaily", lazy);
TABLE(gameKZLZHDLevel, "GameKZLZHDLevel", lazy);
inline constexpr Whole getGameKZLZHDPlayer{gameKZLZHDPlayer};
// The same table as above, by key. getKZLZHDByType uses its rows 1 and 2 for kinds 2 and 4.
inline constexpr Row   getGameKZHDPlayer{gameKZLZHDPlayer};
inline constexpr Row   getGameKZLZHDDaily{gameKZLZHDDaily, sortedBy("lv")}, getGameKZLZHDLevel{gameKZLZHDLevel, sortedBy("lv")};
Value getKZLZHDByType(int type, const Value& level = {});

TABLE(gameWd718Cfg, "GameWd718Cfg", lazy);
inline constexpr Row   getGameWd718Cfg{gameWd718Cfg};

TABLE(gameQuestionCfg, "GameQuestionCfg", lazy);
TABLE(gameQuestionReward, "GameQuestionReward", lazy);
inline constexpr Whole getGameQuestionCfg{gameQuestionCfg};
// Takes the reward from row 1 alone; other rows are not looked at.
inline Value getGameQuestionReward() { return gameQuestionReward[1]["reward"]; }

}  // namespace GameConfigManager
