// What skills, their runes and the player's growth make of the blows that he gives and takes. How much a skill or a rune does
// stands in its words.
#pragma once
#include "practice/rules/call.h"

namespace Practice {

// Shares: "harm" of one attack, "critical", "slowing" of all such blows, "healing" of the harm.
struct Might {
    double harm = 0, critical = 0, slowing = 0, healing = 0;
};
enum class FoeKind { Monster, Boss, Player };

Might mightOf(const Value& state, const Value& skill, FoeKind foe);
void embolden(const Value& state, const Value& skill, double milliseconds);    // the skill that raises his attack was cast

double grownHarm(const Value& state, FoeKind foe);         // times the harm that attack alone does
double grownGuard(const Value& state);                     // times the harm that a foe does

}  // namespace Practice
