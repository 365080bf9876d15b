// The server's clock. All times are in ms since 1970 unless their name says otherwise.
#pragma once
#include "core/value.h"

struct ClockState {
    double serverCurTime = 0, serverCurTimestamp = 0;   // the last time the server told, and the local clock then
    double serverOpenTime = 0, serverMergerTime = 0;    // 0 on a server that was never merged

    void setServerTime(const Value& time);         // a number, or digits in a text
    double getServerTime() const;                  // the local clock until the server told its own
    double getServerTimeSecond() const;            // whole seconds, rounded up
    double getSvrOpenTime() const { return serverOpenTime; }
    double getSvrMergeTime() const { return serverMergerTime; }
};
