// The words of a forging task: its name, and how far it has come.
#pragma once
#include <string>

#include "core/value.h"

// "row" is that of GameTasks. A task that is not held any more shows as finished.
std::string forgingTaskText(const Value& row);
