// For roads that the veteran walks by taps, from the HUD or an NPC on.
#pragma once
#include "growth_page_test.h"
#include "practice/ways.h"

class RoadTest : public GrowthPageTest {
protected:
    static void play(std::string_view button, int position = 0) {      // and waits for a window that opens
        tap(button, position);
        step(0.5);
    }
};
