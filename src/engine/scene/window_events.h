// What the window tells: touches, keys, typed text, its size, its end.
#pragma once
#include "engine/types.h"

namespace WindowEvents {
bool handle(Size visible, Vec2 origin, Size pixels);   // all that wait; false when the player closed the window
}
