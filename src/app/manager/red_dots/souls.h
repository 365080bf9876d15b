// What the dots of soul hunting and its pages ask alike.
#pragma once
#include "app/manager/config/table.h"

namespace RedNodeManager {

// The slot's soul has a next level, and the pool of experience and the bag hold what that costs.
bool soulCanRise(const Value& slot, double pool, const GameConfigManager::Tree& rowOf);

}  // namespace RedNodeManager
