// One task of a chain that runs for a limited time, as the answer to C_737_IntIdMsg lists it:
// {strValue = task id, intValue = state, intValue2 = claimed}.
#pragma once
#include "app/const/Const.h"
#include "app/control/TaskControl.h"
#include "app/manager/config/monsters.h"

namespace LimitedTask {

inline bool inProgress(const Value& entry) { return entry["intValue"] == Const::TASK_STATE_ACCEPTED; }
inline bool isComplete(const Value& entry) { return entry && !inProgress(entry); }
inline bool isClaimed(const Value& entry) { return isComplete(entry) && entry["intValue2"].i() != 0; }

inline Value rowOf(const Value& entry) {
    const Value held = TaskControl::getTaskById(entry["strValue"]);
    return held ? held["model"] : GameConfigManager::getTask(entry["strValue"]);
}

}  // namespace LimitedTask
