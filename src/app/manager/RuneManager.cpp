/*
 * Keeps rune slots in a table by player and skill, and reads from them how a skill or the effect
 * of a buff has to be drawn. Both of the drawing questions go through getUserRunesBySkillId, which
 * asks net() for the own player and the table for the others. A player's entry goes when its ghost
 * is removed; init and dispose empty the whole table.
 */
#include "app/manager/RuneManager.h"

#include <unordered_map>

#include "app/manager/config/items.h"
#include "app/net/NetClient.h"
#include "native/world/ghost.h"

namespace RuneManager {

namespace {

struct State {
    std::unordered_map<std::string, Record> runeDatas;         // player -> skill, as text -> slots
    EventProxy events;
} var;

// Five texts rather than an empty value, so that callers can walk the slots also for a player or
// skill without an entry.
Value empty_rune() { return List{"null", "null", "null", "null", "null"}; }

void handleGhostRemoved(const Value& event) { removeUserRunes(CCNetGhost(event["par"]).NetAttr(Const::net_id)); }

}  // namespace

void init() {
    dispose();
    var.events.addEventListener(EVENT_GHOST_REMOVE, handleGhostRemoved);
}

void dispose() {
    var.events.removeAllEventListeners();
    cleanAllData();
}

void initUserRunes(const Value& playerId, const Value& skills) {
    for (const Value& skill : skills.items()) updateUserRunes(playerId, skill);
}

void updateUserRunes(const Value& playerId, const Value& skill) { var.runeDatas[playerId.str()].set(skill["token"].str(), skill["list"]); }
void removeUserRunes(const Value& playerId) { var.runeDatas.erase(playerId.str()); }
void cleanAllData() { var.runeDatas.clear(); }

Value getUserRunesBySkillId(const Value& playerId, const Value& prefix) {
    if (playerId == net().mId) return net().getJueXingFuWenEquipBySkill(prefix);
    // find adds no entry for an unknown player, as [] on the map would.
    auto player = var.runeDatas.find(playerId.str());
    Value slots = player == var.runeDatas.end() ? Value() : player->second[prefix.str()];
    return slots ? slots : empty_rune();
}

std::optional<RuneAction> getSkillRuneAction(const Value& playerId, const Value& prefix) {
    constexpr int kSting = 110005, kSecondSting = 110006;      // the second has the runes of the first, and one copy more
    bool second = prefix.i() == kSecondSting;
    for (const Value& slot : getUserRunesBySkillId(playerId, second ? Value(kSting) : prefix).items()) {
        Value rune = GameConfigManager::getGameSkillFuWenById(slot);
        // The first rune with a skillEffect decides; the slots after it are not read.
        if (!rune["skillEffect"]) continue;
        Value params = second ? rune["skillQuantity"].copy() : rune["skillQuantity"];
        // Counts on a copy, so that the configuration row stays as it is: for 110006, [[200, 3]]
        // becomes [[200, 4]].
        if (second && !params[1].empty()) params[1].set(2, params[1][2].num() + 1);
        return RuneAction{rune["skillEffect"].i(), params};
    }
    return std::nullopt;
}

int checkChangeFJDZEffectId(const Value& playerId, int effect) {
    constexpr int kBladeRing = 410015, kItsSkill = 100025;
    if (effect != kBladeRing) return effect;
    for (const Value& slot : getUserRunesBySkillId(playerId, kItsSkill).items()) {
        Value rune = GameConfigManager::getGameSkillFuWenById(slot);
        // The loop goes on after a match: where several slots hold such a rune, the last one
        // decides.
        if (!rune["skillEffect"] && rune["skillQuantity"]) effect = rune["skillQuantity"][1][1].i();
    }
    return effect;
}

}  // namespace RuneManager
