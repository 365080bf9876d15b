// The candidates and the furnace of a smelting page, and the smelting itself.
#include "app/panels/forge/smelt_page.h"

#include <algorithm>

#include "app/manager/config/items.h"
#include "app/ui/answers.h"
#include "app/ui/items/item_face.h"
#include "app/ui/widgets/whole_rows.h"

namespace {

using GameConfigManager::getItemInfo;

// A copy of its record as the bag has it now; nothing when it has left.
Value inBag(const Value& item) { return item ? net().getItemByRealId(ItemConst::packgeIndex, item["realId"].str()).copy() : Value(); }

}  // namespace

// Keeps candidates_, the bag's pieces that this kind smelts, beside slots_, the places of the
// furnace. Clicks change slots_, and updateUI redraws both lists and the yield. smelt sends the
// picks, and once the request is granted forget empties the slots that the answer names and reads
// the bag again. Records are renewed through inBag, since the bag can change while the page is
// open.
Node SmeltPage::init(const Value&) {
    constexpr double kMelting = 0.3;               // seconds
    widget = LayerManager::LoadWidget(kind_.layout);
    MyUtil::downAndLoadTexture(widget.get("imgbg"), "imgbg/ys_ronglian_bg.jpg", true);
    MyUtil::bindHelp(widget.get("btn_wenhao"), kind_.help);
    widget.get("btn_ronglian").onClick([this] { smelt(); });
    // Both lists start with no cells; updateUI sets their lengths after readBag has filled
    // candidates_.
    candidateCells_ = Com_listView(widget.get("list_bag"), 0, {.itemModel = Com_item::create()},
                                   [this](Com_item cell, const Value&, int index) { showCandidate(cell, inBag(candidates_[index])); });
    slotCells_ = Com_listView(widget.get("list_ronglian"), 0, {.itemModel = Com_item::create()},
                              [this](Com_item cell, const Value&, int index) { showSlot(cell, index); });

    on(kind_.request, ifGranted([this](const Value& body) { widget.after(kMelting, [this, freed = body["list"]] { forget(freed); }); }));
    // While a request runs, a redraw would empty the slots of pieces that have already left the
    // bag, ahead of the delayed forget.
    on(EVENT_BAG_CHANGE, [this] {
        if (!isAsking()) updateUI();
    });
    readBag();
    updateUI();
    return widget;
}

// What the page shows --------------------------------------------------------------------------------------------

void SmeltPage::readBag() {
    candidates_ = bagItems([this](const Value& item) { return kind_.smelts(getItemInfo(item["id"])); }).copy();
}

void SmeltPage::updateUI() {
    constexpr int kColumns = 4, kLeastRows = 4;
    // A pick that has left the bag becomes a gap; the others get their present record.
    for (Value& slot : slots_) slot = inBag(slot);
    // There may be more cells than candidates. The extra ones are drawn empty, and pick ignores
    // them.
    candidateCells_.setData(cellsInWholeRows(candidates_.size(), kColumns, kLeastRows));
    slotCells_.setData(kSlots);
    showYield(picks());
}

void SmeltPage::showCandidate(const Com_item& cell, const Value& item) {
    cell.set({.itemInfo = item, .clickCall = [this, item] { pick(item); }});
    cell.setIsBetter(item && net().isBatterthanWear(item));
    showPicked(cell, item && slotWith(item));
}

void SmeltPage::showSlot(const Com_item& cell, int index) {
    // Cells count from 1 and slots_ from 0, so cell 1 shows slots_[0]. The click may keep a
    // reference to the slot because the array never moves its elements.
    Value& slot = slots_[static_cast<size_t>(index) - 1];
    cell.set({.itemInfo = slot, .clickCall = [this, &slot] {
        slot = {};
        updateUI();
    }});
}

// Picking --------------------------------------------------------------------------------------------------------

ItemPicks SmeltPage::picks() const {
    ItemPicks picks;
    for (const Value& slot : slots_)
        if (slot) picks.add(slot);
    return picks;
}

Value* SmeltPage::slotWith(const Value& item) {
    // Slots hold copies, so pieces are matched by realId.
    auto found = std::ranges::find_if(slots_, [&](const Value& slot) { return slot && slot["realId"] == item["realId"]; });
    return found == slots_.end() ? nullptr : &*found;
}

bool SmeltPage::put(const Value& item) {
    auto gap = std::ranges::find_if(slots_, [](const Value& slot) { return !slot; });
    if (gap == slots_.end()) return false;
    *gap = item;
    return true;
}

void SmeltPage::pick(const Value& item) {
    if (!item) return;
    if (!ItemConst::isEquipment(item["id"])) return net().showErrTxt("此物品不可以熔炼");
    // This test precedes the comparison with worn equipment, so a picked piece can be taken out
    // even if it has become the better one.
    if (Value* slot = slotWith(item)) *slot = {};
    else if (net().isBatterthanWear(item)) return net().showErrTxt("装备属性高于身上装备，不可以熔炼");
    else if (!put(item)) return net().showErrTxt("一次最多熔炼十个道具！");
    updateUI();
}

void SmeltPage::putAll(const std::function<bool(const Value&)>& passes) {
    bool added = false;
    for (const Value& candidate : candidates_.items()) {
        Value item = inBag(candidate);
        // put stands last because it changes the furnace: only a piece that passed every other
        // test gets there. When the furnace is full the rest are passed over, and added stays true
        // if one went in.
        if (item && !slotWith(item) && !net().isBatterthanWear(item) && passes(getItemInfo(item["id"]))) added |= put(item);
    }
    updateUI();
    if (!added) net().showErrTxt("没有符合条件的装备");
}

// Smelting -------------------------------------------------------------------------------------------------------

void SmeltPage::smelt() {
    if (isAsking()) return;
    // Drops picks that have left the bag, so the test for emptiness and the request see only what
    // is still there.
    updateUI();
    if (picks().empty()) return net().showErrTxt("未选中任何装备");
    ask(kind_.request, {{"list", picks().entries()}});
}

// What the server did not take stays in the furnace.
void SmeltPage::forget(const Value& freedSlots) {
    // The answer names positions in the bag, not realIds. They must be compared before updateUI
    // renews the records in the slots.
    for (const Value& freed : freedSlots.items())
        for (Value& slot : slots_)
            if (slot && slot["currentIndexY"] == freed["intValue"]) slot = {};
    readBag();
    updateUI();
}
