// The painted ground of the map, with its trees, rocks and lanterns. It follows the map that is loaded.
#pragma once
#include "engine/node.h"

class WorldMap;

Node createGround();
void paintMinimap(const WorldMap& map);            // as "minimap/<resource>.jpg", where there is no such file
