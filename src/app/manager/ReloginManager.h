// Connects again after a loss in the game, without leaving the scene.
#pragma once

namespace ReloginManager {

void doConnected(double secondsAway);              // the time that the client was in the background

}  // namespace ReloginManager
