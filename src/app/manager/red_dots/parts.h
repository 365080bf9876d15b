// What the files behind RedNodeManager.h call of each other.
#pragma once
#include <vector>

#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/watch.h"

namespace RedNodeManager {

using Checks = std::vector<Check>;
inline void run(const Checks& checks) {            // all of them, whatever they answer
    for (const Check& check : checks) check();
}

inline constexpr int kDumpRings = 1, kDumpSplits = 2;  // the modes of dumpBag
inline bool checkRings() { return dumpBag(kDumpRings); }
inline bool checkSplitting() { return dumpBag(kDumpSplits); }

// forced.cpp
void resetForcedDots();                            // those of "once a login" show again
void forceOnceEver(const Value& id);               // one more forced dot, until the login ends

// bag_changes.cpp
void initFusionData();
void initUserConfigFusion();                       // adds the composites that the player asked to be told of
void forgetMaterials();
void handleBagChanged(const Value& event);

}  // namespace RedNodeManager
