// What follows when the main role arrives, ends an action, enters a map, dies or comes back to life.
#include "app/const/Const.h"
#include "app/const/SoundConst.h"
#include "app/control/AIManager.h"
#include "app/control/ghost_tile.h"
#include "app/control/main_role/parts.h"
#include "app/control/skill/SkillControl.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/SoundManager.h"
#include "app/manager/buff/BuffManager.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/maps.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/commands.h"
#include "app/myutil/current_map.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"
#include "engine/scheduler.h"

using namespace Const;

namespace MainRole {

// These lists count from 1: the kind stands at 1, and at 2 what hunt() hands to
// selecteNearTarget().
static bool isHunt(const Value& target) { return target.isList() && (target[1] == "monster" || target[1] == "collect"); }

static void hunt(const Value& target) {
    selecteNearTarget(target[2]);
    startAutoFight();
}

// Arrival ----------------------------------------------------------------------------------------------------------

static bool checkTransfer(int x, int y) {
    constexpr int kLeave = -1, kEnter = 1, kEnterToo = 5;
    Value point = GameConfigManager::getMapTransfer(net().mCurMapId, x, y);
    if (!point) return false;
    int type = point["type"].i();
    // Type -1 leaves, 1 and 5 enter, and a 3, say, is sent on by the point's id. Whichever it is,
    // true ends auto_move_end() before stopAutoMove(), and _taskTarget is left for mapChange().
    if (type == kLeave) net().leaveMap(point["mapId"]);
    else if (type == kEnter || type == kEnterToo) net().enterMap(point["targetId"]);
    else net().sendMapTran(point["id"]);           // a travel goes on behind it
    return true;
}

// Walks made to an NPC look only at the tile itself; a touch on a city map also finds NPCs up to 2
// tiles off. Any other arrival gets an empty list and so goes on to doTaskTarget().
static NetCC::Ids peopleAt(int x, int y, int flag) {
    constexpr int kCity = 1, kNear = 2;
    if (flag == move_to_npc || flag == walk_to_npc) return NetCC::getGhostAtPos(x, y, GHOST_NPC);
    if (flag == touch_to_pos && currentMap()["worldType"] == kCity) return NetCC::getGhostsAroundPos(x, y, GHOST_NPC, kNear);
    return {};
}

void auto_move_end(int x, int y, int flag) {
    if (parts._targetItemId && parts.manaul2Pick) {
        _autoMoveX = _autoMoveY = -1;
        // Renewed from where the drop lies now, so that isThere() accepts this spot even if the
        // walk ended short. When sendPickUpItem() refuses because the last request is too recent,
        // the goal stays and preCheckUseSkill() tries again on an idle tick.
        parts.targetItemTile = tileOf(NetCC::getGhostByID(parts._targetItemId));
        if (sendPickUpItem(parts._targetItemId)) clearPickState();
        return;
    }
    // A role that fights by itself may stop on a transfer point without leaving the map.
    if (!_autoFight && checkTransfer(x, y)) return;
    // Copied before the stop, so that the rest doesn't depend on what stopAutoMove() leaves in
    // _taskTarget.
    Value target = _taskTarget;
    stopAutoMove();
    if (flag == touch_to_pos) {
        if (NetCC::Ids drops = NetCC::getGhostAtPos(x, y, GHOST_ITEM); !drops.empty()) return sendPickUpItems(drops);
    }
    if (NetCC::Ids people = peopleAt(x, y, flag); !people.empty()) return TaskControl::checkNpcTask(people[0], target);
    doTaskTarget(target);
    onUpdate();
}

// The walk carries "randomMove" as its target, so its arrival leads through doTaskTarget() back
// here and the role wanders on.
static void moveOnRandomly() {
    std::optional<Tile> next = getRandomMovePos();
    if (next && next->x != mX && next->y != mY)
        startAutoMove(
            {.mapId = net().mCurMapId, .x = next->x, .y = next->y, .flag = move_to_pos, .noDisplay = true, .taskTarget = "randomMove"});
}

void doTaskTarget(const Value& target) {
    if (isHunt(target)) hunt(target);
    else if (target.isList() && target[1] == "follow") doFollow(target[2]);
    else if (target == "autofight") startAutoFight();
    else if (target == "leavemap") net().leaveMap(net().mCurMapId, TaskControl::getMainTaskId());
    else if (target == "randomMove") moveOnRandomly();
    else if (target.isText() && TaskControl::hasTask(target)) TaskControl::doTaskById(target);
    else if (target.isText()) _taskTarget = target;            // for the next map
}

// The end of an action ---------------------------------------------------------------------------------------------

static bool goesOnCasting(int ended) {
    if (ended >= STATE_ATTACK && ended <= STATE_ATTACK4 && nextAutoUseSkillId) SkillControl::useSkill(nextAutoUseSkillId);
    else if (ended == STATE_YINCHANG && curChaintSkill) SkillControl::chaintEnd();
    else return false;
    // Makes the next mainrole_action_end() that gets past this check see a change and start the
    // standing time anew.
    oldState = -1;
    return true;
}

static void stoodLong() {
    double autoTaskLevel = GameConfigManager::getGlobalInt("autoTaskLvup").num();
    if (net().mLevel < autoTaskLevel && !LayerManager::isPanelOpened("Panel_yabiao_tab")) TaskControl::beginAutoMainTask();
    net().dispatchEvent(EVENT_IDLE_TIME);
}

void mainrole_action_end(int ended) {
    constexpr double kLongStand = 60000;           // ms
    if (goesOnCasting(ended)) return;
    if (_moveToNearAttack > 0 && _followTarget) preCheckUseSkill();
    int state = getState();
    // A long walk is taken up again at each action end; if no way leads on from here,
    // autoFindPathFailed() takes over.
    if (needAutoMove && !_doAutoMove(_autoMoveMapId, _autoMoveX, _autoMoveY, parts._autoMoveFlag.value_or(move_to_pos)))
        autoFindPathFailed(_autoMoveMapId, _autoMoveX, _autoMoveY, parts._autoTransferid);
    double now = game::getTime();
    bool hasActed = ended != state;                // a blow on the spot, say: he stands again by now
    // oldState takes the new state in either case. Standing since 5000 with only idle ends after
    // that, the role has stood too long from 65001 on, not yet at 65000.
    if (std::exchange(oldState, state) != state || hasActed) startStandTime = now;
    if (state != STATE_IDLE || now - startStandTime <= kLongStand) return;
    // Otherwise each later idle end would call stoodLong() again; now another full minute has to
    // pass.
    oldState = -1;
    stoodLong();
}

// Another map ------------------------------------------------------------------------------------------------------

static void doMapTarget(const Value& target) {
    if (target == "autofight") startAutoFight();
    else if (target == "hangup") AIManager::startHangUp(net().mCurMapId);
    else if (target.isText() && TaskControl::hasTask(target)) TaskControl::doTaskById(target);
    else if (isHunt(target)) hunt(target);
    else MyUtil::clickTaskAction(target);
}

void mapChange() {
    constexpr double kSettles = 0.1;               // s
    // While the travel goes on, _taskTarget must stay for the last arrival, so nothing below may
    // run.
    if (checkAutoMove()) return tellAutoPlay("crossMove");
    // Emptied as it is taken, so one target is done once; isAuto counts only on a map reached
    // without a target.
    if (Value target = std::exchange(_taskTarget, {})) Scheduler::once(kSettles, [target] { doMapTarget(target); });
    else if (currentMap()["isAuto"] == 1) startAutoFight();
}

// Life and death ---------------------------------------------------------------------------------------------------

void ghostDie(const Value& id, const Avatar& avatar, const Value& attacker) {
    constexpr int kMale = 1;
    avatar.remEffect("selected");
    // A leftover id would keep the role busy with the dead one. _moveToNearAttack isn't reset
    // here, which is why approach() checks _followTarget first.
    for (Value* target : {&_attackTargetId, &_aimGhostID, &_followTarget})
        if (*target == id) *target = {};
    for (const char* channel : {"PGBUFF1", "SHBUFF1"}) BuffManager::shieldBuffEffectByChannel(id, channel);
    if (hasAvatar() && id == getAttr(net_id)) {
        SoundManager::playEffect(getAttr(net_gender) == kMale ? SoundConst::DEATH_SE_1 : SoundConst::DEATH_SE_0);
        net().dispatchEvent(EVENT_SELF_DEAD, {{"params", attacker}});
    } else if (CCNetGhost ghost = NetCC::getGhostByID(id)) net().dispatchEvent(EVENT_GHOST_DIE, {{"par", ghost}});
}

void selfRelive() {
    LayerManager::close("Panel_relive");
    net().dispatchEvent(EVENT_SELF_RELIVE);
}

}  // namespace MainRole
