/*
 * Wraps each entry in a record and pads the rows with empty records up to the minimum, so
 * row["entry"] is nothing on a blank row. The constructor ends with show({}), which puts the blank
 * rows there before any data comes.
 */
#include "app/ui/widgets/padded_list.h"

#include "app/ui/widgets/whole_rows.h"

namespace {

constexpr int kOddOpacity = 255, kEvenOpacity = 155;

}  // namespace

PaddedList::PaddedList(Node list, size_t leastRows, CellCall fill) : leastRows_(leastRows) {
    list_ = Com_listView(list, List{}, {.fadeIn = false}, [fill = std::move(fill)](Cell cell, const Value& row, int place) {
        cell.get("item_bg").setOpacity(place % 2 == 1 ? kOddOpacity : kEvenOpacity);
        fill(cell, row["entry"], place);
    });
    show({});
}

void PaddedList::show(const Value& entries) const {
    List rows;
    for (const Value& entry : entries.items()) rows.push(Record{{"entry", entry}});
    fillUp(rows, leastRows_);
    list_.setData(rows);
}
