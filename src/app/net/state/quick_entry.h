// What a slot of the quick bar holds (net/state/quick_bar.h).
#pragma once
#include "core/value.h"

namespace QuickEntry {

inline constexpr int kSkill = 2, kEmpty = -1;      // types; any other is an item

inline Record skill(const Value& slot, const Value& prefix) { return {{"index", slot}, {"type", kSkill}, {"id", prefix}, {"isOpen", 1}}; }

}  // namespace QuickEntry
