// The local clock and the days of the server.
#pragma once

namespace game {

// The local clock in ms, and the days of the server. A day is 24 hours from the opening or the merge, from 1.
double getTime();
double getSvrOpenTime();
double getSvrSkipTime();
int getSvrOpenDay(double secondsAgo = 0);
double getSvrMergerSkipTime();
int getSvrMergerDay();                             // 0 on a server that was never merged
int getSvrOpenWK();                                // weekday of the opening, 1 Monday to 7 Sunday
double getSkipTime();                              // since the home socket connected

}  // namespace game
