// What makes a character stronger. Every rule that raises attributes does it here, so that his power rises with them.
#pragma once
#include "practice/rules/call.h"

namespace Practice {

// The power that comes with one unit of an attribute, or of a key of the tables.
double powerOf(std::string_view name);

// What design rows give: amounts by attribute, and by the tables' own key where the client has no attribute for it.
Value gainsOf(const Value& rows);

// Adds to several attributes and to the power, and tells all in one message, so that the gains show together.
void raise(Call& call, const Value& gains);

// The design rows that a character has reached stand under "gives" in the files of the systems. What they give more than the
// last time is added now, and the words of the skills that work by themselves are kept under "passives".
void settleGrowth(Call& call);

}  // namespace Practice
