// What the window tells: touches, keys, typed text, its size, its end.
#pragma once
#include "engine/types.h"

namespace WindowEvents {

bool handle();                                     // all that wait; false when the player closed the window

// Between these two the system's keyboard or input method is there for a text at this place of the screen.
void startTyping(const Rect& where);
void stopTyping();

}  // namespace WindowEvents
