// The tasks of one type as an event shows them: those that are held and those that were handed in, side by side.
#pragma once
#include <algorithm>

#include "app/const/Const.h"
#include "app/control/task/TaskControl.h"

namespace TaskControl {

// By "order". One that was handed in is a record {id, model} with the status TASK_STATE_PASSED.
inline Value getTaskBoard(int type) {
    const Value tasks = Value::list();
    for (const Value& task : getAllTaskByType(type).items()) tasks.push(task);
    for (const Value& row : getAllFinishTask(type).items())
        tasks.push({{"id", row["id"]}, {"model", row}, {"status", Const::TASK_STATE_PASSED}});
    tasks.sort([](const Value& a, const Value& b) { return a["model"]["order"].num() < b["model"]["order"].num(); });
    return tasks;
}

// How much of its target is done.
inline double getTaskProgress(const Value& task, double target) {
    const bool done = task["status"] == Const::TASK_STATE_COMPLETE || task["status"] == Const::TASK_STATE_PASSED;
    return done ? target : std::min(task["count"][1].num(), target);
}

}  // namespace TaskControl
