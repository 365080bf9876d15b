// What the bag holds for a weekly task that takes equipment: its dot and its page ask the same.
#pragma once
#include "core/value.h"

namespace RedNodeManager {

// The task's parameters: a level, or a range "16-20"; the count; with a range, perhaps a place.
int countEquipmentFor(const Value& parameters);

}  // namespace RedNodeManager
