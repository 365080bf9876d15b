// What refines worn equipment place by place: Pangu and heaven-opening, consecration, rings, demon-slayer gear, the
// primordial spirit, fashion and titles; the amplification of beast souls.
#pragma once
#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(gamePanCfg, "GamePanCfg", lazy);
TABLE(gamePanGuSuit, "GamePanGuSuit", lazy);
TABLE(gameKaiTian, "GameKaiTianCfg", lazy);
TABLE(gameKaiTianSuit, "GameKaiTianSuit", lazy);
inline constexpr Tree  getPanGuCfgByIndexAndLv{gamePanCfg, {"index", "lv"}};
inline constexpr Row   getPanGuSuitByLv{gamePanGuSuit};
inline constexpr Tree  kaiTianOf{gameKaiTian, {"type", "index", "lv"}};
inline Value getKaiTianCfgByIndexAndLv(const Value& place, const Value& level) { return kaiTianOf(12, place, level); }   // ascension equipment
inline constexpr Find  getGameKTSuitByLv{gameKaiTianSuit, {"lv", "count"}};

// Types: 1 consecration, 2 enchanting, 3 the three souls, 5 Pangu.
TABLE(gameKaiGuangCfg, "GameKaiGuangCfg", lazy);
TABLE(gameKaiGuangSuit, "GameKaiGuangSuit", lazy);
TABLE(gameKaiGuangMap, "GameKaiGuangMap", lazy);
TABLE(gameKaiGuangMapEnter, "GameKaiGuangMapEnter", lazy);
inline constexpr Tree  getGameKaiGuangCfgByTypeLv{gameKaiGuangCfg, {"type", "lv"}};
inline constexpr Tree  getGameKaiGuangSuitByTypeLv{gameKaiGuangSuit, {"type", "lv", "count"}};   // (type, level) -> row by count of pieces
inline Value getGameKaiGuangSuitByType(const Value& type) { return Rows{gameKaiGuangSuit, "type"}(type).copy(); }
Value getThreeSoulsTiers();                        // the rows of their resonance, in order
inline constexpr Lists getGameKaiGuangMapByType{gameKaiGuangMap, "type", sortedBy("num", "index")};
Value getGameKaiGuangMapEnterByTypeCount(const Value& type, int entries);            // what the next entry costs

TABLE(gameRingJingLian, "GameRingJingLian", lazy);
TABLE(gameRingJingLianSuit, "GameRingJingLianSuit", lazy);
inline constexpr Tree  getGameRingJingLianByTypeLv{gameRingJingLian, {"part", "lv"}}, getGameRingJingLianTab = getGameRingJingLianByTypeLv;   // (place) -> row by level
inline constexpr Whole getGameRingJingLianSuit{gameRingJingLianSuit};

TABLE(gameTuMoJingLianAttr, "GameTuMoJingLianAttr", lazy);
TABLE(gameTuMoJingLianMagic, "GameTuMoJingLianMagic", lazy);
TABLE(gameTuMoJingLianCon, "GameTuMoJingLianCon", lazy);
TABLE(gameTuMoJingLianSuit, "GameTuMoJingLianSuit", lazy);
inline constexpr Row   getGameTMJingLianValueByLv{gameTuMoJingLianAttr};
inline constexpr Row   getGameTMJingLianMagicByIndex{gameTuMoJingLianMagic};
inline constexpr Row   getGameTuMoJingLianConByLv{gameTuMoJingLianCon};
inline constexpr Rows  getGameTuMoJingLianSuit{gameTuMoJingLianSuit, {}, sortedBy("index")};

// The primordial spirit has two sets of eight places: 1 yin, 2 yang.
TABLE(gameYuanShenJingLian, "GameYuanShenJingLian", lazy);
TABLE(gameYuanShenJingLianMagic, "GameYuanShenJingLianMagic", lazy);
TABLE(gameYuanShenJingLianSkill, "GameYuanShenJingLianSkill", lazy);
TABLE(gameYuanShenJingLianUpLevel, "GameYuanShenJingLianUpLevel", lazy);
TABLE(gameYuanshenSkill, "GameYuanshenSkill", lazy);
Value getDataInfoByIndex(const Value& set, const Value& place);                      // the place's attributes
Value getYuanShenLevelInfoByLevel(const Value& set, const Value& level, int place);  // and their values
Value getYuanshenLevelInfoMax(const Value& set);                                     // the row of the highest level
int getGameYuanShenJingLianSkillByType(int set);                                     // the level that the set's skill has reached
Value getGameYuanShenJingLianSkillByLevel(int level, const Value& set);
int getGameYuanShenJingLianSkillMaxLevel(const Value& skill);
Value getgameYuanShenJingLianUpLevel(const Value& set, const Value& itemLevel);      // how many levels such an item adds
inline constexpr Row   getGameYuanShenSkillInfoByLevel{gameYuanshenSkill};

TABLE(gameFashionJingLian, "GameFashionJingLian", lazy);
TABLE(gameTitleJingLian, "GameTitleJingLian", lazy);
inline constexpr Tree  getFashionJingLianByIdAndLevel{gameFashionJingLian, {"fashionId", "lv"}};
inline constexpr Tree  getTitleJingLianByIdAndLevel{gameTitleJingLian, {"fashionId", "lv"}};   // the title's id

TABLE(gameHunShouZengFu, "GameHunShouZengFu", lazy);
Value getGameHunShouRate(const Value& equipId);                     // the chance of an amplification

}  // namespace GameConfigManager
