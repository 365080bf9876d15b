// The item slots of the quick bar, filled by dragging from what the bag has for them.
#include <algorithm>
#include <map>

#include "app/const/GlobalDef.h"
#include "app/manager/config/items.h"
#include "app/manager/config/shop.h"
#include "app/panels/skills/quick_slots.h"
#include "app/server_days.h"
#include "app/ui/items/slot_drag.h"
#include "app/ui/window.h"

namespace {

constexpr int kFirstSlot = Const::QUICK_ITEM_INDEX + 1;
constexpr int kColumns = 5, kRows = 15;

// Reduced to the plain id, the form in which the page's list of draggable ids is kept too.
Value itemAt(int slot) {
    Value id = QuickSlots::read(slot, QuickSlots::Item);
    return id ? Value(GameConfigManager::plainItemId(id)) : id;
}

void putItem(int slot, const Value& id) { QuickSlots::write(slot, QuickSlots::Item, id); }

// One for each slot
std::vector<std::string> defaultItems() {
    if (WINDOWS_APP) return {"I2205001", "I2206001"};
    Value betterDrug = GameConfigManager::getShopInfoById("II2100003");
    // The shop's drug takes the first place once its day has come: with a showDay of 3 it is still
    // "I2100002" on day 2 and the shop row's item from day 3 on. Without that shop row it stays
    // "I2100002".
    bool isSold = betterDrug && game::getSvrOpenDay() >= betterDrug["showDay"].num();
    return {isSold ? GameConfigManager::plainItemId(betterDrug["itemId"]) : "I2100002", "I2205001", "I2206001"};
}

// The bag's stacks: the first of each default item, or an empty record in its place, then all others that may go on the bar.
Value offeredStacks(const std::vector<std::string>& defaults) {
    List stacks;
    for (const std::string& id : defaults) {
        Value stack = net().getItemById({}, id);
        // The empty record keeps the place of a default item that the bag lacks, so the defaults
        // stay at the head of the grid in their own order.
        stacks.push(stack ? stack : Record{});
    }
    // The map puts the stacks in the order of their bag slots, whatever order fields() gives.
    // Further stacks of a default item are left out as well, because the test goes by plain id.
    // The grid ends at 5 * 15 = 75 cells, and what comes after is dropped.
    std::map<double, Value> others;                // by slot
    for (const auto& [slot, stack] : net().getBagItemInfo().fields())
        if (GameConfigManager::getItemInfo(stack["id"])["hotBarAble"] == 1 &&
            std::ranges::count(defaults, GameConfigManager::plainItemId(stack["id"])) == 0)
            others[slot.number()] = stack;
    for (const auto& [slot, stack] : others)
        if (stacks.size() < kColumns * kRows) stacks.push(stack);
    return stacks;
}

}  // namespace

// The page keeps no copy of the arrangement: dragging and both buttons write straight to
// QuickSlots, and showSlots() reads it back from there. defaults_ has two uses, as the items for
// the first button and, by its length, as the number of slots.
class Panel_key_item : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_skill_jianwei_djjw.csb");
        // Has to be set before the hooks and showSlots(), since slots() takes its count from it.
        defaults_ = defaultItems();
        widget.get("img_yuankuang_3").setVisible(!WINDOWS_APP);
        Layout::arrange(widget.get("box_items"));
        widget.get("btn_duihuan").onClick([this] { fillWith(defaults_); });
        widget.get("btn_duihuan_0").onClick([this] { fillWith({}); });

        Value stacks = offeredStacks(defaults_);
        // Runs parallel to stacks, so both must keep the same length and order. An empty record or
        // a count of 0 gives false, which leaves the cell blank and gives dragging no id for it.
        List ids;
        for (const Value& stack : stacks.items())
            ids.push(stack["count"].i() > 0 ? Value(GameConfigManager::plainItemId(stack["id"])) : Value(false));
        ListOptions cells{.itemModel = Com_item::create(), .repeatX = kColumns, .repeatY = kRows};
        Com_listTable grid(widget.get("ListView"), stacks, cells, [ids](Com_item cell, const Value& stack, int index) {
            cell.set(ids[index] ? ItemParam{.itemId = stack["id"], .count = stack["count"], .minCount = 1} : ItemParam{});
        });
        SlotDrag::Hooks hooks{
            .sources = [grid, ids] { return SlotDrag::cellsOf(grid.getItems(), ids); },
            .list = grid,
            .slots = [this] { return slots(); },
            .first = kFirstSlot,
            .last = slots().back().number,
            .read = itemAt,
            .write = putItem,
            .listedSwaps = true,
            .floating = [](const Value& id) { return Image::create(ItemConst::getItemIconPath(id, true)); },
            .dropped = [this] { showSlots(); },
        };
        SlotDrag::install(widget, hooks);
        showSlots();
        return widget;
    }

private:
    std::vector<SlotDrag::Slot> slots() const {
        return SlotDrag::numbered(widget, "img_yuankuang_", static_cast<int>(defaults_.size()), kFirstSlot);
    }

    void showSlots() const {
        for (const SlotDrag::Slot& slot : slots()) {
            Value id = itemAt(slot.number);
            slot.image.get<Image>("Image_icon").load(id ? ItemConst::getItemIconPath(id) : "").setVisible(bool(id));
            slot.image.get<Text>("txt_name").set(id ? ItemConst::getItemName(id) : "");
            slot.image.get("Image_5").setVisible(!id);
            slot.image.get("jiaobiao").setVisible(WINDOWS_APP);
        }
    }

    void fillWith(const std::vector<std::string>& ids) const {
        // Slots beyond the end of ids are written empty, so an empty list clears them all.
        for (size_t i = 0; i < defaults_.size(); ++i) putItem(kFirstSlot + static_cast<int>(i), i < ids.size() ? Value(ids[i]) : Value());
        showSlots();
    }

    std::vector<std::string> defaults_;
};
PAGE(Panel_key_item);
