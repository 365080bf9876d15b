// What a pattern depends on: the places of the character's state that it reads, such as "pre2.wings" or "attr_gold".
#pragma once
#include <set>
#include <string>

#include "core/value.h"

namespace Practice {

// Whatever it reads of the items is told as "gear", which is all that a pattern under "gives" may ask for.
std::set<std::string> placesReadBy(const Value& pattern);

}  // namespace Practice
