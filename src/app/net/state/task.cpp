/*
 * Hands the server's task messages on to TaskControl and writes little state itself: the offer of
 * a daily task and the flag of the first reward. Where a message ends or resets a kind of task,
 * the task of that type is looked up and removed. Escort and recycling also refresh their daily
 * entry, as the last step, when the task itself has been dropped or added.
 */
#include "app/net/NetClient.h"

#include "app/MyLog.h"
#include "app/const/Const.h"
#include "app/control/skill/SkillControl.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/RuneManager.h"

void TaskState::_initTask(const Value& login) const { TaskControl::initTask(login); }

void TaskState::offerDailyTask(const Value& row) const {
    const Value& most = row["maxCount"];
    // Both records start from the same maximum: with maxCount 3 there are 3 turns left and 0 of 3
    // done. Offering the same row again replaces both and so starts the count afresh.
    mDailyCount.set(row["id"], {{"leftCount", most}});
    mCanAcceptTasks.set(row["id"], {{"model", row}, {"status", 0}, {"count", 0}, {"maxCount", most}});
}

static void dropTaskOf(int type) {
    // Without a task of this type there is no id, and nothing is removed.
    if (const Value id = TaskControl::getTaskByType(type)) TaskControl::removeTaskById(id);
}

SERVER_MESSAGE(S_702_FinishTaskResp) { TaskControl::finishCallBackBy702(msg); }
SERVER_MESSAGE(S_707_FinishTaskResp) { TaskControl::finishCallBackBy707(msg); }
SERVER_MESSAGE(S_708_UpdateTaskConditionResp) { TaskControl::updateTask(msg); }
SERVER_MESSAGE(S_709_SysteAcceptTaskResp) { TaskControl::addTask(msg); }
SERVER_MESSAGE(S_1110_NoticeEveryDayNeedResp) { TaskControl::initEveryDayCount(msg["list"]); }

SERVER_ANSWER(S_727_IntStrMsg) {                   // the escort is over
    dropTaskOf(Const::TASK_ESCORT);
    TaskControl::refreshEveryDayTaskById(Const::TASK_ESCORT);
}

SERVER_ANSWER(S_1726_JunGongPanelResp) {           // a new day for the tasks of merit
    trace("task", "军功任务重置");
    dropTaskOf(Const::TASK_JUNGONG);
}

SERVER_MESSAGE(S_1804_RecycleTaskInfoResp) {
    // The task is added before the event goes out, so that a listener already finds it.
    TaskControl::addTaskByType(Const::TASK_RECYCLE, Const::TASK_STATE_CAN_ACCEPT, {}, msg);
    net().dispatchEvent(EVENT_RECYCLE_TASK_UPDATE, {{"msg", msg}, {"result", result}});
    TaskControl::refreshEveryDayTaskById(Const::TASK_RECYCLE);
}

SERVER_MESSAGE(S_3344_NULL) {
    // Another result leaves the flag as it was.
    if (result == 0) net().mIsReceiveInitReward = 1;
}

// Collecting, and the runes of others ----------------------------------------------------------------------------

SERVER_MESSAGE(S_653_IdMsg) { SkillControl::handle_break_skill(msg["strValue"]); }
SERVER_MESSAGE(S_654_BroacastCaijiTargetResp) { SkillControl::doOtherCollect(msg["chrId"], msg["time"].num(), msg["x"].i(), msg["y"].i()); }
SERVER_MESSAGE(S_3401_RuneChange) {
    if (result == 0) RuneManager::updateUserRunes(msg["id"], msg["runeChange"]);
}
