// The names of the VIP levels, and how far the player is on the way to the next.
#pragma once
#include <string>

#include "core/value.h"
#include "engine/node.h"

std::string vipName(int level);                    // "VIP12", "SVIP1"
void showVipBadge(Node image, Node text, const Value& row);    // the two parts of the "priviImg" of a row of VipConfig

struct VipProgress {
    static VipProgress own();

    int level = 0;
    double exp = 0;
    Value now, next;                               // rows of VipConfig; at the top, "next" is "now"
    bool isTop = false;

    double goal() const { return next["needGold"].num(); }
    double missing() const { return exp < goal() ? goal() - exp : 0; }
    double share(double ofExp) const { return ofExp < goal() ? ofExp / goal() : 1; }   // of the bar, 0 to 1
    std::string nextName() const { return vipName(level + 1); }
};
