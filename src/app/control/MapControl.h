// What each map has of its own, and who is friend or enemy on it.
#pragma once
#include "native/world/ghost.h"

namespace MapControl {

// A PK_ constant
int getPkRelation(const CCNetGhost& player);
Value getMonsterRelation(const CCNetGhost& monster);           // nothing before the own figure exists
bool updatePkRelation(const CCNetGhost& player, bool quiet = false);   // true: it changed, and attackers were told of unless quiet
void updateAroundPKRelation();
void updateAroundMonsterPKRelation();

// On some maps the player collects by stepping on things.
void openTouchCollect();
void checkTouchCollect();

}  // namespace MapControl
