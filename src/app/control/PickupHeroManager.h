// The player's spirit pet, which walks about and picks up drops.
#pragma once
#include "native/world/ghost.h"

namespace PickupHeroManager {

void addPickupHero(const CCNetGhost& pet);
void removePickupHero();
void autoFollowMoveEnd(int x, int y);              // it has reached a tile

void addNeedPickItem(const Value& dropId);
void deleteItemById(const Value& dropId);
void cleanNeedPickItems();

}  // namespace PickupHeroManager
