// Looks through many records at once: several times quicker than a loop over Values, for what is asked all the time.
#pragma once
#include <vector>

#include "core/value.h"

// The entries of a list, or the values of a record, whose field equals the wanted value.
std::vector<Value> entriesWith(const Value& holder, Key field, const Value& wanted);
