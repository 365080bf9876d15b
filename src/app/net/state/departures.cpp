// Who dies, revives and leaves; and the traps, which do little else.
#include "app/net/NetClient.h"

#include "app/const/Const.h"
#include "app/control/MapControl.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/skill/SkillControl.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/skills.h"
#include "app/net/state/own_values.h"
#include "native/world/avatars.h"
#include "native/world/effect_kind.h"
#include "native/world/ghosts.h"

using namespace Const;

constexpr int kRangeTrap = 1;                      // "disType"

void WorldState::_addTrap(const Value& trap) const {
    Value id = trap["id"];
    Value row = GameConfigManager::getTrap(trap["resId"]);
    // A message repeated for a trap that already stands, or one whose resId has no design row,
    // changes nothing.
    if (NetCC::getGhostByID(id) || !row) return;
    CCNetGhost ghost = CCNetGhost::create();
    static constexpr std::initializer_list<ValueSource> kSources = {
        {net_id, "id"},
        {net_owner_id, "chrId"},
        {net_x, "x"},
        {net_y, "y"},
        {net_dir, "dir"},
        {net_show_count, "status"},
        {net_template_id, "resId"},
    };
    takeValues(ghost, trap, kSources);
    // The server record carries no type, so it is set by hand; _avatarDie and _ghostRemove branch
    // on it later.
    ghost.set(net_type, GHOST_TRAP);
    NetCC::addNetGhost(ghost, id);

    // The avatar is looked up by id, so the ghost must have been added under that id first.
    Avatar avatar = CCGhostManager::getPixesTrapById(id);
    // An effect without a loop column gets 1.
    auto loop = [&](Key field) { return row[field] ? row[field].i() : 1; };
    avatar.initEffectIds(row["onAddEffect"].i(), row["onAddAfterEffect"].i(), row["topEffect"].i(), row["bottomEffect"].i(),
                         loop("topEffectLoop"), loop("bottomEffectLoop"));
    // Only disType is tested; range is merely fetched beforehand. With a third entry of 4,6 the
    // call receives 1, 4 and 6.
    if (Value range = row["rangePars"][3]; row["disType"] == kRangeTrap) avatar.initRangePars(1, range[1].i(), range[2].i());
}

static void trapDies(const Avatar& trap) {
    CCNetGhost ghost = trap.getNetGhost();
    Value row = GameConfigManager::getTrap(ghost.NetAttr(net_template_id));
    if (row["disType"] != kRangeTrap) return;
    // Place and direction come from the ghost, so the effect appears where the trap stood; this
    // must run while the ghost still has its values.
    SkillControl::playSkillEffect(List{List{EffectKind::OnMap, row["topDeathEffect"]}}, ghost.NetAttr(net_id), ghost.NetAttr(net_dir).i(),
                                  ghost.NetAttr(net_x).i(), ghost.NetAttr(net_y).i());
}

void WorldState::_avatarDie(const Value& msg) const {
    Value id = msg["strValue"];
    Avatar avatar = CCGhostManager::getPixesGhostByID(id);
    if (avatar.NetAttr(net_type) == GHOST_TRAP) trapDies(avatar);
    else avatar.handleNotifyDie();
    // The main role is told for traps and other ghosts alike.
    MainRole::ghostDie(id, avatar);
}

void WorldState::_avatarReliveResp(const Value& msg) const {
    NetClient& me = net();
    Value id = msg["id"];
    Avatar avatar = CCGhostManager::getPixesGhostByID(id);
    if (!avatar) return;
    CCNetGhost ghost = avatar.getNetGhost();
    const std::pair<int, Key> sources[]{
        {net_hp, Key("curHp")}, {net_maxhp, Key("maxHp")},      {net_x, Key("x")},
        {net_y, Key("y")},      {net_neijia, Key("curneijia")}, {net_group, Key("group")},
    };
    for (const auto& [key, field] : sources) ghost.setNetValue(key, msg[field]);
    // The values above are stored even when the message reports a death: health and place are then
    // current, but no revival effect or event follows.
    if (msg["death"].i() != 0) return avatar.handleNotifyDie();

    avatar.handleNotifyRelive();
    for (const char* channel : {"PGBUFF1", "SHBUFF1"}) BuffManager::showBuffEffectByChannel(id, channel);
    // For the player himself the two events refresh his own values; another player is reported as
    // an attacker only when the relation worked out now is hostile.
    if (id == me.mId) {
        MainRole::selfRelive();
        me.dispatchEvent(EVENT_SELFHP_CHANGE);
        me.dispatchEvent(EVENT_SELFNJ_CHANGE);
    } else if (ghost.NetAttr(net_type) == GHOST_PLAYER && MapControl::getPkRelation(ghost) == PK_ENEMY) {
        me.dispatchEvent(EVENT_ADD_ATTACKER, {{"par", ghost}});
    }
}

void WorldState::_ghostRemove(const Value& id) const {
    if (CCNetGhost ghost = NetCC::getGhostByID(id)) {
        // Listeners receive the ghost itself, so they must be told before remNetGhostByID takes it
        // out.
        auto tell = [&](Key event) { net().dispatchEvent(event, {{"par", ghost}}); };
        Value relation = ghost.NetAttr(net_pk_relation);
        switch (ghost.NetAttr(net_type).i()) {
            case GHOST_PLAYER:
                if (relation == PK_ENEMY) tell(EVENT_REMOVE_ATTACKER);
                tell(EVENT_GHOST_REMOVE);
                break;
            case GHOST_MONSTER:
                // Monsters count as attackers unless friendly, whereas a player has to be an
                // enemy. The relation is the one stored on the ghost, not worked out anew.
                if (relation != PK_FRIEND) tell(EVENT_REMOVE_ATTACKER);
                break;
            case GHOST_ITEM: MainRole::remNeedPickItemById(id); break;
        }
        NetCC::remNetGhostByID(id);
    }
    // From here on it also runs for an id without a ghost, so buffs and the aim do not stay
    // behind.
    BuffManager::removeBuffs(id);
    if (id != MainRole::_aimGhostID) return;
    MainRole::clearAimGhost();
    SkillControl::breakCollect();
}
