/*
 * Answers questions about the items the character holds: which stack has an id, how many pieces
 * there are, how much room is left and whether an item can be used now. The lookups go through
 * getBagItemInfo, which turns a container number into slot -> item records, and then filter by id
 * or by a test. Counts are sums over the stacks found, and the wider counts add worn pieces to
 * them. Level, type and place come from the design row of an item's id, not from the item record.
 * After the constructor nothing here changes itemsInfo.
 */
#include "app/net/NetClient.h"

#include <algorithm>

#include "app/const/ItemConst.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/server_days.h"
#include "core/search.h"

using namespace ItemConst;

BagState::BagState() {
    for (int container : {packgeIndex, storegeIndex, heikaStoreIndex, equipIndex, guardIndex, qiLing, reJieIndex, xunBaoStoreIndex,
                          cloakEquipIndex, cardIndex, feisehngIndex_1, feisehngIndex_2, xiShiZhenBaoIndex})
        itemsInfo.set(container, Record{});
}

static int containerOr(int otherwise, const Value& container) { return container ? container.i() : otherwise; }

// One item -------------------------------------------------------------------------------------------------------

Value BagState::getBagItemInfo(const Value& container) const {
    // A container without a record gives a fresh empty one, so callers can loop or index without a
    // check. What is written to that fresh record does not reach itemsInfo.
    Value items = itemsInfo[containerOr(packgeIndex, container)];
    return items ? items : Record{};
}

template <class Test> static Value firstItem(const Value& container, Test fits) {
    for (const auto& [slot, item] : net().getBagItemInfo(container).fields())
        if (fits(item)) return item;
    return {};
}

static std::vector<Value> stacksOf(const Value& container, const Value& itemId) {
    // Item records carry the plain id, so an id from design data is reduced to that form before it
    // is compared.
    return entriesWith(net().getBagItemInfo(container), "id", GameConfigManager::plainItemId(itemId));
}

Value BagState::getItemInfo(const Value& container, int slot) const { return getBagItemInfo(container)[slot]; }

// Gives one stack even when several have the id, so its count can be less than the total of
// getItemCountById.
Value BagState::getItemById(const Value& container, const Value& itemId) const {
    const std::vector<Value> stacks = stacksOf(container, itemId);
    return stacks.empty() ? Value() : stacks.front();
}

Value BagState::getItemByRealId(const Value& container, std::string_view realId) const {
    return firstItem(container, [&](const Value& item) { return item["realId"] == realId; });
}

// Compares design rows and not ids, so a piece with another id fits when level, type and type2
// agree. An id without a design row finds nothing.
Value BagState::getItemByType(const Value& container, const Value& itemId) const {
    Value wanted = GameConfigManager::getItemInfo(itemId);
    if (!wanted) return {};
    return firstItem(container, [&](const Value& item) {
        Value row = GameConfigManager::getItemInfo(item["id"]);
        return row && row["level"] == wanted["level"] && row["type"] == wanted["type"] && row["type2"] == wanted["type2"];
    });
}

// Many -----------------------------------------------------------------------------------------------------------

Value BagState::getAllItemById(const Value& container, const Value& itemId) const {
    Value found = List{};
    for (const Value& item : stacksOf(container, itemId)) found.push(item);
    return found.empty() ? Value() : found;
}

Value BagState::getEquipByType(int place) const {
    Value found = List{};
    if (Value worn = getItemInfo(equipIndex, place)) found.push(worn);
    for (const auto& [slot, item] : getBagItemInfo().fields())
        if (isEquipment(item["id"]) && GameConfigManager::getItemInfo(item["id"])["place"] == place) found.push(item);
    return found;
}

BagState::Count BagState::getItemCountById(const Value& container, const Value& itemId) const {
    Count count;
    for (const Value& item : stacksOf(container, itemId)) {
        count.all += item["count"].i();
        if (item["isBinded"] == 1) count.bound += item["count"].i();
    }
    return count;
}

// With 5 bound and 3 unbound pieces, a plain id gives 8 and an id with "_" gives 8 - 5 = 3.
int BagState::getItemCountById1(const Value& container, const Value& itemId) const {
    Count count = getItemCountById(container, itemId);
    return itemId.str().find('_') == std::string::npos ? count.all : count.all - count.bound;
}

int BagState::getItemCountByType2(int type2, const Value& container) const {
    int count = 0;
    for (const auto& [slot, item] : getBagItemInfo(container).fields())
        if (GameConfigManager::getItemInfo(item["id"])["type2"] == type2) count += item["count"].i();
    return count;
}

BagState::Count BagState::getItemCountAll(const Value& itemId) const {
    Count count = getItemCountById({}, itemId);
    if (Value wornIn = getItemPosXOfPlayer(itemId)) {
        Count worn = getItemCountById(wornIn, itemId);
        count.all += worn.all;
        count.bound += worn.bound;
    }
    return count;
}

int BagState::getAllCardCount(const Value& cardId) const {
    int count = getItemCountById(cardIndex, cardId);
    Value card = GameConfigManager::getCardInfo(cardId);
    if (!card) return count;
    constexpr int kPlacesPerRank = 6;
    // The place runs on through the ranks while the list restarts for each: rank 2, place 8 gives
    // 8 - (2 - 1) * 6 + 1 = 3. A slot without a card can hold the text "null", which must not
    // count.
    Value worn = net().mCardList[card["rank"]][card["place"].i() - (card["rank"].i() - 1) * kPlacesPerRank + 1];
    return worn && worn != "null" ? count + 1 : count;
}

int BagState::getMaxLevelShengXiong(int kind) const {
    constexpr int kBeasts = 1, kHolyBeasts = 2;    // kinds
    constexpr int kFirstHolyPlace = 30, kPlaces = 4;
    if (kind != kBeasts && kind != kHolyBeasts) return 0;
    const int first = kind == kBeasts ? HUNDUN : kFirstHolyPlace;
    int highest = 0;
    // Each kind takes four neighbouring places, so holy beasts are read from 30 to 33. Empty
    // places are skipped, and with none filled the result is 0.
    for (int slot = first; slot < first + kPlaces; ++slot)
        if (Value worn = getItemInfo(equipIndex, slot))
            highest = std::max(highest, GameConfigManager::getItemInfo(worn["id"])["level"].i());
    return highest;
}

// Room and use ---------------------------------------------------------------------------------------------------

int BagState::getLeftBagNum() const { return GameConfigManager::getGlobalPars("bagMax").i() + mBagExpand - getBagCount(); }

// No free slot opens the panel, 1 to 3 free slots give the small alert, and from 4 on nothing is
// sent.
void BagState::checkBagFull() const {
    constexpr int kWarnedBelow = 4;                // free slots
    int left = getLeftBagNum();
    if (left < 1) net().dispatchEvent(EVENT_PANEL_ON_ALERT, {{"panel", "bagfull"}, {"visible", true}});
    else if (left < kWarnedBelow) net().dispatchEvent(EVENT_POP_ALERT, {{"params", Record{{"mType", "bagFull"}}}});
}

BagState::Answer BagState::checkCanUseItem(const Value& itemId, const Value& container) const {
    if (LayerManager::isPanelOpened("Panel_trade")) return {false, "交易状态下，无法使用物品"};
    if (getItemById(container, itemId)["count"].i() <= 0) return {false, "物品数量不足"};
    Value row = GameConfigManager::getItemInfo(itemId);
    if (!row["cdTime"]) return {};
    // Items with the same cdGroup share one cooldown; an item without a group is kept under its
    // own plain id.
    Value end = itemCdGroups[row["cdGroup"] ? row["cdGroup"] : Value(GameConfigManager::plainItemId(itemId))];
    return end.num() > game::getTime() ? Answer{false, "CD时间未到"} : Answer{};
}
