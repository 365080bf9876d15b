// What the files behind RedNodeManager.h call of each other.
#pragma once
#include <vector>

#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/watch.h"

namespace RedNodeManager {

// wiring.cpp
std::vector<Check> systemsBehindSwitch();          // in their turn

inline constexpr int kDumpRings = 1, kDumpSplits = 2;  // the modes of dumpBag
inline bool checkRings() { return dumpBag(kDumpRings); }
inline bool checkSplitting() { return dumpBag(kDumpSplits); }

// forced.cpp
void resetForcedDots();                            // those of "once a login" show again
void forceOnceEver(const Value& id);               // one more forced dot, until the login ends

}  // namespace RedNodeManager
