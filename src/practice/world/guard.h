// What the player's growth takes off the blows that he suffers.
#pragma once
#include "practice/world/fighters.h"

namespace Practice {

double armourOf(const Value& state);               // his defence, with all that adds to it
bool dodges(const Call& call);
BlowResult resultOfBite(const Value& state);       // an ordinary blow is critical now and then
double guardAgainst(const Value& state, const Value& foe, BlowResult result);          // times the harm that the foe would do
double worthOfInnerArmour(const Value& state);     // harm that one point of it bears

}  // namespace Practice
