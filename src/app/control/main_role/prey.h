// What the main role hunts while it fights by itself: the monsters that a task asks for, or the boss with whom it fought last. It
// also takes what stands in its way.
#pragma once
#include <optional>

#include "app/control/main_role/MainRole.h"

namespace MainRole {

void setPrey(const Value& templateId);             // until the fight by itself ends
void rememberBoss(const AimGhost& target);         // nothing for anybody else
void forgetPrey();
void forgetFallen(const Value& id);                // one that has died

bool passesBy(const CCNetGhost& ghost);            // there is a prey, and this is none
CCNetGhost nextEnemy();                            // nothing: it has to look elsewhere
std::optional<Tile> nextPlaceOfPrey();             // each in turn; nothing without a prey on this map

}  // namespace MainRole
