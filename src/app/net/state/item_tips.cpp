/*
 * Decides whether a bag item earns a pop-up, has to wait or is passed over, and requests the use
 * of items that the config marks for it. The two pop-ups share one place: while either is open,
 * new items go to newItemTips and equipment to hightEquips. The two checkIsNext methods empty
 * these queues, and either can hand over to the other. A queued entry may be out of date, so the
 * piece is read again from the bag by its realId before it is offered.
 */
#include "app/net/NetClient.h"

#include <algorithm>
#include <array>

#include "app/MyLog.h"
#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/const/item_ids.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/config/guide.h"
#include "app/manager/layers/LayerManager.h"

using namespace ItemConst;

constexpr char kNewItem[] = "Panel_new_item", kBetterEquip[] = "Panel_hight_equip";
constexpr int kDivineBeast = 60, kDivineBeastItem = 6001;      // type and sub-type

static bool popUpOpen() { return LayerManager::isPanelOpened(kNewItem) || LayerManager::isPanelOpened(kBetterEquip); }

static void showNewItem(const Value& item) { LayerManager::open(kNewItem, {{"itemInfo", item}}); }

// Both ends count, and the upper one applies where the prompt sets it: with minlevel 50 and level
// 80, players of 50 and 80 fit, those of 49 and 81 do not.
static bool levelFits(const Value& prompt) {
    int level = net().mLevel;
    return level >= prompt["minlevel"].i() && !(prompt["level"] && level > prompt["level"].i());
}

// Takes the oldest of those that wait, and its repetitions.
template <class Same> static Value takeFirst(const Value& queue, Same same) {
    // Lists count from 1, so the queue must not be empty here. The loop runs from the back so that
    // a removal does not shift entries still to be compared: A, B, A returns A and leaves B.
    Value first = queue[1];
    for (int i = static_cast<int>(queue.size()); i > 0; --i)
        if (same(queue[i], first)) queue.remove(i);
    return first;
}

// New items ------------------------------------------------------------------------------------------------------

void ItemTips::checkIsTipsItem(const Value& item) {
    Value id = item["id"];
    Value row = GameConfigManager::getItemInfo(id);
    Value prompt = GameConfigManager::getGamePrompt(id);
    if (!isShenLuMaxByItem(id).empty()) return;
    if (row["type"] == kDivineBeast && row["type2"] == kDivineBeastItem && checkIsShenShou(id)) return;
    if (!prompt || checkIsHaveTitle(id) || !levelFits(prompt)) return;
    if (net().getItemCountById({}, id) < prompt["limitCount"].i()) return;

    if (!popUpOpen()) return showNewItem(item);
    // With the equipment pop-up open this is null and the item waits. If the open pop-up already
    // shows this piece, its count is updated in place, as queuing would offer the piece twice.
    Panel* popUp = LayerManager::isPanelOpened(kBetterEquip) ? nullptr : LayerManager::getPanelByName(kNewItem);
    if (popUp && popUp->var["getShowItemInfo"]()["realId"] == item["realId"]) popUp->var["updateUseCount"](item);
    else newItemTips.push(item);
}

// What was used meanwhile is no news any more.
void ItemTips::checkIsNextNewItem() {
    auto isSamePiece = [](const Value& a, const Value& b) { return a["realId"] == b["realId"]; };
    // Entries whose piece has left the bag are dropped. Once the loop ends newItemTips is empty,
    // so the call to checkIsNextHightEquip below cannot bounce back here.
    while (!newItemTips.empty()) {
        const Value next = takeFirst(newItemTips, isSamePiece);
        if (const Value held = net().getItemByRealId(next["currentIndexX"], next["realId"].str())) return checkIsDanSuiPian(held);
    }
    if (!hightEquips.empty()) checkIsNextHightEquip();
}

// The fragment skips the prompt, level and count checks of checkIsTipsItem.
void ItemTips::checkIsDanSuiPian(const Value& item) {
    if (item["id"] != ItemId::kLevelPillPart) checkIsTipsItem(item);
    else if (popUpOpen()) newItemTips.push(item);
    else showNewItem(item);
}

// The first item that passes can open the pop-up, and later ones queue. What already waits is
// skipped, or it would be queued again.
void ItemTips::checkItemTipsByLevel() {
    for (const auto& [slot, item] : net().getBagItemInfo().fields())
        if (GameConfigManager::getGamePrompt(item["id"])["levelUpCheck"] == 1 && !checkIsInTips(item["realId"])) checkIsTipsItem(item);
}

bool ItemTips::checkIsInTips(const Value& realId) const {
    for (const Value& item : newItemTips.items())
        if (item["realId"] == realId) return true;
    return false;
}

// Items that have no use any more --------------------------------------------------------------------------------

std::string ItemTips::isShenLuMaxByItem(const Value& itemId) const {
    struct Kind { std::array<std::string_view, 3> ids; int level; const char* full; };
    static constexpr Kind kinds[]{
        {{"I2400001", "I2400002", "I2400003"}, Const::attr_XuanBingLv, "当前玄兵等级已满"},
        {{"I2401001", "I2401002", "I2401003"}, Const::attr_XueYuLv, "当前血玉等级已满"},
        {{"I2402001", "I2402002", "I2402003"}, Const::attr_LingBaoLv, "当前灵宝等级已满"},
    };
    // The position in kinds is also the type given to getShenluModelByType, so the order of the
    // rows matters. At level 10 row 11 is looked up, and if there is none the item has no use.
    std::string id = itemId.str();
    for (int kind = 0; kind < std::ssize(kinds); ++kind) {
        if (std::ranges::count(kinds[kind].ids, id) == 0) continue;
        int next = net().getPlayerValue(kinds[kind].level).i() + 1;
        return GameConfigManager::getShenluModelByType(kind)[next] ? "" : kinds[kind].full;
    }
    return "";
}

bool ItemTips::checkIsShenShou(const Value& itemId) const {
    Value beast = net().tbShenShouList[GameConfigManager::getGameShenShouTypeByItemId(itemId)];
    return !beast || beast["lv"].i() > 0;
}

bool ItemTips::checkIsHaveTitle(const Value& itemId) const {
    if (isEquipment(itemId)) return false;
    Value row = GameConfigManager::getItemInfo(itemId);
    Value effect = row["useMPId"][1];
    Value given = row["useMPPar"][1][1];
    return (effect == "m_AddTitle" && net().titleList.has(given)) || (effect == "M_Fashion" && net().fashionList.has(given));
}

// Use after login ------------------------------------------------------------------------------------------------

static void useNow(const Value& item, const Value& prompt) {
    // Without a count a plain use is sent. Of a stack of 30, -1 asks for 30 and 5 asks for 5.
    Value count = prompt["defaultUseCount"];
    if (!count) return net().sendUseItem(packgeIndex, item["currentIndexY"].i());
    if (!GameConfigManager::getItemInfo(item["id"])["useAll"]) return trace("msg", "配置表错误，不允许批量使用", item["id"]);
    if (!net().isShenLuMaxByItem(item["id"]).empty()) return;
    net().sendPbMsg(C_307_Int3Str2Msg, {{"intValue", packgeIndex},
                                        {"intValue2", item["currentIndexY"]},
                                        {"intValue3", count == -1 ? item["count"] : count},
                                        {"strValue", item["realId"]}});
}

void ItemTips::checkIsAutoUseItem() {
    for (const auto& [slot, item] : net().getBagItemInfo().fields()) {
        Value prompt = GameConfigManager::getGamePrompt(item["id"]);
        if (prompt["autoUse"] && !isBossTreasure(prompt["itemId"].str()) && levelFits(prompt)) useNow(item, prompt);
    }
}

// Better equipment -----------------------------------------------------------------------------------------------

bool ItemTips::checkIsHighterEquip(const Value& item) {
    if (item["currentIndexX"] != packgeIndex || !isEquipment(item["id"])) return false;
    // Waiting has to count as true: on false, the loop in checkIsNextHightEquip would take the
    // same piece out again without end.
    if (net().isWaitItemMsg(item["id"]) || popUpOpen()) {
        hightEquips.push(item);
        return true;
    }
    WearState::Offer offer = net().offerToWear(item);
    if (offer.better)
        LayerManager::open(kBetterEquip, {{"equip_info", item}, {"add_attr", getEquipAttrChange(offer.worn["id"], item["id"])}});
    return offer.better;
}

void ItemTips::checkIsNextHightEquip() {
    if (hightEquips.empty()) {
        if (!newItemTips.empty()) checkIsNextNewItem();
        return;
    }
    // Each piece is compared anew, since what is worn may have changed while it waited.
    while (!hightEquips.empty()) {
        const Value next = takeFirst(hightEquips, [](const Value& a, const Value& b) { return a == b; });
        const Value held = net().getItemByRealId(packgeIndex, next["realId"].str());
        if (held && checkIsHighterEquip(held)) return;
    }
}
