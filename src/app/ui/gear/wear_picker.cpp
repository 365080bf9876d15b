/*
 * Lists the bag's pieces for a slot and hands the picked one to wear(). onUpdate() resets the
 * choice and fills the list from candidates(); a tap changes picked_ and redraws the cells, and
 * confirm() acts on it. The choice is kept as a unique id, as the bag may change meanwhile.
 */
#include "app/ui/gear/wear_picker.h"

#include "app/manager/config/items.h"
#include "app/ui/items/item_face.h"
#include "app/ui/items/item_picks.h"
#include "app/ui/widgets/whole_rows.h"
#include "app/ui/window.h"

static Value rowOf(const Value& item) { return GameConfigManager::getItemInfo(item["id"]); }

Node WearPicker::init(const Value&) {
    widget = LayerManager::LoadWidget(layout_);
    list_ = Com_listView(widget.get("list_equip"), {}, {.repeatX = 2}, [this](Node cell, const Value& item) { showCell(cell, item); });
    widget.get("btn_ok").onClick([this] { confirm(); });
    widget.get("btn_cancel").onClick([this] { close(); });
    return widget;
}

void WearPicker::onUpdate(const Value& args) {
    constexpr int kCellStep = 5, kLeastSteps = 2;
    if (!args) return close();
    args_ = args;
    picked_ = {};
    const Value pieces = candidates();
    widget.get("txt_none").setVisible(pieces.empty());
    list_.setData(inWholeRows(pieces, kCellStep, kLeastSteps));
}

Value WearPicker::candidates() const {
    Value pieces = bagItems([this](const Value& item) { return isListed(rowOf(item)); });
    // Pairs compare wearability before level: a wearable piece of level 10, (true, 10), goes ahead
    // of an unwearable one of level 90, (false, 90).
    auto rank = [this](const Value& item) { return std::pair(isWearable(rowOf(item)), rowOf(item)["level"].i()); };
    pieces.sort([&](const Value& a, const Value& b) { return rank(a) > rank(b); });
    return pieces;
}

Value WearPicker::heldNow(const Value& realId) const { return net().getItemByRealId(ItemConst::packgeIndex, realId.str()); }

void WearPicker::showCell(Node cell, const Value& item) {
    cell.get("lay_piece").setVisible(!item.empty());
    // Touch goes off first, so that an empty cell, which returns early, takes no taps.
    cell.setTouchable(false);
    if (item.empty()) return;
    bool wearable = isWearable(rowOf(item));
    auto tap = [this, item] { pick(item); };
    Com_item icon = MyUtil::setItemInfo(
        cell.get("node_item"), {.id = item["id"], .count = item["count"], .is_bind = item["isBinded"].i(), .clickCall = tap});
    markCell(icon, item);
    showPicked(icon, picked_ == item["realId"]);
    icon.setTouchable(wearable);
    showItemName(cell.get("txt_name"), item["id"]);
    cell.get("lay_piece").setGray(!wearable);
    cell.onClick(tap).setTouchable(wearable);
}

void WearPicker::pick(const Value& item) {
    // A second tap on the same piece takes the choice back.
    picked_ = picked_ == item["realId"] ? Value() : item["realId"];
    list_.refresh();
    onTap(item);
}

void WearPicker::confirm() {
    if (!picked_) return;
    // The piece is looked up again, so one that has gone is not worn; the box closes all the same.
    if (Value item = heldNow(picked_)) wear(item);
    close();
}
