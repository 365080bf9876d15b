// The tasks that the player holds: how they come, grow and go.
#include <utility>

#include "app/const/Const.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/EffectManager.h"
#include "app/manager/config/monsters.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/commands.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"

using namespace Const;

namespace TaskControl {

// Keeps the tasks held, net().mTasks, by id as records of model (the design row), status, count
// and times, and beside them the list of finished ids. Login fills both, server messages then add,
// update and finish tasks, and listeners learn of it through events. A new or completed main task
// passes on to beginAutoMainTask. Task values are shared and not copied: setting a field on what
// getTaskById returns changes the stored task, and updateTask relies on that.
constexpr int kMostConditions = 64;
// The NPC to whom the player is sent when an escort turns complete.
constexpr char kEscortGoal[] = "N2030101";

// With autoStatus on, beginAutoMainTask goes on without being forced.
void init() { autoStatus = true; }

static int typeOf(const Value& task) { return task["model"]["type"].i(); }
// Without a subType every sub-type of the type matches.
static bool isOfKind(const Value& row, int type, std::optional<int> subType) {
    return row["type"] == type && (!subType || row["subType"] == *subType);
}

// The server numbers conditions from 0 and tells only of some. True when the count is another one now.
static bool setCount(const Value& task, int condition, int count) {
    // Indices 0 to 63 are accepted. The bound keeps an odd index in a message from growing the
    // list without end.
    if (condition < 0 || condition >= kMostConditions) return false;
    // This is the task's own list, so nothing has to be written back. It is padded up to the
    // condition's place: condition 2 on an empty list makes {0, 0, 0} and then sets element 3.
    Value counts = task["count"];
    while (std::cmp_less_equal(counts.size(), condition)) counts.push(0);
    // Compare before writing. A place just padded holds 0, so a first report of 0 is no change.
    bool changed = counts[condition + 1] != count;
    counts.set(condition + 1, count);
    return changed;
}

// Login ------------------------------------------------------------------------------------------------------------

static Value taskOfLogin(const Value& held) {
    Value row = GameConfigManager::getTask(held["id"]);
    // An id without a design row is still kept, with an empty record as its model.
    Record task{{"id", held["id"]}, {"model", row ? row : Record{}}, {"status", held["status"].i()}, {"count", List{}}};
    // An escort's time arrives as a span and is turned into an end on the server's clock: 600 at
    // server time 1000 becomes 1600. Other types keep the number as it was sent.
    task.set("limitTime", held["lasttime"].num() + (row["type"] == TASK_ESCORT ? net().getServerTime() : 0));
    for (const Value& progress : held["list"].items()) setCount(task, progress["intValue"].i(), progress["intValue2"].i());
    return task;
}

void initTask(const Value& login) {
    NetClient& me = net();
    // A missing list becomes an empty one, so the searches below find a list to walk through.
    me.mFinishTasks = login["finishTaskList"] ? login["finishTaskList"] : List{};
    me.limitTaskEnd = login["xianshitask"] == 1;
    // The message gives a span, which is stored as an end on the game's clock.
    if (login["xianshitime"].num() > 0) me.xianshiEndTime = game::getTime() + login["xianshitime"].num();
    for (const Value& held : login["accepttasklist"].items()) me.mTasks.set(held["id"], taskOfLogin(held));
    initEveryDayCount(login["dailyCounts"]);
    // This has to follow initEveryDayCount: restoring may need to create the mining entry, and
    // that takes a count for it.
    restoreMining(login["mineRewardTime"].num());
    // The main task may have been complete before this login, and then no status change will come
    // to put up its gate.
    if (Value main = getMainTask()) addDynamicTransfer(main["status"].i(), main["model"]);
}

// Questions --------------------------------------------------------------------------------------------------------

Value getTaskById(Key id) { return net().mTasks[id]; }

Value getAllTaskByType(int type, std::optional<int> subType) {
    List tasks;
    for (const auto& [id, task] : net().mTasks.fields())
        if (isOfKind(task["model"], type, subType)) tasks.push(task);
    return tasks;
}

// The first held task of the type answers. With none, both lookups yield an empty Value, which
// callers can test.
Value getTaskByType(int type) { return getAllTaskByType(type)[1]["id"]; }
Value getMainTask() { return getAllTaskByType(TASK_MAINLINE)[1]; }
Value getMainTaskId() { return getTaskByType(TASK_MAINLINE); }
Value getAllWeekTask() { return getAllTaskByType(TASK_WEEK); }
bool isFinishZzbkTask() { return !hasTaskByType(TASK_ZZBK); }
// Finished means here that no such task is held, so it is also true before one was ever taken.
bool isFinishFbjhTask() { return getAllTaskByType(TASK_XIANSH, TASK_XIANSH_FBJH).empty(); }
bool checkTaskShow(int type) { return Set{TASK_BRANCH, TASK_CHUMO, TASK_JUNGONG, TASK_ESCORT, TASK_TAOFABOSS}.has(type); }

static size_t positionAmongFinished(const Value& id) {         // 0: it is not
    const Value& finished = net().mFinishTasks;
    for (size_t position = 1; position <= finished.size(); ++position)
        if (finished[position] == id) return position;
    return 0;
}

bool hasFinishTask(const Value& id) { return positionAmongFinished(id) > 0; }

void removeFinishTask(const Value& id) {
    if (size_t position = positionAmongFinished(id)) net().mFinishTasks.remove(position);
}

Value getAllFinishTask(int type, std::optional<int> subType) {
    List rows;
    for (const Value& id : net().mFinishTasks.items())
        if (Value row = GameConfigManager::getTask(id); isOfKind(row, type, subType)) rows.push(row);
    return rows;
}

Value getAllFinishTashByType(int type, std::optional<int> subType) {
    Value rows = getAllFinishTask(type, subType);
    // Highest quality first. The comparison must stay strict, as sorting requires; the list was
    // built for this call, so mFinishTasks keeps its order.
    rows.sort([](const Value& a, const Value& b) { return a["quality"].num() > b["quality"].num(); });
    return rows;
}

// A new task -------------------------------------------------------------------------------------------------------

static void refreshNpcMark(const Value& task) {
    net().dispatchEvent(EVENT_FRESH_NPC_FLAG, {{"srcid", task["model"]["relayNpcId"]}, {"status", task["status"]}});
}

// Gives back the stored task, or nothing for an unknown id and for TASK_HYD. It is stored before
// the events go out, so listeners can already find it.
Value addTaskById(const Value& id, int status, const Value& params) {
    Value row = GameConfigManager::getTask(id);
    if (!row || row["type"] == TASK_HYD) return {};
    NetClient& me = net();
    // Once a task is held, the daily entry kept under its type must no longer be offered.
    me.mCanAcceptTasks.remove(row["type"].str());
    Record task{{"id", id}, {"model", row}, {"status", status}, {"count", List{0}}};
    if (params.has("lasttime")) task.set("limitTime", params["lasttime"]);
    me.mTasks.set(id, task);

    if (row["type"] == TASK_WEEK) {
        me.dispatchEvent(EVENT_TASK_WEEK_ADD, {{"data", task}, {"task", row}});
    } else if (row["type"] == TASK_ZZTXZ) {
        me.dispatchEvent(EVENT_TASK_ZZTXZ_CHANGE);
    } else {
        me.dispatchEvent(EVENT_TASK_ADD, {{"data", task}, {"task", row}});
        refreshNpcMark(task);
    }
    return task;
}

void addTask(const Value& msg) {
    Value task = addTaskById(msg["id"], msg["status"].i());
    if (!task) return;
    // The task is already in mTasks; these two fields reach it there because the record is shared.
    task.set("startTime", game::getTime());
    task.set("limitTime", msg["lastTime"].num());
    if (typeOf(task) != TASK_MAINLINE) return;
    FunManager::triggerByTask(task["id"], TASK_STATE_ACCEPTED);
    GuideManager::triggerGuildByType(guide_type_taskAdd);
    // While this panel is open, a new main task does not start by itself.
    if (!LayerManager::isPanelOpened("Panel_hero_bar")) beginAutoMainTask(task);
}

// Progress ---------------------------------------------------------------------------------------------------------

static void tellChange(const Value& task, bool statusChange) {
    Record event{{"data", task}, {"task", task["model"]}, {"statusChange", statusChange}};
    // One event goes out per change. Three of the types get theirs without data, so their
    // listeners have to look the task up.
    switch (typeOf(task)) {
        case TASK_WEEK: return net().dispatchEvent(EVENT_TASK_WEEK_CHANGE, event);
        case TASK_ZZTXZ: return net().dispatchEvent(EVENT_TASK_ZZTXZ_CHANGE);
        case TASK_ZZBK: return net().dispatchEvent(EVENT_TASK_ZZBK_CHANGE);
        case TASK_XIANSH: return net().dispatchEvent(EVENT_TASK_XIANSH_CHANGE);
        default: return net().dispatchEvent(EVENT_TASK_CHANGE, event);
    }
}

static void followNewStatus(const Value& task) {
    int status = task["status"].i();
    refreshNpcMark(task);
    // Outside of isFuBen a status change puts up no gate.
    if (net().isFuBen) addDynamicTransfer(status, task["model"]);
    if (status == TASK_STATE_COMPLETE && typeOf(task) == TASK_MAINLINE) {
        beginAutoMainTask(task);
    } else if (status == TASK_STATE_COMPLETE && typeOf(task) == TASK_ESCORT) {
        // Whatever the player is doing is dropped before the walk to the escort's NPC begins.
        MainRole::stopMoveAndFight();
        MyUtil::clickTaskAction(List{"npc", kEscortGoal});
    }
    GuideManager::triggerGuildByType(guide_type_taskComplete);
}

static void collectNext(const Value& row, int count) {
    Value parameters = row["conditionsPar"];
    // Parameter 2 is the number needed: with 5 needed, a count of 4 picks the next target and a
    // count of 5 does not.
    if (row["conditions"] == "f_CollectItem" && count < parameters[2].i())
        MainRole::selecteNearTarget(parameters[4], MainRole::_aimGhostID);
}

void updateTask(const Value& msg) {
    Value task = getTaskById(msg["id"]);
    int status = msg["status"].i();
    int condition = msg["index"].i();
    int count = msg["count"].i();
    if (!task) return;
    bool statusChange = task["status"] != status;
    task.set("status", status);
    // Kept as a statement of its own: joined to the status test with ||, the count would not be
    // stored whenever the status had changed.
    bool countChange = setCount(task, condition, count);
    // A message that repeats what is known ends here, without events or movement.
    if (!statusChange && !countChange) return;

    tellChange(task, statusChange);
    // Weekly tasks are only shown: no NPC mark, no guide and no next step follow from them.
    if (typeOf(task) == TASK_WEEK) return;
    if (statusChange) followNewStatus(task);
    else if (status == TASK_STATE_ACCEPTED) collectNext(task["model"], count);
}

// Handing in -------------------------------------------------------------------------------------------------------

void commitTask(const Value& row) {
    // This only asks. The task stays in mTasks until a reply reaches finishTask.
    Record request{{"strValue", row["id"]}};
    switch (row["type"].i()) {
        case TASK_BRANCH: return net().sendPbMsg(C_707_IdMsg, request);
        case TASK_OTHER: return net().sendPbMsg(C_710_IdMsg, request);
        case TASK_TAOFABOSS: return net().sendPbMsg(C_741_IdMsg, request);
        default: return net().sendPbMsg(C_702_IdMsg, request);
    }
}

void finishCallBackBy702(const Value& msg) {
    Value id = msg["id"];
    net().addFinishedTask(id);
    finishTask(id);
    // The type comes from the design row, since finishTask has already removed the task.
    if (GameConfigManager::getTask(id)["type"] == TASK_ZZBK) net().dispatchEvent(EVENT_TASK_ZZBK_CHANGE);  // its board is still open
    FunManager::triggerByTask(id, TASK_STATE_PASSED);
    if (id == LAST_MAIN_TASK) LayerManager::open("Panel_finishtask");
}

// Unlike the 702 reply, this adds nothing to the finished ids and triggers no functions.
void finishCallBackBy707(const Value& msg) { finishTask(msg["id"]); }

void finishTask(const Value& id) {
    Value task = getTaskById(id);
    // A second reply for the same task finds nothing and shows no effect twice.
    if (!task) return;
    if (Set{TASK_MAINLINE, TASK_BRANCH, TASK_YUANSU}.has(typeOf(task))) {
        EffectManager::showEffect("taskFinish");
        net().dispatchEvent(EVENT_SHOW_TOPBTN, {{"show", true}});
    }
    removeTaskById(id);
}

// Removing ---------------------------------------------------------------------------------------------------------

void removeTaskById(const Value& id) {
    // Fetched before the removal, because the event hands the removed task to its listeners.
    Value task = getTaskById(id);
    Value row = task["model"];
    net().mTasks.remove(id);
    net().dispatchEvent(EVENT_TASK_REMOVE, {{"data", task}, {"task", row}});
    if (row) net().dispatchEvent(EVENT_FRESH_NPC_FLAG, {{"srcid", row["relayNpcId"]}});
}

void removeTaskAcceptedByType(int type) {
    if (Value id = getTaskByType(type)) removeTaskById(id);
}

void removeAllTaskAcceptedByType(int type) {
    // getAllTaskByType builds a list of its own, so removing from mTasks does not disturb this
    // loop.
    for (const Value& task : getAllTaskByType(type).items()) removeTaskById(task["id"]);
}

// One event stands for all weekly tasks together, and no NPC mark is refreshed.
void removeWeekTask() {
    for (const Value& task : getAllWeekTask().items()) net().mTasks.remove(task["id"]);
    net().dispatchEvent(EVENT_TASK_WEEK_REMOVE);
}

}  // namespace TaskControl
