// The player's spirit pet: it fetches the drops that the player wants, and else keeps near the main role.
#pragma once
#include "native/world/ghost.h"

namespace PickupHeroManager {

void init();                                       // without a pet, for the next login
void dispose();

void addPickupHero(const CCNetGhost& pet);
void removePickupHero();
void autoFollowMoveEnd(int x, int y);              // it has reached a tile

// What it is to fetch: a list of its own, beside that of the main role.
void addNeedPickItem(const Value& dropId);
void deleteItemById(const Value& dropId);
void cleanNeedPickItems();

}  // namespace PickupHeroManager
