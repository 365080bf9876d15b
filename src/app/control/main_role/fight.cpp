// What the main role does next by itself: approach, collect, pick up, fight.
#include "app/MyLog.h"
#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/const/system_ids.h"
#include "app/control/MapControl.h"
#include "app/control/main_role/parts.h"
#include "app/control/skill/SkillControl.h"
#include "app/manager/SoundManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/net/NetClient.h"

using namespace Const;

namespace MainRole {

// The tick ---------------------------------------------------------------------------------------------------------

static void forgetAfter(int& ticks, std::string& who) {
    // With ticks at 3 the third call empties who. Below 0 the count runs on and clears nothing
    // more.
    if (--ticks == 0) who = "";
}

void onUpdate() {
    if (!hasAvatar()) return;
    forgetAfter(heroAttackTick, curHeroAttackId);
    forgetAfter(attackSelfTick, curAttackSelfId);
    if (getState() == STATE_IDLE) {
        bool approaching = _moveToNearAttack != 0 && _followTarget;            // the end of each step goes on with it
        if (nextAutoUseSkillId || curChaintSkill) SkillControl::try2BreakSkill();
        else if (!approaching) preCheckUseSkill();
        if (!_aimGhostID) SkillControl::try2UseYinShenSkill();         // who aims at somebody wants to be seen
    }
    MapControl::checkTouchCollect();
}

static void logDecision() {
    trace("msg", "main role: autoFight", _autoFight, "needAutoMove", needAutoMove, "autoPickItem", _autoPickItem, "moving2pick",
          parts._moving2pick, "targetItem", parts._targetItemId, "byHand", parts.manaul2Pick, "autoPlayerPick", _autoPlayerPick, "range",
          _moveToNearAttack, "followTarget", _followTarget, "aim", _aimGhostID);
}

static void stepToward(const Value& id) {
    if (std::optional<Tile> place = findAttackPos(id, _moveToNearAttack)) getMainRole().autoMoveOneStep(place->x, place->y);
}

// Both go together: onUpdate() takes a role with a range and a target as approaching and leaves
// the decision to the end of a step.
static void endApproach() {
    _followTarget = {};
    _moveToNearAttack = 0;
}

// True when this was all for now.
static bool approach() {
    if (!_followTarget) return false;              // it has died or gone, and only its range is left
    updateAttr();
    if (AimGhost aim = getAimGhost()) {
        // Aiming at prey other than _followTarget falls through, and the approach goes to that one
        // instead. With anybody else in aim, the walk to _followTarget goes on, or, when fighting
        // by itself, the role gives it up and preCheckUseSkill() looks for other work.
        if (aim.mId != _followTarget && !SkillControl::isPrey(aim)) {      // on the way the player looks at somebody else
            if (_autoFight) endApproach();
            else stepToward(_followTarget);
            return !_autoFight;
        }
        if (aim.pkRelation == PK_COLLECT) {
            if (SkillControl::checkDoCollect(_aimGhostID)) {
                endApproach();
                return true;
            }
        } else if (SkillControl::checkPosCanAttack(mX, mY, aim.mX, aim.mY, _moveToNearAttack)) {
            // Ended before the skill is used, so that an approach begun by the skill isn't wiped
            // out.
            endApproach();
            SkillControl::useDefaultSkill();
            return true;
        }
        stepToward(_aimGhostID);
        return true;
    }
    // Without anybody aimed at, this is the plain following of doFollow(), which goes on step by
    // step and has no arrival here.
    if (_aimGhostID || _autoFight) return false;
    stepToward(_followTarget);
    return true;
}

// The order is the priority: approach, drops marked as first, a drop chosen by hand, the automatic
// fight, the chosen target. The first that has something to do shuts out the rest for this call.
void preCheckUseSkill() {
    if (std::exchange(printLog, false)) logDecision();
    if (approach()) return;
    // A target that can be attacked still comes before the drops.
    if (_autoPickItem && !checkTargetCanAttack() && _doAutoPickup()) return;
    if (parts._targetItemId && parts.manaul2Pick) {
        // The choice by hand shuts out the automatic fight even while the role isn't idle or the
        // request is refused.
        if (getState() == STATE_IDLE && try2ManualPickItem(parts._targetItemId)) clearPickState();
    } else if (_autoFight) {
        if (!isAimGhostCanCollect()) SkillControl::startAutoCastSkill();
    } else if (_attackTargetId && SkillControl::isPrey(getAimGhost())) SkillControl::useDefaultSkill();
}

// Fighting by itself -----------------------------------------------------------------------------------------------

static bool refuseAutoFight() {
    if (mapCanAutoFight()) return false;
    net().showErrTxt("当前地图不允许自动挂机");
    return true;
}

void startAutoFight() {
    if (refuseAutoFight() || _autoFight) return;
    // Must come before _autoFight is set: haveItemWait2AutoPick() builds a new list only while
    // that is false.
    if (_autoPlayerPick && haveItemWait2AutoPick()) _autoPickItem = true;
    _autoFight = true;
    // Leaves _autoPickItem alone, so the priority just set holds.
    clearPickState();
    if (G_AutoCallPet == 1 && FunManager::isOpenById(SystemId::kPets)) net().sendPetOutAttack();
    MapControl::changePetAttackType();
    tellAutoPlay("autoFight");
}

void stopAutoFight() {
    if (!hasAvatar()) return;
    cleanNeedPickItems();
    _autoFight = false;
    oldState = -1;
    endApproach();
    _attackTargetId = {};
    lastClickSkill = 0;
    tellAutoPlay("stopAutoFight");
}

void startCancelAutoFight() {
    if (refuseAutoFight()) return;
    SoundManager::playClickSound();
    if (_autoFight) {
        stopAutoFight();
        stopAutoMove();
    } else {
        stopAutoMove();
        startAutoFight();
    }
}

void startAutoPickup() {
    if (!mapCanAutoFight()) return _doMananulPickNearest();
    if (!_autoPlayerPick) return startAutoFight();
    if (haveItemWait2AutoPick()) {
        stopAutoMove();
        clearAimGhost();                           // else an enemy would come first
        _autoPickItem = true;
    } else {
        _autoPickItem = false;
        if (!_autoFight) stopAutoMove();
    }
    if (_autoFight) clearPickState();
    else startAutoFight();
    // Goes for a drop at once and, with report set, tells the player when there is none.
    _doAutoPickup(false, true);
}

void stopMoveAndFight(bool keepSkill) {
    stopAutoFight();
    stopAutoMove();
    SkillControl::breakCollect();
    if (!keepSkill) SkillControl::breakSkill();
    else if (getState() == STATE_IDLE) SkillControl::try2BreakSkill();
}

void quickDoNextAction(bool force) {
    Avatar avatar = getMainRole();
    // When idle, the next action starts at once; a move is cut short only with force. In any other
    // state nothing happens, so a blow runs to its end.
    if (getState() == STATE_IDLE) {
        avatar.remAllAction();
        avatar.getSprite().stopAllActions();
        avatar.nextAction();
    } else if (force && isMoving()) {
        avatar.handleNotifyStop(getDir(), 0, 0);
        avatar.nextAction();
    }
}

void doFollow(const Value& id) {
    constexpr int kDistance = 2;
    // Range and target are all that approach() needs; the steps begin at a later decision.
    _moveToNearAttack = kDistance;
    _followTarget = id;
    tellAutoPlay("autoMove");
}

}  // namespace MainRole
