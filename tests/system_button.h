// The buttons of the systems in the HUD's corner, which are named as their rows of SysOpens are. On phones they stand behind a switch.
#pragma once
#include "practice/player.h"

inline void tapSystemButton(std::string_view system) {
    Player::pass(1);
    if (!Player::find(system)) {
        Player::tap("btn_qiehuan");
        Player::pass(1);
    }
    Player::tap(system);
    Player::pass(0.5);
}
