// Travels: to a tile of this map, over several maps on foot, or by a flight where no way leads.
#include <set>

#include "app/const/Const.h"
#include "app/control/main_role/parts.h"
#include "app/control/skill/SkillControl.h"
#include "app/manager/config/maps.h"
#include "app/net/NetClient.h"

using namespace Const;

namespace MainRole {

// Starts a travel, carries it over the maps and ends it. startAutoMove notes the goal, and
// _doAutoMove sets off toward the tile or the first teleport of a searched path; when it finds no
// path, autoFindPathFailed tries a flight instead. checkAutoMove begins each further leg from the
// path and target kept in net(). needAutoMove marks a travel that is noted but has not set off:
// _doAutoMove does nothing without it and clears it once the way is known.
static void forgetDestination() {
    needAutoMove = false;
    _autoMoveMapId = {};
    _autoMoveX = _autoMoveY = -1;
}

void startAutoMoveToMap(const Travel& travel, bool keepSkill) {
    if (!canMove()) return;
    // The same goal again while walking must not restart the walk; at most a missing task target
    // is filled in.
    bool underWay = isMoving() && travel.mapId == _autoMoveMapId && travel.x == _autoMoveX && travel.y == _autoMoveY;
    if (underWay) {
        if (!_taskTarget) _taskTarget = travel.taskTarget;
        return;
    }
    stopMoveAndFight(keepSkill);
    startAutoMove(travel);
}

void startAutoMove(const Travel& travel) {
    SkillControl::breakCollect();
    needAutoMove = true;
    parts._autoTransferid = travel.transferId;
    _autoMoveMapId = travel.mapId;
    _autoMoveX = travel.x;
    _autoMoveY = travel.y;
    _attackTargetId = {};
    _taskTarget = travel.taskTarget;
    // A travel without a flag leaves the stored one in force; move_to_pos only fills in when none
    // is stored.
    if (travel.flag) parts._autoMoveFlag = travel.flag;
    int flag = parts._autoMoveFlag.value_or(move_to_pos);
    if (travel.noDisplay) {
        tellAutoPlay("autoMoveEnd");
    } else {
        const Value goal{
            {"mapId", travel.mapId}, {"x", travel.x}, {"y", travel.y}, {"transferid", travel.transferId}, {"cmd", travel.taskTarget}};
        tellAutoPlay("autoMove", goal);
    }
    // needAutoMove stays set here, so a later call of _doAutoMove can still set off.
    if (getState() != STATE_IDLE && !isMoving()) return;           // when the present action has ended
    if (!_doAutoMove(travel.mapId, travel.x, travel.y, flag)) autoFindPathFailed(travel.mapId, travel.x, travel.y, travel.transferId);
}

// Each leg notes the tile where it began, read from the avatar and not from the cached values.
static void walkTo(int x, int y, int flag) {
    start_point = Tile{getAttr(net_x).i(), getAttr(net_y).i()};
    getMainRole().startAutoMoveToPos(x, y, flag);
}

// To the point that leads to the next map of the path. People are only looked for at the end of the way.
static void walkToNextMap(int flag) {
    std::vector<std::string>& path = net().mCrossMapPath;
    // The path is stored backward, so its last entry is the next map. It must not be empty; both
    // callers check that.
    Value point = GameConfigManager::getMapTeleport(net().mCurMapId, path.back());
    path.pop_back();
    if (flag == move_to_npc) flag = move_to_pos;
    if (flag == walk_to_npc) flag = walk_to_pos;
    if (point) walkTo(point["x"].i(), point["y"].i(), flag);
}

bool _doAutoMove(const Value& mapId, int x, int y, int flag) {
    NetClient& me = net();
    if (!needAutoMove) return false;
    me.m_targetMap = mapId.str();
    if (me.m_targetMap != me.mCurMapId) {
        me.mTargetMapX = x;
        me.mTargetMapY = y;
        me.mCrossMapPath = searchCrossMapPath(me.mCurMapId, mapId);
        // needAutoMove is still set at this point; autoFindPathFailed clears it with the rest of
        // the destination.
        if (me.mCrossMapPath.empty()) return false;
    }
    needAutoMove = false;
    parts.mCrossAutoMove = me.m_targetMap != me.mCurMapId;
    if (parts.mCrossAutoMove) walkToNextMap(flag);
    else walkTo(x, y, flag);
    return true;
}

// True when another leg has begun. From A over B to C the path is {C, B}: setting off from A takes
// B away, the call on B takes C away, and the call on C finds the travel there and walks to the
// tile, if there is one.
bool checkAutoMove() {
    NetClient& me = net();
    if (!parts.mCrossAutoMove) return false;
    const bool hasTile = me.mTargetMapX != -1;     // else the travel ends as soon as it is on that map
    const bool there = me.mCurMapId == me.m_targetMap;
    parts.mCrossAutoMove = !there && !me.mCrossMapPath.empty();
    int flag = parts._autoMoveFlag.value_or(move_to_pos);
    if (there && hasTile) walkTo(me.mTargetMapX, me.mTargetMapY, flag);
    else if (parts.mCrossAutoMove) walkToNextMap(flag);
    return (there && hasTile) || parts.mCrossAutoMove;
}

// Depth first over the ways between the maps, so not always the shortest.
std::vector<std::string> searchCrossMapPath(const Value& from, const Value& to) {
    // cameFrom is an index into visited, -1 for the start. Indices stay valid while the vector
    // grows, which pointers would not.
    struct Visit { std::string map; int cameFrom; };
    std::vector<Visit> open{{from.str(), -1}};
    std::vector<Visit> visited;
    std::set<std::string> marked;
    while (!open.empty()) {
        visited.push_back(open.back());
        open.pop_back();
        int now = static_cast<int>(visited.size()) - 1;
        auto at = [&](int index) -> const Visit& { return visited[static_cast<size_t>(index)]; };
        // If start and goal are the same, the path is empty, just as when there is no way, so
        // callers compare the maps first.
        if (at(now).map == to) {
            std::vector<std::string> path;
            // Collected from the goal back and without the start: A, B, C gives {C, B}, the order
            // in which walkToNextMap takes entries off the end.
            for (int step = now; at(step).cameFrom >= 0; step = at(step).cameFrom) path.push_back(at(step).map);
            return path;
        }
        // Marked when put on the list, not when visited, so a map with several neighbours is added
        // once and loops between maps come to an end.
        for (const Value& next : GameConfigManager::mMiniMapConn(at(now).map).items())
            if (marked.insert(next.str()).second) open.push_back({next.str(), now});
    }
    return {};
}

// mapId is a copy because forgetDestination empties _autoMoveMapId, which may be what the caller
// passed.
bool autoFindPathFailed(Value mapId, int x, int y, const Value& transferId) {
    NetClient& me = net();
    if (mapId == me.mCurMapId) return false;
    forgetDestination();
    auto allows = [](const Value& map, Key rule) {
        Value answer = GameConfigManager::getMapInfo(map)[rule];
        // A map without an entry allows it; anything else than 1 forbids it.
        return !answer || answer == 1;
    };
    if (!allows(me.mCurMapId, "canFlyOut") || !allows(mapId, "canFlyIn")) {
        tellAutoPlay("autoMoveEnd");
        me.showErrTxt("当前地图无法寻路");
        return false;
    }
    Value then = _taskTarget;
    Value toMap = GameConfigManager::getMapInfo(mapId)["transferId"];
    // Toward a monster or an npc the given transfer is used if there is one, otherwise that of the
    // map. Without a task target, the flight is followed by going to the tile.
    bool toSomebody = then.isList() && (then[1] == "monster" || then[1] == "npc");
    if (!then) then = List{"goto", mapId, x, y};
    me.flyByTransfer(toSomebody && transferId ? transferId : toMap, then);
    return true;
}

void stopAutoMove() {
    if (!hasAvatar()) return;
    _followTarget = _attackTargetId = _taskTarget = {};
    _moveToNearAttack = lastClickSkill = 0;
    // Cleared before clearMoveState looks at it, so that the pick-up state is not cleared from
    // here.
    parts.manaul2Pick = isAutoMoving = false;
    clearMoveState();
}

void clearMoveState() {
    if (!hasAvatar()) return;
    oldState = -1;
    parts.mCrossAutoMove = false;
    if (parts.manaul2Pick) clearPickState();       // the way led to that drop
    forgetDestination();
    getMainRole().clearAutoMove();
    tellAutoPlay("autoMoveEnd");
}

}  // namespace MainRole
