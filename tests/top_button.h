// The buttons at the top of the HUD, which are named as their systems are. Those that have no room stand behind "btn_more".
#pragma once
#include "practice/player.h"

inline void tapTopButton(std::string_view system) {
    if (!Player::find(system)) {
        Player::tap("btn_more");
        Player::pass(0.5);
    }
    Player::tap(system);
    Player::pass(1);
}
