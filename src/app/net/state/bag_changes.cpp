// What the server changes in the containers of items, and the sets that are won or lost by it.
#include "app/net/NetClient.h"

#include <set>

#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/const/item_types.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/flights.h"

using namespace ItemConst;

namespace {

// A change from kDraw is held back and not applied on arrival; one from kSilent is applied at
// once, but without texts, tips or the check of gem holes.
constexpr int kDraw = 4, kSilent = 5;              // sources of a change
constexpr char kHoleOpener[] = "I2712001";         // opens the hole of a gem

using Place = std::pair<int, int>;                 // container and slot
constexpr Place kNowhere{-1, -1};
Place oldPlace(const Value& item) { return {item["currentIndexX"].i(), item["currentIndexY"].i()}; }
// One of the two indexes is enough to make a place; only an item that has neither counts as
// leaving.
Place newPlace(const Value& item) {                // nowhere for one that leaves
    return item.has("indexX") || item.has("indexY") ? Place{item["indexX"].i(), item["indexY"].i()} : kNowhere;
}

// Applies one message to the bag. Its entries tell, for each item id, the last thing that happened to it.
class Change {
public:
    // Removals come first, while goals_ is still empty, so they do clear their slots. The look of
    // the avatar is refreshed once at the end, however many worn pieces changed.
    Change(BagState& bag, const Value& message) : bag_(bag), silent_(message["source"] == kSilent) {
        for (const Value& place : message["removeList"].items()) remove(place["intValue"].i(), place["intValue2"].i());
        for (const Value& item : message["addList"].items()) add(item);
        // The goals of all changes must be known before the first is applied. In a swap, A goes
        // from bag slot 3 to worn place 1 and B the other way: A is stored in place 1, and when B
        // then moves out, clear() must leave place 1 alone or A would be lost.
        for (const Value& item : message["changeList"].items()) goals_.insert(newPlace(item));
        for (const Value& item : message["changeList"].items()) change(item);
        if (looksChanged_) net().updateAvatarShow(net().mainGhost, true);
        net().checkRecycleEquip();
        if (entries.has(kHoleOpener) && !silent_) net().setGemOpenState();
    }

    Value entries = Record{};

private:
    // There is one entry for each id and a later one replaces it: an id removed from one slot and
    // added to another in the same message ends as an addition.
    void note(const Value& itemId, int kind, int container) {
        entries.set(itemId, {{"itemId", itemId}, {"bType", kind}, {"posX", container}});
    }
    void noteCount(const Value& itemId, double count, int container) {
        entries.set(itemId, {{"itemId", itemId}, {"bType", Const::item_change_count}, {"posX", container}, {"count", count}});
    }

    void store(Place place, const Value& item) {
        auto [container, slot] = place;
        if (!bag_.itemsInfo.has(container)) bag_.itemsInfo.set(container, Record{});
        bag_.itemsInfo[container].set(slot, item);
        wornChanged(place);
    }
    void clear(Place place) {
        if (goals_.contains(place)) return;        // another item takes it
        bag_.itemsInfo[place.first].remove(place.second);
        wornChanged(place);
    }
    // Runs after the container was written, for a cleared place as well as a filled one, so the
    // worn look is updated from the new contents.
    void wornChanged(Place place) {
        if (place.first != equipIndex) return;
        net().updateSelfWear(place.second);
        looksChanged_ = true;
    }

    void remove(int container, int slot) {
        // The message gives only a place, so the id has to be read before the slot is cleared. An
        // empty slot leaves no entry.
        if (Value item = bag_.getItemInfo(container, slot)) note(item["id"], Const::item_change_del, container);
        clear({container, slot});
    }

    void add(const Value& item) {
        // An added item tells its place in currentIndexX and currentIndexY; a changed one has its
        // old place there and its new one in indexX and indexY.
        Place place = oldPlace(item);
        if (place.first == xunBaoStoreIndex) return;           // its window asks for the whole store
        store(place, item);
        goals_.insert(place);
        if (!silent_) {
            net().checkIsHighterEquip(item);
            net().checkIsTipsItem(item);
            net().showGetItemText(item["id"], item["count"].i());
        }
        note(item["id"], Const::item_change_add, place.first);
    }

    // Handles three cases: the item leaves, moves to another place, or stays where it is with
    // other values. The last two both store the new record, so changed fields such as the binding
    // arrive even when the count is the same.
    void change(const Value& item) {
        Place from = oldPlace(item);
        Place to = newPlace(item);
        if (to == kNowhere) {
            note(item["id"], Const::item_change_del, from.first);
            return clear(from);
        }
        bool offer = true;
        if (to != from) {
            // Only crossing the border of the bag is noted: putting a piece on reads as a
            // deletion, taking it off as an addition. posX is the container it came from in both
            // cases, and a move within the bag makes no entry.
            if (from.first == packgeIndex && to.first != packgeIndex) note(item["id"], Const::item_change_del, from.first);
            if (from.first != packgeIndex && to.first == packgeIndex) note(item["id"], Const::item_change_add, from.first);
        } else if (from.first == packgeIndex || from.first == cardIndex) {
            // An item that stays is offered only if its count grew, so using up part of a stack
            // brings no tip. This must run before store(), because it compares with the old record
            // in the slot.
            offer = countChanged(item, from);
        }
        clear(from);
        // The record still names its old place; the lines below bring it in step with the slot it
        // is stored under.
        item.set("currentIndexX", to.first);
        item.set("currentIndexY", to.second);
        store(to, item);
        if (offer && !silent_) net().checkIsTipsItem(item);
    }

    // True when there are more than before.
    bool countChanged(const Value& item, Place place) {
        Value before = bag_.getItemInfo(place.first, place.second);
        // With 5 before and 8 now, the text and the entry tell 3; with 10 before and 7 now, the
        // entry tells -3 and no text is shown. When experience changes too, its difference is
        // noted second and replaces the entry of the count.
        int more = item["count"].i() - before["count"].i();
        double exp = item["currentExp"].num() - before["currentExp"].num();
        if (more > 0 && !silent_) net().showGetItemText(item["id"], more);
        if (more != 0) noteCount(item["id"], more, place.first);
        if (exp != 0) noteCount(item["id"], exp, place.first);
        return more > 0;
    }

    BagState& bag_;
    bool silent_, looksChanged_ = false;
    std::set<Place> goals_;                        // where added and changed items go
};

}  // namespace

// The sub-type comes as text and is kept under a number as its key. Sub-types that the message
// does not name keep their counts.
void BagState::setItemUseInfo(const Value& record) {
    for (const Value& entry : record["typetwolist"].items()) itemTypeUseCount.set(entry["strValue"].num(), entry["intValue"]);
}

void BagState::setBagInfo(const Value& items, int container) {
    if (container == packgeIndex && !net().choujiang_msg.empty()) net().checkChouJiangTips();      // it is newer than what is held back
    itemsInfo.set(container, Record{});
    // Only the given container was emptied, yet each item is filed under the container that its
    // own currentIndexX names.
    for (const Value& item : items.items()) setBagItemInfo(item["currentIndexY"].i(), item, item["currentIndexX"].i());
}

void BagState::setBagItemInfo(int slot, const Value& item, int container) {
    if (!itemsInfo.has(container)) itemsInfo.set(container, Record{});
    itemsInfo[container].set(slot, item);
    if (container != equipIndex) return;
    net().updateSelfWear(slot);
    net().updateAvatarShow(net().mainGhost, true);
}

// Changes the stored record in place; an empty slot is ignored.
void BagState::setBagItemBindValue(int container, int slot, int value) {
    if (Value item = getItemInfo(container, slot)) item.set("isBinded", value);
}

void BagState::setFeiShengEquipsState() { mIsShowFSEquip = getBagItemNumByType(feisehngIndex_2) > 0; }

// The whole message is applied while the entries are built, so listeners of the event already find
// the new contents in the containers.
void BagState::changeBagInfo(const Value& change) { net().dispatchEvent(EVENT_BAG_CHANGE, {{"msg", Change(*this, change).entries}}); }

void BagState::checkIsRMB(const Value& itemId) const {
    constexpr int kRedPacketType = 38, kRedPacketSubType = 3801;
    // Equipment is ruled out by its id, before a design row is looked up for it.
    if (isEquipment(itemId)) return;
    Value row = GameConfigManager::getItemInfo(itemId);
    if (row["type"] == kRedPacketType && row["type2"] == kRedPacketSubType) MyUtil::runRMBAction(itemId);
}

bool BagState::checkBossTreasureArrow() const {
    for (const auto& [slot, item] : getBagItemInfo().fields()) {
        if (!isBossTreasure(item["id"].str())) continue;
        GuideManager::showBossArrowById("bossTreasureArrow");
        return true;
    }
    return false;
}

// Sets -----------------------------------------------------------------------------------------------------------

static bool putOn(const Value& item) { return newPlace(item).first == equipIndex; }

// The other piece of a set of two.
static Value partnerInSuit(const Value& itemId) {
    // The list of pieces counts from 1. If the item is not the first piece, the first is taken as
    // its partner; an item without a suit has to be caught by the caller's test of the result.
    const Value pieces = GameConfigManager::getGameEquipSuitById(itemId)["items"];
    return pieces[pieces[1] == itemId ? 2 : 1];
}

// Needs the containers as they were before the change, with the partner still found as worn.
// Taking off one piece of a complete pair puts its id in lost, but if a piece with the same id is
// put on in the same message, the set holds and no event is sent. Several lost pieces give one
// event.
void BagState::checkEquipTzxs(const Value& change) const {
    std::set<std::string> lost, worn;
    for (const Value& item : change["changeList"].items()) {
        bool wasWorn = item["currentIndexX"] == equipIndex;
        // Equal on both sides means that the piece stays worn or stays off, which cannot alter a
        // set.
        if (wasWorn == putOn(item)) continue;
        if (!wasWorn) worn.insert(item["id"].str());
        else if (Value partner = partnerInSuit(item["id"]); partner && getItemByType(equipIndex, partner)) lost.insert(item["id"].str());
    }
    for (const std::string& id : lost)
        if (!worn.contains(id)) return net().dispatchEvent(EVENT_SUIT_LOSE);
}

// Holy swords and immortal armour form a set whatever their grade, which is then that of the lowest piece.
static Value suitOfAnyGrade(const Value& suit) {
    // Looks at what is worn in each member's place, whatever its grade; one empty place means no
    // set. With pieces of level 5 and 3, the suit of the level 3 piece is shown with the ids that
    // are really worn.
    Value items = List{}, lowest;
    for (const Value& member : suit["items"].items()) {
        Value item = net().getItemInfo(equipIndex, GameConfigManager::getItemInfo(member)["place"].i());
        if (!item) return {};
        Value row = GameConfigManager::getItemInfo(item["id"]);
        if (!lowest || row["level"].num() < lowest["level"].num()) lowest = row;
        items.push(item["id"]);
    }
    // Copied because the list of items is replaced below; without the copy the design table itself
    // would change.
    Value shown = GameConfigManager::getGameEquipSuitById(lowest["id"]).copy();
    if (shown) shown.set("items", items);
    return shown;
}

static Value suitOfOneGrade(const Value& suit) {
    Value shown = suit;
    for (const Value& member : suit["items"].items()) {
        Value item = net().getItemByType(equipIndex, member);
        if (!item) return {};
        // getItemByType does not compare type3, so a worn piece can be lower there than the member
        // it stands for. For a member of type3 4 and a worn piece of 2, the suit of the worn piece
        // is shown. If several are lower, the last one decides.
        if (GameConfigManager::getItemInfo(item["id"])["type3"].num() < GameConfigManager::getItemInfo(member)["type3"].num())
            shown = GameConfigManager::getGameEquipSuitById(item["id"]);
    }
    return shown;
}

// Needs the containers after the change, when the new pieces are found as worn. It sends one event
// for each piece put on whose set is complete, so two pieces of a set in one message give two.
void BagState::checkEquipTzjh(const Value& change) const {
    for (const Value& item : change["changeList"].items()) {
        if (!putOn(item) || !isEquipment(item["id"])) continue;
        Value suit = GameConfigManager::getGameEquipSuitById(item["id"]);
        if (!suit) continue;
        Value row = GameConfigManager::getItemInfo(item["id"]);
        constexpr int kHolySword = 58, kImmortalArmour = 59;
        bool anyGrade = (row["type"] == EquipType::kRole && row["type2"] == kHolySword) || row["type2"] == kImmortalArmour;
        if (Value shown = anyGrade ? suitOfAnyGrade(suit) : suitOfOneGrade(suit))
            net().dispatchEvent(EVENT_TAOZHUANG_ACTIVE, {{"msg", Record{{"suit_cfg", shown}}}});
    }
}

// Messages -------------------------------------------------------------------------------------------------------

SERVER_MESSAGE(S_314_InitItemsControlerResp) {
    int container = msg["type"].i();
    net().setBagInfo(msg["addList"], container);
    if (container == packgeIndex) {
        net().checkIsAutoUseItem();
        net().checkBossTreasureArrow();
        RedNodeManager::checkQH();
    }
    if (container == lianzhanEquipIndex) RedNodeManager::checkMainSkill();
    if (container == cardIndex) {                  // the cards come only after their window has opened
        RedNodeManager::handleCardOpend();
        RedNodeManager::checkMainCardBtn();
        net().dispatchEvent(S_314_InitItemsControlerResp, {{"msg", msg}, {"result", result}});
    }
}

// Collects the slots that a change touches, the old and the new one of each item. The mark for
// nowhere is taken out at the end; otherwise two unrelated changes that each lose an item would
// seem to meet.
static std::set<Place> placesOf(const Value& change) {
    std::set<Place> places;
    for (const Value& place : change["removeList"].items()) places.emplace(place["intValue"].i(), place["intValue2"].i());
    for (const char* list : {"addList", "changeList"})
        for (const Value& item : change[std::string_view(list)].items()) places.insert({oldPlace(item), newPlace(item)});
    places.erase(kNowhere);
    return places;
}

// A prize that is held back would later overwrite what has come into its slot since.
static bool meetsHeldPrize(const Value& change) {
    if (net().choujiang_msg.empty()) return false;
    const std::set<Place> places = placesOf(change);
    for (const Value& prize : net().choujiang_msg.items())
        for (const Place& place : placesOf(prize))
            if (places.contains(place)) return true;
    return false;
}

SERVER_MESSAGE(S_308_ItemChangeResp) {
    // A draw goes no further here: it changes no container and sends no event until it is
    // released.
    if (msg["source"] == kDraw) return net().setChouJiangWaitintTips(msg);
    // The held prizes must go in first, so that this newer message has the last word on a shared
    // slot.
    if (meetsHeldPrize(msg)) net().checkChouJiangTips();
    PromptManager::checkDoubleRechargePromt(msg);
    // The order of the next three calls matters. Applying the change overwrites currentIndexX,
    // from which this check learns that a piece was worn, and takes the piece off; the check for
    // complete sets needs the pieces in place.
    net().checkEquipTzxs(msg);
    net().changeBagInfo(msg);
    net().checkEquipTzjh(msg);
    net().dispatchEvent(EVENT_ITEM_CHANGE, {{"params", msg}});
}

SERVER_MESSAGE(S_311_EquipBroadcastResp) { net().doWearAndTakeOffCloth(msg); }
