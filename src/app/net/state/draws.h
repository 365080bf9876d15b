// What a draw won is applied when its animation has ended.
#pragma once
#include "core/value.h"

struct DrawState {
    Value choujiang_msg = List{};                  // bag changes that wait, in order of arrival
    Value choujiang_cost, choujiang_change;        // of a rebate draw: its cost and the change of diamonds

    void setChouJiangWaitintTips(const Value& bagChange, const Value& cost = {});
    Value isGbflChoujiang() const { return choujiang_cost; }
    void setChouJiangGoldChange(const Value& change) { choujiang_change = change; }
    void checkChouJiangTips();

    // An appraised piece that no window shows: its bag change does not wait, also when it comes only now.
    Value choujiang_plain;
    void handOut(const Value& piece);
};
