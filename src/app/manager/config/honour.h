// Honour: its levels, exchange, equipment and ornaments. The stage change of five kinds of gear (1 honour, 2 rings,
// 3 zodiac, 4 ascension, 5 demon-slayer).
#pragma once
#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(gameRongYuCfg, "GameRongYuCfg", lazy);
TABLE(gameRongYuConst, "GameRongYuConst", lazy);
TABLE(gameRongYuExchange, "GameRongYuExchange", lazy);
inline constexpr Row   getRongYuCfgByLevel{gameRongYuCfg};
// Used by getRongYuExchangeCount, which takes "value" from the row "count".
inline constexpr Row   getgameRongYuConst{gameRongYuConst};         // the row, which has the "value"
inline constexpr Row   getRongYuExchangeCfg{gameRongYuExchange};
// The stored value goes through byOpenDay, so the limit can change as the server ages; do not keep
// it across days.
int getRongYuExchangeCount();                                       // exchanges allowed today

TABLE(gameRongYuJianDing, "GameRongYuJianDing", lazy);
TABLE(gameRongYuSuitCfg, "GameRongYuSuitCfg", lazy);
TABLE(gameRongYuSSSkill, "GameRongYuSSSkill", lazy);                // of the eight ornaments
TABLE(gameRongYuActive, "GameRongYuActive", lazy);
// The piece has to carry "level" and "place", since both are matched along with the material.
Value getRongYuJianDingInfo(const Value& equip, const Value& material);              // what appraising a piece costs
inline constexpr Row   getGameRongYuSuitCfg{gameRongYuSuitCfg};
// Gives the whole row of that level, not just an id as the name suggests.
inline constexpr Row   getRongYuSSSkillIdByLevel{gameRongYuSSSkill};
inline constexpr Whole getAllRongYuSSSkill{gameRongYuSSSkill};
inline constexpr Whole getGameRongYuActive{gameRongYuActive};

TABLE(gameRongYuJingLian, "GameRongYuJingLian", lazy);
TABLE(gameRongYuJingLianSuit, "GameRongYuJingLianSuit", lazy);
// The second name is a copy of the first lookup, so both give the same rows. The part comes first,
// then the level.
inline constexpr Tree  getGameRongYuJingLianByPlace{gameRongYuJingLian, {"part", "lv"}}, getRongYuJingLianTab = getGameRongYuJingLianByPlace;   // (place) -> row by level
inline constexpr Whole getRongYuJingLianSuit{gameRongYuJingLianSuit};

TABLE(gameRongYuZaiBianCfg, "GameRongYuZaiBianCfg", lazy);
TABLE(gameRongYuZaiBianSuitCfg, "GameRongYuZaiBianSuitCfg", lazy);
TABLE(gameRongYuZaiBianMap, "GameRongYuZaiBianMap", lazy);
TABLE(gameRongYuZaiBianConst, "GameRongYuZaiBianConst", lazy);
TABLE(gameZaiBianCost, "GameZaiBianCost", lazy);
// The five kinds of gear share these two tables, so the kind is the first key and the level the
// second.
inline constexpr Tree  zaiBianStage{gameRongYuZaiBianCfg, {"type", "lv"}}, zaiBianSuit{gameRongYuZaiBianSuitCfg, {"type", "lv"}};
// The arguments stand the other way round than in the lookup: (5, 2) asks for level 5 of kind 2,
// the rings. Without a kind it is honour, kind 1.
inline Value getGameRongYuZaiBianCfgByLevel(const Value& level, int kind = 1) { return zaiBianStage(kind, level); }
// Keeps the same order and default as the stage lookup, so the same arguments fetch the stage and
// the suit of one piece of gear.
inline Value getGameRongYuZaiBianSuitCfgByLevel(const Value& level, int kind = 1) { return zaiBianSuit(kind, level); }
// No field to filter by, so the maps come back complete, in the order of "index".
inline constexpr Rows  getGameRongYuZaiBianMapCfgs{gameRongYuZaiBianMap, {}, sortedBy("index")};
// Gives the bare "value", whereas getgameRongYuConst above gives the row.
inline constexpr Cell  getGameRongYuZaiBianConstByKey{gameRongYuZaiBianConst, "value"};
inline constexpr Row   getGameZaiBianCostByType{gameZaiBianCost};
inline constexpr Whole getAllGameZaiBianCost{gameZaiBianCost};

}  // namespace GameConfigManager
