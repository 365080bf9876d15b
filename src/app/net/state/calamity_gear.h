// The families of gear that have calamity stages, by their type: 1 honour, 2 rings, 3 zodiac, 4 ascension, 5 demon-slayer.
#pragma once
#include "app/net/state/refine.h"
#include "core/value.h"

struct CalamityGear {
    const char* system;                            // that opens it
    int places;
    int RefineState::* active;
    Value RefineState::* levels;                   // by place
    Key activated, raised;                         // events
};

const CalamityGear* calamityGear(int type);        // nothing for another type; 0 stands for honour gear, as older servers name it
