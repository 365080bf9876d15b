// The steps above the player's level: ascension, the transformation realms, reincarnation, constellations, rebirth.
#pragma once
#include "app/manager/config/skills.h"

namespace GameConfigManager {

TABLE(xiuweiLv, "GameFeisheng", start);
inline constexpr Row   getFeiShengCfg{xiuweiLv};
inline constexpr Tree  getXiuweiLv{xiuweiLv, "feishengLv"};         // all levels, from 0

TABLE(fsSuitCfg, "GameFeishengTz", lazy);
TABLE(fsSkillSuit, "FsSkillSuit", lazy);
inline constexpr Tree  getFSEquipSuitCfg{fsSuitCfg, {"lv", "place"}};                // "place" is the count of pieces
inline constexpr Tree  getFSSkillSuitByItemId{fsSkillSuit, "items"};

// A level of a realm opens or raises one place for equipment. A place's list begins with the level that opens it.
TABLE(gameHuaShenCfg, "GameHuaShenCfg", lazy);
TABLE(gameHuaJieCfg, "GameHuaJieCfg", lazy);
TABLE(gameHuaShengCfg, "GameHuaShengCfg", lazy);
TABLE(gameHuaMoCfg, "GameHuaMoCfg", lazy);
TABLE(gameHuaYuCfg, "GameHuaYuCfg", lazy);
inline constexpr Row   getGameHuaShenCfgByLv{gameHuaShenCfg}, getGameHuaJieCfgByLv{gameHuaJieCfg}, getGameHuaShengCfgByLv{gameHuaShengCfg},
                       getGameHuaMoCfgByLv{gameHuaMoCfg}, getGameHuaYuCfgByLv{gameHuaYuCfg};
inline constexpr Lists getGameHuaShenTabByPlace{gameHuaShenCfg, "place", sortedBy("maxlv")}, getGameHuaJieTabByPlace{gameHuaJieCfg, "place", sortedBy("maxlv")},
                       getGameHuaShengTabByPlace{gameHuaShengCfg, "place", sortedBy("maxlv")}, getGameHuaMoTabByPlace{gameHuaMoCfg, "place", sortedBy("maxlv")},
                       getGameHuaYuTabByPlace{gameHuaYuCfg, "place", sortedBy("maxlv")};

// Reincarnation and constellations: "index" counts the steps through all stages, and the player's level is one.
TABLE(gameZhuanShi, "GameZhuanShi", lazy);
TABLE(gameZhuanShiGuWu, "GameZhuanShiGuWu", lazy);
TABLE(gameZhuanShiBox, "GameZhuanShiBox", lazy);
TABLE(gameZhuanShiConst, "GameZhuanShiConst", lazy);
inline constexpr Lists getGameZhuanShi{gameZhuanShi, "type"};
inline constexpr Find  getGameZhuanShiByIndex{gameZhuanShi, "index", orEmpty}, getGameZhuanShiByType{gameZhuanShi, "type", orEmpty};
Value getGameZhuanShiBefByIndex(const Value& index);                // the steps up to this one
inline constexpr IsSkillOf chkIsZhuanShiSkillId{gameZhuanShi, "skill"};
inline constexpr Row   getGameZhuanShiGuWuByCount{gameZhuanShiGuWu}, getGameZhuanShiBoxByMap{gameZhuanShiBox};
inline constexpr Cell  getGameZhuanShiConst{gameZhuanShiConst, "value"};

TABLE(gameXingXiu, "GameXingXiu", lazy);
TABLE(gameXingXiuGuWu, "GameXingXiuGuWu", lazy);
TABLE(gameXingXiuBox, "GameXingXiuBox", lazy);
TABLE(gameXingXiuConst, "GameXingXiuConst", lazy);
inline constexpr Lists getGameXingXiu{gameXingXiu, "type"};
inline constexpr Find  getGameXingXiuByIndex{gameXingXiu, "index", orEmpty}, getGameXingXiuByType{gameXingXiu, "type", orEmpty};
Value getGameXingXiuBefByIndex(const Value& index);
inline constexpr IsSkillOf chkIsXingXiuSkillId{gameXingXiu, "skill"};
inline constexpr Row   getGameXingXiuGuWuByCount{gameXingXiuGuWu}, getGameXingXiuBoxByMap{gameXingXiuBox};
inline constexpr Cell  getGameXingXiuConst{gameXingXiuConst, "value"};

TABLE(gameZhuanShengCfg, "GameZhuanShengCfg", lazy);
TABLE(gameZhuanShengConst, "GameZhuanShengConst", lazy);
TABLE(gameZhuanShengDuiHuan, "GameZhuanShengDuiHuan", lazy);
TABLE(gameZhuanShengSuit, "GameZhuanShengSuit", lazy);
TABLE(gameZhuanShengAllSuit, "GameZhuanShengAllSuit", lazy);
inline constexpr Row   getGameZhuanShengCfgByLv{gameZhuanShengCfg}, getGameZhuanShengDuiHuanByType{gameZhuanShengDuiHuan}, getGameZhuanShengAllSuitByLv{gameZhuanShengAllSuit};
inline constexpr Cell  getGameZhuanShengConstByKey{gameZhuanShengConst, "value"};
Value getGameZhuanShengSuitById(const Value& itemId);               // the set that a piece of rebirth equipment belongs to

}  // namespace GameConfigManager
