// Tasks; task control fills and reads them.
#pragma once
#include "core/value.h"

struct TaskState {
    Value mTasks = Record{}, mDailyCount = Record{}, mFinishTasks = Record{}, mCanAcceptTasks = Record{};
    bool mIsRefreshWeekTask = false, limitTaskEnd = false;
    double xianshiEndTime = 0;
    int mIsReceiveInitReward = 0;

    void _initTask(const Value&) {}
};
