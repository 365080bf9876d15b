// Picking up drops: which ones, in which order, and the requests.
#include <cmath>

#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/const/ItemConst.h"
#include "app/control/PickupHeroManager.h"
#include "app/control/ghost_tile.h"
#include "app/control/main_role/parts.h"
#include "app/control/task/TaskControl.h"
#include "app/geometry.h"
#include "app/manager/config/items.h"
#include "app/net/NetClient.h"
#include "core/clock.h"
#include "native/world/avatars.h"

using namespace Const;

namespace MainRole {

constexpr int kCoins = 3800, kHangupCoins = 3805, kPower = 2500;           // sub-types
constexpr int kVirtual = 31, kLevelPill = 70;      // types
constexpr int kOther = 999;
constexpr char kBagFull[] = "背包已满无法拾取";

// On a drop net_dead serves as a mark: ask() sets 1 so that no second request goes out, and an
// answer that refuses the drop or a new choice by hand sets 0.
static bool isAsked(const CCNetGhost& drop) { return drop.NetAttr(net_dead).i() == 1; }

// What is wanted ---------------------------------------------------------------------------------------------------

static Pick pickBySettings(const Value& row) {
    using namespace ItemConst::PickUpType;
    constexpr int kLastGear = 11, kLastBeastGear = 15;
    int kind = row["type2"].i();
    double level = row["needLv"].num();
    double amount = row["useMPPar"][1][1].num();
    // Asked first, because the sub-type of equipment has its own ranges: up to 11 goes by grade,
    // 13 by the G_IsAutoPickXiongShou switch, and 16 is wanted in any case.
    if (ItemConst::isEquipment(row["id"])) {
        if (kind <= kLastGear) return {row["level"].num() >= G_AutoPickEquip, EQUIP};      // its grade, not the wearer's level
        if (kind <= kLastBeastGear) return {G_IsAutoPickXiongShou == 1, XIONGSHOU};
        return {true, kOther};
    }
    if (row["type"] == kLevelPill) return {level >= G_AutoPickLevelDan, LEVEL_DAN};
    if (kind == kPower) return {amount >= G_AutoPickXianLi, XIANLI};
    if (kind == kCoins) return {amount >= G_AutoPickGlod, MONEY};
    if (row["isMaterial"] == 1) return {G_IsAutoPickCaiLiao == 1, MATERIAL};
    return {true, kOther};
}

Pick checkItemCanPick(const Value& row, bool all) {
    Pick pick = pickBySettings(row);
    // all overrules the settings but keeps the type, by which getNearestId() can still choose.
    return {pick.pick || all, pick.type};
}

std::optional<DropPickEntry> getPickEntry(const Value& id, bool all) {
    CCNetGhost drop = NetCC::getGhostByID(id);
    if (!drop || drop.NetAttr(net_item_owner) == 0 || isAsked(drop)) return {};
    Value row = GameConfigManager::getItemInfo(drop.NetAttr(net_template_id));
    if (!row) return {};
    auto [pick, type] = checkItemCanPick(row, all);
    if (!pick) return {};
    int kind = row["type2"].i();
    bool isVirtual = kind == kHangupCoins || kind == kCoins || kind == kPower || row["type"] == kVirtual;
    return DropPickEntry{type, tileOf(drop).x, tileOf(drop).y, isVirtual};
}

// The list ---------------------------------------------------------------------------------------------------------

void addNeedPickItem(const Value& id, bool all) {
    std::optional<DropPickEntry> entry = getPickEntry(id, all);
    if (!entry) return;
    // Keyed by id, so adding a drop again just renews its entry.
    _dropItems[id.str()] = *entry;
    _autoPickItem = true;
}

void getNearestItem(bool all) {
    updateAttr();
    for (const std::string& id : NetCC::getGhostsAroundPos(mX, mY, GHOST_ITEM, kDropSight)) addNeedPickItem(id, all);
}

bool haveNeedPickItem(bool lookAround, const DropList& list) {
    // lookAround counts any drop on the ground in sight, also one the settings don't want.
    return !list.empty() || (lookAround && !NetCC::getGhostsAroundPos(mX, mY, GHOST_ITEM, kDropSight).empty());
}

bool haveItemWait2AutoPick() {
    if (!_autoFight) {
        // Outside a fight the list may be stale and is built anew; during one it is taken as it
        // stands.
        cleanNeedPickItems();
        getNearestItem();
    }
    return haveNeedPickItem();
}

void clearPickState(bool priority) {
    parts._targetItemId = {};
    parts.targetItemTile.reset();
    parts._moving2pick = parts.manaul2Pick = false;
    // The goal goes, but the list stays. _autoPickItem falls only on request, or each change of
    // goal would end the whole round.
    if (priority) _autoPickItem = false;
}

void cleanNeedPickItems() {
    _dropItems.clear();
    clearPickState(true);
}

void remNeedPickItemById(const Value& id) {
    _dropItems.erase(id.str());
    if (id == parts._targetItemId) clearPickState();
    PickupHeroManager::deleteItemById(id);
}

void remNeedPickButVirtualItem(DropList& list) {
    std::erase_if(list, [](const auto& entry) { return !entry.second.isVirtual; });
}

void setAutoPlayerPick(bool on) {
    // Outside a fight only the switch is kept; startAutoFight() looks for drops itself.
    if (std::exchange(_autoPlayerPick, on) == on || !_autoFight) return;
    cleanNeedPickItems();
    if (on) getNearestItem();
}

// Tiles are wider than high, so what lies above or below is nearer.
Value getNearestId(int type, const CCNetGhost& pet, const DropList& list) {
    if (!pet) updateAttr();
    Tile from = pet ? tileOf(pet) : here();
    const DropList::value_type* nearest = nullptr;
    double least = 0;
    for (const auto& candidate : list) {
        const DropPickEntry& entry = candidate.second;
        if (type != -1 && entry.type != type) continue;
        double far = game::getDistanceSquared(from.x * kTileWidth, from.y * kTileHeight, entry.x * kTileWidth, entry.y * kTileHeight);
        // On a tie the smaller y wins for the role: from (10,10) the drop at (10,8) beats the one
        // at (10,12). For a pet the later one in the list wins.
        bool nearer = !nearest || far < least || (far == least && (pet || entry.y < nearest->second.y));
        if (nearer) {
            nearest = &candidate;
            least = far;
        }
    }
    return nearest ? Value(nearest->first) : Value();
}

// Going for them ---------------------------------------------------------------------------------------------------

// Or as near as a way leads: the server judges.
static bool isThere(Tile tile) { return here() == tile || parts.targetItemTile == tile; }

static void goFor(const Value& id, Tile tile) {
    parts._targetItemId = id;
    updateAttr();
    // The first call stores the tile and walks, so the next one for a drop that hasn't moved asks
    // for it, wherever the role came to a stop.
    if (isThere(tile)) {
        if (sendPickUpItem(id)) clearPickState();
    } else if (parts._moving2pick) {
        printLog = true;
    } else {
        parts._moving2pick = true;
        parts.targetItemTile = tile;
        getMainRole().startAutoMoveToPos(tile.x, tile.y);
    }
}

bool _doAutoPickup(bool all, bool report) {
    auto entryOf = [](const Value& id) {
        auto found = _dropItems.find(id.str());
        return found == _dropItems.end() ? nullptr : &found->second;
    };
    // From here on a goal is on the list for certain, which the lookup of isVirtual below relies
    // on.
    if (parts._targetItemId && !entryOf(parts._targetItemId)) clearPickState();
    Value wanted = parts._targetItemId;
    if (!wanted && _dropItems.empty()) {
        getNearestItem(all);
        // With nothing found the priority ends, and preCheckUseSkill() goes on to the fight.
        _autoPickItem = !_dropItems.empty();
    }
    const char* refusal = "暂无物品需要拾取";
    // A full bag still takes virtual drops: with no goal yet and coins and a sword listed, the
    // sword is struck off and the coins are fetched. The refusal shows only when nothing is left
    // and report is set.
    if (net().isBagFull() && !_dropItems.empty() && !(wanted && entryOf(wanted)->isVirtual)) {
        remNeedPickButVirtualItem();
        refusal = kBagFull;
        wanted = {};
    }
    if (!wanted) {
        clearPickState();
        wanted = getNearestId();
    }
    if (!wanted) {
        if (report) net().showErrTxt(refusal);
        return false;
    }

    CCNetGhost drop = NetCC::getGhostByID(wanted);
    if (!drop) {
        // Vanished in the meantime; it must leave the list, or getNearestId() could choose it
        // again and again.
        remNeedPickItemById(wanted);
        return false;
    }
    goFor(wanted, tileOf(drop));
    return true;
}

void _doMananulPickNearest() {
    if (parts.manaul2Pick && parts._targetItemId) return;
    if (CCNetGhost drop = NetCC::getNearestGhost(GHOST_ITEM)) CCGhostManager::selectSomeOne(drop.NetAttr(net_id));
}

void pickByHand(const Value& id) {
    CCNetGhost drop = NetCC::getGhostByID(id);
    if (!drop || !canMove()) return;
    drop.setNetValue(net_dead, 0);                 // who taps once more asks once more, also after a refusal
    startAutoMoveToMap({.mapId = net().mCurMapId, .x = tileOf(drop).x, .y = tileOf(drop).y, .flag = touch_to_pos, .noDisplay = true});
    // Set after the walk has begun, so that nothing that starting it resets can lose the choice.
    // auto_move_end() finds both and asks for the drop.
    parts._targetItemId = id;
    parts.manaul2Pick = true;
}

bool try2ManualPickItem(const Value& id) {
    CCNetGhost drop = NetCC::getGhostByID(id);
    // Gone counts as done, so the caller clears the pick state.
    if (!drop) return true;
    updateAttr();
    return isThere(tileOf(drop)) && sendPickUpItem(id);
}

// Requests ---------------------------------------------------------------------------------------------------------

using Asked = std::map<std::string, Value>;        // drop -> item

static void pickUpItemResp(const Value& body, int result, Asked asked) {
    if (result != 0) return;                       // they stay marked, so that nobody asks for them again
    // The answer lists what was refused. Of A and B with B in the list, B loses its mark and may
    // be listed again, while A alone goes to checkIsRMB().
    for (const Value& refused : body["list"].items()) {
        asked.erase(refused.str());
        CCNetGhost drop = NetCC::getGhostByID(refused);
        if (!drop || !isAsked(drop)) continue;
        drop.setNetValue(net_dead, 0);
        if (_autoPickItem) addNeedPickItem(refused);
    }
    for (const auto& [id, item] : asked) net().checkIsRMB(item);
    updateAttr();
    if (net().isFuBen && !haveNeedPickItem(true)) net().dispatchEvent(EVENT_PICK_FINISH);
    if (_autoFight && !haveNeedPickItem() && _taskTarget == "autodomaintask") {
        // Taken away first, so that a later answer doesn't begin the task a second time.
        _taskTarget = {};
        TaskControl::beginAutoMainTask();
    }
}

static void ask(int message, const NetCC::Ids& ids) {
    Asked asked;
    List list;
    // Each id must belong to a ghost still present, as both callers have checked. The item is
    // noted now because the ghost may be gone when the answer comes.
    for (const std::string& id : ids) {
        CCNetGhost drop = NetCC::getGhostByID(id);
        asked[id] = drop.NetAttr(net_template_id);
        drop.setNetValue(net_dead, 1);
        list.push(id);
    }
    net().sendPacketCallBack(message, {{"list", list}}, [asked](const Value& body, int result) { pickUpItemResp(body, result, asked); });
}

bool sendPickUpItem(const Value& id, bool byPet) {
    double now = Clock::now();
    // Keeps the role's own requests G_SELF_MOVE_BASE apart; false means that nothing was sent and
    // the goal stays. A pet isn't held back.
    if (!byPet && now - parts.lastPickTime < G_SELF_MOVE_BASE) return false;
    if (CCNetGhost drop = NetCC::getGhostByID(id)) {
        if (isAsked(drop)) return false;
        if (!byPet) parts.lastPickTime = now;
        ask(byPet ? C_346_BatchPickItemReq : C_322_BatchPickItemReq, {id.str()});
    }
    // Reached for a vanished drop too, which returns true without a request or a new lastPickTime.
    remNeedPickItemById(id);
    return true;
}

void sendPickUpItems(const NetCC::Ids& ids) {
    NetCC::Ids free;
    for (const std::string& id : ids)
        if (CCNetGhost drop = NetCC::getGhostByID(id); drop && !isAsked(drop)) free.push_back(id);
    if (free.empty()) return;
    // Several drops at once don't wait for the interval, but they start it for the next
    // sendPickUpItem().
    parts.lastPickTime = Clock::now();
    ask(C_322_BatchPickItemReq, free);
    for (const std::string& id : free) remNeedPickItemById(id);
}

}  // namespace MainRole
