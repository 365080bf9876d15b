// A long list of which only the visible cells exist: logs, achievements, the task tracker. On a Table of the layout.
#pragma once
#include "app/ui/widgets/Com_listView.h"

class Com_TableView : public TableView {
public:
    WIDGET(Com_TableView, TableView)
    Com_TableView(Node table, const Value& data, Node model, CellCall render);     // without a model: the layout's first Item

    const Com_TableView& setTableSize(Size size) const;
    const Com_TableView& setData(const Value& data) const;
    const Com_TableView& setDataSource(const Value& data) const { return setData(data); }
    Value getData() const;
    const Com_TableView& addCellTouched(CellCall touched) const;
    const Com_TableView& setRendererFinish(std::function<void()> finished) const;
    std::vector<Node> getItems() const { return rows(); }

    // Cells count from 0 here. The data are changed first.
    const Com_TableView& updateCellAtIndex(int index) const;
    const Com_TableView& insertCellAtIndex(int index, bool = true) const;
    const Com_TableView& removeCellAtIndex(int index, bool = true) const;
    Node getCellAtIndex(int index) const { return row(index + 1); }               // nothing when it is not visible
};
