// Recycled equipment.
#pragma once
#include "core/value.h"

struct RecycleState {
    Value recycleInfo = Record{};                  // kind -> {count = of the whole server, playerName = who did it last}
    Value recycleSelfInfo = Record{};              // kind -> how many the player recycled

    void setRecycled(const Value& kind, int count) const { recycleSelfInfo.set(kind, count); }
    void onRefreshRecycleInfo(const Value& notice) const;
    void checkRecycleEquip() const;                // when the bag is nearly full, by the player's settings
};
