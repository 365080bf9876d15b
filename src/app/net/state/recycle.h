// Recycled equipment.
#pragma once
#include "core/value.h"

struct RecycleState {
    Value recycleInfo = Record{}, recycleSelfInfo = Record{};  // of the whole server and the own

    void onRefreshRecycleInfo(const Value&) {}
    void checkRecycleEquip() const;                // when the bag is nearly full, by the player's settings
};
