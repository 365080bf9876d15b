// What the character's VIP level and its three privilege cards allow.
#pragma once
#include "core/value.h"

struct PrivilegeState {
    bool checkVipLevel(int kind, int level) const; // kind 1: the VIP level is reached; any other: the card "level" (1-3) runs
    void checkVipFun() const;                      // without card 2 its automatic helpers stop
};
