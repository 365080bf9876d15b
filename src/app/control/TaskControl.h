// The tasks of the player.
#pragma once
#include "core/value.h"

namespace TaskControl {

void initTask(const Value& login);                 // the tasks of the login record

Value getTaskById(Key id);                         // an accepted task, or nothing
Value getTaskByType(int type);                     // the id of the first one of this type, or nothing
bool hasFinishTask(const Value& id);
void addTask(const Value& msg);                    // {id, status, lastTime}, as the server hands it out
void updateTask(const Value& msg);                 // {id, status, index, count}; index -1: no count
void removeTaskById(const Value& id);
void removeTaskAcceptedByType(int type);
void removeAllTaskAcceptedByType(int type);
void removeWeekTask();
Value getAllFinishTask(int type);                  // the ids
void removeFinishTask(const Value& id);
void finishCallBackBy702(const Value& msg);        // {id}: handed in
void finishCallBackBy707(const Value& msg);        // the same of a branch task

inline bool hasTask(const Value& id) { return bool(getTaskById(id)); }
Value getMainTaskId();                             // or nothing
void doTaskById(const Value& id);                  // what it asks for next
void beginAutoMainTask();                          // the main task goes on by itself
void checkNpcTask(const Value& npcId, const Value& command = {});          // talks to somebody: tasks first, then what else they offer

// Tasks of the day
void initEveryDayCount(const Value& counts);
void addTaskByType(int type, int state, const Value& time, const Value& msg);
int getDailyTaskCount(const Value& type);          // how often it can still be done today
void refreshEveryDayTaskById(const Value& typeOrId);   // offers the daily task again, or takes it away
void triggerEveryDayTaskByLv(int level);           // those that the level opens
void refreshXuanShangTask();                       // the bounty
void refreshHongBaoDaBao();                        // the red-packet boss

bool checkTaskShow(int type);                      // the task tracker shows tasks of this type

}  // namespace TaskControl
