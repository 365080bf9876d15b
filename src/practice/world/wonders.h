// What whole sets, pearls and skills that work by themselves do in a fight, beyond attributes.
#pragma once
#include "practice/rules/call.h"
#include "practice/world/passives.h"

namespace Practice {

bool happens(const Call& call, double rate);       // now and then, but never to one who is in a hurry
bool happensAgain(const Call& call, double rate, Passive pause);  // at most once in so many seconds

// The wrath of the slayer's set, thunder and pursuit of the six paths', in times of a blow.
double timesBySets(const Call& call, const Value& foe);

void callDragon(Call& call);                       // all seven pearls do
void letDragonStrike(Call& call);
void workEachTenSeconds(Call& call);               // some skills heal, or let a divine beast strike all foes

}  // namespace Practice
