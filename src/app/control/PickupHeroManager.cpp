#include "app/control/PickupHeroManager.h"

namespace PickupHeroManager {

void addPickupHero(const CCNetGhost&) {}
void removePickupHero() {}
void autoFollowMoveEnd(int, int) {}
void addNeedPickItem(const Value&) {}
void deleteItemById(const Value&) {}
void cleanNeedPickItems() {}

}  // namespace PickupHeroManager
