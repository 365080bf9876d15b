// Whom the main role finds, selects and attacks, and from where.
#include <cmath>

#include "app/const/Const.h"
#include "app/control/ghost_tile.h"
#include "app/control/main_role/parts.h"
#include "app/geometry.h"
#include "app/manager/layers/LayerManager.h"
#include "app/net/NetClient.h"
#include "core/random.h"
#include "native/world/avatars.h"
#include "native/world/monster_quality.h"

using namespace Const;

namespace MainRole {

// The one in view with the least score below 9999; of equals the first. Who has no score does not count.
template <class Score> static CCNetGhost findLeast(int kind, const Score& score) {
    // Stays empty when nobody has a score below the limit; callers test for that.
    CCNetGhost found;
    double least = 9999;
    for (const std::string& id : NetCC::getNearGhost(kind)) {
        CCNetGhost ghost = NetCC::getGhostByID(id);
        std::optional<double> its = score(ghost);
        if (its && *its < least) {
            least = *its;
            found = ghost;
        }
    }
    return found;
}

// Adds the differences of both axes: from (3, 4) to (6, 8) it is 3 + 4 = 7, although diagonal
// steps would need only 4.
static double stepsTo(const CCNetGhost& ghost, Tile from) {
    return std::abs(tileOf(ghost).x - from.x) + std::abs(tileOf(ghost).y - from.y);
}
// Only players can count as fallen here. One whose life is not known still counts as an enemy.
static bool isEnemy(const CCNetGhost& ghost) {
    Value life = ghost.NetAttr(net_hp);
    const bool fell = ghost.NetAttr(net_type) == GHOST_PLAYER && life && life.num() <= 0;      // lies there until he rises
    return ghost.NetAttr(net_pk_relation) == PK_ENEMY && !fell;
}

// Searching --------------------------------------------------------------------------------------------------------

static bool belongsToAnother(const CCNetGhost& ghost) {
    // A monster without an owner and one that belongs to the player himself both pass.
    std::string owner = ghost.NetAttr(attr_guishu_name).str();
    return ghost.NetAttr(net_type) == GHOST_MONSTER && !owner.empty() && owner != net().mOriganlName;
}

// Takes the nearest enemy that may be selected. The attributes are refreshed first, as the
// distance counts from where the figure is now.
CCNetGhost getNearEnemy(int kind) {
    updateAttr();
    auto search = [&](bool unowned) {
        return findLeast(kind, [&](const CCNetGhost& ghost) -> std::optional<double> {
            // This mark only rules a ghost out when monsters are asked for; a search with kind 0
            // does not look at it.
            bool passive = kind == GHOST_MONSTER && ghost.NetAttr(net_bemonster);
            if (ghost.NetAttr(net_not_selected) || passive || !isEnemy(ghost) || (unowned && belongsToAnother(ghost))) return {};
            return stepsTo(ghost, here());
        });
    };
    // On these maps a monster of somebody else is the second choice: the first search leaves such
    // out, and only if it finds nothing does the one below admit them.
    if (SELE_NO_GUISHU_MAP.has(net().mCurMapId) && (kind == GHOST_MONSTER || kind == 0))
        if (CCNetGhost free = search(true)) return free;
    return search(false);
}

// Things to collect are ghosts of the monster kind with their own relation. The distance counts
// from the given tile, not from the figure.
CCNetGhost getNearCpllect(int x, int y) {
    return findLeast(GHOST_MONSTER, [&](const CCNetGhost& ghost) -> std::optional<double> {
        if (ghost.NetAttr(net_pk_relation) != PK_COLLECT) return {};
        return stepsTo(ghost, {x, y});
    });
}

// The first enemy boss in view settles it, at whatever distance.
bool checkNearHaveBoss() {
    for (const std::string& id : NetCC::getNearGhost(GHOST_MONSTER))
        if (CCNetGhost ghost = NetCC::getGhostByID(id); isEnemy(ghost) && ghost.NetAttr(net_monster_quality) == MonsterQuality::Boss)
            return true;
    return false;
}

// Selecting --------------------------------------------------------------------------------------------------------

// Who was selected least often comes next.
static void selectNext(int kind) {
    constexpr std::string_view kRobotMap = "m81004";           // robots stand for players there
    // The score is how often a ghost was selected. With counts 1, 0, 0 the second in the list is
    // taken and goes to 1, so the next call takes the third, and repeated calls go round.
    CCNetGhost next = findLeast(kind, [&](const CCNetGhost& ghost) -> std::optional<double> {
        bool robot = kind == GHOST_MONSTER && ghost.NetAttr(net_job) && net().mCurMapId != kRobotMap;
        if (!isEnemy(ghost) || robot) return {};
        return ghost.NetAttr(net_selected_step).num();
    });
    if (!next) return net().showErrTxt(kind == GHOST_PLAYER ? "附近没有可攻击的玩家" : "附近没有可攻击的怪物");
    // Must be raised before the next call, or the same ghost would win again.
    next.set(net_selected_step, next.NetAttr(net_selected_step).num() + 1);
    CCGhostManager::selectSomeOne(next.NetAttr(net_id));
}
void selecteNearMonster() { selectNext(GHOST_MONSTER); }
void selecteNearPlayer() { selectNext(GHOST_PLAYER); }

// Skips the dead and the one excepted. The score is a squared distance, which gives the same order
// as the distance but reaches the limit of findLeast sooner: 99 tiles straight ahead are 9801 and
// count, 100 are 10000 and do not.
CCNetGhost nearestOf(const Value& templateId, const Value& except) {
    updateAttr();
    return findLeast(GHOST_MONSTER, [&](const CCNetGhost& ghost) -> std::optional<double> {
        if (ghost.NetAttr(net_template_id) != templateId || ghost.NetAttr(net_id) == except || ghost.NetAttr(net_dead)) return {};
        return game::getDistanceSquared(mX, mY, tileOf(ghost).x, tileOf(ghost).y);
    });
}

// An id that is not text is ignored, and so is a search that finds nobody: the present selection
// then stays.
void selecteNearTarget(const Value& templateId, const Value& except) {
    if (!templateId.isText()) return;
    if (const CCNetGhost nearest = nearestOf(templateId, except)) CCGhostManager::selectSomeOne(nearest.NetAttr(net_id));
}

// The old id is needed to take the effect off and to see whether the figure follows that very
// ghost, so it is emptied after both.
void clearAimGhost() {
    CCGhostManager::getPixesAvatarByID(_aimGhostID).remEffect("selected");
    if (_followTarget == _aimGhostID) _followTarget = {};
    _aimGhostID = _attackTargetId = {};
    LayerManager::close("Panel_ghosthead");
}

// The numbers are copied at this moment and do not follow the ghost afterwards; ask again for
// fresh ones. For an unknown id the result tests as false and its fields are not filled.
AimGhost getAimGhost(const Value& id) {
    AimGhost aim{NetCC::getGhostByID(id)};
    if (!aim) return aim;
    aim.mId = aim.NetAttr(net_id);
    aim.mType = aim.NetAttr(net_type).i();
    aim.pkRelation = aim.NetAttr(net_pk_relation).i();
    aim.mX = aim.NetAttr(net_x).i();
    aim.mY = aim.NetAttr(net_y).i();
    aim.mCollectTime = aim.NetAttr(net_collecttime).num();
    aim.mHp = aim.NetAttr(net_hp).num();
    return aim;
}

bool checkTargetCanAttack() { return isEnemy(CCGhostManager::getPixesAvatarByID(_aimGhostID).getNetGhost()); }

bool isAimGhostCanCollect(const Value& id) {
    AimGhost aim = getAimGhost(id);
    return hasAvatar() && aim.mType == GHOST_MONSTER && aim.pkRelation == PK_COLLECT;
}

// Places -----------------------------------------------------------------------------------------------------------

static Tile ahead(Tile from, int direction, int steps) {
    // The mask wraps the direction into 0 to 7, so 8 becomes 0 and -1 becomes 7. Negative steps go
    // backward.
    return {from.x + kSteps[direction & 7].x * steps, from.y + kSteps[direction & 7].y * steps};
}
// Needs a map; the callers make sure of one first.
static bool isFree(Tile tile) { return !NetCC::getMap()->getLogicBlock(tile.x, tile.y); }

// Tries the tile that lies range steps from the target on the figure's side: with the figure at
// (10, 10), the target at (10, 5) and range 3 that is (10, 8). If it is blocked, the avatar
// searches for another. Without a map there is nothing to check against, and the target's own tile
// is returned.
std::optional<Tile> findAttackPos(const Value& id, int range) {
    CCNetGhost target = NetCC::getGhostByID(id);
    if (!target) return {};
    if (!NetCC::getMap()) return tileOf(target);
    Tile place = ahead(tileOf(target), game::getLogicDirection(here(), tileOf(target)), -range);
    return isFree(place) ? place : getMainRole().findAttackPosition(id, range);
}

// With stopAtBlock the way ends before the first blocked tile; otherwise the farthest free tile
// wins, even beyond a block. With range 4 and only the second tile blocked, that gives 1 step or
// 4. The start is returned unchecked when no step is possible.
Tile findDirAttackPos(int x, int y, int direction, int range, bool stopAtBlock) {
    Tile start{x, y};
    if (!NetCC::getMap()) return start;
    if (stopAtBlock) {
        int steps = 0;
        while (steps < range && isFree(ahead(start, direction, steps + 1))) ++steps;
        return ahead(start, direction, steps);
    }
    for (int steps = range; steps > 0; --steps)
        if (Tile tile = ahead(start, direction, steps); isFree(tile)) return tile;
    return start;
}

// From a random tile back toward the figure, until there is a free one.
std::optional<Tile> getRandomMovePos() {
    updateAttr();
    WorldMap* map = NetCC::getMap();
    if (!map) return {};
    // The margin of 2 keeps the draw off the edges of the map.
    Tile drawn{randomInt(2, map->LogicWidth() - 2), randomInt(2, map->LogicHeight() - 2)};
    int direction = game::getLogicDirection(here(), drawn);
    double far = std::hypot(drawn.x - mX, drawn.y - mY);
    // The drawn tile itself is not tried, as counting starts at 1. With the figure 3 and 4 tiles
    // off, far is 5 and up to 6 tiles are tried.
    for (int back = 1; back <= far + 1; ++back)
        if (Tile tile = ahead(drawn, direction, -back); isFree(tile)) return tile;
    return {};
}

}  // namespace MainRole
