// Blows between the player and the monsters or other players. What a skill does beside its harm stands in combat.json.
#include <algorithm>
#include <cmath>

#include "core/clock.h"
#include "core/durations.h"
#include "core/random.h"
#include "practice/game.h"
#include "practice/rules/tables.h"
#include "practice/world/attributes.h"
#include "practice/world/fighters.h"
#include "practice/world/ground.h"
#include "practice/world/might.h"
#include "practice/world/pace.h"
#include "practice/world/wonders.h"

namespace Practice {

namespace {

Value skillRow(const Value& fullId) { return rowWith("GameSkills", {{"id", fullId.i64() / 1000}, {"lv", fullId.i64() % 1000}}); }

bool comesAgain(const Value& figure) { return !isPlayer(figure) && !figure["id"].str().starts_with("monster"); }       // not spawned

// What they do to each other --------------------------------------------------------------------------------------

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

constexpr double kUnresisted = 0.1;                // of the paralyses, by monsters

// What the god form adds to his blows ("harm"), or takes off those he suffers ("cover"), while it lasts.
double ofForm(const Value& state, Key what) {
    const Value form = state["combat"]["form"];
    return Clock::wallMillis() < form["until"].num() ? form[what].num() : 0;
}

// What "100%攻击" of the player does now. His pet has a share of it.
double ownAttack(const Call& call, const Value& foe) {
    constexpr double kWeight = 2.6, kWhenOpen = 2;
    const Value player = call.player();
    const bool isLucky = randomReal() < luck(call.state());
    const int most = player["maxAttack"].i();
    const double attack = kWeight * grownHarm(call.state(), kindOf(foe)) * (isLucky ? most : randomInt(player["minAttack"].i(), most));
    const bool isOpen = Clock::wallMillis() < call.state()["combat"]["foes"][foe["id"]]["openUntil"].num();
    const double fury = call.state()["combat"]["fury"].num() + ofForm(call.state(), "harm");
    return attack * paceAgainst(call, foe) * (1 + fury) * (isOpen ? kWhenOpen : 1);
}

// All sixteen pieces of the primordial spirit's gear now and then do harm that no guard lowers.
double trueHarm(const Call& call, const Value& foe) {
    if (!happens(call, passiveShare(call.state(), "阴阳灭世斩几率"))) return 0;
    return passiveNumber(call.state(), "阴阳灭世斩造成真实伤害") * paceAgainst(call, foe);
}

Value strike(Call& call, const Value& skill, const Value& foe) {
    constexpr double kLeastCritical = 0.1;
    const Might might = mightOf(call.state(), skill, kindOf(foe));
    const bool critical = randomReal() < std::max(kLeastCritical, call.player()["baoji"].num()) + might.critical;
    const double attack = ownAttack(call, foe) * timesBySets(call, foe);
    const double harm = attack * might.harm * (critical ? might.criticalHarm : 1), elemental = std::floor(attack * might.elemental);
    const double taken = subdued(call, foe), cutOff = cut(call, foe);
    const Value hit = wound(foe, harm + elemental + taken + cutOff + trueHarm(call, foe), critical ? Critical : Hit);
    if (elemental > 0) hit.set("ysHp", elemental);
    if (taken > 0) hit.set("fuMoHp", taken);
    if (cutOff > 0) hit.set("qiege", cutOff);
    heal(call, harm * might.healing);
    if (randomReal() < might.slowing) slow(call, foe);
    if (might.burns) afflict(call, foe, "TY_zhuoshao");
    if (happens(call, passiveShare(call.state(), "造成伤害时，有"))) callDragon(call);
    if (!isPlayer(foe) && happens(call, kUnresisted * passiveShare(call.state(), "麻痹目标的几率提高"))) afflict(call, foe, "Mabi");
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

// The first skill of a job, with its level.
std::string plainSkill(int job) { return std::to_string(100001 + 10000 * job) + "001"; }

// A blow of a monster, another player or the pet.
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
}

// What a blow takes of the player: a share of his life, by the foe's kind and level and by his own armour.
double harmOf(const Value& player, const Value& foe) {
    constexpr double kShares[]{0, 0.008, 0.015, 0.027};        // by quality
    constexpr double kWeakest = 0.2, kStrongest = 6;           // of what both levels say
    constexpr double kStrongestOnArmour = 1.5;                 // when the player wears what is usual at his level
    constexpr double kLeastGuard = 10, kGuardOfALevel = 4;     // the defence that is usual
    const double level = std::max(1.0, player["lv"].num());
    const double defence = std::max(1.0, (player["minDefence"].num() + player["maxDefence"].num()) / 2);
    const double guard = std::clamp(std::sqrt((kLeastGuard + kGuardOfALevel * level) / defence), 0.3, 1.5);
    const double lead = std::clamp(levelOf(foe) / level, kWeakest, guard <= 1 ? kStrongestOnArmour : kStrongest);
    return player["hp"].num() * kShares[qualityOf(foe)] * lead * guard;
}

// A beginner whom a boss has beaten finds him a little weaker each time, until one falls.
double mercy(const Call& call, const Value& foe) {
    constexpr double kOfEachDefeat = 0.6;
    constexpr int kLastBeginnerLevel = 99;
    const bool isBeginner = call.player()["lv"].i() <= kLastBeginnerLevel && qualityOf(foe) == MonsterQuality::Boss;
    return isBeginner ? std::pow(kOfEachDefeat, call.state()["combat"]["defeats"].num()) : 1;
}

// What a blow takes of his life. That is the harm that he is meant to suffer as long as his inner armour bears its part of the
// blow, and more when it is used up. The whale makes each point of it worth more.
double throughArmour(const Call& call, double harm) {
    constexpr double kLargestPart = 0.2;
    const Value player = call.player();
    const double part = std::min(kLargestPart, player["neijia"].num() / std::max(1.0, player["hp"].num()));
    const double whole = harm / (1 - part), ofAPoint = 1 + call.state()["gives"]["neijiadikang_zl"].num();
    const double points = std::min(player["curneijia"].num(), std::ceil(whole * part / ofAPoint));
    player.set("curneijia", player["curneijia"].num() - points);
    return whole - std::min(whole * part, points * ofAPoint);
}

void bite(Call& call, const Value& foe, double times, BlowResult result) {
    constexpr double kMost = 0.6;                  // of the player's life, at one blow
    constexpr double kHealed = 0.2;
    const Value player = call.player();
    if (randomReal() < passiveShare(call.state(), "移动时有")) return;         // he has dodged it
    if (happens(call, passivePercent(call.state(), "受到攻击时有"))) return;
    if (randomReal() < passiveShare(call.state(), "受击时有")) slow(call, foe);
    const double cover = 1 - call.state()["combat"]["cover"].num() - ofForm(call.state(), "cover");
    const double harm = harmOf(player, foe) * grownGuard(call.state(), kindOf(foe)) * mercy(call, foe) * cover * times *
                        (0.75 + randomReal() / 2);
    const double armour = player["curneijia"].num();
    const Value hit = wound(player, throughArmour(call, std::clamp(harm, 1.0, player["hp"].num() * kMost)), result);
    if (player["curneijia"] != armour) hit.set("curneijia", player["curneijia"]);
    tellBlow(call, foe, player, hit);
    const Value combat = call.state()["combat"];
    if (player["curHp"].num() > 0) {
        if (const double healed = passivePercent(call.state(), "受到攻击时有概率恢复自身");
            healed > 0 && happensAgain(call, kHealed, "生命，每"))
            heal(call, player["hp"].num() * healed);
        return;
    }
    if (qualityOf(foe) == MonsterQuality::Boss) combat.set("defeats", combat["defeats"].i() + 1);
    if (happens(call, passiveShare(call.state(), "原地复活的几率提高"))) call.game.later(1, call, List{List{"do", "stand up by the ring"}});
}

// The foes --------------------------------------------------------------------------------------------------------

// Who was struck remembers it: the state's "foes" has for each when he was struck first and last, when he strikes next, and
// from where he came.
void anger(const Call& call, const Value& foe) {
    constexpr double kFirstBlow = 700, kFirstSlam = 7000;      // ms
    for (const Value& statue : call.state()["combat"]["lifeless"].items())
        if (statue == foe["templateId"]) return;
    const double now = Clock::wallMillis();
    const Value foes = call.state()["combat"]["foes"];
    if (!foes.has(foe["id"]))
        foes.set(foe["id"],
                 {{"since", now}, {"next", now + kFirstBlow}, {"slam", now + kFirstSlam}, {"x", foe["currentX"]}, {"y", foe["currentY"]}});
    foes[foe["id"]].set("struck", now);
}

void walk(Call& call, const Value& foe, const Place& to) {
    if (foe["currentX"] == to.x && foe["currentY"] == to.y) return;
    foe.set("currentX", to.x);
    foe.set("currentY", to.y);
    call.send(S_154_MoveResp, {{"id", foe["id"]}, {"x", to.x}, {"y", to.y}});
}

void makeWhole(Call& call, const Value& foe) {
    if (foe["curHp"] == foe["hp"]) return;
    setLife(call, foe, foe["hp"].num());
    call.send(S_15_NoticeClientScript, {{"id", "e_boss_whole"}, {"pars", List{table("GameMonsters")[foe["templateId"]]["name"]}}});
}

// Now and then a boss lifts his arm. A ring on the ground shows where the blow will fall, and who leaves it in time is not
// struck: so by hand one fights better than the automatic does.
void liftArm(Call& call, const Value& foe) {
    constexpr char kRing[] = "xj1002";             // a row of GameTraps
    constexpr double kSeconds = 2.2;
    constexpr int kWarnings = 4;                   // then he knows
    const Place place = here(call.state());
    const std::string ring = newId(call.state(), "ring");
    call.send(S_4004_InitEyeTrap,
              {{"chrList", List{Record{{"id", ring}, {"resId", kRing}, {"chrId", foe["id"]}, {"x", place.x}, {"y", place.y}}}}});
    const Value combat = call.state()["combat"];
    if (combat["warned"].i() < kWarnings) {
        combat.set("warned", combat["warned"].i() + 1);
        call.send(S_15_NoticeClientScript, {{"id", "e_leave_ring"}});
    }
    const Value blow{{"ring", ring}, {"foe", foe["id"]}, {"map", place.map}, {"x", place.x}, {"y", place.y}};
    call.game.later(kSeconds, call, List{List{"slam", blow}});
}

// Who fights beside others is struck less often: now and then a helper bears the blow.
bool strikesHelper(Call& call, const Value& foe) {
    constexpr double kDrawn = 0.5;                 // by a helper, where the player draws 1
    constexpr double kHarm = 0.02, kStands = 0.3;  // shares of a helper's life
    const Value helpers = call.state()["combat"]["helpers"];
    const double drawn = kDrawn * static_cast<double>(helpers.size());
    if (randomReal() * (1 + drawn) >= drawn) return false;
    const Value helper = living(call.state(), helpers[randomInt(1, static_cast<int>(helpers.size()))]["id"]);
    if (!helper) return false;
    const double life = helper["hp"] ? helper["hp"].num() : helper["maxHp"].num();
    tellBlow(call, foe, helper, wound(helper, helper["curHp"].num() > kStands * life ? kHarm * life : 0, Hit));
    return true;
}

void act(Call& call, const Value& foe, const Value& mind) {
    constexpr int kReach = 2;                      // tiles
    constexpr double kPause = 2000, kPauseOfSlams = 12000, kStep = 300;        // ms
    const double now = Clock::wallMillis();
    if (now < mind["next"].num() || now < call.state()["combat"]["heldUntil"][foe["id"]].num()) return;
    const Place player = here(call.state());
    const int x = foe["currentX"].i() - player.x, y = foe["currentY"].i() - player.y;
    const int gap = std::max(std::abs(x), std::abs(y));
    mind.set("next", now + kPause);
    if (gap > kReach) {
        walk(call, foe, freeNear({player.map, player.x + std::clamp(x, -1, 1), player.y + std::clamp(y, -1, 1)}));
        mind.set("next", now + gap * kStep);
    } else if (qualityOf(foe) == MonsterQuality::Boss && !isPlayer(foe) && !call.game.hurried && now >= mind["slam"].num()) {
        liftArm(call, foe);
        mind.set("slam", now + kPauseOfSlams);
    } else if (!strikesHelper(call, foe)) {
        bite(call, foe, 1, Hit);
    }
}

// After the pet's last evolution also those who fight beside him.
void paralyse(Call& call, const Value& pet, const Value& monster) {
    constexpr int kMost = 5;
    int free = pet["aoe"] == 1 || pet["experienceAOETime"].num() > Clock::wallMillis() ? kMost - 1 : 0;
    afflict(call, monster, "Mabi");
    for (const Value& foe : livingFoes(call.state()))
        if (foe["id"] != monster["id"] && !isPlayer(foe) && free-- > 0) afflict(call, foe, "Mabi");
}

// Its element adds to each of a pet's blows as much as its page says: more with the elixirs, and now and then twice.
double elementOfPet(const Call& call, const Value& monster) {
    constexpr int kElements = 4;                   // the first elixirs; the others bring luck
    const Value pre = call.state()["pre"];
    if (pre["ysheroStauts"] != 1) return 0;
    double more = 0, luck = passiveShare(call.state(), "元素宠物攻击时有");
    for (const Value& taken : pre["ysHeroDanList"].items()) {
        const Value elixir = rowWith("GameYuanSuPetCfgs", {{"itemId", taken["strValue"]}});
        (elixir["type"].i() <= kElements ? more : luck) += taken["intValue"].num() * elixir["bfb"].num();
    }
    const double harm = table("GameYuanSuConst")["yshero_sh"]["value"].num() * (1 + more / kElements);
    return std::floor(harm * (randomReal() < luck ? 2 : 1) * paceAgainst(call, monster));
}

// A pet that is out joins in, harder and more often with the items for that, and may paralyse whom it strikes; monsters mostly
// resist. The last blow is always the player's.
void letPetStrike(Call& call, const Value& monster) {
    constexpr int kFighting = 0, kAttack = 3, kParalysis = 5;      // the latter two in a pet's "magicPar"
    constexpr double kOfOwner = 0.15, kAttackAsStrong = 400'000;   // so its page says
    constexpr double kTitlesWorth = 2.0 / 3;       // all three rented titles make it three times as strong
    constexpr double kByItem = 0.5, kSecondBlow = 0.5, kByCharm = 0.2;
    const Value pet = call.player()["beauty"];
    if (pet["status"] != kFighting) return;
    const Value combat = call.state()["combat"];
    const bool isStronger = combat["blessed"]["heroAttackBUff"].num() > Clock::wallMillis();
    const double strength = 1 + (isStronger ? kByCharm * std::max(1.0, combat["layers"]["heroAttackBUff"].num()) : 0) +
                            kTitlesWorth * static_cast<double>(pet["titleList"].size());
    const Value own = table("GameHeros")[pet["lv"].str()]["magicPar"];
    const double share = kOfOwner + own[kAttack][1].num() / kAttackAsStrong;
    const Value plain = skillRow(Value(plainSkill(call.player()["vocation"].i())));
    const Might might = mightOf(call.state(), plain, kindOf(monster));
    const double harm = ownAttack(call, monster) * (might.harm + might.elemental) * share * strength;
    for (int blows = pet["attackSpeedItem"] == 1 && randomReal() < kSecondBlow ? 2 : 1; blows > 0; --blows) {
        const double elemental = elementOfPet(call, monster);
        const Value hit = wound(monster, std::min(harm + elemental, monster["curHp"].num() - 1), Hit);
        if (elemental > 0) hit.set("ysHp", elemental);
        tellBlow(call, pet, monster, hit);
    }

    const double paralysis = own[kParalysis][1].num() + (pet["mabi"] == 1 ? kByItem : 0);
    if (!isPlayer(monster) && randomReal() < paralysis * kUnresisted) paralyse(call, pet, monster);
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

    List hits, struck;
    for (const Value& id : cast["list"].items()) {
        Value monster = living(call.state(), id);
        if (!monster) continue;
        Value hit = strike(call, skill, monster);
        if (onOneTile(player, monster) || (does["knocks"] && qualityOf(monster) < MonsterQuality::Boss)) knockBack(call, monster, hit);
        anger(call, monster);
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
            if (comesAgain(monster)) call.perform("fall", monster);
            call.emit(isPlayer(monster) ? "defeat" : "kill", monster);
        } else if (does["struck"]) {
            afflict(call, monster, does["struck"]);
            for (int second = 1; second < does["seconds"].i(); ++second)
                call.game.later(second, call, List{List{"wear down", monster["id"], cast["skillId"]}});
        }
    }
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

// A boss does not let go of who stays in his sight.
static bool forgives(const Call& call, const Value& foe, const Value& mind) {
    constexpr double kForgives = 10000;            // ms
    constexpr int kSight = 8;                      // tiles
    if (Clock::wallMillis() - mind["struck"].num() <= kForgives) return false;
    const Place player = here(call.state());
    const int far = std::max(std::abs(player.x - foe["currentX"].i()), std::abs(player.y - foe["currentY"].i()));
    return qualityOf(foe) != MonsterQuality::Boss || far > kSight;
}

// Each who was struck comes near and strikes back. Left alone, he goes home.
STEP("let foes act", "") {
    constexpr double kTenSeconds = 10000;          // ms
    const Value combat = call.state()["combat"], foes = combat["foes"];
    const double now = Clock::wallMillis();
    if (now >= combat["tenth"].num()) {
        combat.set("tenth", now + kTenSeconds);
        workEachTenSeconds(call);
    }
    letDragonStrike(call);
    for (const auto& [id, mind] : foes.fields()) {
        const std::string name(id.text());
        const Value foe = living(call.state(), name);
        const bool isOver = !foe || call.player()["curHp"].num() <= 0 || forgives(call, foe, mind);
        const bool isLate = isOver || now - mind["since"].num() > kMinuteMs;
        if (foe && isLate && hasOneMinute(foe)) {
            makeWhole(call, foe);
            mind.set("since", now);
        }
        if (!isOver) {
            act(call, foe, mind);
            continue;
        }
        foes.remove(name);
        if (foe) walk(call, foe, {here(call.state()).map, mind["x"].i(), mind["y"].i()});
    }
}

// Inner armour grows back each second, much faster after a fight.
STEP("mend armour", "") {
    constexpr double kPart = 0.05;                 // of the whole, without a whale
    const Value state = call.state(), player = call.player();
    const double whole = player["neijia"].num();
    double more = attribute(state, "attr_NeiJiaRe").num();
    if (state["combat"]["foes"].empty()) more += std::max(whole * kPart, state["gives"]["neijiafzdRecovery_zl_a"].num());
    if (more > 0) setAttribute(call, "net_neijia", std::min(whole, std::ceil(player["curneijia"].num() + more)));
}

constexpr int kReach = 3;                          // tiles

int tilesBetween(const Value& one, const Value& other) {
    return std::max(std::abs(one["currentX"].i() - other["currentX"].i()), std::abs(one["currentY"].i() - other["currentY"].i()));
}

bool standsThere(const Call& call, const Place& place, const Value& butHim) {
    for (const Value& one : call.state()["players"][place.map].items())
        if (one != butHim && one["currentX"] == place.x && one["currentY"] == place.y) return true;
    return false;
}

// Beside the monster, where no other player stands.
Place besideFoe(const Call& call, const Value& helper, const Value& foe) {
    Place spot;
    for (auto [x, y] : {std::pair{2, -2}, {-1, 3}, {2, 3}, {-2, -2}, {3, 0}, {-3, 1}}) {
        spot = freeNear({here(call.state()).map, foe["currentX"].i() + x, foe["currentY"].i() + y});
        if (!standsThere(call, spot, helper)) break;
    }
    return spot;
}

// Another player on the map comes near the monster and strikes it, for a share of its life.
STEP("assist", "value value value") {
    const Value foe = living(call.state(), args[2]);
    const Value helper = living(call.state(), args[1]);
    if (!foe || !helper) return;
    if (tilesBetween(helper, foe) > kReach) return walk(call, helper, besideFoe(call, helper, foe));
    const double harm = std::min(foe["hp"].num() * args[3].num(), foe["curHp"].num() - 1);     // the last blow is the player's
    tellBlow(call, helper, foe, wound(foe, std::max(0.0, harm), Hit));
}

// He turns on the player before he was struck.
STEP("provoke", "value") {
    if (const Value foe = living(call.state(), args[1])) anger(call, foe);
}

// The boss's arm comes down on the ring that it has shown. A blow that falls on nobody leaves him open for a while.
STEP("slam", "value") {
    constexpr double kTimes = 8;                   // an ordinary blow
    constexpr double kOpenFor = 5000;              // ms, when it falls on nobody
    constexpr int kRadius = 1;                     // tiles
    const Value blow = args[1];
    call.send(S_354_IdMsg, {{"strValue", blow["ring"]}});
    call.send(S_173_NoticeMultipleToLeaveResp, {{"list", List{blow["ring"]}}});
    const Place player = here(call.state());
    const Value foe = living(call.state(), blow["foe"]);
    const bool isIn = std::max(std::abs(player.x - blow["x"].i()), std::abs(player.y - blow["y"].i())) <= kRadius;
    if (!foe || player.map != blow["map"].str() || call.player()["curHp"].num() <= 0) return;
    if (isIn) return bite(call, foe, kTimes, Critical);
    const Value mind = call.state()["combat"]["foes"][foe["id"]];
    if (!mind) return;                             // nobody fights him any more
    mind.set("openUntil", Clock::wallMillis() + kOpenFor);
    call.send(S_15_NoticeClientScript, {{"id", "e_boss_open"}});
}

}  // namespace Practice
