/*
 * Tells which tiles can be stood on, by the map's file where there is one. Both searches rest on
 * isFree: one looks outward in growing squares for a place to stand, the other spreads from tile
 * to tile and picks one it reached.
 */
#include "practice/world/ground.h"

#include <map>
#include <set>
#include <vector>

#include "core/random.h"
#include "engine/files.h"
#include "native/world/map.h"
#include "practice/rules/tables.h"

namespace Practice {

// Nothing for a map without a file: that is open ground.
static const MapFile* fileOf(const std::string& map) {
    // Kept by resource, so maps with the same one share a loaded file. Later insertions don't move
    // the entries of a std::map, so pointers given out stay valid.
    static std::map<std::string, MapFile> files;
    const std::string resource = table("GameMaps")[map]["resId"].str();
    if (!Files::exists("res/maps/" + resource + ".map")) return nullptr;
    auto found = files.find(resource);
    if (found == files.end()) found = files.emplace(resource, MapFile::load(resource, {})).first;
    return &found->second;
}

bool isFree(const Place& place) {
    const MapFile* file = fileOf(place.map);
    if (!file) return place.x >= 0 && place.y >= 0;
    if (place.x < 0 || place.y < 0 || place.x >= file->width || place.y >= file->height) return false;
    // Tiles lie row by row: at width 100, x 5 and y 2 give index 205. The bounds must be checked
    // first.
    return !blocks(file->tiles[static_cast<size_t>(place.y * file->width + place.x)]);
}

// A tile with a single free neighbour is a dead end and is refused; diagonals don't count.
static bool hasWayOn(const Place& place) {
    constexpr int kWays = 2;
    int ways = 0;
    for (auto [x, y] : {std::pair{1, 0}, {-1, 0}, {0, 1}, {0, -1}}) ways += isFree({place.map, place.x + x, place.y + y});
    return ways >= kWays;
}

Place freeNear(const Place& wanted) {
    constexpr int kFarthest = 6;
    for (int distance = 0; distance <= kFarthest; ++distance)
        for (int y = -distance; y <= distance; ++y)
            for (int x = -distance; x <= distance; ++x) {
                const Place place{wanted.map, wanted.x + x, wanted.y + y};
                // Only the border of each square is new, the inside was tried at smaller
                // distances. If nothing fits within 6 tiles, the wanted place comes back, free or
                // not.
                if (std::max(std::abs(x), std::abs(y)) == distance && isFree(place) && hasWayOn(place)) return place;
            }
    return wanted;
}

Place anyTileFrom(const Place& start) {
    constexpr size_t kMost = 5000;                 // of open ground
    std::vector<Place> reached{start};
    std::set<std::pair<int, int>> known{{start.x, start.y}};
    // Without the limit the search would never end on ground that has no file. The start is in the
    // list untested, so there is always a tile to pick.
    for (size_t at = 0; at < reached.size() && reached.size() < kMost; ++at)
        for (auto [x, y] : {std::pair{1, 0}, {-1, 0}, {0, 1}, {0, -1}}) {
            const Place next{start.map, reached[at].x + x, reached[at].y + y};
            if (isFree(next) && known.emplace(next.x, next.y).second) reached.push_back(next);
        }
    return reached[static_cast<size_t>(randomInt(0, static_cast<int>(reached.size()) - 1))];
}

}  // namespace Practice
