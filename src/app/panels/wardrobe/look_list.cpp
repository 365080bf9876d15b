/*
 * Keeps a grid of looks in step with its rows, while a derived class decides how a row is drawn
 * and what choosing it does. The constructor gives the list view a drawing callback, which makes
 * empty rows inert and passes the others to drawRow(), and a listener that hands each selected row
 * to choose(). Both callbacks hold this, so the object must outlive the list's use of them.
 */
#include "app/panels/wardrobe/look_list.h"

#include "app/ui/widgets/whole_rows.h"
#include "app/ui/window.h"

namespace Wardrobe {

LookList::LookList(Node list, const char* body) {
    list_ = Com_listView(list, List{}, [this, body](Node cell, const Value& row) {
        const bool empty = row.empty();
        cell.setTouchable(!empty);
        cell.get(body).setVisible(!empty);
        cell.get("lay_wu").setVisible(empty);
        if (!empty) drawRow(cell, row);
    });
    list_.addSelectListener([this](Node, const Value& row) { choose(row); });
}

// Two passes keep the given order inside each group: owned looks first, then the others, except
// those whose onlyOwnedField is 1.
Value LookList::ownedFirst(const Value& rows, const LookKind& kind) {
    List listed;
    for (const Value& row : rows.items())
        if (kind.owned(row["id"])) listed.push(row);
    for (const Value& row : rows.items())
        if (!kind.owned(row["id"]) && row[kind.onlyOwnedField] != 1) listed.push(row);
    return listed;
}

void LookList::fill(const Value& rows, size_t leastEntries) {
    fillUp(rows, leastEntries);
    clearSelection();
    list_.setData(rows).jumpToTop();
}

void LookList::refresh() const { list_.refresh(); }

std::string LookList::selectedId() const { return list_.getData()[list_.getSelected()]["id"].str(); }

// Rows count from 1, which leaves 0 free to mean absent.
int LookList::indexOf(const Value& id) const {
    Value rows = list_.getData();
    for (int index = 1; rows[index]; ++index)
        if (rows[index]["id"] == id) return index;
    return 0;
}

void LookList::showRefinement(Node cell, const LookKind& kind, const Value& id) {
    const int level = kind.levelOf(id);
    cell.get<Text>("txt_jl").set("+" + std::to_string(level)).setVisible(level > 0);
    cell.get("img_red").setVisible(kind.isRefinable(id));
}

void LookList::dim(Node art, bool on) { art.setGray(on).setOpacity(on ? 200 : 255); }

void LookList::showTick(Node cell, const Value& row, bool offered, bool set, std::function<void()> ask) {
    cell.get<CheckBox>("CheckBox_1").setSelected(set).setVisible(offered).setTouchable(false);
    // The row is remembered by its id and its index is looked up only at the tap.
    cell.get("touch_panel").setVisible(offered).onClick([this, id = row["id"], ask = std::move(ask)] {
        ask();
        list_.setSelected(indexOf(id));
    });
}

}  // namespace Wardrobe
