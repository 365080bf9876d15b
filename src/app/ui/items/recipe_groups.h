// The recipes of GameComposite that an exchange window offers today.
#pragma once
#include "core/value.h"

bool isRecipeOffered(const Value& recipe);         // it is to be shown, and its day and the player's level fit

// Those of one type, as {name, sortIndex, subList}. A group has one recipe for each "subSortIndex", that of the lowest "index".
Value recipeGroups(int type);
