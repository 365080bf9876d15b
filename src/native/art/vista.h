// The view behind the login: peaks in a sea of clouds at dusk, and the things that move in it.
#pragma once
#include "native/art/brush.h"

namespace art {

inline constexpr Size kVista{1600, 900}, kIsle{260, 330}, kMist{640, 120}, kCrane{84, 64}, kSkyLantern{44, 48};

void paintVista(Painter& painter);
void paintIsle(Painter& painter);                  // it floats, and water falls from it
void paintMist(Painter& painter, int variant);
void paintCrane(Painter& painter, float moment);   // flying to the right
void paintSkyLantern(Painter& painter);

}  // namespace art
