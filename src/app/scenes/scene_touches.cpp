// What touches on the world do: select, pick up, talk, walk.
#include "app/const/Const.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/skill/SkillControl.h"
#include "app/manager/layers/LayerManager.h"
#include "app/net/NetClient.h"
#include "app/scenes/UISceneGame.h"
#include "engine/input.h"
#include "native/event_ids.h"
#include "native/events.h"
#include "native/world/avatars.h"

using namespace Const;

namespace UISceneGame {

// Selecting --------------------------------------------------------------------------------------------------------

static void collect(const Value& id) {
    MainRole::stopAutoMove();
    MainRole::_followTarget = id;
    MainRole::_moveToNearAttack = 1;
    MainRole::quickDoNextAction(true);
}

static void talkTo(const MainRole::AimGhost& npc) {
    MainRole::startAutoMoveToMap({.mapId = net().mCurMapId, .x = npc.mX, .y = npc.mY, .flag = move_to_npc, .noDisplay = true});
}

static void selected(const Value& id) {
    MainRole::AimGhost who = MainRole::getAimGhost(id);
    if (who.mType == GHOST_ITEM) return MainRole::pickByHand(id);
    MainRole::_aimGhostID = id;
    if (who.mType == GHOST_PLAYER) CCGhostManager::getPixesAvatarByID(id).setShowHide(true);       // though there are too many
    const bool hasLife = who.mType == GHOST_PLAYER || who.mType == GHOST_MONSTER;
    if (hasLife && !MainRole::isAimGhostCanCollect(id)) LayerManager::open("Panel_ghosthead", {{"avatarId", id}});
    else LayerManager::close("Panel_ghosthead");
    if (who.mType == GHOST_NPC) talkTo(who);
    if (MainRole::isAimGhostCanCollect()) collect(id);
}

// Touches ----------------------------------------------------------------------------------------------------------

bool handleGhostsTouched(Vec2 point) {
    Value id = CCGhostManager::ghostAt(point);
    if (id) CCGhostManager::selectSomeOne(id);
    return bool(id);
}

void findingTouchStart(Vec2) {
    MainRole::_rockCliecked = true;
    MainRole::stopAutoMove();
    SkillControl::breakCollect();
    if (MainRole::curChaintSkill) SkillControl::breakSkill();
}
void findingTouchDir(int direction, bool) { MainRole::getMainRole().moveInDirection(direction); }
void findingTouchEnd(Vec2) { MainRole::getMainRole().moveInDirection(-1); }

// A tap on his own place leads nowhere: mostly it was meant for a window that has just gone, and what he does by himself goes on.
static bool isBusyThere(const Tile& tile) {
    MainRole::updateAttr();
    const bool isBusy = MainRole::_autoFight || MainRole::isAutoMoving;
    return isBusy && distance(tile, {MainRole::mX, MainRole::mY}) <= 1;
}

void findingTouchMove(Vec2 point) {
    Tile tile = NetCC::tileAt(point);
    if (!NetCC::getMap() || !NetCC::getMap()->inside(tile) || MainRole::isDead() || isBusyThere(tile)) return;
    MainRole::startAutoMoveToMap({.mapId = net().mCurMapId, .x = tile.x, .y = tile.y, .flag = touch_to_pos, .noDisplay = true});
}

void initTouches(Node root) {
    NativeEvents::bind(EVENT::HOSTEVENT_SELECT_SOME_ONE, selected);
    EventProxy(root).addEventListener(EVENT_MAP_TOUCHED, [](const Value& event) {
        findingTouchMove({static_cast<float>(event["pos"]["x"].num()), static_cast<float>(event["pos"]["y"].num())});
    });
    auto isOnGround = [](const Touch& touch) { return !LayerManager::isPanelOpened("minirocker") && !handleGhostsTouched(touch.point); };
    // The joystick's layer tells of every touch beside its own. Where it is not shown, they come here.
    Input::listen(root, {.began = isOnGround, .ended = [](const Touch& touch) { findingTouchMove(touch.point); }});
}

}  // namespace UISceneGame
