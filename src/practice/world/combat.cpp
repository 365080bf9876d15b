// The blows of the player and of his pet. What a skill does beside its harm stands in combat.json, what the foes do in foes.cpp.
#include <algorithm>
#include <cmath>

#include "app/const/elements.h"
#include "core/clock.h"
#include "core/random.h"
#include "practice/game.h"
#include "practice/rules/tables.h"
#include "practice/world/attributes.h"
#include "practice/world/fighters.h"
#include "practice/world/foes.h"
#include "practice/world/ground.h"
#include "practice/world/might.h"
#include "practice/world/pace.h"
#include "practice/world/passives.h"
#include "practice/world/wonders.h"

namespace Practice {

namespace {

Value skillRow(const Value& fullId) { return rowWith("GameSkills", {{"id", fullId.i64() / 1000}, {"lv", fullId.i64() % 1000}}); }

bool comesAgain(const Value& figure) { return !isPlayer(figure) && !figure["id"].str().starts_with("monster"); }       // not spawned

// The share of a monster's life that the art of subduing an element takes from its shield.
double shareOfShield(const Call& call, const Value& element) {
    for (const Value& art : call.state()["pre"]["ysFuMoLvList"].items())
        if (art["intValue"] == element)
            return rowWith("GameYuanSuFuMoCfgs", {{"type", element}, {"lv", art["intValue2"]}})["skillId"].num();
    return 0;
}

// The art of subduing now and then takes a share of a monster's life, but not of a boss's; that of an element takes of its shield.
// One item doubles the chance, another one adds to the share.
double subdued(const Call& call, const Value& foe) {
    constexpr double kChance = 0.1;
    const bool doubled = attribute(call.state(), "attr_pro") == 1;
    if (isPlayer(foe) || randomReal() >= (doubled ? 2 * kChance : kChance)) return 0;
    if (const Key* shield = shieldOf(foe)) return std::floor(foe["hp"].num() * shareOfShield(call, shield - std::begin(kShields) + 1));
    if (qualityOf(foe) == MonsterQuality::Boss) return 0;
    const std::string level = attribute(call.state(), "attr_FMLevel").str();
    return std::floor(foe["hp"].num() * (table("GameFuMo")[level]["skillId"].num() + attribute(call.state(), "attr_FMAdd").num() / 100));
}

// The art of cutting, once learnt, takes a thousandth of a monster's life for each of its levels, whatever his armour.
double cut(const Call& call, const Value& foe) {
    constexpr int kCutting = 140000;
    constexpr double kShare = 0.001;
    if (isPlayer(foe) || shieldOf(foe)) return 0;
    for (const Value& known : call.player()["list"].items())
        if (known["id"].i64() / 1000 == kCutting)
            return std::floor(foe["hp"].num() * kShare * static_cast<double>(known["id"].i64() % 1000));
    return 0;
}

// All sixteen pieces of the primordial spirit's gear now and then do harm that no guard lowers.
double trueHarm(const Call& call, const Value& foe) {
    if (!happens(call, passiveShare(call.state(), Passive::TrueHarmRate))) return 0;
    return passiveNumber(call.state(), Passive::TrueHarm) * paceAgainst(call, foe);
}

// Some bosses throw a part of the harm back: in the whole fight their row's share of the player's life, but never the last blow.
void throwBack(Call& call, const Value& foe, double harm) {
    const double share = table("GameMonsters")[foe["templateId"]]["throwsBack"].num();
    const Value player = call.player();
    const double life = player["curHp"].num(), back = std::floor(share * player["hp"].num() * harm / foe["hp"].num());
    if (back > 0 && life > 1) setAttribute(call, "net_hp", std::max(1.0, life - back));
}

Value strike(Call& call, const Value& skill, const Value& foe) {
    if (happens(call, missRate(call.state()))) return wound(foe, 0, Missed);
    const Might might = mightOf(call.state(), skill, kindOf(foe));
    const bool critical = randomReal() < call.player()["baoji"].num() + might.critical;
    const double attack = ownAttack(call, foe) * timesBySets(call, foe);
    const double harm = attack * might.harm * (critical ? might.criticalHarm : 1), elemental = std::floor(attack * might.elemental);
    const double taken = subdued(call, foe), cutOff = cut(call, foe);
    const double whole = harm + elemental + taken + cutOff + trueHarm(call, foe);
    const Value hit = wound(foe, whole, critical ? Critical : Hit);
    if (elemental > 0) hit.set("ysHp", elemental);
    if (taken > 0) hit.set("fuMoHp", taken);
    if (cutOff > 0) hit.set("qiege", cutOff);
    heal(call, harm * might.healing);
    if (!isPlayer(foe)) throwBack(call, foe, whole);
    if (randomReal() < might.slowing) slow(call, foe);
    if (might.burns) afflict(call, foe, "TY_zhuoshao");
    if (happens(call, passiveShare(call.state(), Passive::DragonRate))) callDragon(call);
    if (!isPlayer(foe) && happens(call, passiveShare(call.state(), Passive::ParalysisRate))) paralyse(call, foe);
    return hit;
}

bool onOneTile(const Value& one, const Value& other) {
    return one["currentX"] == other["currentX"] && one["currentY"] == other["currentY"];
}

// One tile away from the player, if one can stand there.
void knockBack(const Call& call, const Value& foe, const Value& hit) {
    constexpr int kMovedBack = 3;
    const Place player = here(call.state());
    Place behind{player.map, foe["currentX"].i(), foe["currentY"].i()};
    if (onOneTile(call.player(), foe)) {
        behind = freeNear({player.map, player.x + 1, player.y});
    } else {
        behind.x += std::clamp(behind.x - player.x, -1, 1);
        behind.y += std::clamp(behind.y - player.y, -1, 1);
        if (!isFree(behind)) return;
    }
    foe.set("currentX", behind.x);
    foe.set("currentY", behind.y);
    hit.set("type", kMovedBack);
    hit.set("x", behind.x);
    hit.set("y", behind.y);
}

// After the pet's last evolution also those who fight beside him.
void letPetParalyse(Call& call, const Value& pet, const Value& monster) {
    constexpr int kMost = 5;
    int free = pet["aoe"] == 1 || pet["experienceAOETime"].num() > Clock::wallMillis() ? kMost - 1 : 0;
    paralyse(call, monster);
    for (const Value& foe : livingFoes(call.state()))
        if (foe["id"] != monster["id"] && !isPlayer(foe) && free-- > 0) paralyse(call, foe);
}

// Its element adds to each of a pet's blows as much as its page says: more with the elixirs, and now and then twice.
double elementOfPet(const Call& call, const Value& monster) {
    const Value pre = call.state()["pre"];
    if (pre["ysheroStauts"] != 1) return 0;
    double more = 0, luck = passiveShare(call.state(), Passive::PetLuck);
    for (const Value& taken : pre["ysHeroDanList"].items()) {
        const Value elixir = rowWith("GameYuanSuPetCfgs", {{"itemId", taken["strValue"]}});
        const bool isOfElement = elixir["type"].i() <= Elements::kCount;       // the others bring luck
        (isOfElement ? more : luck) += taken["intValue"].num() * elixir["bfb"].num();
    }
    const double harm = table("GameYuanSuConst")["yshero_sh"]["value"].num() * (1 + more / Elements::kCount);
    return std::floor(harm * (randomReal() < luck ? 2 : 1) * paceAgainst(call, monster));
}

constexpr int kPetsAttack = 3, kPetsParalysis = 5;     // in the "magicPar" of a pet's level

// What its blow is worth, in blows of its owner: its page tells a share, and items and titles make it stronger.
double strengthOfPet(const Call& call, const Value& pet, const Value& level) {
    constexpr double kOfOwner = 0.15, kAttackAsStrong = 400'000;
    constexpr double kByTitle = 2.0 / 3;           // all three rented titles make it three times as strong
    constexpr double kByPower = 1;                 // 宠物神力, sold among the offers
    constexpr double kByCharm = 0.2;
    const Value combat = call.state()["combat"];
    const bool isCharmed = combat["blessed"]["heroAttackBUff"].num() > Clock::wallMillis();
    const double charms = isCharmed ? std::max(1.0, combat["layers"]["heroAttackBUff"].num()) : 0;
    const bool hasPower = call.state()["activity"]["of"]["kf_czth01"]["status"]["czth01_6"] == 2;
    const double share = kOfOwner + level[kPetsAttack][1].num() / kAttackAsStrong;
    return share * (1 + kByPower * hasPower + kByCharm * charms + kByTitle * static_cast<double>(pet["titleList"].size()));
}

// A pet that is out joins in, more often with the item for that, and may paralyse whom it strikes. The last blow is always the
// player's.
void letPetStrike(Call& call, const Value& monster) {
    constexpr int kFighting = 0;
    constexpr double kSecondBlow = 0.5, kByItem = 0.5;
    const Value pet = call.player()["beauty"];
    if (pet["status"] != kFighting) return;
    const Value level = table("GameHeros")[pet["lv"].str()]["magicPar"];
    const Value plain = skillRow(Value(plainSkill(call.player()["vocation"].i())));
    const Might might = mightOf(call.state(), plain, kindOf(monster));
    const double harm = ownAttack(call, monster) * (might.harm + might.elemental) * strengthOfPet(call, pet, level);
    for (int blows = pet["attackSpeedItem"] == 1 && randomReal() < kSecondBlow ? 2 : 1; blows > 0; --blows) {
        const double elemental = elementOfPet(call, monster);
        const Value hit = wound(monster, std::min(harm + elemental, monster["curHp"].num() - 1), Hit);
        if (elemental > 0) hit.set("ysHp", elemental);
        tellBlow(call, pet, monster, hit);
    }

    const double paralysis = level[kPetsParalysis][1].num() + (pet["mabi"] == 1 ? kByItem : 0);
    if (!isPlayer(monster) && randomReal() < paralysis) letPetParalyse(call, pet, monster);
}

// Who was struck falls, or suffers on.
void afterBlow(Call& call, const Value& foe, const Value& skill, const Value& does) {
    if (foe["curHp"].num() <= 0) {
        foe.set("death", 1);
        if (comesAgain(foe)) call.perform("fall", foe);
        call.emit(isPlayer(foe) ? "defeat" : "kill", foe);
    } else if (does["struck"]) {
        afflict(call, foe, does["struck"]);
        for (int second = 1; second < does["seconds"].i(); ++second)
            call.game.later(second, call, List{List{"wear down", foe["id"], 1000 * skill["id"].i64() + skill["lv"].i64()}});
    }
}

struct Blows {
    List hits, struck;
    bool spared = false;                           // a player who would have been struck
};

// In peace all players are spared.
Blows strikeEach(Call& call, const Value& targets, const Value& skill, const Value& does) {
    constexpr int kPeace = 0;                      // an attack mode
    const Value player = call.player();
    Blows blows;
    for (const Value& id : targets.items()) {
        Value monster = living(call.state(), id);
        if (!monster) continue;
        if (isPlayer(monster) && player["attackMode"].i() == kPeace) {
            blows.spared = true;
            continue;
        }
        Value hit = strike(call, skill, monster);
        anger(call, monster);
        blows.hits.push(hit);
        if (hit["attackResult"] == Missed) continue;
        if (onOneTile(player, monster) || (does["knocks"] && qualityOf(monster) < MonsterQuality::Boss)) knockBack(call, monster, hit);
        blows.struck.push(monster);
    }
    return blows;
}

}  // namespace

// The player's cast, as message 351 tells it.
STEP("cast", "value") {
    Value cast = args[1];
    Value player = call.player();
    Value skill = skillRow(cast["skillId"]);
    if (!skill || player["curHp"].num() <= 0) return;
    Value does = call.state()["combat"]["skills"][skill["id"].str()];
    if (does["own"]) embolden(call.state(), skill, table("GameBuffs")[does["own"]]["lastTime"].num());

    const auto [hits, struck, spared] = strikeEach(call, cast["list"], skill, does);
    call.send(S_351_SkillUseResp,
              {{"id", player["id"]},
               {"skillId", cast["skillId"]},
               {"type", 0},
               {"angle", cast["angle"]},
               {"targetX", cast["targetX"]},
               {"targetY", cast["targetY"]},
               {"list", hits}});
    if (spared && struck.empty()) call.send(S_15_NoticeClientScript, {{"id", "e_peaceful"}});
    for (const Value& monster : struck.items()) afterBlow(call, monster, skill, does);
    if (Value first = living(call.state(), struck[1]["id"])) letPetStrike(call, first);
    call.emit("cast", {{"skill", skill["id"]}});
}

// Poison strikes again, but never the last blow.
STEP("wear down", "value value") {
    const Value foe = living(call.state(), args[1]);
    if (!foe) return;
    strike(call, skillRow(args[2]), foe);
    setLife(call, foe, std::max(1.0, foe["curHp"].num()));
}

}  // namespace Practice
