// Helps the player while it plays by itself: drugs, flights from danger, hosting.
#pragma once
#include "core/value.h"

namespace AIManager {

void showDangerHp();                               // warns when there is little life left
void checkAutoUseDrug();
void startHangUp(const Value& mapId);               // the server plays on, on that map

}  // namespace AIManager
