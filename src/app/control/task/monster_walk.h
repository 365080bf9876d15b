// For the tasks' own links and the window of the quick ways alike.
#pragma once
#include "core/value.h"

namespace TaskControl {

// The command that leads to one of the places where the monster stands, taken by chance; nothing when it has none.
Value walkToMonster(const char* verb, const Value& id);

}  // namespace TaskControl
