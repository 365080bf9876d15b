// What stands on the maps - monsters, things to collect, NPCs - and the tasks.
#pragma once
#include "app/manager/config/table.h"
#include "native/world/monster_quality.h"

namespace GameConfigManager {

TABLE(gameMonsters, "GameMonsters", loader, variant);
TABLE(gameCollects, "GameCollects", loader);                        // these rows also enter gameMonsters
TABLE(monsterMap, "GameMonsterMap", loader);                        // where to hunt a grade of monsters at a level
TABLE(gameTasks, "GameTasks", loader, variant);
TABLE(gameNpcs, "GameNpcs", start, variant);
TABLE(gameNpcFun, "GameNpcFun", start, variant);                    // the panel that an NPC's function opens

void loadMonstersCfg();                                             // the tasks too
inline void loadTaskCfg() { gameTasks.loadOnce(); }

inline constexpr Row  getMonster{gameMonsters};                     // or something to collect
inline constexpr Rows getGameMonstersByMapId{gameMonsters, "mapId"};
inline bool isBoss(const Value& monsterId) { return getMonster(monsterId)["quality"] == MonsterQuality::Boss; }
Value getMonsterRandomMap(const Value& grade, const Value& level);  // the id of a map to hunt on
inline constexpr Row  getTask{gameTasks};
inline constexpr Rows getTasksByType{gameTasks, "type"};
Value preyOf(const Value& task);                                    // the id of the monster that this row asks to kill
inline constexpr Row  getNpc{gameNpcs};
inline constexpr Rows getGameNpcsByMapId{gameNpcs, "mapId"};
inline constexpr Row  getNpcFun{gameNpcFun};

}  // namespace GameConfigManager
