// How long a fight lasts.
#pragma once
#include "practice/rules/call.h"

namespace Practice {

double paceAgainst(const Call& call, const Value& foe);    // times each blow that he takes
double attackOn(const Value& state, const Value& foe, double plain);           // ascension adds to it, most against its own bosses
bool hasOneMinute(const Value& foe);               // whole again when he has not fallen within it, as the boss hall says
double luck(const Value& state);                   // the share of blows struck with the largest attack: with nine of luck all

}  // namespace Practice
