// Ways over a map in eight directions, never past the corner of a blocked tile.
#pragma once
#include <cstdint>
#include <vector>

#include "native/world/tile.h"

class PathFinder {
public:
    // One byte a tile, not 0 where it is blocked.
    void setBlocks(int width, int height, std::vector<uint8_t> blocked);

    bool inside(Tile t) const { return t.x >= 0 && t.y >= 0 && t.x < width_ && t.y < height_; }
    bool blocked(Tile t) const { return !inside(t) || blocked_[at(t)]; }
    bool canStep(Tile from, int direction) const;

    // The tile itself when a way leads there, else the nearest one that can be reached.
    Tile reachable(Tile from, Tile wanted);
    // Directions from one tile to another that can be reached, the first step last.
    std::vector<uint8_t> find(Tile from, Tile to);

private:
    size_t at(Tile t) const { return static_cast<size_t>(t.y) * static_cast<size_t>(width_) + static_cast<size_t>(t.x); }
    void findRegions();
    std::vector<uint8_t> visitedWay(Tile from, Tile to) const;         // the last step first

    int width_ = 0, height_ = 0;
    std::vector<uint8_t> blocked_;
    std::vector<uint32_t> regions_;                // tiles between which a way leads share a number; made when first asked

    struct Visit { uint32_t search = 0, cost = 0; uint8_t direction = 0; bool done = false; };
    std::vector<Visit> visits_;                    // kept between searches, so that a short way costs little on a large map
    uint32_t search_ = 0;
};
