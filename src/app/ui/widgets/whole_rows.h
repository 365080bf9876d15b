// A grid of items shows whole rows, with empty cells behind the last item; and a short list is filled up with blank lines.
//
//     grid_.setData(inWholeRows(items, 5, 4));                        // five to a row, at least four rows
//     grid_.setData(cellsInWholeRows(items.size(), 5, 4));            // the same for a grid that is drawn by position
//     fillUp(lines, 3);                                               // at least three lines
#pragma once
#include <algorithm>

#include "core/value.h"

inline int cellsInWholeRows(size_t items, int columns, int leastRows) {
    const int rows = (static_cast<int>(items) + columns - 1) / columns;
    return std::max(rows, leastRows) * columns;
}

// What is empty is a record without fields.
inline void fillUp(const Value& list, size_t least) {
    while (list.size() < least) list.push(Record{});
}

// A new list.
inline Value inWholeRows(const Value& items, int columns, int leastRows) {
    const Value cells = List{};
    for (const Value& item : items.items()) cells.push(item);
    fillUp(cells, static_cast<size_t>(cellsInWholeRows(items.size(), columns, leastRows)));
    return cells;
}
