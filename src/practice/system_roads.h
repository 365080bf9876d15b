// One short road through each of the game's systems: by taps from the HUD to its main action, which the server must grant.
#pragma once
#include <string>
#include <vector>

class PracticeServer;

namespace Player {

struct Way {
    enum class By { HudNode, TopButton, EventButton, UsedItem, Figure, Npc };
    By by;
    std::string name;
    std::string window;                            // that an NPC opens
};

struct Road {
    std::string system;                            // its folder of windows, and its file of the practice game
    Way way;
    std::vector<std::string> taps;                 // names or titles; "list_item:3" is the third item
    int request;                                   // must be answered with result 0
    std::vector<std::string> through;              // the folders of other systems whose windows it passes
};

std::vector<Road> systemRoads();                   // road_table.cpp

// As the veteran, in the game. Walks the roads whose windows this build has and answers how many; throws with all that failed.
int playSystemRoads(PracticeServer& server, const std::vector<Road>& roads = systemRoads());

}  // namespace Player
