// The player's own figure: what it does and what it aims at.
#pragma once

namespace MainRole {

bool hasAvatar();
int avatarState();                                 // STATE_... of its figure
bool isDead();

}  // namespace MainRole
