/*
 * Answers for the player's own figure by asking the avatar that CCGhostManager holds at that
 * moment, so no handle is kept across a change of figure. Position and direction are the
 * exception: mX, mY and mDir are copies, as fresh as the last updateAttr(). The switches for
 * fighting and the selected entity are plain variables in the header.
 */
#include "app/control/MainRole.h"

#include "app/manager/config/maps.h"
#include "app/net/NetClient.h"
#include "native/world/avatars.h"

namespace MainRole {

static Avatar avatar() { return CCGhostManager::getMainAvatar(); }

bool hasAvatar() { return bool(avatar()); }
int avatarState() { return avatar().PAttr(Const::avatar_state); }
bool isDead() { return avatarState() == Const::STATE_DIE; }
int getDir() { return avatar().PAttr(Const::avatar_dir); }

void updateAttr() {
    mX = avatar().PAttr(Const::avatar_x);
    mY = avatar().PAttr(Const::avatar_y);
    mDir = getDir();
}

void updateName() { avatar().updateName(); }
void updateFaBaoPos() { avatar().updateFaBaoPos(); }
void resetMainRole() {}
Pick checkItemCanPick(const Value&, bool) { return {true, 999}; }
void addNeedPickItem(const Value&, bool) {}
void remNeedPickItemById(const Value&) {}
void cleanNeedPickItems() {}
void ghostDie(const Value&, const Avatar&, const Value&) {}
void selfRelive() {}
// The callback runs at once, before this returns, and may be left out.
void addTalkText(const Value&, const std::string&, std::function<void()> shown) { if (shown) shown(); }
void dispose() {}
void initVar() {}
void stopMoveAndFight() { avatar().clearAutoMove(); }
void clearAimGhost() { _aimGhostID = {}; }
void startAutoFight() { _autoFight = true; }
void stopAutoFight() { _autoFight = false; }
void quickDoNextAction() { avatar().nextAction(); }
void mapChange() {}
void setAutoPlayerPick(bool) {}

FlyOut mapCanFlyOut() {
    // 0 in the map's row forbids leaving; another number allows it.
    if (GameConfigManager::getMapInfo(net().mCurMapId)["canFlyOut"].i() == 0) return {false, "当前地图不允许传送"};
    return {true, ""};
}

}  // namespace MainRole
