// Across the servers: the guild league and its schedule, the holy city, ancient sets; the six-path dungeon and its gear.
#pragma once
#include "app/manager/config/table.h"

namespace GameConfigManager {

// Each stage of the league opens at a point with an odd "index" and closes at the next. Whoever reads the schedule
// finds in "start_time" the server's time (ms) at which a point is reached.
TABLE(gameKFLSConst, "GameKFLSConst", lazy);
struct LeaguePoint { double left = 0; Value point; };               // ms until then
LeaguePoint getCurKfLsLeftTime();                                   // the next point; an empty row when the league is over
Value getAllKfLsPPGameTime();                                       // the openings of the eight heats
Value getAllKfLsPPGame();                                           // the preparation and the heats
Value getAllKfLsPPGame1();                                          // all points
Value getAllKfLsTTGameTime();                                       // the openings of the knock-out rounds

TABLE(gameKFLSParams, "GameKFLSParams", lazy);
TABLE(gameKFLSMingRenTang, "GameKFLSMingRenTang", lazy);
TABLE(gameKFLSDanMu, "GameKFLSDanMu", lazy);
inline constexpr Cell  getKflsParamsByKey{gameKFLSParams, "value"};
inline constexpr Rows  getKflsMingRenTangCfgs{gameKFLSMingRenTang, {}, sortedBy("id")};
Value getRandomDanMuText();                                         // what a spectator might say

TABLE(gameKuaFuCityConst, "GameKuaFuCityConst", lazy);
TABLE(gameYGEquipSuit, "GameYGEquipSuit", lazy);
inline constexpr Cell  getGameKuaFuCityConst{gameKuaFuCityConst, "value"};
inline constexpr Tree  getGameYGEquipSuitByLv{gameYGEquipSuit, {"lv", "count"}};     // (level) -> row by count of pieces

TABLE(gameLiuDaoMap, "GameLiuDaoMap", lazy);
TABLE(gameLiuDaoMapLevel, "GameLiuDaoMapLevel", lazy);
TABLE(gameLiuDaoMapShiJian, "GameLiuDaoMapShiJian", lazy);
TABLE(gameLiuDaoMapConst, "GameLiuDaoMapConst", lazy);
inline constexpr Row   getGameLiuDaoMapById{gameLiuDaoMap}, getGameLiuDaoMapLevelCfg{gameLiuDaoMapLevel}, getGameLiuDaoMapShiJianCfg{gameLiuDaoMapShiJian};
inline constexpr Cell  getGameLiuDaoMapConstByKey{gameLiuDaoMapConst, "value"};

TABLE(liuDaoEquips, "GameLiuDao", lazy);
TABLE(liuDaoQiangHuaAttr, "GameLiuDaoQiangHuaMagic", lazy);
TABLE(liuDaoQiangHuaUpgrade, "GameLiuDaoQiangHuaUpLevel", lazy);
TABLE(gameLiuDaoSuit, "GameLiuDaoSuit", start);
inline constexpr Whole getLiuDaoEquips{liuDaoEquips};
inline Value getLiuDaoByType(const Value& type) { return type ? Rows{liuDaoEquips, "type"}(type) : Value(); }
inline constexpr Find  liuDaoSetAt{liuDaoEquips, "index"}, liuDaoSetWith{liuDaoEquips, {"type", "equiplist"}, orEmpty};
inline bool isLiuDaoEquip(const Value& place) { return bool(liuDaoSetAt(place)); }
inline Value getLiuDaoTbByEquipId(const Value& id) { return liuDaoSetWith(1, id); }
inline constexpr Find  getLiuDaoQHAttrByPos{liuDaoQiangHuaAttr, "strengPosition"};
inline constexpr Find  getLiuDaoUpgradeTbByLv{liuDaoQiangHuaUpgrade, "strengLv"};
inline constexpr Whole getStrengthensLiuDaoSuit{gameLiuDaoSuit};

}  // namespace GameConfigManager
