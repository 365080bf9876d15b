// The map and the entities on it. All ids are texts; a list of ids is in the order in which the entities came.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "native/world/ghost.h"
#include "native/world/map.h"

namespace NetCC {

void initClient();                                 // no map and nobody, for a fresh login
void update();                                     // once a frame

// The own figure goes to the tile. NPCs and furniture stay when the id is that of the map before. All others leave,
// which event 30 tells of each (id, kind, record).
void changeMap(std::string_view id, std::string_view name, const Value& resource, int x, int y, int direction);
WorldMap* getMap();                                // null before the first
inline Tile pixesPosToLogicPos(float x, float y) { return getMap() ? getMap()->pixesPosToLogicPos(x, y) : Tile(); }
inline Tile pixesPosToLogicPos(Vec2 point) { return pixesPosToLogicPos(point.x, point.y); }
inline Vec2 logicPosToPixesPos(float x, float y) { return getMap() ? getMap()->logicPosToPixesPos(x, y) : Vec2(); }

void addMainGhost(const CCNetGhost& record, const Value& id);
void addNetGhost(const CCNetGhost& record, const Value& id);   // the same id again: the same figure, with this record
void remNetGhostByID(const Value& id);
CCNetGhost getMainGhost();
CCNetGhost getGhostByID(const Value& id);

// Kind 0 is every kind. The own figure is never among them, nor is a monster that lies dead.
using Ids = std::vector<std::string>;
Ids getNearGhost(int kind, bool = true);
CCNetGhost getNearestGhost(int kind);
Ids getGhostAtPos(int x, int y, int kind, bool = false);
Ids getGhostsAroundPos(int x, int y, int kind, int radius);    // a square
// From the tile on in the direction: so many tiles long and wide, or so many long and degrees wide.
Ids getGhostsRectange(int x, int y, int kind, int length, int width, int direction, bool = true);
Ids getGhostsSectorRange(int x, int y, int kind, int length, int degrees, int direction, bool = true);

void setNetMsgListen(int messageId, bool on);      // the message reaches the game as a raw frame that holds its first text

// For the game scene: the node that shows the map, to be added where it belongs, and the tile at a point of the screen.
Node view();
Tile tileAt(Vec2 screenPoint);

// What carries the own steps to the server. Each is told when it begins.
struct Step { Tile from, to; int direction; bool running; };
void onOwnStep(std::function<void(const Step&)> send);
// Likewise where the own figure stands, whenever that is news to the server: after a walk, a leap or a broken step, and where
// steps that were under way have crossed with a change of maps.
void onOwnRest(std::function<void(Tile at, int direction)> send);

}  // namespace NetCC

// The way that the own figure is walking.
namespace AstarPath {
const std::vector<uint8_t>& getStepList();         // directions still ahead, the first step last
int getLeftStepNum();
}  // namespace AstarPath
