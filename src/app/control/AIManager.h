// Helps the player while it plays by itself: drugs, flights from danger, hosting.
#pragma once

namespace AIManager {

void showDangerHp();                               // warns when there is little life left
void checkAutoUseDrug();

}  // namespace AIManager
