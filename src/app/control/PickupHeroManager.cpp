/*
 * Steers the pet with a timer that runs while there is one. On each tick an idle pet first looks
 * for a drop to fetch, and only if there is none does it follow the main role. The end of a walk
 * calls autoFollowMoveEnd(), which goes on without waiting for the next tick. All of it shares one
 * State: the pet's entity and avatar, its list of drops, and the present target with the tile it
 * was sent to.
 */
#include "app/control/PickupHeroManager.h"

#include "app/MyLog.h"
#include "app/const/Const.h"
#include "app/control/ghost_tile.h"
#include "app/control/main_role/MainRole.h"
#include "app/net/NetClient.h"
#include "engine/scheduler.h"
#include "native/world/avatars.h"

using namespace Const;

namespace PickupHeroManager {

namespace {

constexpr double kTick = 0.1;                      // s
constexpr int kSight = 10;                         // tiles around the main role
// At 1 or 2 tiles the pet stays, at 3 or 4 it walks, from 5 on it jumps.
constexpr int kStaysWithin = 2, kJumpsFrom = 5;    // tiles between the two
// Indexed by the main role's direction, 0 to 7, so the order of the entries matters.
constexpr Rows m_tile_step{Tile{-1, 1}, Tile{-1, 0}, Tile{-1, -1}, Tile{0, -1}, Tile{1, -1}, Tile{1, 0}, Tile{1, 1}, Tile{0, 1}};

struct State {
    EventProxy events;
    CCNetGhost ghost;
    Avatar avatar;
    OwnedTimer schedulerFollow;
    MainRole::DropList _dropItems;
    Value _targetItemId;
    std::optional<Tile> targetTile;                // where it was sent for that drop
};

State& var() {
    static auto& current = *new State;             // never deleted: it holds a timer
    return current;
}

}  // namespace

// The list ---------------------------------------------------------------------------------------------------------

static void clearPickState() {
    // Both go together: a tile left over from the last target could make a new drop there seem
    // reached already.
    var()._targetItemId = {};
    var().targetTile.reset();
}

void addNeedPickItem(const Value& dropId) {
    if (!var().ghost) return;
    // Drops that are not wanted or not free give no entry. A drop already listed is overwritten,
    // not doubled.
    if (std::optional<MainRole::DropPickEntry> entry = MainRole::getPickEntry(dropId)) var()._dropItems[dropId.str()] = *entry;
}

void deleteItemById(const Value& dropId) {
    var()._dropItems.erase(dropId.str());
    if (dropId == var()._targetItemId) clearPickState();
}

void cleanNeedPickItems() {
    var()._dropItems.clear();
    clearPickState();
}

static void refreshNearestItem() {
    var()._dropItems.clear();
    // Without a figure the list stays empty. The search is around the main role, not around the
    // pet, so it does not stray from drop to drop.
    if (!MainRole::updateAttr()) return;
    for (const std::string& id : NetCC::getGhostsAroundPos(MainRole::mX, MainRole::mY, GHOST_ITEM, kSight)) addNeedPickItem(id);
}

// Fetching ---------------------------------------------------------------------------------------------------------

// It keeps its target as long as that is on the list and the bag has room for it.
static void chooseTarget() {
    State& pet = var();
    auto target = pet._dropItems.find(pet._targetItemId.str());
    // With a full bag an ordinary drop is given up, while a virtual one stays the target.
    if (target != pet._dropItems.end() && (target->second.isVirtual || !net().isBagFull())) return;
    clearPickState();
    // The surroundings are searched only when the list has run out.
    if (pet._dropItems.empty()) refreshNearestItem();
    // After the search, as that may have brought in ordinary drops again.
    if (net().isBagFull()) MainRole::remNeedPickButVirtualItem(pet._dropItems);
    pet._targetItemId = MainRole::getNearestId(-1, pet.ghost, pet._dropItems);
}

static void pickTarget() {
    // Copied first, because clearPickState() empties the member.
    Value id = var()._targetItemId;
    clearPickState();
    MainRole::sendPickUpItem(id, true);
}

// True while it is busy with a drop.
static bool _doAutoPickup() {
    State& pet = var();
    chooseTarget();
    Value id = pet._targetItemId;
    if (!id) return false;
    CCNetGhost drop = NetCC::getGhostByID(id);
    if (!drop) {
        MainRole::remNeedPickItemById(id);
        return false;
    }
    Tile place = tileOf(drop);
    // Example: for a drop at 12,8 the first pass stores that tile and sends the pet off. When it
    // is idle again, the stored tile equals the drop's, so it asks for the drop even if it had to
    // stop at 11,8. Had the drop moved, it would walk again.
    if (place == tileOf(pet.ghost) || place == pet.targetTile) {           // there, or as near as a way leads
        pickTarget();
    } else {
        pet.targetTile = place;
        pet.avatar.moveToPos(place.x, place.y);
    }
    return true;
}

// Following --------------------------------------------------------------------------------------------------------

static Tile findFollowPos() {                      // behind the main role, on its left
    return Tile{MainRole::mX, MainRole::mY} + m_tile_step[MainRole::mDir];
}

static void onUpdateFollowPos(int jumpsFrom) {
    // updateAttr() must come before findFollowPos(), which reads the position and direction it
    // sets.
    if (!var().avatar || !MainRole::updateAttr()) return;
    Tile place = findFollowPos();
    // Measured to the main role itself, not to the place beside it.
    int apart = distance(tileOf(var().ghost), {MainRole::mX, MainRole::mY});
    // With jumpsFrom 0 this holds at any distance, which puts the pet in place at once.
    if (apart >= jumpsFrom) {
        trace("pet", "jumps to", place.x, place.y);
        var().avatar.handleNotifyStop(MainRole::mDir, place.x, place.y);
    } else if (apart > kStaysWithin || apart == 0) {        // on one tile nobody would know whose name is whose
        var().avatar.moveToPos(place.x, place.y);
    }
}

static void onUpdate() {
    if (!MainRole::hasAvatar() || MainRole::isDead() || !var().avatar) return;
    // A walking pet is left alone, or each tick would start its walk anew.
    if (var().avatar.PAttr(avatar_state) == STATE_IDLE && !_doAutoPickup()) onUpdateFollowPos(kJumpsFrom);
}

void autoFollowMoveEnd(int x, int y) {
    if (!var().avatar) return;
    if (!var()._targetItemId) onUpdateFollowPos(kJumpsFrom);
    else if (var().targetTile == Tile{x, y}) pickTarget();
}

// Coming and going -------------------------------------------------------------------------------------------------

void addPickupHero(const CCNetGhost& ghost) {
    if (!ghost) return;
    State& pet = var();
    pet.ghost = ghost;
    pet.avatar = CCGhostManager::getPixesFollowerById(ghost.NetAttr(net_id));
    // Without an avatar there is nothing to steer, so a former pet's state goes too.
    if (!pet.avatar) return removePickupHero();
    clearPickState();
    refreshNearestItem();
    // One timer serves whichever pet is there; a new pet takes over the running one.
    if (!pet.schedulerFollow) pet.schedulerFollow = Scheduler::every(kTick, [](double) { onUpdate(); }, true);
    onUpdateFollowPos(0);
}

void removePickupHero() {
    var().ghost = {};
    var().avatar = {};
    var().schedulerFollow = {};
    cleanNeedPickItems();
}

// Does nothing while there is no pet.
static void onServerInitOver(const Value&) { onUpdateFollowPos(0); }

void init() {
    // Removes the old listener first, or a second login would leave two.
    dispose();
    removePickupHero();
    var().events.addEventListener(EVENT_SERVER_INIT_OVER, onServerInitOver);
}

// Only the listener ends here; the pet and its timer end in removePickupHero().
void dispose() { var().events.removeAllEventListeners(); }

}  // namespace PickupHeroManager
