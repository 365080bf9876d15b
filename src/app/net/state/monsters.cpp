// Monsters, and what else stands on the map in their place: things to collect, carts, NPCs that walk in.
#include "app/net/NetClient.h"

#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/const/LangConst.h"
#include "app/control/MapControl.h"
#include "app/editions.h"
#include "app/geometry.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/monsters.h"
#include "app/myutil/effects.h"
#include "app/net/state/own_values.h"
#include "native/world/avatars.h"
#include "native/world/effect_kind.h"
#include "native/world/ghosts.h"

using namespace Const;

// The number 995 occurs twice, here as a main type and below as a sub-type; each is compared with
// its own column.
constexpr int kNpcType = 2, kCollectType = 995;    // main types
constexpr int kPersonalCart = 1222, kGuildCart = 1223, kRobot = 995, kTouchCollect[]{99701, 102};              // sub-types
constexpr int kOwnCartEffect = 4700911;
constexpr char kBonfire[] = "cj8020103";

// An empty list means that everybody sees the monster; otherwise only the ids in it do.
static bool maySee(const Value& viewers) {
    if (viewers.empty()) return true;
    for (const Value& id : viewers.items())
        if (id == net().mId) return true;
    return false;
}

static Value orElse(const Value& value, Value fallback) { return value ? value : fallback; }

// Builds the ghost from two sources: what changes, such as place and health, comes from the
// message, and what the kind has in common comes from its config row. It is not on the map yet;
// _addMonster puts it there once names and relation are set.
static CCNetGhost readMonster(const Value& monster, const Value& row) {
    CCNetGhost ghost = CCNetGhost::create();
    static constexpr std::initializer_list<ValueSource> kSources = {
        {net_id, "id"},
        {net_template_id, "templateId"},
        {net_x, "currentX"},
        {net_y, "currentY"},
        {net_dir, "dir"},
        {net_hp, "curHp"},
        {net_maxhp, "hp"},
        {net_group, "group"},
        {attr_guishu_name, "name"},
        {net_transform_res, "transformResId", ValueSource::Form::Number},
        {attr_feng_hp, "curfengHp"},
        {attr_feng_maxhp, "fenghp"},
        {attr_huo_hp, "curhuoHp"},
        {attr_huo_maxhp, "huohp"},
        {attr_bing_hp, "curbingHp"},
        {attr_bing_maxhp, "binghp"},
        {attr_lei_hp, "curleiHp"},
        {attr_lei_maxhp, "leihp"},
    };
    // The message's own name goes to attr_guishu_name; the name to show is set later by nameByRank
    // or nameCart.
    takeValues(ghost, monster, kSources);
    ghost.set(net_type, GHOST_MONSTER);
    // The message counts in hundredths: 250 becomes 2.5.
    ghost.set(net_speed, monster["moveSpeed"].num() / 100);
    ghost.set(net_dead, monster["death"] == 1);
    ghost.set(net_can_relive, monster["canRelive"].i() != 0);

    ghost.set(net_monster_type, row["mainType"]);
    ghost.set(net_monster_quality, row["quality"]);
    ghost.set(net_level, row["lv"]);
    ghost.set(net_cloth, game::isTempForbidden() ? row["resIdIos"] : row["resId"]);
    // -1 stands for a height that the config does not give.
    ghost.set(net_height, orElse(row["modelheight"], -1));
    ghost.set(net_weapon, orElse(row["weaponId"], 0));
    ghost.set(net_wing, 0);
    ghost.set(net_title, orElse(row["title"], ""));
    ghost.set(net_power, 0);
    ghost.set(net_touch, row["id"] == kBonfire);
    ghost.set(net_bemonster, MONSTER_NOT_AUTOSE.has(row["subType"].i()));
    ghost.set(net_not_selected, row["needMouse"] == 1);
    ghost.set(net_show_name, row["viewNameAlway"] == 1);
    ghost.set(net_show_hp, orElse(row["isShowblood"], 0));
    ghost.set(net_disapear_time, 0);
    // Comes after the defaults above because it overrides two of them: the name always shows, and
    // the time left is stored negative and divided by 1000, so 90000 becomes -90. Without a
    // count-down the time stays 0.
    if (Value countDown = row["leftTimeStr"]) {
        ghost.set(net_show_name, true);
        ghost.set(net_name_pro, countDown);
        ghost.set(net_disapear_time, -monster["lefttime"].num() / 1000);
    }
    return ghost;
}

static void nameByRank(const CCNetGhost& ghost, const Value& row) {
    int quality = row["quality"].i();
    ghost.set(net_name, row["name"]);
    // Bosses and ordinary monsters each have their own switch for hiding; an elite is hidden by
    // neither.
    ghost.set(net_shield, (quality == MonsterQuality::Boss && G_ShieldBoss > 0) || (quality == MonsterQuality::Ordinary && G_ShieldMon > 0));
    if (quality != MonsterQuality::Elite && quality != MonsterQuality::Boss) return;
    // A level 60 boss is shown as its rank in brackets and, on a second line, its name with [60级].
    // Without a text for the rank the plain name set above stays.
    if (Value rank = LangConst["monLevel"][row["dengjie"]])
        ghost.set(net_name, formatText("[%s]\n%s[%d级]", {rank, row["name"], row["lv"]}));
    if (row["stamina"].num() > 0) ghost.set(net_power, row["stamina"]);
}

// Carts are never hidden. True for one that the player or its guild has to escort.
static bool nameCart(const CCNetGhost& ghost, const Value& monster, const Value& row) {
    bool personal = row["subType"] == kPersonalCart;
    if (!personal && row["subType"] != kGuildCart) return false;
    Value owner = monster["targetId"];
    // The owner is a player's id for a personal cart and a guild's id for the other. An empty
    // owner is ruled out first, or a cart without one could match a player who has no guild.
    bool own = owner && !owner.str().empty() && (personal ? owner == net().mId : owner == net().getPlayerValue(net_guild_id));
    // Overrides what nameByRank has set, as does the name below, so this must run after it.
    ghost.set(net_shield, false);
    ghost.set(net_owner_id, owner);
    ghost.set(net_name, net().getRealName(monster["targetName"]) + (personal ? "的" : "帮会的") + row["name"].str());
    if (own) ghost.set(net_not_selected, true);
    return own;
}

// A monster that comes into sight while it walks brings the rest of its path.
static void walkOn(const Value& monster) {
    Avatar avatar = CCGhostManager::getPixesAvatarByID(monster["id"]);
    Tile at{monster["currentX"].i(), monster["currentY"].i()};
    // Each leg is measured from the end of the one before, the first from where the monster stands
    // now. The avatar is looked up by id, so the monster must have been added already.
    for (const Value& point : monster["list"].items()) {
        Tile next{point["x"].i(), point["y"].i()};
        avatar.addWalkPath(game::getLogicDirection(at, next), distance(at, next));
        at = next;
    }
}

void WorldState::_addMonster(const Value& monster) const {
    if (!maySee(monster["pars"])) return;
    Value id = monster["id"];
    Value row = GameConfigManager::getMonster(monster["templateId"]);
    // A monster that is here already gets no second ghost: its place and its revive flag are
    // renewed, and the rest, its path included, is left alone.
    if (CCNetGhost known = NetCC::getGhostByID(id)) {
        known.setNetValue(net_x, monster["currentX"]);
        known.setNetValue(net_y, monster["currentY"]);
        known.setNetValue(net_can_relive, monster["canRelive"].i() != 0);
        return;
    }
    if (!row) return;
    // Such a row only points to an NPC, which is placed by _addNpc at the monster's tile; without
    // an NPC of that id nothing appears.
    if (row["mainType"] == kNpcType) {
        if (Value npc = GameConfigManager::getNpc(row["npcId"])) _addNpc(npc, Tile{monster["currentX"].i(), monster["currentY"].i()});
        return;
    }

    CCNetGhost ghost = readMonster(monster, row);
    nameByRank(ghost, row);
    bool ownCart = nameCart(ghost, monster, row);
    if (row["subType"] == kRobot) ghost.set(net_job, row["profession"]);
    if (row["mainType"] == kCollectType && std::ranges::find(kTouchCollect, row["subType"].i()) != std::end(kTouchCollect))
        MapControl::openTouchCollect();
    // Worked out from the ghost itself, so its values must be complete by now, and stored before
    // the ghost joins the map.
    Value relation = MapControl::getMonsterRelation(ghost);
    ghost.set(net_pk_relation, relation);
    NetCC::addNetGhost(ghost, id);

    // What follows goes by the id, so it has to wait until the ghost has been added.
    BuffManager::initBuffs(id, monster["buffers"]);
    // Whatever is not a friend is announced as a possible attacker.
    if (relation != PK_FRIEND) net().dispatchEvent(EVENT_ADD_ATTACKER, {{"par", ghost}});
    walkOn(monster);
    if (ownCart) MyUtil::playEffect(id, 0, 0, 0, EffectKind::Following, kOwnCartEffect);
    // A monster that arrives transformed needs one more refresh to show it; 0 means that it is
    // not.
    if (ghost.NetAttr(net_transform_res).num() != 0) net().updateAvatarShow(ghost, true);
}
