/*
 * Turns map text into tiles and areas, and tells for the map in play where things lie and what
 * blocks the way. MapFile reads the text, or makes open ground when that fails; WorldMap takes
 * over the result and derives the blocked tiles for its PathFinder. Closing or opening an area
 * derives them again. Links and effects become nodes on the stage's layers, which the map keeps so
 * that it can replace and remove them.
 */
#include "native/world/map.h"

#include <cmath>
#include <cstdio>
#include <sstream>

#include "engine/files.h"
#include "engine/textures.h"
#include "native/art/effect.h"
#include "native/art/sheets.h"
#include "native/world/ground.h"
#include "native/world/world.h"

namespace {

constexpr int kOpen = 160;                         // of a map without a file

// A letter in neither list becomes open ground. Left as it is, blocks() would count it as blocked,
// since it looks only among the free ones.
Ground groundOf(char letter) {
    return kBlockedGround.find(letter) != std::string_view::npos || !blocks(Ground(letter)) ? Ground(letter) : Ground::Open;
}

std::string fileOf(std::string_view resource) { return "res/maps/" + std::string(resource) + ".map"; }

bool hasSize(const MapFile& map) { return map.width >= 1 && map.height >= 1 && map.width <= kLongestSide && map.height <= kLongestSide; }

void readArea(std::istream& words, std::vector<MapArea>& areas) {
    MapArea area;
    std::string kind;
    words >> area.number >> kind >> area.x >> area.y >> area.width >> area.height;
    area.pk = kind != "safe";
    areas.push_back(area);
}

// A letter for each tile. What is missing is open.
void readTiles(std::istream& lines, MapFile& map) {
    std::string line;
    for (int row = 0; row < map.height && std::getline(lines, line); ++row) {
        line.resize(static_cast<size_t>(map.width), static_cast<char>(Ground::Open));
        for (char letter : line) map.tiles.push_back(groundOf(letter));
    }
    // Fills in rows that the text lacks and cuts any surplus, so that y * width + x is a valid
    // index for the whole map.
    map.tiles.resize(static_cast<size_t>(map.width * map.height), Ground::Open);
}

}  // namespace

MapFile MapFile::parse(std::string_view text, std::string& error, bool isBorrowed) {
    MapFile map;
    std::istringstream lines{std::string(text)};
    bool tilesFollow = false;
    // tilesFollow is tested before the next getline, so the stream still stands at the first row
    // when readTiles() takes over.
    for (std::string line; !tilesFollow && std::getline(lines, line);) {
        std::istringstream words(line);
        std::string word;
        if (!(words >> word) || word[0] == '#') continue;
        if (word == "tiles") {
            tilesFollow = true;
        } else if (word == "size") {
            words >> map.width >> map.height;
        } else if (word == "look") {
            words >> map.look;
        } else if (word == "area") {
            readArea(words, map.areas);
        } else if (word == "like" && !isBorrowed) {
            std::string other;
            words >> other;
            // The borrowed map replaces what was read so far, so lines that are to change it must
            // come after "like". A borrowed text may not borrow in turn, which rules out endless
            // recursion. A missing file counts as empty text and ends in the error about the size.
            map = parse(Files::safeRelative(other) ? Files::read(fileOf(other)).value_or("") : "", error, true);
        } else {
            error = "\"" + word + "\" is no word of a map";
        }
        if (!words && error.empty()) error = "\"" + line + "\" lacks a number";
    }
    if (error.empty() && !hasSize(map)) error = "it has no size";
    if (!error.empty()) return {};
    readTiles(lines, map);
    return map;
}

MapFile MapFile::load(std::string_view resource, Tile entered) {
    std::string name = fileOf(resource);
    std::string error;
    if (auto text = Files::safeRelative(name) ? Files::read(name) : std::nullopt) {
        MapFile map = parse(*text, error);
        if (error.empty()) return map;
    } else error = "there is no such file";
    std::fprintf(stderr, "map \"%s\": %s; open ground is shown\n", name.c_str(), error.c_str());
    MapFile map;
    // Entered at x 300 the map is 380 wide, 80 tiles beyond the entry; entered at x 50 it keeps
    // the least width, 160.
    map.width = std::clamp(entered.x + kOpen / 2, kOpen, kLongestSide);
    map.height = std::clamp(entered.y + kOpen / 2, kOpen, kLongestSide);
    map.tiles.resize(static_cast<size_t>(map.width * map.height), Ground::Open);
    return map;
}

WorldMap::WorldMap(std::string id, std::string resource, MapFile file)
    : id_(std::move(id)), resource_(std::move(resource)), file_(std::move(file)) {
    findBlocks();
    paintMinimap(*this);
}

// The nodes were added to layers that the map does not own, so it has to take them off itself.
WorldMap::~WorldMap() {
    for (const auto& [place, node] : furniture_) node.remove();
}

// Starts from the letters again, so that an area which opens gets back exactly the blocks of its
// ground. Where areas overlap, a closed one shuts only the tiles that getArea() gives to its
// number.
void WorldMap::findBlocks() {
    std::vector<uint8_t> blocked(file_.tiles.size());
    for (size_t i = 0; i < blocked.size(); ++i) blocked[i] = blocks(file_.tiles[i]);
    for (const MapArea& area : file_.areas)
        if (closedAreas_.contains(area.number))
            for (int y = std::max(0, area.y); y < std::min(file_.height, area.y + area.height); ++y)
                for (int x = std::max(0, area.x); x < std::min(file_.width, area.x + area.width); ++x)
                    if (getArea(x, y) == area.number) blocked[static_cast<size_t>(y * file_.width + x)] = 1;
    paths_.setBlocks(file_.width, file_.height, std::move(blocked));
}

// Rows count downwards, points upwards. On a map 10 tiles high, tile (2, 0) gives x = 2.5 * 70 =
// 175 and y = 480 - 24 = 456.
Vec2 WorldMap::logicPosToPixesPos(float x, float y) const {
    return {(x + 0.5f) * kTileWidth, static_cast<float>(file_.height * kTileHeight) - (y + 0.5f) * kTileHeight};
}

// floor() puts a point just left of the map at -1, where a plain cast would give 0.
Tile WorldMap::pixesPosToLogicPos(Vec2 point) const {
    float down = static_cast<float>(file_.height * kTileHeight) - point.y;
    return {static_cast<int>(std::floor(point.x / kTileWidth)), static_cast<int>(std::floor(down / kTileHeight))};
}

int WorldMap::getArea(int x, int y) const {
    int number = 0;
    for (const MapArea& area : file_.areas)
        if (x >= area.x && y >= area.y && x < area.x + area.width && y < area.y + area.height) number = area.number;
    return number;
}

bool WorldMap::getAreaPk(int number) const {
    for (const MapArea& area : file_.areas)
        if (area.number == number) return area.pk;
    return true;
}

void WorldMap::setAreaBlock(int area, int closed) {
    // insert and erase tell whether anything changed; a repeated order does not cost the path
    // finder its regions.
    if (closed ? !closedAreas_.insert(area).second : !closedAreas_.erase(area)) return;
    findBlocks();
}

void WorldMap::setSwitch(int index, int value) { switches_[index] = value; }
int WorldMap::getSwitch(int index) const {
    auto found = switches_.find(index);
    return found == switches_.end() ? 0 : found->second;
}

// The key holds kind and place: different effects can share a tile, while the same one added again
// first removes the old node.
Node WorldMap::furnish(const std::string& kind, float x, float y, Node layer) {
    Node& place = furniture_[kind + " " + numberText(x) + " " + numberText(y)];
    place.remove();
    place = layer.add(Node::create(kind));
    place.setPosition(logicPosToPixesPos(x, y));
    return place;
}

void WorldMap::addMapConn(std::string_view, std::string_view name, std::string_view icon, int x, int y, int effect) {
    Node gate = furnish("link", static_cast<float>(x), static_cast<float>(y), Stage::floor());
    playGate(gate, effect);
    if (!icon.empty() && Textures::exists(icon)) gate.add(Image::create(icon), 1).setPosition(0, 96);
    if (name.empty()) return;
    Text label = Text::create(name, 18, Color::hex(0x9fe0ff));
    label.setOutline({10, 20, 30, 220});
    gate.add(label, 1).setAnchor({0.5f, 0.5f}).setPosition(0, 92).setDrawnOver(Stage::view());
}

void WorldMap::addMapEffect(float x, float y, int effect, bool onGround, int loops) {
    if (effect <= 0) return;
    Node place = furnish("effect " + std::to_string(effect), x, y, onGround ? Stage::floor() : Stage::above());
    Image light = Image::create();
    place.add(light);
    // The callback holds its own copy of the Node, since the local one ends with this call.
    CCAnimManager::getBinAnimateAsync(light, Const::BIZ_GROUP_EFFECT, effect, 0, loops, false, false, [place] { place.remove(); });
}
