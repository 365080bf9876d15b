/*
 * Works out how the main role stands to other players and to monsters, and stores the answer on
 * their entities as net_pk_relation. For players the level is asked first, then the camp, then the
 * attack mode; monsters go by camp, owner and type. The two functions for those around redo this
 * for everybody near, as stored answers do not follow a change of mode or camp by themselves.
 * Apart from that, it sets how the pet attacks and collects what the figure steps on.
 */
#include "app/control/MapControl.h"

#include "app/const/Const.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/skill/SkillControl.h"
#include "app/net/NetClient.h"
#include "native/world/avatars.h"
#include "native/world/ghosts.h"

using namespace Const;

namespace MapControl {

constexpr int kTouchCollect = 995;                 // a monster type

static bool needTouchCollect = false;              // until the next map

// Friend or enemy --------------------------------------------------------------------------------------------------

static bool isCriminal(const CCNetGhost& player) {
    return player.NetAttr(net_pkvalue).num() != 0 || player.NetAttr(net_chengming).num() != 0;
}

// The attack mode alone decides here. In guild modes an empty guild id must not count as shared,
// or two players without a guild would be friends. ATTACK_MODE_FAMLIY_GOODBAD spares the own guild
// and judges the rest by their crimes.
static int relationByMode(const CCNetGhost& player, const CCNetGhost& own) {
    auto shares = [&](int key) { return player.NetAttr(key).str() == own.NetAttr(key).str(); };
    auto has = [](const CCNetGhost& who, int key) { return !who.NetAttr(key).str().empty(); };
    int crime = isCriminal(player) ? PK_ENEMY : PK_NEUTRAL;
    switch (net().mAttackMode) {
        case ATTACK_MODE_GOODBAD: return crime;
        case ATTACK_MODE_FAMLIY:
        case ATTACK_MODE_SP_FAMILY:
        case ATTACK_MODE_SP_FAMILY_12: return has(player, net_guild_id) && shares(net_guild_id) ? PK_FRIEND : PK_ENEMY;
        case ATTACK_MODE_FAMLIY_GOODBAD: return has(own, net_guild_id) && shares(net_guild_id) ? PK_FRIEND : crime;
        case ATTACK_MODE_ALL:
        case ATTACK_MODE_SP_ALL:
        case ATTACK_MODE_SP_KILL: return PK_ENEMY;
        case ATTACK_MODE_SERVER: return shares(net_serverid) ? PK_FRIEND : PK_ENEMY;
        case ATTACK_MODE_LIANMENG: return shares(attr_kf_lm_id) ? PK_FRIEND : PK_ENEMY;
        default: return PK_NEUTRAL;                // in peace too
    }
}

int getPkRelation(const CCNetGhost& player) {
    CCNetGhost own = net().mainGhost;
    // The limit itself is still protected, and one newcomer of the two is enough.
    if (net().mLevel <= NEW_MAN_LEVEL || player.NetAttr(net_level).num() <= NEW_MAN_LEVEL) return PK_FRIEND;
    // A camp overrules the attack mode: whoever has another camp, or none, is an enemy even in
    // peace.
    if (std::string camp = own.NetAttr(net_group).str(); !camp.empty()) return player.NetAttr(net_group) == camp ? PK_FRIEND : PK_ENEMY;
    return relationByMode(player, own);
}

Value getMonsterRelation(const CCNetGhost& monster) {
    static constexpr Set kCollected{994, 995, 996, 997, 998, 999, 1001};
    std::string camp = monster.NetAttr(net_group).str();
    CCNetGhost own = net().mainGhost;
    // These camps are friends whatever else holds, so they get an answer even before the own
    // figure exists.
    if (camp == "wudi_g" || camp == "yewai" || camp == "P") return PK_FRIEND;
    if (!own) return {};
    // The player's own creatures, those that cannot be selected and those of the same camp. Two
    // empty camps do not count as the same.
    bool friendly = monster.NetAttr(net_owner_id) == net().mId || monster.NetAttr(net_not_selected) ||
                    (!camp.empty() && own.NetAttr(net_group) == camp);
    if (friendly || MainRole::notControl) return PK_FRIEND;
    return kCollected.has(monster.NetAttr(net_monster_type).i()) ? PK_COLLECT : PK_ENEMY;
}

bool updatePkRelation(const CCNetGhost& player, bool quiet) {
    if (!player) return false;
    // Read before the new value overwrites it, since the events below depend on both.
    Value before = player.NetAttr(net_pk_relation);
    Value id = player.NetAttr(net_id);
    int now = getPkRelation(player);
    if (before == now) return false;
    player.setNetValue(net_pk_relation, now);
    CCGhostManager::getPixesAvatarByID(id).updateName(true);
    if (id == MainRole::_aimGhostID) CCGhostManager::selectSomeOne(id);        // the ring below it takes the new colour
    // Quiet skips only the events; the new relation is already stored and the name updated.
    if (quiet) return true;
    // Only steps into or out of PK_ENEMY are told: from neutral to friend there is no event.
    if (before == PK_ENEMY) net().dispatchEvent(EVENT_REMOVE_ATTACKER, {{"par", player}});
    if (now == PK_ENEMY) net().dispatchEvent(EVENT_ADD_ATTACKER, {{"par", player}});
    return true;
}

void updateAroundPKRelation() {
    for (const std::string& id : NetCC::getNearGhost(GHOST_PLAYER)) updatePkRelation(NetCC::getGhostByID(id), true);
}

void updateAroundMonsterPKRelation() {
    for (const std::string& id : NetCC::getNearGhost(GHOST_MONSTER)) {
        CCNetGhost monster = NetCC::getGhostByID(id);
        // Stored without comparing, so neither names nor attackers are touched here.
        monster.setNetValue(net_pk_relation, getMonsterRelation(monster));
    }
}

void changePetAttackType() {
    constexpr int kFollowsUpTo = 250;              // above this level the player decides
    constexpr Set<std::string_view, 5> kHangupMaps{"m60101", "m60201", "m60301", "m60401", "m60501"};
    // The maps come first, so their setting holds at any level. Elsewhere level 250 still gets the
    // automatic one, and from 251 on nothing is sent.
    if (kHangupMaps.has(net().mCurMapId)) net().changePetAttackType(true);
    else if (net().mLevel <= kFollowsUpTo) net().changePetAttackType(false, true);
}

// Collecting --------------------------------------------------------------------------------------------------------

void openTouchCollect() { needTouchCollect = true; }
void endTouchCollect() { needTouchCollect = false; }

void checkTouchCollect() {
    if (!needTouchCollect) return;
    // The tile under the drawn figure, so that a walking figure collects where the player sees it.
    Tile tile = MainRole::getLogicPosPos();
    for (const std::string& id : NetCC::getGhostAtPos(tile.x, tile.y, GHOST_MONSTER, false)) {
        CCNetGhost monster = NetCC::getGhostByID(id);
        // There is no stop after the first hit: all living ones on the tile are collected.
        if (monster.NetAttr(net_monster_type) == kTouchCollect && !monster.NetAttr(net_dead)) SkillControl::directDoCollect(id);
    }
}

}  // namespace MapControl
