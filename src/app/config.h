// What differs between builds.
#pragma once
#include <string>

inline int LOGLEVEL = 2;                           // of tagged log lines: 3 drops them, 2 keeps the newest, else they print
inline int DEBUG = 0;                              // above 0: showStack() prints
inline int FRAME_RATE = 60;
inline bool WINDOWS_ALLOW_DOWN = false;            // a PC build downloads resources too
inline std::string G_Version;                      // of the client, for the login request; "1.0.0" when empty
