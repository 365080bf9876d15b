/*
 * Keeps the player's accepted tasks in net().mTasks, by id, and the finished ones as a list of ids
 * in net().mFinishTasks. The login record fills both, and messages from the server then add,
 * change or remove single tasks. Removals go through removeTaskById(), which tells listeners with
 * an event.
 */
#include "app/control/TaskControl.h"

#include "app/const/Const.h"
#include "app/game.h"
#include "app/manager/config/monsters.h"
#include "app/net/NetClient.h"

namespace TaskControl {

static void keep(const Value& id, const Value& status) {
    Value row = GameConfigManager::getTask(id);
    // An id without a configured row gets an empty model, so that looking up its type still works.
    // A task with the same id is replaced and its count starts at 0 again.
    net().mTasks.set(id, {{"id", id}, {"model", row ? row : Record{}}, {"status", status}, {"count", List{0}}});
}

void initTask(const Value& login) {
    net().mFinishTasks = login["finishTaskList"] ? login["finishTaskList"] : List{};
    net().limitTaskEnd = login["xianshitask"] == 1;
    // The server sends the time left, kept here as the moment it ends: at 1000 with 300 left, that
    // is 1300. With 0 the former value stays.
    if (login["xianshitime"].num() > 0) net().xianshiEndTime = game::getTime() + login["xianshitime"].num();
    for (const Value& task : login["accepttasklist"].items()) keep(task["id"], task["status"]);
}

Value getTaskById(Key id) { return net().mTasks[id]; }

Value getTaskByType(int type) {
    for (const auto& [id, task] : net().mTasks.fields())
        if (task["model"]["type"] == type) return task["id"];
    return {};
}

bool hasFinishTask(const Value& id) {
    for (const Value& finished : net().mFinishTasks.items())
        if (finished == id) return true;
    return false;
}

void addTask(const Value& msg) { keep(msg["id"], msg["status"]); }
// Only the status changes, and an unknown id is ignored.
void updateTask(const Value& msg) { if (Value task = getTaskById(msg["id"])) task.set("status", msg["status"]); }

void removeTaskById(const Value& id) {
    // Fetched before the removal, since the event still has to carry the task.
    Value task = getTaskById(id);
    net().mTasks.remove(id);
    net().dispatchEvent(EVENT_TASK_REMOVE, {{"data", task}, {"task", task["model"]}});
}

void removeTaskAcceptedByType(int type) { if (Value id = getTaskByType(type)) removeTaskById(id); }

void finishCallBackBy702(const Value& msg) {
    // Recorded before the removal, so that listeners to its event already find the task finished.
    net().mFinishTasks.push(msg["id"]);
    removeTaskById(msg["id"]);
}

// Unlike 702, this leaves the list of finished tasks alone.
void finishCallBackBy707(const Value& msg) { removeTaskById(msg["id"]); }

// Each pass removes the first one left of the type, until none is found.
void removeAllTaskAcceptedByType(int type) { while (getTaskByType(type)) removeTaskAcceptedByType(type); }
void removeWeekTask() {}
Value getAllFinishTask(int) { return List{}; }
void removeFinishTask(const Value&) {}

Value getMainTaskId() { return getTaskByType(Const::TASK_MAINLINE); }
void doTaskById(const Value&) {}
void beginAutoMainTask() {}
void checkNpcTask(const Value& npcId, const Value&) { net().sendPbMsg(C_22_IdMsg, {{"strValue", npcId}}); }

void initEveryDayCount(const Value&) {}
void addTaskByType(int, int, const Value&, const Value&) {}
int getDailyTaskCount(const Value&) { return 0; }
void refreshEveryDayTaskById(const Value&) {}
bool checkTaskShow(int) { return false; }
void triggerEveryDayTaskByLv(int) {}
void refreshXuanShangTask() {}
void refreshHongBaoDaBao() {}

}  // namespace TaskControl
