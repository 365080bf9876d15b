// What makes equipment stronger: strengthening, soul forging, gems, beast washing, element and rebirth levels.
#pragma once
#include "app/manager/config/table.h"

namespace GameConfigManager {

// A table marked start gives nothing until it has been loaded, whereas the lazy ones further down
// load themselves at the first lookup.
TABLE(strengthenAttribute, "StrengthenMagic", start);               // by place
TABLE(strengthens, "Strengthens", start);                           // by level
TABLE(strengthensSuit, "StrengthenSuit", start);
inline constexpr Row   getStrengthenAttributeById{strengthenAttribute};
inline constexpr Row   getStrengthensByLv{strengthens};
// The suit is handed out whole, which leaves the choice of the step that applies to the caller.
inline constexpr Whole getStrengthensSuit{strengthensSuit};

TABLE(fsStrengthenAttribute, "FsStrengthenMagic", start);           // the same for ascension equipment
TABLE(FsStrengthens, "FsStrengthens", start);
TABLE(fsStrengthensSuit, "FsStrengthenSuit", start);
inline constexpr Row   getFsStrengthenAttributeById{fsStrengthenAttribute};
inline constexpr Row   getFsStrengthensByLv{FsStrengthens};
inline constexpr Whole getFsStrengthensSuit{fsStrengthensSuit};

TABLE(beastAttribute, "BeastAttribute", start);
TABLE(beastLevel, "BeastLevel", start);
// Compares the attribute with prop0 to prop5 in turn and returns the value of the same number: a
// match in prop2 gives value2. No match, or no attribute, gives nothing.
Value getBeastAttributeByLvAndProp(const Value& level, const Value& attribute);
inline constexpr Row getBeastLevelById{beastLevel};                 // by equipment id

TABLE(gameZhuling, "ZhuLing", lazy);
TABLE(zhulingSuit, "ZhuLingSuit", lazy);
// A part without rows gives an empty record instead of nothing, so a caller can go through the
// result unchecked.
inline constexpr Tree  getZhulingInfoByPart{gameZhuling, {"part", "lv"}, orEmpty};   // (part) -> row by level
inline constexpr Whole getZhulingSuit{zhulingSuit};

TABLE(GameStone, "GameStone", lazy);
TABLE(GameStoneOpen, "GameStoneOpen", start);                       // by place
TABLE(GameStoneTotal, "GameStoneTotal", start);                     // by the level of all gems together
inline constexpr Row   getGameStoneById{GameStone};
inline constexpr Whole getAllGameStone{GameStone};
inline constexpr Row   getGameStoneOpenByPlace{GameStoneOpen};
inline constexpr Row   getGameStoneTotalByLevel{GameStoneTotal};
inline constexpr Whole getGameStoneTotal{GameStoneTotal};

TABLE(gameWeiming, "GameWeiMing", start);                           // prestige
TABLE(gameShentong, "GameShentong", start);                         // supernatural power
// Needs both type and level. If two rows share the pair the first one stands; if none has it the
// answer is nothing.
inline constexpr Find getWeiMingCfgByTypeAndLv{gameWeiming, {"type", "lv"}};
inline constexpr Row  getShenTongCfg{gameShentong};

TABLE(gameYuanSuShenTong, "GameYuanSuShentong", lazy);              // by element
TABLE(yuanSuStrengthens, "YuanSuStrengthens", lazy);
TABLE(yuanSuStrengthenSuit, "YuanSuStrengthenSuit", lazy);
TABLE(yuanSuStrengthenMagic, "YuanSuStrengthenMagic", lazy);
inline constexpr Find  getYuanSuShenTongByTypeAndLevel{gameYuanSuShenTong, {"type", "lv"}};
inline constexpr Find  getYuanSuStrengthensByTypeAndLevel{yuanSuStrengthens, {"index", "strengLv"}};
// Takes the element alone and returns its rows as a list in table order; without an element it
// returns the lists of all elements, keyed by element.
inline constexpr Lists getYuanSuStrengthenSuitByTypeAndLevel{yuanSuStrengthenSuit, "index"};
// The level is turned into a position in the element's list, level 9 reading the tenth row, so the
// rows of an element must stand in the order of their levels.
Value getYuanSuStrengthenMagicTypeAndLevel(const Value& element, const Value& level);   // levels from 0

TABLE(zhuanshengStrengthens, "ZhuanShengStrengthens", lazy);
TABLE(zhuanShengStrengthenSuit, "ZhuanShengStrengthenSuit", lazy);
TABLE(zhuanShengStrengthenMagic, "ZhuanShengStrengthenMagic", lazy);
TABLE(gameZhuanShengRate, "GameZhuanShengRate", lazy);
// Without a level this gives nothing, as it is declared with neither an order nor orAll.
inline constexpr Row   getZhuanShengStrengthensByLevel{zhuanshengStrengthens};
inline constexpr Whole getZhuanShengStrengthenSuit{zhuanShengStrengthenSuit};
inline constexpr Row   getZhuanShengStrengthenMagicByPlace{zhuanShengStrengthenMagic};
inline constexpr Row   getGameZhuanShengRateByLv{gameZhuanShengRate};

}  // namespace GameConfigManager
