// The player's tasks: those that the server has handed out, what can be done each day, and where a tap on either leads.
//
// All of it is kept in net(), as records that events and windows share:
//   a task          {id, model = its row of GameTasks, status, count = a list by condition, limitTime, startTime}, in mTasks.
//                   limitTime is the ms left from startTime; of an escort that was held at login, its end by the server's clock
//   a daily entry   {model = its row of GameEveryDayDo, status, count = done today, maxCount}, in mCanAcceptTasks. Mining also
//                   has leftTime, its end by the server's clock, and startTime; recycling has recycleTaskMap
//   a daily count   {leftCount, canBuyCount}, in mDailyCount
// Types and states are the TASK_ constants of Const.
#pragma once
#include <optional>
#include <string>

#include "core/value.h"

namespace TaskControl {

void init();                                       // as new, for the next login

// The tasks that are held, and those that were handed in: task/book.cpp --------------------------------------------

void initTask(const Value& login);

Value getTaskById(Key id);                         // nothing when it is not held
inline bool hasTask(const Value& id) { return bool(getTaskById(id)); }
Value getAllTaskByType(int type, std::optional<int> subType = {});
Value getTaskByType(int type);                     // the id of the first one, or nothing
inline bool hasTaskByType(int type) { return bool(getTaskByType(type)); }
Value getMainTask();
Value getMainTaskId();
Value getAllWeekTask();
bool isFinishZzbkTask();                           // none of the supreme treasury is held any more
bool isFinishFbjhTask();                           // nor one of those that wake an artefact
bool checkTaskShow(int type);                      // the tracker lists tasks of this type

bool hasFinishTask(const Value& id);
Value getAllFinishTask(int type, std::optional<int> subType = {});         // rows, in the order in which they were handed in
Value getAllFinishTashByType(int type, std::optional<int> subType = {});   // the same, the highest quality first
void removeFinishTask(const Value& id);

void addTask(const Value& msg);                    // {id, status, lastTime}, as the server hands it out
Value addTaskById(const Value& id, int status, const Value& params = {});  // {lasttime}; nothing for a task that is not kept
void updateTask(const Value& msg);                 // {id, status, index, count}; index -1: no count

void commitTask(const Value& row);                 // asks to hand it in
void finishCallBackBy702(const Value& msg);        // {id}: it was
void finishCallBackBy707(const Value& msg);        // the same of a branch task, which is not remembered
void finishTask(const Value& id);                  // removes it with the effect of success

void removeTaskById(const Value& id);
void removeTaskAcceptedByType(int type);           // the first one
void removeAllTaskAcceptedByType(int type);
void removeWeekTask();

// What can be done each day: task/daily.cpp. An id is that of a row of GameEveryDayDo, or a task type ---------------

void initEveryDayCount(const Value& counts);       // a list of {strValue = id, intValue = left, intValue2 = to be bought}
void initEveryDayTask();                           // all entries anew
Value doAcceptEveryDayTask(const Value& row, bool force = false);          // its entry, if it is offered; force: also with nothing left
void restoreMining(double endTime);                // at login, by the server's clock; 0: none runs

Value getDailyTask(const Value& id);               // the entry, nothing when it is not offered
int getDailyTaskCount(const Value& id);            // how often it can still be done today

void refreshEveryDayTaskById(const Value& id);     // offers it again, or takes it away
void triggerEveryDayTaskByLv(int level);           // offers what begins at this very level
// Mining has begun, or recycling asks anew.
Value addTaskByType(int type, int status, const Value& endTime = {}, const Value& params = {});
void removeTaskByType(const Value& id);

// Counts that the client works out itself. With isInit the entries stay as they are.
void refreshXuanShangTask(bool isInit = false);    // the bounty
void refreshYuanShenTask(bool isInit = false);     // the primordial spirit's challenges
void refreshCaiLiaoTask(bool isInit = false);      // material bosses
void refreshXiuLianTask(bool isInit = false);      // cultivation
void refreshHongBaoDaBao(bool isInit = false);     // the red-packet boss

// Doing a task or a daily entry: task/actions.cpp ------------------------------------------------------------------

Value getCmd(const Value& task);                   // the link command for its next step; some act at once and answer nothing
void doTaskAction(const Value& task);
void doTaskById(const Value& id);
bool doTaskFlyCmd(const Value& id);                // by teleport; true: a flight was asked for
void addDynamicTransfer(int status, const Value& row);         // the way out of an instance whose task is done

inline bool autoStatus = true;                     // the main task may go on by itself
inline void setStopAutoTaskStatus(bool allowed) { autoStatus = allowed; }
void beginAutoMainTask(const Value& task = {}, bool force = false);        // without a task: the one that is held

// The main role has reached an NPC: a task is handed in, else what the NPC offers opens. "target" is what led there.
void checkNpcTask(const Value& npcId, const Value& target = {});
void showNpcFun(const Value& npc, const Value& target = {});
void npcFunResp(const Value& reply, int result, const Value& npc, const Value& target);

// What a row says: task/texts.cpp ----------------------------------------------------------------------------------

// The tracker's line. "count" is a task's list or a daily entry's number.
std::string getTaskText(const Value& row, int status, const Value& count = {}, const Value& maxCount = {});
Value getTaskConditions(const Value& counts, const Value& condition, const Value& parameters);     // a list, for the blanks of that line
Value getRewardItems(const Value& results, const Value& parameters, int job);      // a list of {itemId, count}
bool checkIsNeedMonstGrade(const Value& row, const Value& grade);

}  // namespace TaskControl
