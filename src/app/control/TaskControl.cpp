#include "app/control/TaskControl.h"

#include "app/net/NetClient.h"

namespace TaskControl {

Value getTaskById(Key id) { return net().mTasks[id]; }
void removeTaskAcceptedByType(int) {}
void refreshEveryDayTaskById(const Value&) {}
bool checkTaskShow(int) { return false; }

}  // namespace TaskControl
