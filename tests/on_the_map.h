// Where the player stands, and what a tracker does to the map: the areas that it closes, and what it shows there.
#pragma once
#include <string>
#include <vector>

#include "app/const/Const.h"
#include "app/control/main_role/MainRole.h"
#include "engine/files.h"
#include "native/world/ghosts.h"
#include "native/world/map.h"

inline Tile playerTile() { return {MainRole::getAttr(Const::net_x).i(), MainRole::getAttr(Const::net_y).i()}; }

// Open ground in place of the present map's, on which area n is the tile n,0.
inline void layGroundWithAreas() {
    constexpr int kSide = 100, kAreas = 4, kMiddle = kSide / 2;
    std::string file = "size " + std::to_string(kSide) + " " + std::to_string(kSide) + "\n";
    for (int area = 1; area <= kAreas; ++area) file += "area " + std::to_string(area) + " safe " + std::to_string(area) + " 0 1 1\n";
    file += "tiles\n";
    for (int row = 0; row < kSide; ++row) file += std::string(kSide, '.') + "\n";
    Files::write("update/res/maps/areas.map", file);
    NetCC::changeMap("areas", "", "areas", kMiddle, kMiddle, 0);
}

// Of that ground: "13" for the areas 1 and 3.
inline std::string closedAreas() {
    const WorldMap& map = *NetCC::getMap();
    std::string closed;
    for (int x = 1; map.getArea(x, 0) > 0; ++x)
        if (map.getLogicBlock(x, 0)) closed += std::to_string(x);
    return closed;
}

// "effect 409001" for an effect on a tile, "skill" for one on a figure, "damage" for a number.
inline std::vector<Node> onTheMap(std::string_view name, Node below = NetCC::view()) {
    std::vector<Node> found;
    for (Node child : below.children()) {
        if (child.name() == name) found.push_back(child);
        for (Node deeper : onTheMap(name, child)) found.push_back(deeper);
    }
    return found;
}
