// What the player wears now, for windows that try something else on. The whole figure is Look::own().
#pragma once
#include "app/myutil/look.h"

// Clothes, weapon and wing. A one-piece suit is left out, since nothing can be tried on with it.
Look currentLook();

int getSelfPanGuSuitLv();                          // of the aura that shows; 0 without one
