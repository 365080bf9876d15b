/*
 * Keeps a table's data, callbacks and cell size in one part attached to the node, while the source
 * given to the engine looks that part up on each call. New data therefore need only a swap and a
 * reload. The constructor attaches the part before the source, whose functions use it unchecked.
 */
#include "app/ui/widgets/Com_TableView.h"
#include "app/ui/widgets/empty_list.h"

namespace {

struct TablePart {
    Value data;
    CellCall render, touched;
    std::function<void()> finished;
    Size cell;
};

}  // namespace

Com_TableView::Com_TableView(Node node, const Value& data, Node model, CellCall render) {
    TableView table = node.as<TableView>();
    if (!table) return;
    id_ = table.id();
    if (model) setModel(model);
    attach<TablePart>(TablePart{data, std::move(render), {}, {}, this->model().size()});
    auto part = [table] { return table.part<TablePart>(); };
    auto fillCell = [part](Node cell, int position) {
        TablePart& now = *part();
        // The handler reads data and callback at the time of the tap, but its position is that of
        // this fill.
        if (now.touched) cell.onClick([part, cell, position] { part()->touched(Cell(cell), part()->data[position], position); });
        now.render(Cell(cell), now.data[position], position);
    };
    setSource({
        .count = [part] { return static_cast<int>(part()->data.size()); },
        .size = [part](int) { return part()->cell; },
        .make = [table] { return table.model().clone().setVisible(true); },
        .fill = fillCell,
    });
    sayIfEmpty(table, data.empty());
}

const Com_TableView& Com_TableView::setTableSize(Size size) const {
    setSize(size);
    reload(true);
    return *this;
}

const Com_TableView& Com_TableView::setData(const Value& data) const {
    auto* part = this->part<TablePart>();
    if (!part) return *this;
    part->data = data;
    sayIfEmpty(*this, data.empty());
    reload();
    // Called through a copy, so the callback may replace itself while it runs.
    if (auto call = part->finished) call();
    return *this;
}

Value Com_TableView::getData() const {
    auto* part = this->part<TablePart>();
    return part ? part->data : Value();
}

const Com_TableView& Com_TableView::addCellTouched(CellCall touched) const {
    if (auto* part = this->part<TablePart>()) {
        part->touched = std::move(touched);
        // Cells filled while there was no callback got no click handler, so they have to be filled
        // again.
        reload(true);
    }
    return *this;
}
const Com_TableView& Com_TableView::setRendererFinish(std::function<void()> finished) const {
    if (auto* part = this->part<TablePart>()) part->finished = std::move(finished);
    return *this;
}

const Com_TableView& Com_TableView::updateCellAtIndex(int index) const {
    // The engine's rows count from 1: index 0 is row 1.
    update(index + 1);
    return *this;
}
const Com_TableView& Com_TableView::insertCellAtIndex(int, bool) const {
    reload(true);
    return *this;
}
const Com_TableView& Com_TableView::removeCellAtIndex(int, bool) const {
    reload(true);
    return *this;
}
