// Helps the player while it plays by itself: drugs, flights from danger, hosting.
#pragma once
#include "core/value.h"

namespace AIManager {

void showDangerHp();                               // warns when there is little life left
void checkAutoUseDrug();
void startHangUp(const Value& mapId);               // the server plays on, on that map

// The scrolls that lead away from here. False when they may not be used; the player is told why when asked for.
bool transferByRandom(bool showRefusal);           // fighting and travelling go on afterwards
bool transfer2Home(bool showRefusal);

}  // namespace AIManager
