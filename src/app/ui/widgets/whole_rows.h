// A grid of items shows whole rows, with empty cells behind the last item.
//
//     grid_.setData(inWholeRows(items, 5, 4));                        // five to a row, at least four rows
//     grid_.setData(cellsInWholeRows(items.size(), 5, 4));            // the same for a grid that is drawn by position
#pragma once
#include <algorithm>

#include "core/value.h"

inline int cellsInWholeRows(size_t items, int columns, int leastRows) {
    const int rows = (static_cast<int>(items) + columns - 1) / columns;
    return std::max(rows, leastRows) * columns;
}

// A new list. The empty cells are records without fields, by which the grid knows whether it has anything.
inline Value inWholeRows(const Value& items, int columns, int leastRows) {
    const Value cells = List{};
    for (const Value& item : items.items()) cells.push(item);
    const auto wanted = static_cast<size_t>(cellsInWholeRows(items.size(), columns, leastRows));
    while (cells.size() < wanted) cells.push(Record{});
    return cells;
}
