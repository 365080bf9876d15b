// What skills, their runes and the player's growth make of the blows that he gives. How much a skill or a rune does stands in its
// words.
#pragma once
#include "practice/rules/call.h"

namespace Practice {

// Shares: "harm" and "elemental" of one attack, "critical" and "slowing" of all such blows, "healing" of the harm.
struct Might {
    double harm = 0, elemental = 0, critical = 0, criticalHarm = 2, slowing = 0, healing = 0;
    bool burns = false;
};
enum class FoeKind { Monster, Boss, Player };

Might mightOf(const Value& state, const Value& skill, FoeKind foe);
void embolden(const Value& state, const Value& skill, double milliseconds);    // the skill that raises his attack was cast

double grownHarm(const Value& state, FoeKind foe);         // times the harm that attack alone does
double usualHarm(const Value& state, FoeKind foe);         // the same with what works by itself now and then
double missRate(const Value& state);
double saturated(double amount, double usual);             // of what an amount could do: half at the usual one, never all
double ofForm(const Value& state, Key what);               // what the god form adds to "harm" or takes off by "cover", while it lasts

}  // namespace Practice
