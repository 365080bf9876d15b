// The tasks of the player. TaskControl fills and reads them.
#pragma once
#include "core/value.h"

struct TaskState {
    Value mTasks = Record{}, mDailyCount = Record{}, mFinishTasks = List{}, mCanAcceptTasks = Record{};
    bool mIsRefreshWeekTask = false, limitTaskEnd = false;
    bool is_end_trial = false;                     // the day's entries to the trial are used up
    double xianshiEndTime = 0;                     // of the limited-time tasks, by the local clock, ms
    int mIsReceiveInitReward = 0;                  // 1: the welcome gift was taken

    // What a window found out; the rest is TaskControl's
    void setWeekTasksSeen() { mIsRefreshWeekTask = false; }
    void setLimitedTasksDone() { limitTaskEnd = true; }
    void setTrialEnded(bool ended) { is_end_trial = ended; }
    void addFinishedTask(const Value& task) const { mFinishTasks.push(task); }
    void offerDailyTask(const Value& row) const;   // with all its turns, whatever the level
    void _initTask(const Value& login) const;
};
