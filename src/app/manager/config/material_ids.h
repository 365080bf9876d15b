// What a design table costs: red dots and hints know by it whether a change of the bag matters to them.
#pragma once
#include "core/value.h"

namespace GameConfigManager {

class Table;
bool namesItem(Table& table, Key plainId);         // in any row and column, and in any of the forms in which costs are written

}  // namespace GameConfigManager
