// The painted ground of a map: grass, paths, paving and water with soft borders. Pixels count from the map's upper left
// corner, one to a point.
#pragma once
#include <array>
#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/types.h"

class WorldMap;

// The colours that a map's "look" stands for. Shade and light are those of its grass.
struct GroundLook {
    std::string_view name;
    uint32_t grass, shade, light, earth, stone, shallow, deep, sand, trees;
    uint32_t flowers[3];
};
const GroundLook& groundLook(std::string_view name);           // the meadow for an unknown one

class Terrain {
public:
    explicit Terrain(const WorldMap& map);
    // Some rows of a picture whose upper left corner lies at x, y; four bytes a pixel.
    void paint(int x, int y, int width, int rows, uint8_t* out) const;
    // What grows on it: once the whole picture is painted.
    void scatter(int x, int y, int width, int height, uint8_t* out) const;

private:
    enum Kind : uint8_t { Grass, Tall, Earth, Stone, Marble, Water, Bridge, kKinds };
    static Kind kindUnder(const WorldMap& map, int x, int y);
    Kind kind(int x, int y) const;                 // of a tile; beyond the map that of the nearest one
    std::array<float, kKinds> sharesAt(float x, float y, bool laid = false) const;  // of a place in tiles

    const GroundLook& look_;
    int width_, height_;                           // in tiles
    std::vector<Kind> kinds_;
    std::vector<bool> nearPaving_;
    std::vector<bool> leadsUp_;                    // the bridge on this tile, not across
    std::vector<Size> shadows_;                    // of what stands on the tile
    std::vector<Vec2> seals_;
};
