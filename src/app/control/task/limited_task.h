// One task of a chain that runs for a limited time, as the answer to C_737_IntIdMsg lists it:
// {strValue = task id, intValue = state, intValue2 = claimed}.
#pragma once
#include "app/const/Const.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/config/monsters.h"
#include "app/myutil/costs.h"

namespace LimitedTask {

inline bool inProgress(const Value& entry) { return entry["intValue"] == Const::TASK_STATE_ACCEPTED; }
inline bool isComplete(const Value& entry) { return entry && !inProgress(entry); }
inline bool isClaimed(const Value& entry) { return isComplete(entry) && entry["intValue2"].i() != 0; }

inline Value rowOf(const Value& entry) {
    const Value held = TaskControl::getTaskById(entry["strValue"]);
    return held ? held["model"] : GameConfigManager::getTask(entry["strValue"]);
}

// For the dot and the hint of the first chain: one of its five tasks can be claimed, or the last reward behind them.
inline bool hasRewardWaiting() {
    constexpr int kTasks = 5;
    auto stateOf = [](int number) { return TaskControl::getTaskById("TltimeT100" + std::to_string(number))["status"].i(); };
    if (anyOf(1, kTasks, [&](int number) { return stateOf(number) == Const::TASK_STATE_COMPLETE; })) return true;
    const bool oneRuns = anyOf(1, kTasks, [&](int number) { return stateOf(number) != Const::TASK_STATE_CAN_ACCEPT; });
    return !oneRuns && stateOf(kTasks + 1) == Const::TASK_STATE_COMPLETE;
}

}  // namespace LimitedTask
