// The rows of all RED_DOTS, by key. Filled before main() by every file that has some.
#pragma once
#include <map>

#include "app/manager/red_dots/RedNodeManager.h"

namespace RedNodeManager {

std::map<std::string, RedNodeRow, std::less<>>& RedNodeData();
Node nodeOf(const RedNodeRow* row);                // on this device, while its window is open

}  // namespace RedNodeManager
