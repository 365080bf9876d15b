// The map that the player is on: its ground, what blocks the way, its areas and its furniture.
//
// Tiles are 70 x 48 points. Positions in points have their origin at the map's lower left corner, y up.
#pragma once
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/node.h"
#include "native/world/path_finder.h"

inline constexpr int kTileWidth = 70, kTileHeight = 48;
inline constexpr int kLongestSide = 1000;          // tiles

// What lies or stands on a tile. The letters are those of the map files (res/maps/README.md).
enum class Ground : char {
    // Free
    Open = '.',
    Tall = ',',
    Earth = ':',
    Stone = '=',
    Marble = '+',
    Seal = '@',                                    // the middle of a round inlay in the paving
    Bridge = '-',
    Arch = 'A',                                    // the middle of a gateway five tiles wide

    // Blocked. What is larger than its tile stands there with the middle of its front, and has the rest closed.
    Closed = '#',
    Water = '~',
    Tree = 'T',
    Blossom = 'B',
    Willow = 'Y',
    Bush = 'b',
    Rock = 'o',
    Lantern = 'L',
    Banner = 'F',
    Goods = 'g',
    Well = 'W',
    Censer = 'C',
    Stall = 'S',
    House = 'H',
    Hall = 'K',
    Pagoda = 'P',
    Pavilion = 'V',
};
inline constexpr std::string_view kFreeGround = ".,:=+@-A", kBlockedGround = "#~TBYboLFgWCSHKPV";
inline bool blocks(Ground ground) { return kFreeGround.find(static_cast<char>(ground)) == std::string_view::npos; }

struct MapArea { int number = 0; bool pk = true; int x = 0, y = 0, width = 0, height = 0; };

// "res/maps/<resource>.map". A resource without a file is open ground, large enough for the tile that it is entered on.
struct MapFile {
    std::string look = "meadow";
    int width = 0, height = 0;
    std::vector<MapArea> areas;  // of two that overlap the later one counts
    std::vector<Ground> tiles;

    static MapFile load(std::string_view resource, Tile entered);
    static MapFile parse(std::string_view text, std::string& error, bool isBorrowed = false);
};

class WorldMap {
public:
    WorldMap(std::string id, std::string resource, MapFile file);
    ~WorldMap();
    const std::string& id() const { return id_; }
    const std::string& resource() const { return resource_; }
    const MapFile& file() const { return file_; }
    Ground ground(Tile t) const { return inside(t) ? file_.tiles[static_cast<size_t>(t.y * file_.width + t.x)] : Ground::Closed; }
    bool inside(Tile t) const { return t.x >= 0 && t.y >= 0 && t.x < file_.width && t.y < file_.height; }
    Tile within(Tile t) const { return {std::clamp(t.x, 0, file_.width - 1), std::clamp(t.y, 0, file_.height - 1)}; }
    PathFinder& paths() { return paths_; }

    int LogicWidth() const { return file_.width; }
    int LogicHeight() const { return file_.height; }
    Size size() const { return {static_cast<float>(file_.width * kTileWidth), static_cast<float>(file_.height * kTileHeight)}; }
    bool getLogicBlock(int x, int y) const { return paths_.blocked({x, y}); }  // outside counts as blocked
    Vec2 logicPosToPixesPos(float x, float y) const;  // the middle of the tile
    Vec2 logicPosToPixesPos(Tile t) const { return logicPosToPixesPos(static_cast<float>(t.x), static_cast<float>(t.y)); }
    Tile pixesPosToLogicPos(Vec2 point) const;
    Tile pixesPosToLogicPos(float x, float y) const { return pixesPosToLogicPos({x, y}); }

    int getArea(int x, int y) const;  // 0 where there is none
    bool getAreaPk(int area) const;
    void setAreaBlock(int area, int closed);  // 1 closes it for walking, 0 opens it

    void setSwitch(int index, int value);  // what the map's design row says of it
    int getSwitch(int index) const;

    // Furniture. Added again at the same tile, it replaces what stood there.
    void addMapConn(std::string_view mapId, std::string_view name, std::string_view icon, int x, int y, int effect);
    void addMapEffect(float x, float y, int effect, bool onGround = false, int loops = 0);  // 0 loops: as long as the map

private:
    void findBlocks();
    Node furnish(const std::string& kind, float x, float y, Node layer);

    std::string id_, resource_;
    MapFile file_;
    PathFinder paths_;
    std::set<int> closedAreas_;
    std::map<int, int> switches_;
    std::map<std::string, Node> furniture_;  // by what it is and where
};
