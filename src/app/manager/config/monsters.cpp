/*
 * Loads monsters, collectables, hunting grounds and tasks, then links them: a task learns its
 * monster, and collectables join the monsters. The links need the tables loaded first.
 */
#include "app/manager/config/monsters.h"

#include "app/const/Const.h"
#include "core/random.h"

namespace GameConfigManager {

void loadMonstersCfg() {
    for (Table* table : {&gameMonsters, &gameCollects, &monsterMap, &gameTasks}) table->loadOnce();
    // If several monsters name one task, the last of them stays.
    for (const Value& monster : gameMonsters.rows().items())
        if (Value task = getTask(monster["taskId"])) task.set("monsterId", monster["id"]);
    for (const auto& [id, row] : gameCollects.all().fields()) {
        row.set("quality", 2);
        // A collectable replaces a monster of the same id.
        gameMonsters.all().set(id, row);
    }
}

Value preyOf(const Value& task) { return task["conditions"] == "f_KillMonster" ? task["conditionsPar"][1] : Value(); }

Value getMonsterRandomMap(const Value& grade, const Value& level) {
    if (!grade || !level) return {};
    for (const Value& row : monsterMap.rows().items()) {
        Value maps = row["mapId"];
        // Both ends of "lv" count. A row without maps is passed over, so a later one can still
        // answer.
        if (row["type"].num() == grade.num() && row["lv"][1].num() <= level.num() && level.num() <= row["lv"][2].num() && !maps.empty())
            return maps[randomInt(1, static_cast<int>(maps.size()))];
    }
    return {};
}

}  // namespace GameConfigManager
