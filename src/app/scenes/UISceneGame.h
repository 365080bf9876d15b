// The areas of the map that the player walks through: safe ones, and those where activities take place.
#pragma once
#include "core/value.h"

namespace UISceneGame {

void init();                                       // with the game's scene
void changeAreaByLeaveMap(const Value& mapId);     // the player leaves whatever area it stands in there

}  // namespace UISceneGame
