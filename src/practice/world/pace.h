// How long a fight lasts.
#pragma once
#include "practice/rules/call.h"

namespace Practice {

double paceAgainst(const Call& call, const Value& foe);    // times each blow that he takes
double ownAttack(const Call& call, const Value& foe);      // what "100%攻击" of the player does now; his helpers have a share of it
bool hasOneMinute(const Value& foe);               // whole again when he has not fallen within it, as the boss hall says

}  // namespace Practice
