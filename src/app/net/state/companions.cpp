/*
 * Turns pet records into ghosts in the world: the player's own pet, those of players in sight, and
 * the separate eye pets. Each path looks up the configuration, reuses or creates the ghost, fills
 * in its values and hands it to NetCC::addNetGhost; effects and pickup follow after that. The own
 * pet also talks: addMyHero starts a chain in which createHeroTalk schedules its own next run, and
 * preTime and preDelay carry the pause over when the pet is added again.
 */
#include "app/net/NetClient.h"

#include <cmath>

#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/control/PickupHeroManager.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/companions.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/heros.h"
#include "app/manager/config/welfare.h"
#include "app/net/state/own_values.h"
#include "app/server_days.h"
#include "core/format.h"
#include "native/world/avatars.h"
#include "native/world/ghosts.h"

using namespace Const;

constexpr int kElementEffect = 409014;
constexpr double kFirstTalk = 0.5;                 // seconds after the pet has appeared

// A pet that is announced again keeps its ghost and only gets new values, instead of a second
// ghost under the same id.
static CCNetGhost knownOr(const CCNetGhost& known) { return known ? known : CCNetGhost::create(); }

std::string CompanionState::nameOfPet(const Value& look, const Value& owner) const {
    return formatText("%s(%s)", {look["name"], net().getRealName(owner)});
}

std::string CompanionState::chanceOfPet(const Value& grade, bool usedItem) const {
    constexpr int kParalysis = 5;                  // its place among the attributes of a grade
    double percent = grade["magicPar"][kParalysis][1].num() * 100 + (usedItem ? GameConfigManager::getMaBiItemAddRate() : 0);
    // The small addition keeps rounding errors from costing a percent: 0.29 * 100 is slightly
    // below 29 in floating point and would be floored to 28.
    return formatText("终极属性:%d%%麻痹", {std::floor(percent + 1e-6)});
}

// Sets what both kinds of hero pet share; position, hit points, owner and speed are the caller's
// part. A model height of -1 stands in when the row has none.
static void dress(const CCNetGhost& ghost, const Value& look, const Value& grade, const Value& owner, bool usedItem, const Value& titles) {
    ghost.set(net_type, GHOST_HERO);
    ghost.set(net_height, look["modelheight"] ? look["modelheight"] : Value(-1));
    ghost.set(net_name, net().nameOfPet(look, owner));
    ghost.set(net_guild_name, net().chanceOfPet(grade, usedItem));         // the plate's second line
    ghost.set(net_cloth, look["resId"]);
    ghost.set(net_weapon, 0);
    ghost.set(net_wing, 0);
    ghost.set(net_title, net().getHeroTitle(titles));
}

// The avatar is looked up by id, so both callers add the ghost first.
static void shineWithElements(const Value& id) { CCGhostManager::getPixesAvatarByID(id).addEffect("HERO_YUANSU", kElementEffect, -1); }

// The own pet -----------------------------------------------------------------------------------------------------

static bool fights(const Value& pet) { return pet && pet["lv"].num() >= 0 && pet["status"] == HERO_ATTACK; }

CCNetGhost CompanionState::addMyHero() {
    const NetClient& me = net();
    const Value& pet = me.hero;
    Value look = GameConfigManager::getHero(pet["resId"]);
    Value grade = GameConfigManager::getHeroByLv(pet["lv"]);
    // Nothing is added and an empty ghost returned unless the pet fights and both its look and its
    // level have a row.
    if (!fights(pet) || !look || !grade) return {};
    CCNetGhost ghost = knownOr(NetCC::getGhostByID(pet["id"]));
    takeValues(ghost, pet, {{net_id, "id"}, {net_x, "x"}, {net_y, "y"}, {net_hp, "hp"}, {net_maxhp, "maxHp"}});
    Value speed = me.getPlayerValue(net_speed);
    ghost.set(net_owner_id, me.mId);
    ghost.set(net_not_selected, true);             // a touch means what stands behind it
    ghost.set(net_dir, DIR_DOWN);
    ghost.set(net_speed, speed ? speed : Value(1));
    dress(ghost, look, grade, me.playerData["name"], pet["mabi"].num() > 0, pet["titleList"]);
    NetCC::addNetGhost(ghost, pet["id"]);

    // preDelay is in seconds, the clock in ms. With a pause of 20 and the last talk 5 seconds ago,
    // a pet that is added again waits 15; once the pause is over, or before any talk, it waits
    // only kFirstTalk.
    double rest = preDelay > 0 ? preDelay - (game::getTime() - preTime) / 1000 : 0;
    nextTalk_ = Scheduler::once(rest > 0 ? rest : kFirstTalk, [this] { createHeroTalk(); });
    createMyHeroYuanSuEffect();
    return ghost;
}

void CompanionState::createHeroTalk() {
    int level = net().mLevel;
    // Levels run from 1 up to, but not including, maxLevel. Returning here schedules nothing, so
    // the chain ends until addMyHero starts it anew.
    if (level < 1 || level >= GameConfigManager::heroTalkCfg.maxLevel || !fights(net().hero)) return;
    GameConfigManager::HeroLine line = GameConfigManager::getRandomHeroTalk();
    preTime = game::getTime();
    preDelay = line.delay;
    // The next talk is scheduled only from this callback, with the delay drawn together with the
    // text; the fight and level conditions are tested again then.
    MainRole::addTalkText(net().hero["id"], line.text, [this, delay = line.delay] {
        nextTalk_ = Scheduler::once(delay, [this] { createHeroTalk(); });
    });
}

void CompanionState::createMyHeroYuanSuEffect() const {
    if (fights(net().hero) && net().mYuanSuPetStatus != 0) shineWithElements(net().hero["id"]);
}

std::string CompanionState::getMyHeroTitle() const { return net().getHeroTitle(net().hero["titleList"]); }

bool CompanionState::checkMyHeroTitle(const Value& wanted) const {
    for (const Value& title : net().hero["titleList"].items())
        if (title == wanted) return true;
    return false;
}

// Those in sight --------------------------------------------------------------------------------------------------

static bool hiddenOf(const Value& owner) { return owner != net().mId && G_ShieldPet > 0; }

void CompanionState::_addHero(const Value& pet) const {
    Value id = pet["id"];
    Value look = GameConfigManager::getHero(pet["resId"]);
    Value grade = GameConfigManager::getHeroByLv(pet["lv"]);
    if (!look || !grade) return;
    CCNetGhost ghost = knownOr(NetCC::getGhostByID(id));
    takeValues(ghost, pet,
               {{net_id, "id"}, {net_owner_id, "chrId"}, {net_x, "currentX"}, {net_y, "currentY"}, {net_hp, "hp"}, {net_maxhp, "maxHp"}});
    ghost.set(net_dir, DIR_UP_RIGHT);
    ghost.set(net_speed, 1);
    // The own pet is never shielded; those of others are while G_ShieldPet is above 0.
    ghost.set(net_shield, hiddenOf(pet["chrId"]));
    ghost.set(net_not_selected, pet["chrId"] == net().mId);    // who comes onto a map sees the own one among all others
    dress(ghost, look, grade, pet["name"], pet["mabiRate"].num() > 0, pet["titleList"]);
    NetCC::addNetGhost(ghost, id);
    if (pet["ysheroStauts"] == 1) shineWithElements(id);
}

// Without a record the player's own eyePet is taken. A pet that is not set to attack is ignored,
// and a ghost it already has stays as it is.
void CompanionState::addEyeHero(const Value& given) const {
    Value pet = given ? given : net().eyePet;
    if (!pet || pet["status"] != HERO_ATTACK) return;
    bool own = pet["chrId"] == net().mId;
    std::string look = pet["resId"].str();
    std::string owner = pet["name"].str();
    // The template's id serves as the key when the record names no look of its own.
    Value row = GameConfigManager::getSpritePet(look.empty() ? pet["templateId"] : Value(look));

    CCNetGhost ghost = knownOr(NetCC::getGhostByID(pet["id"]));
    takeValues(ghost, pet, {{net_id, "id"}, {net_owner_id, "chrId"}, {net_x, "currentX"}, {net_y, "currentY"}});
    // The own one is a follower that cannot be selected and is registered for pickup below;
    // another player's is an ordinary hero ghost.
    ghost.set(net_type, own ? GHOST_FOLLOWER : GHOST_HERO);
    ghost.set(net_shield, hiddenOf(pet["chrId"]));
    ghost.set(net_not_selected, own);
    ghost.set(net_dir, DIR_DOWN);
    ghost.set(net_speed, G_FOLLOWER_MOVE_BASE);
    // No hit points are read from this record, so the ghost gets 1 of 1.
    for (int key : {net_hp, net_maxhp}) ghost.set(key, 1);
    for (int key : {net_weapon, net_wing}) ghost.set(key, 0);
    if (row) {
        // A record without an owner's name is labelled with the player's.
        ghost.set(net_name, nameOfPet(row, owner.empty() ? net().playerData["name"] : Value(owner)));
        ghost.set(net_cloth, row["resId"]);
    }
    NetCC::addNetGhost(ghost, pet["id"]);
    if (own) PickupHeroManager::addPickupHero(ghost);
}

// No id means the own eye pet, and only then does picking up return to the player; with an id just
// that ghost is removed. If no id is found either way, no ghost is touched.
void CompanionState::ghostRemoveEyePet(const Value& given) const {
    Value id = given;
    if (!id) {
        MainRole::setAutoPlayerPick(true);         // the own pet leaves, so the player picks things up again
        id = net().eyePet["id"];
    }
    if (id) net()._ghostRemove(id);
}
