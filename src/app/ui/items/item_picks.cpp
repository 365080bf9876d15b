/*
 * Lists the bag's records and keeps the player's picks, which are compared by realId. A pick is a
 * copy from the moment of picking, so whatever concerns the present, such as entries() and
 * yields(), looks the piece up again in its container and passes over those that are gone.
 */
#include "app/ui/items/item_picks.h"

#include <algorithm>

#include "app/manager/config/items.h"
#include "app/net/NetClient.h"
#include "app/net/state/item_place.h"

Value bagItems(const std::function<bool(const Value&)>& passes) {
    List items;
    for (const auto& [slot, item] : net().getBagItemInfo().fields())
        if (passes(item)) items.push(item);
    // The records come keyed from the bag's state, so the order of the slots has to be made here,
    // by number.
    items.sort([](const Value& a, const Value& b) { return a["currentIndexY"].num() < b["currentIndexY"].num(); });
    return items;
}

Value unboundBagItems() {
    return bagItems([](const Value& item) { return item["isBinded"] != 1; });
}

bool hasLeftBag(const Value& item) { return !net().getItemByRealId(ItemConst::packgeIndex, item["realId"].str()); }

bool anyHasLeftBag(const Value& items) {
    for (const Value& item : items.items())
        if (hasLeftBag(item)) return true;
    return false;
}

bool ItemPicks::add(const Value& item) {
    // Asked before isFull(), so a piece that is already picked still answers true when the list is
    // full.
    if (has(item)) return true;
    if (isFull()) return false;
    items_.push_back(item.copy());
    return true;
}

bool ItemPicks::toggle(const Value& item) {
    // The answer is the state afterwards: false both for a piece just put back and for one that
    // found the list full.
    if (!has(item)) return add(item);
    remove(item);
    return false;
}

void ItemPicks::remove(const Value& item) {
    // The id is captured by value, so the test holds steady while items_ is being shifted, even if
    // `item` is one of its own records.
    removeIf([realId = item["realId"]](const Value& picked) { return picked["realId"] == realId; });
}

void ItemPicks::removeIf(const std::function<bool(const Value&)>& leaves) { std::erase_if(items_, leaves); }

bool ItemPicks::has(const Value& item) const {
    return std::ranges::any_of(items_, [&](const Value& picked) { return picked["realId"] == item["realId"]; });
}

Value ItemPicks::items() const {
    List list;
    for (const Value& item : items_) list.push(item);
    return list;
}

Value ItemPicks::entries() const {
    List list;
    // Sends the place of the record found now, not that of the copy, which may be out of date.
    for (const Value& picked : items_)
        if (const Value item = net().getItemByRealId(picked["currentIndexX"], picked["realId"].str())) list.push(itemPlace(item));
    return list;
}

double ItemPicks::yield(std::string_view kind) const {
    double sum = 0;
    Value values = yields(kind);
    for (const Value& value : values.items()) sum += value.num();
    return sum;
}

Value ItemPicks::yields(std::string_view kind) const {
    List values;
    for (const Value& item : items_) {
        if (!net().getItemByRealId(item["currentIndexX"], item["realId"].str())) continue;
        Value row = GameConfigManager::getItemInfo(item["id"]);
        // Both lists run side by side and count from 1: with kinds {A, B} and values {5, 2},
        // asking for B gives 2. A kind that is named twice gives two values.
        for (size_t i = 1; i <= row["fenJiePar"].size(); ++i)
            if (row["fenJiePar"][i] == kind) values.push(row["fenJieValue"][i]);
    }
    return values;
}
