// What the player's foes do: they come near, strike, lift their arms, and let go of him. Also those who fight beside him.
#include "practice/world/foes.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/clock.h"
#include "core/durations.h"
#include "core/random.h"
#include "practice/game.h"
#include "practice/rules/tables.h"
#include "practice/world/attributes.h"
#include "practice/world/fighters.h"
#include "practice/world/ground.h"
#include "practice/world/guard.h"
#include "practice/world/might.h"
#include "practice/world/pace.h"
#include "practice/world/passives.h"
#include "practice/world/wonders.h"

namespace Practice {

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

namespace {

int tilesBetween(const Value& one, const Value& other) {
    return std::max(std::abs(one["currentX"].i() - other["currentX"].i()), std::abs(one["currentY"].i() - other["currentY"].i()));
}

// The player's life, as the foes reckon with it: what exceeds the usual life of his level counts by its root only, so that more
// life lets him stand longer.
double countedLife(const Value& player) {
    constexpr double kOfAll = 8000, kOfALevel = 470;
    constexpr double kLateLevel = 180, kLateGrowth = 1.6;      // from there on life grows faster than the level
    const double level = player["lv"].num(), life = player["hp"].num();
    const double usual = (kOfAll + kOfALevel * level) * std::max(1.0, std::pow(level / kLateLevel, kLateGrowth));
    return life > usual ? std::sqrt(life * usual) : life;
}

// What a blow takes of the player: a share of his life, by the foe's kind and level and by his own armour.
double harmOf(const Value& state, const Value& foe) {
    constexpr double kShares[]{0, 0.008, 0.015, 0.027};        // by quality
    constexpr double kWeakest = 0.2, kStrongest = 6;           // of what both levels say
    constexpr double kStrongestOnArmour = 1.5;                 // when the player wears what is usual at his level
    constexpr double kLeastGuard = 10, kGuardOfALevel = 4;     // the defence that is usual
    constexpr double kWellGuarded = 0.3;           // from there on more armour does half as much
    const Value player = state["player"];
    const double level = std::max(1.0, player["lv"].num());
    double guard = std::min(1.5, std::sqrt((kLeastGuard + kGuardOfALevel * level) / std::max(1.0, armourOf(state))));
    if (guard < kWellGuarded) guard = (guard + kWellGuarded) / 2;
    const double lead = std::clamp(levelOf(foe) / level, kWeakest, guard <= 1 ? kStrongestOnArmour : kStrongest);
    return countedLife(player) * kShares[qualityOf(foe)] * lead * guard;
}

// At the levels of the main story, bosses strike more weakly after each defeat of the player, until one of them falls.
double mercy(const Call& call, const Value& foe) {
    constexpr double kOfEachDefeat = 0.6;
    constexpr int kLastLevelOfTheStory = 199;
    const bool isInStory = call.player()["lv"].i() <= kLastLevelOfTheStory && qualityOf(foe) == MonsterQuality::Boss;
    return isInStory ? std::pow(kOfEachDefeat, call.state()["combat"]["defeats"].num()) : 1;
}

// What a blow takes of his life: his inner armour bears a part of it until it is used up. The whale makes each point worth more.
double throughArmour(const Call& call, double harm) {
    constexpr double kLargestPart = 0.5;
    const Value player = call.player();
    const double borne = harm * std::min(kLargestPart, saturated(player["neijia"].num(), player["hp"].num()));
    const double ofAPoint = worthOfInnerArmour(call.state());
    const double points = std::min(player["curneijia"].num(), std::ceil(borne / ofAPoint));
    player.set("curneijia", player["curneijia"].num() - points);
    return harm - std::min(borne, points * ofAPoint);
}

void bite(Call& call, const Value& foe, double times, BlowResult result) {
    constexpr double kMost = 0.6;                  // of the player's life, at one blow
    constexpr double kHealed = 0.2;
    const Value player = call.player();
    if (dodges(call)) return tellBlow(call, foe, player, wound(player, 0, Missed));
    if (happens(call, passivePercent(call.state(), Passive::ImmunityRate))) return;
    if (randomReal() < passiveShare(call.state(), Passive::SlowingRate)) slow(call, foe);
    const double cover = 1 - call.state()["combat"]["cover"].num() - ofForm(call.state(), "cover");
    const double harm = harmOf(call.state(), foe) * guardAgainst(call.state(), foe, result) * mercy(call, foe) * cover * times *
                        (0.75 + randomReal() / 2);
    const double armour = player["curneijia"].num();
    const Value hit = wound(player, throughArmour(call, std::clamp(harm, 1.0, player["hp"].num() * kMost)), result);
    if (player["curneijia"] != armour) hit.set("curneijia", player["curneijia"]);
    tellBlow(call, foe, player, hit);
    const Value combat = call.state()["combat"];
    if (player["curHp"].num() > 0) {
        if (const double healed = passivePercent(call.state(), Passive::HealingWhenStruck);
            healed > 0 && happensAgain(call, kHealed, Passive::HealingPause))
            heal(call, player["hp"].num() * healed);
        return;
    }
    if (qualityOf(foe) == MonsterQuality::Boss) combat.set("defeats", combat["defeats"].i() + 1);
    if (happens(call, passiveShare(call.state(), Passive::RevivalRate))) call.game.later(1, call, List{List{"do", "stand up by the ring"}});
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
void liftArm(Call& call, const Value& foe, const Value& mind) {
    constexpr char kRing[] = "xj1002";             // a row of GameTraps
    constexpr double kSeconds = 2.2;
    constexpr int kWarnings = 2;                   // of each fight
    const Place place = here(call.state());
    const std::string ring = newId(call.state(), "ring");
    call.send(S_4004_InitEyeTrap,
              {{"chrList", List{Record{{"id", ring}, {"resId", kRing}, {"chrId", foe["id"]}, {"x", place.x}, {"y", place.y}}}}});
    if (mind["warned"].i() < kWarnings) {
        mind.set("warned", mind["warned"].i() + 1);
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
    constexpr double kCritical = 1.5, kOrdinary = 0.95;        // times a usual blow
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
        liftArm(call, foe, mind);
        mind.set("slam", now + kPauseOfSlams);
    } else if (!strikesHelper(call, foe)) {
        const BlowResult result = resultOfBite(call.state());
        bite(call, foe, result == Critical ? kCritical : kOrdinary, result);
    }
}

// A boss does not let go of who stays in his sight.
bool forgives(const Call& call, const Value& foe, const Value& mind) {
    constexpr double kForgives = 10000;            // ms
    constexpr int kSight = 8;                      // tiles
    if (Clock::wallMillis() - mind["struck"].num() <= kForgives) return false;
    return qualityOf(foe) != MonsterQuality::Boss || tilesBetween(call.player(), foe) > kSight;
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

}  // namespace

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

// Another player on the map comes near the monster and strikes it, for a share of its life.
STEP("assist", "value value value") {
    constexpr int kReach = 3;                      // tiles
    const Value foe = living(call.state(), args[2]);
    const Value helper = living(call.state(), args[1]);
    if (!foe || !helper) return;
    if (tilesBetween(helper, foe) > kReach) return walk(call, helper, besideFoe(call, helper, foe));
    const double harm = std::min(foe["hp"].num() * args[3].num(), foe["curHp"].num() - 1);     // the last blow is the player's
    tellBlow(call, helper, foe, wound(foe, std::max(0.0, harm), Hit));
}

// One blow of somebody, for so much life.
STEP("strike", "value value value") { tellBlow(call, args[1], args[2], wound(args[2], args[3].num(), Hit)); }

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
    const Value mind = call.state()["combat"]["foes"][blow["foe"]];        // none when nobody fights him any more
    if (!foe || !mind || player.map != blow["map"].str() || call.player()["curHp"].num() <= 0) return;
    if (isIn) return bite(call, foe, kTimes, Critical);
    mind.set("openUntil", Clock::wallMillis() + kOpenFor);
    call.send(S_15_NoticeClientScript, {{"id", "e_boss_open"}});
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

}  // namespace Practice
