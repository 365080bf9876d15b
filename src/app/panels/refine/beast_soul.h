// What the two pages of the beast-soul window know of its equipment.
#pragma once
#include <algorithm>

#include "app/manager/config/items.h"
#include "app/ui/widgets/whole_rows.h"

namespace BeastSoul {

constexpr int kWornSlot = 57, kTopLevel = 19, kAttempts = 8;

inline Value rowOf(const Value& item) { return GameConfigManager::getItemInfo(item["id"]); }
inline int levelOf(const Value& item) { return rowOf(item)["level"].i(); }
inline int attemptsLeft(const Value& item) { return std::max(0, kAttempts - item["hunShouCount"].i()); }

inline bool isPiece(const Value& item) {
    constexpr int kSubType = 35;
    return rowOf(item)["type"] == 0 && rowOf(item)["type2"] == kSubType;
}

// Of a grid that shows these pieces in whole rows.
inline int cellsFor(const Value& pieces) {
    constexpr int kColumns = 6, kLeastRows = 4;
    return cellsInWholeRows(pieces.size(), kColumns, kLeastRows);
}

}  // namespace BeastSoul
