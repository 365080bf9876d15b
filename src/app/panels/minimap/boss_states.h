// Which bosses of a map are up. Each kind of boss map is asked by a request of its own.
#pragma once
#include <string>
#include <unordered_map>

#include "engine/node.h"

struct MonsterMarker { Node marker, name; };
using MonsterMarkers = std::unordered_map<std::string, MonsterMarker>;     // by the id of the spot, or of the monster

// When the server answers, the markers of the fallen turn grey, and on some maps those that it does not name go.
void askForBossStates(const std::string& mapId, const MonsterMarkers& markers);
