// The player's own figure: where it goes, what it fights, what it picks up.
#pragma once
#include <string>
#include <unordered_map>

#include "core/value.h"

namespace MainRole {

inline Value _taskTarget;                          // the link command to run after the next arrival
inline bool _autoFight = false;                    // it fights by itself
inline Value _aimGhostID;                          // the selected entity
inline int mX = 0, mY = 0, mDir = 0;               // as updateAttr() found them
inline std::unordered_map<int, int> ys_st_levels;  // element power -> level

bool hasAvatar();
int avatarState();                                 // STATE_... of its figure
bool isDead();
int getDir();
void updateAttr();
void updateName();
void dispose();
void initVar();

void stopMoveAndFight();
void clearAimGhost();
void startAutoFight();
void stopAutoFight();                              // an automatic walk goes on
void quickDoNextAction();
void mapChange();
void setAutoPlayerPick(bool on);                   // it picks up drops while it fights by itself

struct FlyOut { bool can; std::string why; };      // why not
FlyOut mapCanFlyOut();

}  // namespace MainRole
