// The ways from the HUD of a phone to a window: by a button of the grid behind the skills, or by a word with an NPC.
#pragma once
#include "app/manager/LayerManager.h"
#include "app/myutil/commands.h"
#include "practice/player.h"

inline void openFromGrid(std::string_view system, std::string_view tab) {
    for (std::string_view node : {std::string_view("btn_qiehuan"), system, tab}) {
        Player::tap(node);
        Player::pass(1);
    }
}

inline void talkTo(const char* npc, const char* window) {
    MyUtil::clickTaskAction(List{"npc", npc});
    Player::until(window, [window] { return LayerManager::isPanelOpened(window); });
    Player::pass(0.6);
}
