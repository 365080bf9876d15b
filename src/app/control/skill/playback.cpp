// Puts a skill on the screen: the caster's action, its effects, and those whom it throws about.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "app/AppUtil.h"
#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/control/skill/parts.h"
#include "app/manager/RuneManager.h"
#include "app/manager/config/wardrobe.h"
#include "app/net/NetClient.h"
#include "app/util.h"
#include "core/random.h"
#include "engine/actions.h"
#include "native/world/avatars.h"
#include "native/world/ghosts.h"

using namespace Const;

namespace SkillControl {

// Turns rows of skill data into avatar actions and world effects. playCastEffects chooses between
// suit, rune and plain effects and hands the choice to playSkillEffect, which reads each entry as
// a list and passes it on to CCGhostManager. The action functions drive an Avatar instead, and
// playDieFly also returns how long its flight lasts, so that the caller can hold back what
// follows. Positions in these lists count from 1.
static double numberOr(const Value& value, double fallback) { return value ? value.num() : fallback; }

// Degrees clockwise from straight up on the screen.
static Vec2 toward(double degrees, double length) {
    // Sine goes to x and cosine to y because 0 degrees is up: 90 gives (length, 0), straight to
    // the right.
    double angle = degrees * std::numbers::pi / 180;
    return {static_cast<float>(std::sin(angle) * length), static_cast<float>(std::cos(angle) * length)};
}

// Actions ----------------------------------------------------------------------------------------------------------

void playSkillAction(const Avatar& avatar, const Value& action, int x, int y) {
    if (action.empty()) return;
    // The last three values of an action are optional; each missing one is replaced on its own.
    auto entry = [&](int position, int fallback) { return action[position] ? action[position].i() : fallback; };
    avatar.handleNotifyUseSkill(action[1].i(), x, y, action[2].num(), entry(3, -1), entry(4, -1), entry(5, 1));
}

void playCollectAction(const Avatar& avatar, double ms, int x, int y) {
    constexpr int kLoops = 999;
    avatar.handleNotifyUseSkill(STATE_CAIJI, x, y, ms, -1, -1, kLoops);
}

void playSkillHitBack(const Avatar& avatar, int state, int x, int y) {
    constexpr double kTime = 320;
    avatar.handleNotifyHitBack(x, y, state, kTime);
}

double playDieFly(const Avatar& attacker, const Avatar& target) {
    constexpr int kShortest = 200, kLongest = 400, kOneJump = 350;     // points
    // With either side out of view there is no flight, and 0 tells the caller not to wait.
    if (!attacker || !target) return 0;
    double away = AppUtil::getAngleByPos(tileOf(attacker.getNetGhost()), tileOf(target.getNetGhost())) + 90;
    const int length = randomInt(kShortest, kLongest);
    auto jump = [&](double seconds, double share, float height) {
        return act::sineInOut(act::jumpBy(seconds, toward(away, length * share), height));
    };
    Action flight = jump(0.1, 1, 100);
    // A throw beyond 350 points touches down on the way. At 390 it jumps 260, slides 3 and jumps
    // the last 130 in 0.1 + 0.05 + 0.16 s, so 310 is returned; a shorter throw returns 100.
    if (length > kOneJump) flight = act::sequence({jump(0.1, 2.0 / 3, 100), act::moveBy(0.05, toward(away, 3)), jump(0.16, 1.0 / 3, 50)});

    Node sprite = target.getSprite();
    // Moves still running on the sprite would pull against the flight, so they end first.
    sprite.stopAllActions();
    sprite.run(act::sequence({flight, act::call([target] { target.nextAction(); })}));
    return std::round(flight.seconds() * 1000);
}

// Effects ----------------------------------------------------------------------------------------------------------

void playSkillEffect(const Value& effects, const Value& ownerId, int direction, int x, int y, bool own) {
    enum Type { OnTargetOrMap = -2, OnBody = 1, OnMap = 2, Spikes = 3, Shake = 7, SpikesAround = 8 };
    for (const Value& effect : effects.items()) {
        if (!effect) continue;
        // A text in place of the type ends the whole list, while an empty effect is merely
        // skipped.
        if (effect[1].isText()) return;
        auto cast = [&](const Value& owner, int type, int facing) {
            CCGhostManager::castSkill(owner, facing, static_cast<float>(x), static_cast<float>(y), type, effect[2].i(), effect[3].num(),
                                      effect[4].num(), numberOr(effect[5], 1), effect[6].num());
        };
        switch (int type = effect[1].i()) {
            case Shake:
                if (own && G_ShowShake > 0) net().dispatchEvent(EVENT_SCENE_SHAKE, {{"delay", effect[2]}});
                break;
            case SpikesAround:
                // The given direction is ignored: spikes go out once per direction, which relies
                // on DIR_UP to DIR_UP_LEFT being consecutive numbers.
                for (int facing = DIR_UP; facing <= DIR_UP_LEFT; ++facing) cast(ownerId, Spikes, facing);
                break;
            case OnTargetOrMap:
                // Follows the aimed ghost for the player's own cast; without an aim, or for other
                // casters, it is laid on the map at x, y.
                if (own && MainRole::_aimGhostID) cast(MainRole::_aimGhostID, OnBody, direction);
                else cast(ownerId, OnMap, direction);
                break;
            default: cast(ownerId, type, direction);
        }
    }
}

Value getSuitSkillEffect(const CCNetGhost& caster, const Value& row) {
    Value fashion = GameConfigManager::getFashionById(caster.NetAttr(net_fashion_cloth));
    if (fashion["suitDisplay"] != 1) return row["suitEffect"];
    Value colours = fashion["skillEffect"];
    if (!colours) return row["selfEffect"];
    // Lists count from 1, so the caster's colour is raised to at least 1. With a single colour the
    // attribute is ignored.
    int colour = colours.size() > 1 ? std::max(1, caster.NetAttr(attr_fashion_ys).i()) : 1;
    List effect;
    for (const Value& number : util::splitList(colours[colour][caster.NetAttr(net_job).i() + 1], ",").items())
        if (number != "") effect.push(number.num());
    // playSkillEffect wants a list of effects, so the single one is wrapped: "2,31,5" becomes {{2,
    // 31, 5}}, of type OnMap.
    List effects;
    effects.push(effect);
    return effects;
}

std::vector<Vec2> getRandomPos(double radius, int count) {
    std::vector<Vec2> ring;
    for (int i = 1; i <= count; ++i) {
        double degrees = 360.0 * i / count;
        // The points are evenly spaced, not random, and multiples of 90 move on by one degree to
        // stay off the axes: a count of 4 gives 91, 181, 271 and 361.
        ring.push_back(toward(std::fmod(degrees, 90) == 0 ? degrees + 1 : degrees, radius));
    }
    return ring;
}

void playCastEffects(const Value& casterId, const Value& row, int direction, Tile target, bool own) {
    auto play = [&](const Value& effects, Tile at) { playSkillEffect(effects, casterId, direction, at.x, at.y, own); };
    CCNetGhost caster = NetCC::getGhostByID(casterId);
    // A suit comes first, so a rune is not even looked up when both the caster and the row have
    // one.
    if (caster.NetAttr(net_wear_suit) && row["suitEffect"]) return play(getSuitSkillEffect(caster, row), target);

    std::optional<RuneManager::RuneAction> rune = RuneManager::getSkillRuneAction(casterId, row["id"]);
    if (rune && rune->b_type == RuneManager::OtherEffects) return play(rune->params, target);
    if (rune && rune->b_type == RuneManager::Ring) {
        Vec2 centre = NetCC::logicPosToPixesPos(static_cast<float>(target.x), static_cast<float>(target.y));
        // Offsets are added in pixels and turned back into tiles, so close points may share a
        // tile. The ring comes on top of the effect at the target itself.
        for (Vec2 offset : getRandomPos(rune->params[1][1].num(), rune->params[1][2].i()))
            play(row["selfEffect"], NetCC::pixesPosToLogicPos(centre + offset));
    }
    play(row["selfEffect"], target);
}

}  // namespace SkillControl
