/*
 * Fills a grid with bag items and lets the player take free ones by the button of a tip or by a
 * double tap. The picker and the callbacks of its cells work on one shared Grid, so copies of a
 * picker mark the same cells. Showing items replaces the list and forgets what was taken;
 * setTaken() then marks by bag slot and has the matching cell drawn again, which is where grey is
 * decided.
 */
#include "app/ui/items/bag_picker.h"

#include <set>

#include "app/manager/TipsManager.h"
#include "app/manager/config/globals.h"
#include "app/net/NetClient.h"
#include "app/ui/widgets/Com_item.h"
#include "app/ui/widgets/Com_listView.h"
#include "app/ui/widgets/whole_rows.h"

struct BagPicker::Grid {
    Options options;
    Com_listView list;                             // of items; an empty record is an empty cell
    std::set<int> taken;                           // slots

    bool isFree(const Value& item) const {
        return !taken.contains(item["currentIndexY"].i()) && (!options.accepts || options.accepts(item));
    }

    void showTip(const Value& item) const {
        // Asked at the tap and not when the cell was drawn, as the item may have been taken since.
        bool free = isFree(item);
        if (!free && !options.greyOpensTip) return;
        Value button = free && options.button ? options.button(item) : Value();
        TipsManager::show(item["id"], item, button ? List{button} : Value());
    }

    void tappedTwice(Value item) const {           // a copy: taking it draws the cell anew
        if (!isFree(item)) return;
        TipsManager::close();
        options.doubleTap(item);
    }

    static void showCell(const std::shared_ptr<Grid>& grid, Com_item cell, const Value& item) {
        // Comes before the test for an empty item, so that a cell used again loses what it showed.
        cell.reset();
        if (item.empty()) return;
        cell.set({.itemInfo = item, .clickCall = [grid, item] { grid->showTip(item); }});
        cell.setGray(!grid->isFree(item));
        if (!grid->options.doubleTap) return;
        cell.setDoubleClickFunc([grid, item] { grid->tappedTwice(item); });
    }
};

BagPicker::BagPicker(Node list, Options options) : grid_(std::make_shared<Grid>()) {
    grid_->options = std::move(options);
    grid_->list = Com_listView(list, List{}, {.itemModel = Com_item::create(), .fadeIn = false},
                               [grid = grid_](Com_item cell, const Value& item) { Grid::showCell(grid, cell, item); });
}

void BagPicker::show(const Value& items, int cells) const {
    // A new list, so that the padding does not lengthen the caller's.
    List padded;
    for (const Value& item : items.items()) padded.push(item);
    fillUp(padded, static_cast<size_t>(cells));
    // Before setData(), because drawing a cell asks isFree(), which would still find the old
    // marks.
    grid_->taken.clear();
    grid_->list.setData(padded);
}

void BagPicker::showSlots() const {
    int slots = GameConfigManager::getGlobalPars("bagMax").i() + net().mBagExpand;
    List items;
    for (int slot = 0; slot < slots; ++slot) {
        Value item = net().getItemInfo(ItemConst::packgeIndex, slot);
        // An empty record keeps the place, so the item of slot 5 stands in cell 6.
        items.push(item ? item : Record{});
    }
    show(items);
}

void BagPicker::setTaken(const Value& slot, bool taken) const {
    if (taken) grid_->taken.insert(slot.i());
    else grid_->taken.erase(slot.i());
    // The cell has to be searched for, since show() may have closed the items up: the one from
    // slot 9 can stand in cell 2. Empty cells count too, so the number is raised before the test.
    int index = 0;
    for (const Value& item : grid_->list.getData().items()) {
        ++index;
        if (!item.empty() && item["currentIndexY"].i() == slot.i()) grid_->list.updateIndexData(item, index);
    }
}
