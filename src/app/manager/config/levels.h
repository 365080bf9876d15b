// What a level and an attribute are worth.
#pragma once
#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(GamePlayerLv, "GamePlayerLv", loader, variant);
TABLE(attributePowers, "AttributePowers", lazy);
TABLE(magicProps, "MagicProps", start);                             // how an attribute is named and shown

inline void loadPlayerLevelCfg() { GamePlayerLv.loadOnce(); }
inline constexpr Row  getPlayerLevelCfg{GamePlayerLv};
inline constexpr Row  getAttributePower{attributePowers};           // "value" is the combat power of one unit
inline constexpr Row  getMagicCfg{magicProps};
inline constexpr Cell getMagicNameById{magicProps, "name"};
inline constexpr Cell getMagicColorById{magicProps, "sysColor"};
inline int getMagicDisplayNumById(const Value& id) { return getMagicCfg(id)["twoDisplay"].i(); }

}  // namespace GameConfigManager
