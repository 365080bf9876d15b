/*
 * Answers whether something can be paid, opened or improved by comparing design rows with what the
 * network client holds at that moment; nothing here is stored or spent. The item questions build
 * on each other: a list of costs goes to holdsCost entry by entry, which splits a text into item
 * and count and asks holds. canPayAll chooses by kind between items, currencies and a level. The
 * bag searches join an item to its design row before the caller's test sees both.
 */
#include "app/myutil/costs.h"

#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/manager/config/items.h"
#include "app/manager/config/strengthen.h"
#include "app/net/NetClient.h"
#include "app/util.h"

// Items ----------------------------------------------------------------------------------------------------------

bool holds(const Value& itemId, const Value& count) { return net().getAllItemCountById({}, itemId) >= count.num(); }

bool holdsAll(const Value& items, const Value& counts) {
    // The items set the length, so an empty list counts as held.
    for (size_t i = 1; i <= items.size(); ++i)
        if (!holds(items[i], counts[i])) return false;
    return true;
}

bool holdsCost(const Value& cost) {
    Value pair = cost.isList() ? cost : util::splitList(cost, ",");
    return pair.size() == 2 && holds(pair[1], pair[2]);
}

bool holdsCosts(const Value& costs) {
    // An empty entry is passed over and does not count as an unmet cost.
    for (const Value& cost : (costs.isList() ? costs : util::splitList(costs)).items())
        if (cost != "" && !holdsCost(cost)) return false;
    return bool(costs);
}

Value costsAt(const Value& row, int place) { return row["consume" + std::to_string(place)]; }

bool holdsStepItem(const Value& row, int countOtherwise) {
    // Id and count come from the same pair of fields: a row with "tupoId" but no "tupoCount" needs
    // countOtherwise, not its "itemCount".
    bool breaksThrough = bool(row["tupoId"]);
    Value count = breaksThrough ? row["tupoCount"] : row["itemCount"];
    return row && holds(breaksThrough ? row["tupoId"] : row["itemId"], count ? count : Value(countOtherwise));
}

// Currencies -----------------------------------------------------------------------------------------------------

bool hasMoney(const Value& amount) { return net().mMoney >= amount.num(); }
bool hasDiamonds(const Value& amount) { return net().getDiamond() >= amount.num(); }
bool hasXianli(const Value& amount) { return reaches(Const::attr_FairyNum, amount); }
double playerValue(int key) { return net().getPlayerValue(key).num(); }
bool reaches(int key, const Value& amount) { return playerValue(key) >= amount.num(); }

static bool canPay(int kind, const Value& amount) {
    switch (kind) {
        case Const::consumMoney: return hasMoney(amount);
        case Const::consumGold: return hasDiamonds(amount);
        case Const::consumXianli: return hasXianli(amount);
        case Const::consumItem: return holdsCost(amount);
        case Const::consumYsLv: return net().getYuanSuLevelByIndex(amount[1].i()) >= amount[2].num();
        default: return true;
    }
}

// The form of an amount depends on its kind: a number for currencies, a cost pair for items, and
// for consumYsLv a list of index and least level.
bool canPayAll(const Value& kinds, const Value& amounts) {
    for (size_t i = 1; i <= kinds.size(); ++i)
        if (!canPay(kinds[i].i(), amounts[i])) return false;
    return true;
}

bool canOpenGemHole(int place, int hole) {
    Value row = GameConfigManager::getGameStoneOpenByPlace(place);
    // The cost fields count from 0 and the levels from 1: hole 2 reads "costItemId1" and
    // needLv[2].
    return holdsCost(row["costItemId" + std::to_string(hole - 1)]) && net().mLevel >= row["needLv"][hole].i();
}

bool canOpenGemHole(int place) {
    constexpr int kOrdinaryHoles = 4;
    const Value holes = net().gemList[place]["list"];
    for (int hole = 1; hole <= kOrdinaryHoles; ++hole)
        if ((!holes[hole] || holes[hole] == "null") && canOpenGemHole(place, hole)) return true;
    return false;
}

// The bag --------------------------------------------------------------------------------------------------------

bool bagHas(const ItemTest& passes, const Value& container) {
    for (const auto& [slot, item] : net().getBagItemInfo(container).fields())
        if (Value row = GameConfigManager::getItemInfo(item["id"]); row && passes(item, row)) return true;
    return false;
}

Value bestInBag(const ItemTest& fits) {
    Value best, bestRow;
    for (const auto& [slot, item] : net().getBagItemInfo().fields()) {
        Value row = GameConfigManager::getItemInfo(item["id"]);
        // An equal level does not replace the best, so the first of equals stays.
        if (!row || !fits(item, row) || (best && row["level"].i() <= bestRow["level"].i())) continue;
        best = item;
        bestRow = row;
    }
    return best;
}

int levelWornAt(int container, int place) { return GameConfigManager::getItemInfo(net().getItemInfo(container, place)["id"])["level"].i(); }

Value bestBagPiece(int container, int place, const ItemTest& fits) {
    Value best;
    // Starting from the worn level keeps equal pieces out: with 40 worn, a 40 is skipped, a 50
    // taken and a later 45 skipped.
    int bestLevel = levelWornAt(container, place);
    for (const auto& [slot, item] : net().getBagItemInfo().fields()) {
        Value row = GameConfigManager::getItemInfo(item["id"]);
        if (row["place"] != place || row["level"].i() <= bestLevel || !ItemConst::isEquipment(item["id"]) || !fits(item, row)) continue;
        best = item;
        bestLevel = row["level"].i();
    }
    return best;
}

ItemTest alsoGoesInto(int container) {
    return [container](const Value&, const Value& row) {
        for (const Value& other : row["otherIndex"].items())
            if (other == container) return true;
        return false;
    };
}
