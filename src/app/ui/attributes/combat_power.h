// The combat power that attributes are worth, and the plate on which a page shows it: <CombatPower/>
#pragma once
#include "engine/node.h"

namespace CombatPower {

// A range, as a list or as "a,b", counts with both its ends. An attribute without a weight is worth nothing.
double of(const Value& attribute, const Value& value);
double ofAll(const Value& attributes, const Value& values);    // two lists side by side

void show(Node page, double power);                // rounded down

}  // namespace CombatPower
