// Where the pop-ups stand that offer what has just come into the bag: at the player's right, above the skills and the
// banners of automatic play, so that the fight goes on under them.
#pragma once
#include "app/ui/panel.h"

inline constexpr PanelAlign kOfferPlace{{1, 0}, {1, 0}, {-166, 372}};
inline constexpr PanelAlign kOfferPlaceOnPc{{1, 0}, {1, 0}, {-400, 380}};      // beside the function grid, which is always out
