// The player's own figure: where it goes, what it fights, what it picks up.
#pragma once
#include <functional>
#include <string>
#include <unordered_map>

#include "core/value.h"
#include "native/world/avatar.h"

namespace MainRole {

inline Value _taskTarget;                          // the link command to run after the next arrival
inline bool _autoFight = false;                    // it fights by itself
inline bool _autoPlayerPick = true;                // and picks up drops meanwhile
inline bool notControl = false;                    // a buff leads it
inline bool isSetAutoShield = false;               // others are hidden by automatic shielding
inline int curAreaId = -1;                         // of the map, where it stands
inline Value _aimGhostID;                          // the selected entity
inline int mX = 0, mY = 0, mDir = 0;               // as updateAttr() found them
inline std::unordered_map<int, int> ys_st_levels;  // element power -> level

void resetMainRole();                              // there is a new figure
bool hasAvatar();
int avatarState();                                 // STATE_... of its figure
bool isDead();
int getDir();
void updateAttr();
void updateName();
void updateFaBaoPos();
void dispose();
void initVar();

void stopMoveAndFight();
void clearAimGhost();
void startAutoFight();
void stopAutoFight();                              // an automatic walk goes on
void quickDoNextAction();
void mapChange();
void setAutoPlayerPick(bool on);                   // it picks up drops while it fights by itself

// Drops
struct Pick { bool pick; int type; };              // a PickUpType, 999 for the rest
Pick checkItemCanPick(const Value& row, bool all = false);     // by the player's settings
void addNeedPickItem(const Value& id, bool all = false);
void remNeedPickItemById(const Value& id);
void cleanNeedPickItems();

// Somebody died; the player is back.
void ghostDie(const Value& id, const Avatar& avatar, const Value& attacker = {});
void selfRelive();

void addTalkText(const Value& id, const std::string& text, std::function<void()> shown = {});  // a speech bubble over anybody

struct FlyOut { bool can; std::string why; };      // why not
FlyOut mapCanFlyOut();

}  // namespace MainRole
