// The main role's start and end, and what its figure is and may do right now.
#include "app/control/main_role/parts.h"

#include "app/const/Const.h"
#include "app/myutil/current_map.h"
#include "app/net/NetClient.h"
#include "engine/scheduler.h"
#include "native/event_ids.h"
#include "native/events.h"
#include "native/world/avatars.h"

using namespace Const;

namespace MainRole {

// Ties the figure to engine and server. resetMainRole binds the engine's events, reports each own
// step and stop to the server and starts the update every 0.1 s; initVar stops that update and
// empties the shared state, so resetMainRole has to follow before updates run again. The questions
// about the figure read its avatar anew, while updateAttr copies id, tile, direction and job into
// shared variables that other code measures from.
static Scheduler::Handle _updateHandle = 0;

void resetMainRole() {
    constexpr double kTick = 0.1;                  // s
    NativeEvents::bind(EVENT::HOSTEVENT_AUTOMOVE_END, auto_move_end);
    NativeEvents::bind(EVENT::HOSTEVENT_MAINROLE_ACTIONEND, mainrole_action_end);
    NetCC::onOwnStep([](const NetCC::Step& step) {
        net().sendPbMsg(C_154_MapMoveReq, {{"x", step.to.x}, {"y", step.to.y}, {"dir", step.direction}});
    });
    // The cached tile and direction are refreshed before the server hears of the stop.
    NetCC::onOwnRest([](Tile at, int direction) {
        updateAttr();
        net().sendPbMsg(C_156_MapStopReq, {{"x", at.x}, {"y", at.y}, {"dir", direction}});
    });
    // A repeated reset keeps the timer that already runs; a second one would double the updates.
    if (!Scheduler::waits(_updateHandle)) _updateHandle = Scheduler::every(kTick, [](double) { onUpdate(); }, true);
}

// The handle is 0 before the cancel runs, so a second call does not pass on a stale one.
void dispose() { Scheduler::cancel(std::exchange(_updateHandle, 0)); }

// Fighting by itself ends with the next map.
void initVar() {
    dispose();
    parts = {};
    _aimGhostID = _attackTargetId = _followTarget = _selectTarget = _taskTarget = _autoMoveMapId = {};
    curHeroAttackId = curAttackSelfId = "";
    _moveToNearAttack = heroAttackTick = attackSelfTick = lastClickSkill = nextAutoUseSkillId = attackCount = 0;
    _autoMoveX = _autoMoveY = oldState = curAreaId = -1;
    nextAutoUseTime = startStandTime = 0;
    curChaintSkill.reset();
    isCollecting = isReqCollect = needAutoMove = isAutoMoving = _rockCliecked = _autoPickItem = false;
    notControl = isYinShen = isSetAutoShield = printLog = false;
    _autoPlayerPick = true;
    _dropItems.clear();
    ys_st_levels.clear();
}

// All these notices go out as one event; mType tells them apart.
void tellAutoPlay(std::string_view what, const Value& more) {
    more.set("mType", what);
    net().dispatchEvent(EVENT_GUAJI_XUNLU, {{"params", more}});
}

// The figure -------------------------------------------------------------------------------------------------------

Avatar getMainRole() { return CCGhostManager::getMainAvatar(); }
Value getAttr(int key) { return getMainRole().NetAttr(key); }

// -1 stands for no avatar.
int getState() {
    Avatar avatar = getMainRole();
    return avatar ? avatar.PAttr(avatar_state) : -1;
}

bool isDead() { return getState() == STATE_DIE; }
bool isMoving() { return getState() == STATE_WALK || getState() == STATE_RUN; }
int getDir() { return getAttr(net_dir).i(); }

// Without an avatar the cached values stay as they were, and the empty avatar that comes back
// tells the caller so.
Avatar updateAttr() {
    Avatar avatar = getMainRole();
    if (!avatar) return avatar;
    mId = avatar.NetAttr(net_id);
    mX = avatar.NetAttr(net_x).i();
    mY = avatar.NetAttr(net_y).i();
    mDir = avatar.NetAttr(net_dir).i();
    mJob = avatar.NetAttr(net_job).i();
    return avatar;
}

// From where the sprite is drawn, not from net_x and net_y.
Tile getLogicPosPos() { return NetCC::pixesPosToLogicPos(getMainRole().getSprite().position()); }

static bool allowed(int disabled) {
    Avatar avatar = getMainRole();
    return avatar && avatar.PAttr(disabled) == 0;
}
bool canMove() { return allowed(avatar_disable_move); }
bool canAttack() { return allowed(avatar_disable_attack); }
bool canUseMagic() { return allowed(avatar_disable_magic); }

// Checks life first, then the map's rule, then the figure's own bar. The last answer carries its
// text even when the flight is allowed, so callers go by the flag.
static Permission mayFly(Key rule) {
    constexpr char kNotNow[] = "当前状态不允许传送";
    if (!hasAvatar() || isDead()) return {false, kNotNow};
    if (currentMap()[rule].i() == 0) return {false, "当前地图不允许传送"};
    return {allowed(avatar_disable_fly), kNotNow};
}
Permission canFly() { return mayFly("canfly"); }
Permission mapCanFlyOut() { return mayFly("canFlyOut"); }
// Only a 1 forbids it; a map without the entry allows it.
bool mapCanAutoFight() { return currentMap()["nohangup"] != 1; }

void updateName() { getMainRole().updateName(); }
void updateFaBaoPos() { getMainRole().updateFaBaoPos(); }

}  // namespace MainRole
