// A table that has at least so many rows, with grounds that alternate. A longer list shows every entry.
//
//     <PaddedList name="list" w="600" h="400"><PaddedRow><Text name="txt_name"/></PaddedRow></PaddedList>
//
//     PaddedList list(widget.get("list"), 10, [](Node row, const Value& entry, int place) { ... });
//     list.show(body["list"]);
//
// A blank row is filled too, with nothing as its entry.
#pragma once
#include "app/ui/widgets/Com_listView.h"

class PaddedList {
public:
    PaddedList() = default;
    PaddedList(Node list, size_t leastRows, CellCall fill);

    void show(const Value& entries) const;
    void refresh() const { list_.refresh(); }      // after an entry was changed

private:
    Com_listView list_;
    size_t leastRows_ = 0;
};
