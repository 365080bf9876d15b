// For roads that the veteran walks by taps, from the HUD or an NPC on.
#pragma once
#include "app/myutil/commands.h"
#include "growth_page_test.h"

class RoadTest : public GrowthPageTest {
protected:
    static void play(std::string_view button, int position = 0) {      // and waits for a window that opens
        tap(button, position);
        step(0.5);
    }
    static void tapFunction(const char* system) {  // in the function grid
        tap("btn_qiehuan");
        step(1);
        play(system);
    }
    static void talkTo(const char* npc, const char* window) {
        MyUtil::clickTaskAction(List{"npc", npc});
        Player::until(window, [window] { return isOpen(window); });
        step(0.6);
    }
};
