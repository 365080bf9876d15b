// Brings the player back after a connection that was lost in the background: the same map, the same doings, no login
// screen in between.
#pragma once

namespace ReloginManager {

void doConnected(double secondsAway);              // the time that the client was in the background
void destroy();                                    // gives it up; nothing more comes of it

}  // namespace ReloginManager
