// The tasks of the player. TaskControl fills and reads them.
#pragma once
#include "core/value.h"

struct TaskState {
    Value mTasks = Record{}, mDailyCount = Record{}, mFinishTasks = List{}, mCanAcceptTasks = Record{};
    bool mIsRefreshWeekTask = false, limitTaskEnd = false;
    bool is_end_trial = false;                     // the day's entries to the trial are used up
    double xianshiEndTime = 0;                     // of the limited-time tasks, by the local clock, ms
    int mIsReceiveInitReward = 0;                  // 1: the welcome gift was taken

    void _initTask(const Value& login) const;
};
