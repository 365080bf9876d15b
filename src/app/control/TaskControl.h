// The tasks of the player.
#pragma once
#include "core/value.h"

namespace TaskControl {

Value getTaskById(Key id);                         // an accepted task, or nothing
void removeTaskAcceptedByType(int type);
void refreshEveryDayTaskById(const Value& typeOrId);   // offers the daily task again, or takes it away

bool checkTaskShow(int type);                      // the task tracker shows tasks of this type

}  // namespace TaskControl
