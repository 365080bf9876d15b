// The boss hall: its bosses, groups and menus, and the zodiac event.
#pragma once
#include <string>
#include <string_view>

#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(gameJZboss, "GameJZboss", start);                             // the menus of the hall
TABLE(gameTJBoss, "GameTJBoss", lazy, variant);                     // its bosses
TABLE(gameBossgroup, "GameBossgroup", start, variant);
TABLE(gameSxKaimen, "GameSxKaimen", start);
TABLE(gameSxConst, "GameSxConst", start);

Value getJZBossCfg();                                               // the maps of each boss grade: grade -> {map id = 0}
Value getJZBossByType(const Value& menu, bool needSort = false);    // sorted by "bosstype"
Value getJZBossByType2(const Value& menu, bool needSort = false);   // sorted by "smenu"
inline constexpr int getGenRenLevel() { return 999; }               // the level that opens the personal bosses

inline constexpr Row  getTJBossInfo{gameTJBoss};
inline constexpr Rows getTJBossListByGroupId{gameTJBoss, "groupId"};
inline constexpr Find getTJBossInfoByMonsterId{gameTJBoss, "monConfig"};
Value getAllTJBossInfoBytype(const Value& tab);                     // the bosses of all groups of a tab
bool checkIsFuLiBoss(const Value& bossId);                          // a welfare boss: whoever hits it is rewarded

inline constexpr Row  getGameBossGroup{gameBossgroup};
inline constexpr Rows getGameBossGroupByType{gameBossgroup, "tabType"};
std::string nameWithLevel(const Value& group);                       // "狐仙(100)级"
Value getBossHallPage(const Value& groupId);                         // what opens the hall at that group
bool isListedInHall(const Value& boss);                              // on this day of the server
bool isHonourTransformed();                                          // then other bosses have the place of the honour bosses
inline Value getBossGroupByMonsterId(const Value& monsterId) { return getGameBossGroup(getTJBossInfoByMonsterId(monsterId)["groupId"]); }

inline constexpr Row getGameSxKaimen{gameSxKaimen};
inline constexpr Row getGameSxConst{gameSxConst};
Value getSxRankRewards(const Value& constRow);                      // [{index, value, reward = item ids}] by rank
Value getSxIcons(const Value& constRow);                            // item id -> number

}  // namespace GameConfigManager
