// Blows between the player and the monsters or other players. What a skill does beside its harm stands in combat.json.
#include <algorithm>
#include <cmath>

#include "core/clock.h"
#include "core/random.h"
#include "practice/rules/tables.h"
#include "practice/world/world.h"

namespace Practice {

namespace {

enum Result { Hit = 1, Critical = 2 };

Value skillRow(const Value& fullId) {
    for (const Value& row : rows("GameSkills").items())
        if (row["id"] == fullId.i64() / 1000 && row["lv"] == fullId.i64() % 1000) return row;
    return {};
}

Value living(const Value& state, const Value& id) {
    for (const Value& figures : {monsters(state), state["players"][here(state).map]})
        for (const Value& figure : figures.items())
            if (figure["id"] == id && figure["curHp"].num() > 0 && figure["death"] != 1) return figure;
    return {};
}

bool isPlayer(const Value& figure) { return !figure["templateId"]; }

// Takes so much of the target's first shield that stands, else of its life, and answers what the client is told of it.
Value wound(const Value& target, double harm, Result result) {
    constexpr int kUnchanged = -1;
    static constexpr Key kShields[]{"curfengHp", "curhuoHp", "curbingHp", "curleiHp"};
    const Key* standing = std::ranges::find_if(kShields, [&](Key shield) { return target[shield].num() > 0; });
    const Key struck = standing == std::end(kShields) ? Key("curHp") : *standing;
    target.set(struck, std::max(0.0, target[struck].num() - std::floor(harm)));

    Value hit{
        {"id", target["id"]},      {"status", 1},
        {"attackResult", result},  {"curHp", target["curHp"]},
        {"curneijia", kUnchanged}, {"death", target["curHp"].num() <= 0 ? 1 : 0},
    };
    for (Key shield : kShields) hit.set(shield, kUnchanged);
    hit.set(struck, target[struck]);
    return hit;
}

Value strike(const Value& player, const Value& skill, const Value& monster) {
    constexpr double kWeight = 3, kSkillWeight = 4.5, kLeastCritical = 0.1;
    bool plain = skill["maxLv"] == 1;
    bool critical = randomReal() < std::max(kLeastCritical, player["baoji"].num());
    double harm = (plain ? kWeight : kSkillWeight) * randomInt(player["minAttack"].i(), player["maxAttack"].i());
    return critical ? wound(monster, 2 * harm, Critical) : wound(monster, harm, Hit);
}

bool onOneTile(const Value& one, const Value& other) {
    return one["currentX"] == other["currentX"] && one["currentY"] == other["currentY"];
}

// One tile away from the player.
void knockBack(const Value& player, const Value& monster, const Value& hit) {
    constexpr int kMovedBack = 3;
    if (onOneTile(player, monster)) {
        monster.set("currentX", monster["currentX"].i() + 1);
    } else {
        for (Key axis : {Key("currentX"), Key("currentY")})
            monster.set(axis, monster[axis].i() + std::clamp(monster[axis].i() - player[axis].i(), -1, 1));
    }
    hit.set("type", kMovedBack);
    hit.set("x", monster["currentX"]);
    hit.set("y", monster["currentY"]);
}

// A blow of a monster, another player or the pet.
void tellBlow(Call& call, const Value& striker, const Value& target, const Value& hit) {
    const Value blow{
        {"id", striker["id"]},
        {"skillId", call.state()["combat"]["bite"]},
        {"type", 0},
        {"targetX", target["currentX"]},
        {"targetY", target["currentY"]},
        {"list", List{hit}},
    };
    call.send(S_351_SkillUseResp, blow);
}

// Only a boss above the player's level kills.
void strikeBack(Call& call, const Value& monster) {
    constexpr int kBoss = 3;
    Value player = call.player();
    if (player["curHp"].num() <= 0 || Clock::now() < call.state()["combat"]["heldUntil"][monster["id"]].num()) return;
    Value row = table("GameMonsters")[monster["templateId"]];
    double strength = isPlayer(monster) ? monster["lv"].num() * kBoss : row["lv"].num() * row["quality"].num();
    double harm = std::max(1.0, strength * (0.5 + randomReal() / 2));
    if (row["quality"].i() < kBoss || row["lv"].i() <= player["lv"].i()) harm = std::min(harm, player["curHp"].num() - 1);
    tellBlow(call, monster, player, wound(player, harm, Hit));
}

// A pet that is out joins in. The last blow is always the player's.
void letPetStrike(Call& call, const Value& monster) {
    constexpr int kFighting = 0;
    const Value pet = call.player()["beauty"];
    if (pet["status"] != kFighting) return;
    const Value hit = wound(monster, std::min(call.player()["minAttack"].num(), monster["curHp"].num() - 1), Hit);
    tellBlow(call, pet, monster, hit);
}

// A buff that forbids attacks keeps the monster from striking back.
void afflict(Call& call, const Value& monster, const Value& buffId) {
    constexpr int kForbidsAttack = 2;              // a place in a buff's "pars"
    Value buff = table("GameBuffs")[buffId];
    if (buff["pars"][kForbidsAttack].i() > 0) call.state()["combat"]["heldUntil"].set(monster["id"], Clock::now() + buff["lastTime"].num());
    call.perform("buff", {{"id", monster["id"]}, {"buff", buffId}});
}

}  // namespace

// The player's cast, as message 351 tells it. Those who were struck fall, or the first of them strikes back.
STEP("cast", "value") {
    Value cast = args[1];
    Value player = call.player();
    Value skill = skillRow(cast["skillId"]);
    if (!skill || player["curHp"].num() <= 0) return;
    Value does = call.state()["combat"]["skills"][skill["id"].str()];

    List hits, struck;
    for (const Value& id : cast["list"].items()) {
        Value monster = living(call.state(), id);
        if (!monster) continue;
        Value hit = strike(player, skill, monster);
        if (does["knocks"] || onOneTile(player, monster)) knockBack(player, monster, hit);
        hits.push(hit);
        struck.push(monster);
    }
    call.send(S_351_SkillUseResp,
              {{"id", player["id"]},
               {"skillId", cast["skillId"]},
               {"type", 0},
               {"angle", cast["angle"]},
               {"targetX", cast["targetX"]},
               {"targetY", cast["targetY"]},
               {"list", hits}});
    for (const Value& monster : struck.items()) {
        if (monster["curHp"].num() <= 0) {
            monster.set("death", 1);
            call.emit(isPlayer(monster) ? "defeat" : "kill", monster);
        } else if (does["struck"]) {
            afflict(call, monster, does["struck"]);
        }
    }
    if (Value first = living(call.state(), struck[1]["id"])) {
        letPetStrike(call, first);
        strikeBack(call, first);
    }
    call.emit("cast", {{"skill", skill["id"]}});
}

}  // namespace Practice
