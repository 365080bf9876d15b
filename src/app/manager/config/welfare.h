// Achievements, daily and weekly goals, sign-in, recycling, first kills and hints on what to do next.
#pragma once
#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(chengJiuModel, "Achievement", second);
TABLE(chengJiuXunZhang, "AchievementBadge", second);
TABLE(shenJieModel, "ShenJie", second);
inline constexpr Row  getChengJiuCfgById{chengJiuModel};
inline constexpr Row  getChengJiuXunZhangCfg{chengJiuXunZhang};
inline constexpr Find getShenJieCfg{shenJieModel, {"type", "level"}};

TABLE(fuLiQianDaoModel, "SigninReward", lazy);
TABLE(fuliZhaoHui, "GameFuLiZhaoHui", lazy);
inline constexpr Whole getFuLiQianDaoModel{fuLiQianDaoModel};
inline constexpr Row   getFuLiZhaoHuiCfg{fuliZhaoHui};

TABLE(everyDayTarget, "GameEveryDayTarget", second);
TABLE(everyDayTargetReward, "GameTargetReward", second);
TABLE(everyDayDo, "GameEveryDayDo", second);
TABLE(gameWeekHuoYueDu, "GameWeekHuoYueDu", second);
TABLE(gameWeekHuoYueDuConst, "GameWeekHuoYueDuConst", lazy);
inline constexpr Row getEveryDayTaragetById{everyDayTarget};
inline constexpr Row getEveryDayTaragetReward{everyDayTargetReward};
inline constexpr Row getGameWeekHuoYueDu{gameWeekHuoYueDu, orAll};
inline constexpr Row getGameWeekHuoYueDuConst{gameWeekHuoYueDuConst};

TABLE(recycleModel, "GameRecycle", second);
inline constexpr Row getRecycleModelById{recycleModel};
struct RecycleReward { int type; double amount; };
RecycleReward getRealRecycleType(int type, double amount);          // as the screens show it
Value getRecycleByType(const Value& type, const Value& mergeTime = {});   // those of merged servers, or of the others

TABLE(fristKil, "GameFirstKill", second);
TABLE(gameMoWang, "GameMoWang", second);                            // by floor
inline constexpr Row getFristKillModelById{fristKil};
inline constexpr Row getMoWangByFloor{gameMoWang};
Value getAllMoWangAllMaps();                                        // floor -> map id

TABLE(gameStronger, "GameStronger", second, variant);
TABLE(gameTiSheng, "GameTiSheng", lazy, variant);
TABLE(gameEquipTuJian, "GameEquipTuJian", lazy, variant);
TABLE(gameGonglue, "GameGonglue", lazy, variant);
inline constexpr Whole getGameStronger{gameStronger};
Value getGameStrongerByType(const Value& list);                     // for the player's level, highest "index" first
inline constexpr Rows  getTishengById{gameTiSheng, "id"};
inline constexpr Whole getGameEquipTuJian{gameEquipTuJian};
inline constexpr Whole getGongLue{gameGonglue};

TABLE(activitySxmz, "sxmzreward", lazy);
inline constexpr Whole getSxmzCfg{activitySxmz};
inline constexpr int getMaBiItemAddRate() { return 50; }            // what the paralysis item adds, in percentage points

}  // namespace GameConfigManager
