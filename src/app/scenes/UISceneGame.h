// The map under the player's fingers, and its areas: safe ones, and those where activities take place.
#pragma once
#include "engine/node.h"

namespace UISceneGame {

void init(Node root);                              // with the game's scene
void changeAreaByLeaveMap(const Value& mapId);     // the player leaves whatever area it stands in there

// Touches beside the interface, as the joystick's layer tells of them (taps with EVENT_MAP_TOUCHED, whose "pos" has x and
// y). Points are those of the screen.
void initTouches(Node root);
bool handleGhostsTouched(Vec2 point);              // true: somebody stands there and was selected
void findingTouchStart(Vec2 centre);               // the joystick is held
void findingTouchDir(int direction, bool = true);
void findingTouchEnd(Vec2 centre = {});
void findingTouchMove(Vec2 point);                 // walks there

}  // namespace UISceneGame
