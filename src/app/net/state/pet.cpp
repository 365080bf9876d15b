/*
 * Keeps the player's pet record, its figure on the map and the panels about it in step with the
 * server. Most messages pass their fields one by one through setHeroInfoByKey, which stores each
 * and reacts to it, and then tell the interface by EVENT_PET_CHANGE what kind of change it was.
 * Where level or look may have changed, the name is refreshed between the two, once all the fields
 * are stored. The message for the first pet replaces the whole record instead, and until there is
 * a record single fields are ignored.
 */
#include "app/net/NetClient.h"

#include "app/const/Const.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "native/world/avatars.h"
#include "native/world/ghosts.h"

constexpr int kSwitchButtonLevel = 70;             // from here on the pet's level matters to the upgrade switch

static void itemWasUsed(const char* itemId) {
    LayerManager::close("Panel_bag");
    LayerManager::open("Panel_pet_base", {{"tab", 1}, {"use_id", itemId}});
    net().dispatchEvent(EVENT_USE_CZTH_CHANGE);
}

static void levelChanged(const Value& before, const Value& now) {
    Value old = GameConfigManager::getHeroByLv(before);
    Value reached = GameConfigManager::getHeroByLv(now);
    // The panel opens only when the new level reaches a higher jieji, not at each level. If either
    // level has no row, it stays closed, but the check below still runs.
    if (old && reached && reached["jieji"].num() > old["jieji"].num()) LayerManager::open("Panel_hero_get", {{"lv", now}});
    if (now.i() >= kSwitchButtonLevel) RedNodeManager::checkQH();
}

// Reads the new resId from the record, so the field has to be stored before this is called.
static void lookChanged(const CCNetGhost& ghost, const Value& hero) {
    Value look = GameConfigManager::getHero(hero["resId"]);
    Avatar avatar = CCGhostManager::getPixesAvatarByID(hero["id"]);
    if (!look || !avatar) return;
    ghost.setNetValue(Const::net_height, look["modelheight"] ? look["modelheight"] : Value(-1));
    ghost.setNetValue(Const::net_name, net().nameOfPet(look, net().playerData["name"]));
    ghost.setNetValue(Const::net_cloth, look["resId"]);
    avatar.handleAvatarChange();
}

void PetState::setHeroInfoByKey(Key field, const Value& value) {
    if (!hero) return;
    // Taken before the record is written; afterwards old and new could no longer be compared.
    Value before = hero[field];
    bool changed = !value.same(before);
    auto is = [&](Key name) { return field.hash() == name.hash(); };
    hero.set(field, value);

    // Status is acted on even when it is the same as before, unlike the item, level and look
    // fields.
    if (is("status") && value == Const::HERO_ATTACK) net().addMyHero();
    if (is("status") && value == Const::HERO_REST) net()._ghostRemove(hero["id"]);
    if (is("mabi") && changed) itemWasUsed("I4200001");
    if (is("attackSpeedItem") && changed) itemWasUsed("I4201001");
    if (is("lv") && changed) levelChanged(before, value);

    // Looked up only after the status steps, which add or remove the figure. What stands above
    // also works for a pet that is not on the map.
    CCNetGhost ghost = NetCC::getGhostByID(hero["id"]);
    if (!ghost) return;
    if (is("resId") && changed) lookChanged(ghost, hero);
    if (is("hp")) ghost.setNetValue(Const::net_hp, value);
    if (is("maxHp")) ghost.setNetValue(Const::net_maxhp, value);
}

void PetState::updateSelfHeroName() const {
    Value look = GameConfigManager::getHero(hero["resId"]);
    Value grade = GameConfigManager::getHeroByLv(hero["lv"]);
    Avatar avatar = CCGhostManager::getPixesAvatarByID(hero["id"]);
    if (!look || !grade || !avatar) return;
    CCNetGhost ghost = avatar.getNetGhost();
    ghost.setNetValue(Const::net_name, net().nameOfPet(look, net().playerData["name"]));
    ghost.setNetValue(Const::net_guild_name, net().chanceOfPet(grade, hero["mabi"].num() > 0));
    avatar.updateName();
}

void PetState::changePetAttackType(bool toActive, bool toPassive) {
    if (!hero) return;
    bool active = hero["attackType"].i() == 1;
    // The request names no mode, so nothing is sent when the pet is already in the wanted one. If
    // both flags are set, toActive wins.
    if ((toActive && active) || (toPassive && !toActive && !active)) return;
    // Becomes true for toActive and false for a plain switch; a call with toPassive alone leaves
    // it as it was.
    if (toActive || !toPassive) passiveChangePetAttackType = toActive;
    net().sendPbMsg(C_1174_NULL);
}

// Messages -------------------------------------------------------------------------------------------------------

enum class PetChange { AttackMode = 1, Level, Look, Status, Created };

static void changed(PetChange what) { net().dispatchEvent(EVENT_PET_CHANGE, {{"bType", what}}); }

static void take(const Value& msg, std::initializer_list<Key> fields) {
    for (const Key& field : fields) net().setHeroInfoByKey(field, msg[field]);
}

SERVER_MESSAGE(S_1174_BeautyBuilder) {             // follows or attacks
    if (result != 0) return;
    net().setHeroInfoByKey("attackType", msg["attackType"].i());
    changed(PetChange::AttackMode);
}

SERVER_MESSAGE(S_1176_BeautyBuilder) {             // levelled
    take(msg, {"lv", "resId", "hp", "moveSpeed", "attackSpeed", "maxHp", "titleList", "aoe", "experienceAOETime"});
    net().updateSelfHeroName();
    changed(PetChange::Level);
    net().dispatchEvent(EVENT_JINRITUIJIAN_CWQM_CHANGE);
}

SERVER_MESSAGE(S_1175_BeautyBuilder) {
    take(msg, {"resId"});
    net().updateSelfHeroName();
    changed(PetChange::Look);
}

SERVER_MESSAGE(S_1185_BeautyBuilder) {             // whatever changed; -1 stands for the rest
    for (const auto& [field, value] : msg.fields()) {
        // The -1 may come as a number or as text. A 0 is a real value and is stored.
        bool told = value.isList() ? field.text() == "titleList" : value != -1 && value != "-1";   // an absent list reads as empty
        if (told) net().setHeroInfoByKey(field, value);
    }
    net().updateSelfHeroName();
    changed(PetChange::Status);
}

SERVER_MESSAGE(S_1173_BeautyBuilder) {             // sent out or called back
    // The status stands after place and health, so these are already in the record when addMyHero
    // is called for it.
    take(msg, {"y", "x", "titleList", "hp", "maxHp", "attackSpeed", "status", "experienceAOETime"});
    changed(PetChange::Status);
}

SERVER_MESSAGE(S_1171_BeautyBuilder) {             // the first one
    net().hero = msg;
    changed(PetChange::Created);
}
