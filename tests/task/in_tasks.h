// The player on an empty map, with tasks whose rows the test makes up.
#pragma once
#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/config/monsters.h"
#include "world/in_world.h"

class Tasks : public InWorld {
protected:
    void SetUp() override {
        standIn({"Panel_finishtask", "Panel_yabiao_finish", "Panel_jzboss_base"});
        enter({});
        net().mTasks.clear();
    }
    void TearDown() override { GameConfigManager::gameTasks.load(); }

    // A main task to kill three scorpions of this map, with these fields changed.
    static Value row(const std::string& id, const Value& fields = {}) {
        Record made{{"id", id},
                    {"type", Const::TASK_MAINLINE},
                    {"relayNpcId", "N3020401"},
                    {"conditions", "f_KillMonster"},
                    {"conditionsPar", List{"Mo3020401", 3}}};
        for (const auto& [key, value] : fields.fields()) made.set(key, value);
        GameConfigManager::gameTasks.all().set(id, made);
        return made;
    }
    static Value hold(const std::string& id, int status, const Value& fields = {}) {
        row(id, fields);
        return TaskControl::addTaskById(id, status);
    }
    void progress(const char* id, int status, int index, int count) {
        push(S_708_UpdateTaskConditionResp, {{"id", id}, {"status", status}, {"index", index}, {"count", count}});
    }
};
