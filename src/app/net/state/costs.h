// Whether the bag holds what a step costs, in the forms in which design rows write it.
#pragma once
#include "core/value.h"

bool holds(const Value& itemId, const Value& count);
bool holdsCost(const Value& cost);                 // "I7701000,1"; false without a cost
bool holdsAll(const Value& items, const Value& counts);    // two lists side by side
