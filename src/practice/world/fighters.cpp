/*
 * Finds the fighters on the player's map, sorts them by kind and quality, and changes their life.
 * A blow takes two calls in order: wound lowers a shield or the life and returns an entry about
 * it, then tellBlow sends that entry and reads the target as the blow left it. The helpers that
 * slow or hold a foe only move times in the "combat" state, which the foes' turn compares with the
 * clock.
 */
#include "practice/world/fighters.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "app/const/attributes.h"
#include "app/const/elements.h"
#include "core/clock.h"
#include "practice/rules/tables.h"
#include "practice/world/attributes.h"
#include "practice/world/world.h"

namespace Practice {

// Monsters are searched before players, so a monster wins if both bear the same id. A figure needs
// life above 0 and no death mark, since either alone can rule it out.
Value living(const Value& state, const Value& id) {
    for (const Value& figures : {monsters(state), state["players"][here(state).map]})
        for (const Value& figure : figures.items())
            if (figure["id"] == id && figure["curHp"].num() > 0 && figure["death"] != 1) return figure;
    return {};
}

// Foes that are dead or gone are skipped here but keep their entry; the step "let foes act"
// removes it.
std::vector<Value> livingFoes(const Value& state) {
    std::vector<Value> found;
    for (const auto& [id, mind] : state["combat"]["foes"].fields())
        if (const Value foe = living(state, std::string(id.text()))) found.push_back(foe);
    return found;
}

bool isPlayer(const Value& figure) { return !figure["templateId"]; }

// The clamp turns a missing quality, read as 0, into 1. harmOf uses the result as an index into
// its shares.
int qualityOf(const Value& figure) {
    return isPlayer(figure) ? MonsterQuality::Elite
                            : std::clamp(table("GameMonsters")[figure["templateId"]]["quality"].i(), 1, MonsterQuality::Boss);
}
// Reads other keys than the "cur" ones in kShields, so the answer stays the same while wound wears
// the shields down.
bool hasElements(const Value& figure) {
    return std::ranges::any_of(Elements::kWords, [&](std::string element) { return figure[element + "hp"].num() > 0; });
}
bool isAscensionBoss(const Value& figure) {
    constexpr int kTab = 2;                        // of the boss hall
    const Value boss = isPlayer(figure) ? Value() : rowWith("GameTJBoss", {{"monConfig", figure["templateId"]}});
    return boss && rowWith("GameBossgroup", {{"id", boss["groupId"]}})["tabType"] == kTab;
}
FoeKind kindOf(const Value& figure) {
    return isPlayer(figure) ? FoeKind::Player : qualityOf(figure) == MonsterQuality::Boss ? FoeKind::Boss : FoeKind::Monster;
}
double levelOf(const Value& figure) {
    return isPlayer(figure) ? figure["lv"].num() : table("GameMonsters")[figure["templateId"]]["lv"].num();
}

// The order of kShields decides which shield is struck first. The pointer leads into that constant
// array, so it stays valid.
const Key* shieldOf(const Value& target) {
    const Key* standing = std::ranges::find_if(kShields, [&](Key shield) { return target[shield].num() > 0; });
    return standing == std::end(kShields) ? nullptr : standing;
}

Value wound(const Value& target, double harm, BlowResult result) {
    constexpr int kUnchanged = -1;
    const Key* shield = shieldOf(target);
    const Key struck = shield ? *shield : Key("curHp");
    // One blow strikes one pool only, and what exceeds a shield is lost: 50.7 against a shield of
    // 30 leaves the shield at 0 and the life untouched.
    target.set(struck, std::max(0.0, target[struck].num() - std::floor(harm)));

    Value hit{
        {"id", target["id"]},      {"status", 1},
        {"attackResult", result},  {"curHp", target["curHp"]},
        {"curneijia", kUnchanged}, {"death", target["curHp"].num() <= 0 ? 1 : 0},
    };
    // This must come before the struck pool is written, or its new value would be overwritten with
    // -1.
    for (Key one : kShields) hit.set(one, kUnchanged);
    hit.set(struck, target[struck]);
    return hit;
}

void heal(Call& call, double life) {
    const Value player = call.player();
    if (life > 0) setAttribute(call, "net_hp", std::min(player["hp"].num(), std::floor(player["curHp"].num() + life)));
}

void slow(const Call& call, const Value& foe) {
    constexpr double kSlowed = 3000;               // ms
    // Added to the time already set, so two calls delay the next blow by 6000 ms. act sets that
    // time before it bites, so a delay from within the bite lasts.
    if (const Value mind = call.state()["combat"]["foes"][foe["id"]]) mind.set("next", mind["next"].num() + kSlowed);
}

static void afflict(Call& call, const Value& monster, const Value& buffId, double part) {
    constexpr int kForbidsAttack = 2;              // a place in a buff's "pars"
    const Value buff = table("GameBuffs")[buffId];
    const double lasts = part * buff["lastTime"].num();
    if (buff["pars"][kForbidsAttack].i() > 0) call.state()["combat"]["heldUntil"].set(monster["id"], Clock::wallMillis() + lasts);
    call.perform("buff", {{"id", monster["id"]}, {"buff", buffId}, {"lasts", lasts}});
}

void afflict(Call& call, const Value& monster, const Value& buffId) { afflict(call, monster, buffId, 1); }

void paralyse(Call& call, const Value& monster) {
    constexpr double kOnBosses = 0.1;              // of the usual time
    afflict(call, monster, "Mabi", qualityOf(monster) == MonsterQuality::Boss ? kOnBosses : 1);
}

void setLife(Call& call, const Value& foe, double life) {
    foe.set("curHp", life);
    const Value told{{"intValue", Const::attributeIndex("net_hp")}, {"strValue", foe["curHp"].str()}};
    call.send(S_353_updatePlayerAttr, {{"id", foe["id"]}, {"list", List{told}}});
}

// Goes past the shields, unlike wound. With life 5 and harm 9.8, 5 - 9 gives -4, which is raised
// to 1.
void weaken(Call& call, const Value& foe, double harm) { setLife(call, foe, std::max(1.0, foe["curHp"].num() - std::floor(harm))); }

// Job 2 gives 100001 + 20000 = 120001, and with the level "120001001".
std::string plainSkill(int job) { return std::to_string(100001 + 10000 * job) + "001"; }

// From a blow the client learns only of the shields of whom the player aims at. That the last one broke, all are told.
static void tellBrokenShields(Call& call, const Value& target, const Value& hit) {
    // Only the pool just struck can be 0 here, as wound marks the others -1. Later blows on bare
    // life therefore don't repeat the message.
    const bool breaksOne = std::ranges::any_of(kShields, [&](Key shield) { return hit[shield] == 0; });
    if (!breaksOne || shieldOf(target)) return;
    List told;
    for (const char* shield : {"attr_feng_hp", "attr_huo_hp", "attr_bing_hp", "attr_lei_hp"})
        told.push({{"intValue", Const::attributeIndex(shield)}, {"strValue", "0"}});
    call.send(S_353_updatePlayerAttr, {{"id", target["id"]}, {"list", told}});
}

void tellBlow(Call& call, const Value& striker, const Value& target, const Value& hit) {
    const Value blow{
        {"id", striker["id"]},
        {"skillId", striker["vocation"] ? Value(plainSkill(striker["vocation"].i())) : call.state()["combat"]["bite"]},
        {"type", 0},
        {"targetX", target["currentX"]},
        {"targetY", target["currentY"]},
        {"list", List{hit}},
    };
    call.send(S_351_SkillUseResp, blow);
    tellBrokenShields(call, target, hit);
}

}  // namespace Practice
