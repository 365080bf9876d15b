/*
 * Builds and sends the requests that concern items: use, deletion, splitting, storehouses and the
 * auction, and the one that sends the pet to fight. Most functions first look the item up in the
 * player's containers, so that the request names its present slot and unique id, and send nothing
 * when it is gone. Moves between containers share moveOf, and the guild storehouse has its own
 * path through askFamilyStorege, which ties each answer to its item.
 */
#include "app/net/NetClient.h"

#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/current_map.h"
#include "app/net/once.h"
#include "app/net/state/item_place.h"
#include "app/server_days.h"

using namespace ItemConst;

// Use ------------------------------------------------------------------------------------------------------------

static void useItem(const Value& item) {
    // The check returns the text of the refusal; an empty text means that the item may be used.
    if (std::string full = net().isShenLuMaxByItem(item["id"]); !full.empty()) return net().showErrTxt(full);
    Value row = GameConfigManager::getItemInfo(item["id"]);
    // An item without a cooldown is sent plainly. The others must pass checkCanUseItem and need a
    // callback, which starts the cooldown when the answer arrives.
    if (!row["cdTime"]) return net().sendPbMsg(C_303_Int2Str2Msg, itemPlace(item));
    if (!net().checkCanUseItem(item["id"])) return;
    net().sendPacketCallBack(C_303_Int2Str2Msg, itemPlace(item), [row](const Value&, int) {
        // Items with the same cdGroup share one cooldown; an item without a group is a group of
        // its own, under its id.
        Value group = row["cdGroup"] ? row["cdGroup"] : row["id"];
        // The moment at which the cooldown ends is stored, not its length: 500 started at 1000
        // gives 1500.
        net().itemCdGroups.set(group, game::getTime() + row["cdTime"].num());
        net().dispatchEvent(EVENT_ITEM_CD, {{"group", group}, {"id", row["id"]}});
    });
}

void ItemRequests::sendUseItem(const Value& container, int slot) const {
    // Using an empty slot shows an error, whereas sendUseItemById below stays silent when the
    // player has no such item.
    if (Value item = net().getItemInfo(container, slot)) useItem(item);
    else net().showError("e_19038");
}

void ItemRequests::sendUseItemById(const Value& itemId) const {
    if (Value item = net().getItemById({}, itemId)) useItem(item);
}

void ItemRequests::sendUseAllItem() const {
    net().sendPacketCallBack(C_345_Int2StrMsg, {{"intValue", packgeIndex}, {"intValue2", -1}}, [](const Value& used, int result) {
        if (result != 0) return;
        // The bag is fetched again as a whole after the items were used, instead of being changed
        // piece by piece.
        net().sendPacketCallBack(C_314_IntIdMsg, {{"intValue", packgeIndex}}, [](const Value& bag, int) {
            if (!bag) return;
            net().setBagInfo(bag["addList"], bag["type"].i());
            // The whole bag was replaced, so the three lists are empty: the event only says that
            // something changed.
            net().dispatchEvent(EVENT_ITEM_CHANGE, {{"params", Record{{"changeList", List{}}, {"removeList", List{}}, {"addList", List{}}}}});
        });
        // The panel with the results does not wait for the new bag, which arrives by its own
        // callback.
        if (used) LayerManager::open("Panel_yijianshiyong", {{"list", used["list"]}});
    });
}

void ItemRequests::sendDelItem(int container, int slot) const {
    if (Value item = net().getItemInfo(container, slot)) net().sendPbMsg(C_317_Int2StrMsg, itemPlace(item));
}

// Given an id, the first such piece is split. Given a record, that very piece is, if it is still there.
void ItemRequests::sendDecomposeEquip(const Value& idOrItem, int container, MessageState::Callback done) const {
    // Several pieces may share an id, so a record is looked up by its unique id. Both ways read
    // the item anew, and its slot is the one it has now.
    Value item = idOrItem.isRecord() ? net().getItemByRealId(container, idOrItem["realId"].str()) : net().getItemById(container, idOrItem);
    if (item) sendUnlessDoubleTapped(C_1278_Int2StrMsg, itemPlace(item), std::move(done));
}

// Storehouses ----------------------------------------------------------------------------------------------------

static Value moveOf(const Value& item, int from, int to, int page) {
    // The source container comes from the caller, not from the item; the slot and the unique id
    // are the item's own.
    return {{"realId", item["realId"]}, {"currentIndexX", from}, {"currentIndexY", item["currentIndexY"]}, {"indexX", to}, {"indexY", -1},
            {"currentPage", page}};
}

static void moveAll(const Value& items, int from, int to, int page) {
    // All moves travel in one request, each in the same form as a single move.
    List moves;
    for (const Value& item : items.items()) moves.push(moveOf(item, from, to, page));
    net().sendPbMsg(C_3019_ItemMoves, {{"itemMoves", moves}});
}

static int storeOf(int kind) {
    constexpr int kBlackCardStore = 2;
    // Kind 2 is the black card store; any other kind means the ordinary one.
    return kind == kBlackCardStore ? heikaStoreIndex : storegeIndex;
}

void ItemRequests::sendInitBagStorege() {
    // The contents are requested once. The flag is set with the request and not with its answer,
    // so calls made while it is under way send nothing more.
    if (!minitstore) net().sendPbMsg(C_314_IntIdMsg, {{"intValue", storegeIndex}});
    minitstore = true;
}

// Storing and fetching differ only in the order of the two containers; the page and the kind mean
// the same in both.
void ItemRequests::sendAddItemToStorege(const Value& item, int page, int kind) const {
    net().sendPbMsg(C_316_ItemMove, moveOf(item, packgeIndex, storeOf(kind), page));
}
void ItemRequests::sendGetItemFromStorege(const Value& item, int page, int kind) const {
    net().sendPbMsg(C_316_ItemMove, moveOf(item, storeOf(kind), packgeIndex, page));
}
void ItemRequests::sendAddItemsToStorege(const Value& items, int page, int kind) const { moveAll(items, packgeIndex, storeOf(kind), page); }
void ItemRequests::sendGetItemsFromStorege(const Value& items, int page, int kind) const {
    moveAll(items, storeOf(kind), packgeIndex, page);
}

// The answers name no item, and several may be due: each is passed on with mFaimlyEquipId set to its own.
static void askFamilyStorege(int request, const Value& body, const Value& item) {
    net().mFaimlyEquipId = item["id"].str();
    // The id is captured by value for each request. If A and then B are asked for, the field holds
    // B when the answer for A arrives; the callback puts A back before the answer is passed on, so
    // its handler sees the right item.
    net().sendAndTake(request, body, [id = net().mFaimlyEquipId](const ServerAnswer& answer) {
        net().mFaimlyEquipId = id;
        net().passOn(answer);
    });
}

void ItemRequests::sendAddItemToFamilyStorege(const Value& item) { askFamilyStorege(C_922_Int2StrMsg, itemPlace(item), item); }
void ItemRequests::sendGetItemFromFamilyStorege(const Value& item) { askFamilyStorege(C_923_IdMsg, {{"strValue", item["realId"]}}, item); }

// Auction --------------------------------------------------------------------------------------------------------

constexpr int kItemSale = 2;                       // the "type" of an offer

void ItemRequests::sendHangSold(int slot, int container, std::string_view name, int count, int price) const {
    // The caller gives only container and slot. The unique id is read from what lies there now,
    // and an empty slot makes no offer.
    Value item = net().getItemInfo(container, slot);
    if (!item) return;
    const Value offer{
        {"type", kItemSale},
        {"realId", item["realId"]},
        {"currentIndexX", container},
        {"currentIndexY", item["currentIndexY"]},
        {"count", count},
        {"status", 0},
        {"counter", price},
        {"name", name},
        {"x", 1},
    };
    net().sendPbMsg(C_274_HangSold, offer);
}

void ItemRequests::sendAucionDown(std::string_view listing) const { net().sendPbMsg(C_275_IdMsg, {{"strValue", listing}}); }
void ItemRequests::sendAucionIntIdMsg(int kind) const { net().sendPbMsg(C_272_IntIdMsg, {{"intValue", kind}}); }
void ItemRequests::sendAucionBuyMsg(int index) const { net().sendPbMsg(C_273_Int2StrMsg, {{"intValue", index}}); }

void ItemRequests::sendAucionSearchMsg(std::string_view name, int sort, const Value& categories, int page) const {
    // The sort order travels as "y" and the categories as "addlist"; the type is the same
    // kItemSale that sendHangSold puts on its offers.
    const Value search{
        {"quality", -1}, {"status", 0}, {"type", kItemSale},     {"name", name},
        {"x", -1},       {"y", sort},   {"addlist", categories}, {"currentPage", page},
    };
    net().sendPbMsg(C_271_Browse, search);
}

// Others ---------------------------------------------------------------------------------------------------------

void ItemRequests::sendGMessage(std::string_view text) const { net().sendPbMsg(C_12_IdMsg, {{"strValue", text}}); }

void ItemRequests::sendPetOutAttack(bool showRefusal) const {
    // Only the refusal by the map can be told to the player, and only if the caller wishes it.
    // Without a pet, or with one that is fighting already, nothing is sent or shown.
    if (currentMap()["canRideHorse"] == 1) {
        if (showRefusal) net().showErrTxt("当前地图不允许宠物出战");
    } else if (net().hero && net().hero["status"] != Const::HERO_ATTACK) {
        net().sendPbMsg(C_1173_NULL);
    }
}
