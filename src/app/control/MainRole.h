// The player's own figure: where it goes, what it fights, what it picks up.
#pragma once
#include "core/value.h"

namespace MainRole {

Value getMainRole();                               // the main avatar; nothing before the world is up
bool hasAvatar();
int avatarState();                                 // STATE_... of its figure
bool isDead();
void dispose();
void initVar();

}  // namespace MainRole
