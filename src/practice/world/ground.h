// Where one can stand on the maps of the practice game.
#pragma once
#include "practice/world/world.h"

namespace Practice {

bool isFree(const Place& place);
Place freeNear(const Place& wanted);               // the nearest free tile from which one can walk on
Place anyTileFrom(const Place& start);             // one to which a way leads

}  // namespace Practice
