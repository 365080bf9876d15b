// The chosen server and the login that is under way.
#pragma once
#include <string>

namespace game {

// The chosen server; it outlives logins.
inline std::string mServerID, mServerName, mServerIP, mServerPort;
inline int mServerIndex = 0;

// One login. initVar() starts the next.
inline std::string selectedId;                     // the character chosen or created
inline bool mFirstLogin = false;                   // just created
inline bool isInGame = true;                       // the application is in the foreground
inline double timer_enter_bg = 0, timer_enter_fg = 0, time_run_bg = 0, enter_fg_timestamp = 0;
inline double pingTime = 10;                       // ms
inline double initTime = 0;                        // when the home socket connected, by the local clock
inline bool isNewExcel = false;                    // checkIsNewExcel() said yes
void initVar();
void submitPoint(int step);                        // funnel statistics, a SUBMIT_ constant

}  // namespace game
