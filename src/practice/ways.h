// The ways from the HUD to a system's window, the same on a phone and in PC client mode.
#pragma once
#include "practice/player.h"

namespace Player {

// The buttons at the top are named as their systems are: "商城". Those that have no room stand behind "btn_more".
void tapTopButton(std::string_view system);
void tapEventButton(std::string_view event);       // of the operator's, by its id: "5001"

// The buttons in the corner are named as their rows of SysOpens are: "so_1027". On phones they stand behind a switch.
void tapFunctionButton(std::string_view system, std::string_view tab = {});

void tapSomeone(const std::string& id);            // a figure or a drop on the map
Vec2 bodyOf(const Node& sprite);                   // where a finger meets it, on the screen

// Walks there, as a task's link does.
void talkTo(const std::string& npc, const std::string& window);

}  // namespace Player
