// Rare treasures, divine cards, magic treasures, divine swords, formations, hidden weapons and divine skills.
#pragma once
#include "app/manager/config/skills.h"

namespace GameConfigManager {

// The accessors below hold a reference to their table, so a TABLE line must stand before the first
// accessor that names it. Being lazy, these tables need no loader call before they are read.
TABLE(gameZhenBao, "GameZhenBao", lazy);
TABLE(gameZhenBaoSuit, "GameZhenBaoSuit", lazy);
inline constexpr Row   getGameZhenBao{gameZhenBao, orAll};
// The whole table comes back when either value is missing, so a caller that has only the index
// doesn't get the rows of that index.
inline constexpr Find  getGameZhenBaoSuit{gameZhenBaoSuit, {"index", "lv"}, orAll};

// Cards fill 42 places, six for each rank. A place has its own stars.
TABLE(gameCard, "GameCard", lazy);
TABLE(gameCardSuit, "GameCardSuit", lazy);
// One row for each place and star together; neither field alone picks out a row.
TABLE(gameCardUp, "GameCardUp", lazy);
TABLE(gameCardCount, "GameCardCount", lazy);
TABLE(gameCardConstant, "GameCardConstant", lazy);
inline constexpr Row   getCardInfo{gameCard};
inline constexpr Whole getAllCard{gameCard};
// With the rank alone this is a map from grade to row, with both values the row itself. A rank the
// table lacks gives nothing, not an empty map, as orEmpty isn't set.
inline constexpr Tree  getCardSuitByType{gameCardSuit, {"index", "lv"}};             // (rank) -> row by grade
// (5, 3) is the row of place 5 at star 3, and (5) the map of all stars of place 5.
inline constexpr Tree  getCardUpAttr{gameCardUp, {"index", "lv"}};                   // (place, star)
inline constexpr Row   getCardBuyCount{gameCardCount};
// Answers the field itself, unlike the constants of the magic treasures, swords and formations
// below, where the caller takes "value" from the row.
inline constexpr Cell  getCardContent{gameCardConstant, "value"};
Value getCardExchangeInfo();                                        // the recipes that exchange cards: group -> {type, title, list}

TABLE(gameFabao, "GameFabao", lazy);
TABLE(gameFabaoSkills, "GameFabaoSkills", lazy);
TABLE(gameFabaoConst, "GameFabaoConst", lazy);
inline constexpr Whole getFabao{gameFabao};
// The caller gets the very list the table keeps, so sorting or changing it would show to every
// later reader. Copy it first.
inline constexpr Lists getFabaoByType{gameFabao, "type"};
// Same rows as the lists by type, but reached by level. If a type had two rows of one level, only
// the later would be found here, while the list holds both.
inline constexpr Tree  getFaBaoByTypeAndLv{gameFabao, {"type", "lv"}};
inline constexpr Row   getFabaoConstValue{gameFabaoConst};          // the row, which has the "value"
// The first takes the type's first row in table order, whatever its level; the second needs the
// exact skill level.
inline constexpr Find  fabaoSkill{gameFabaoSkills, "type"}, fabaoSkillAt{gameFabaoSkills, {"type", "skillLv"}};
// Reads the skill from the type's first row, so the order of rows in the file matters.
inline Value getFaBaoSkillIdByIndex(const Value& type) { return skillOf(fabaoSkill(type)["skillId"]); }
// Answers the cost as the text in the table; splitting it into item and number is left to the
// caller. A level without a row gives nothing.
inline Value getFaBaoSkillLevelUpNeed(const Value& type, const Value& level) { return fabaoSkillAt(type, level)["itemId"]; }   // "I5200001,1"

TABLE(gameShenJian, "GameShenJian", lazy);
TABLE(gameShenJianSkills, "GameShenJianSkills", lazy);
TABLE(gameShenJianConst, "GameShenJianConst", lazy);
inline constexpr Whole getShenJian{gameShenJian};
inline constexpr Lists getShenJianByType{gameShenJian, "type"};
inline constexpr Tree  getShenJianByTypeAndLv{gameShenJian, {"type", "lv"}};
inline constexpr Row   getShenJianConstValue{gameShenJianConst};
inline constexpr IsSkillOf chkIsShenJianSkillId{gameShenJianSkills, "skillId"};
inline constexpr Find  shenJianSkill{gameShenJianSkills, "type"}, shenJianSkillAt{gameShenJianSkills, {"type", "skillLv"}};
// As with the magic treasures, the type's first row decides.
inline Value getShenJianSkillIdByIndex(const Value& type) { return skillOf(shenJianSkill(type)["skillId"]); }
inline Value getShenJianSkillLevelUpNeed(const Value& type, const Value& level) { return shenJianSkillAt(type, level)["itemId"]; }

TABLE(gameZhenfa, "GameZhenfa", lazy);
TABLE(gameZhenFaConst, "GameZhenfaConst", lazy);
inline constexpr Whole getZhenFa{gameZhenfa};
inline constexpr Lists getZhenFaByType{gameZhenfa, "type"};
// (type) gives a map from level to row, (type, level) one row.
inline constexpr Tree  getZhenFaByTypeAndLv{gameZhenfa, {"type", "lv"}};
inline constexpr Row   getZhenFaConstValue{gameZhenFaConst};

TABLE(gameAnQiCfg, "GameAnQiCfg", lazy);
TABLE(gameAnQiSkill, "GameAnQiSkill", lazy);
TABLE(gameAnQiConst, "GameAnQiConst", lazy);
inline constexpr Row   getGameAnQiCfgByType{gameAnQiCfg};
// Keyed by skill level, not by the weapon's own level.
inline constexpr Tree  getGameAnQiSkillByType{gameAnQiSkill, {"type", "skillLv"}};   // (type) -> row by skill level
inline constexpr Cell  getGameAnQiConstByType{gameAnQiConst, "value"};

TABLE(gameShenJi, "GameShenJi", lazy);
inline constexpr Lists getGameShenJiCfg{gameShenJi, "type"};
// The first row that fits both values, from the same table whose lists by type are above; nothing
// when the level doesn't exist, which is how a caller can tell the end.
inline constexpr Find  getGameShenJiCfgByTypeLv{gameShenJi, {"type", "lv"}};
inline constexpr IsSkillOf chkIsShenJiSkillId{gameShenJi, "skillId"};

TABLE(gameShenBingTask, "GameShenBingTask", lazy);                  // the buffs that forging a divine weapon gives
// Finds by the row's key in the table, not by searching a field.
inline constexpr Row   getGameShenBingSkillByBuffId{gameShenBingTask};
inline constexpr Whole getAllShenBingSkill{gameShenBingTask};

}  // namespace GameConfigManager
