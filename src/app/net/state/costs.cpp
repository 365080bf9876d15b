/*
 * Compares costs with the total the player holds; a text cost must have exactly two parts.
 */
#include "app/net/state/costs.h"

#include "app/net/NetClient.h"
#include "app/util.h"

bool holds(const Value& itemId, const Value& count) { return net().getAllItemCountById({}, itemId) >= count.num(); }

bool holdsCost(const Value& cost) {
    auto parts = util::split(cost.str(), ",");
    return parts.size() == 2 && holds(parts[0], parts[1]);
}

bool holdsAll(const Value& items, const Value& counts) {
    // Lists count from 1, and an empty list is held.
    for (size_t i = 1; i <= items.size(); ++i)
        if (!holds(items[i], counts[i])) return false;
    return true;
}
