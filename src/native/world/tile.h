// Tiles of a map: x grows to the right, y downwards. Directions are 0 up, then clockwise to 7 up-left.
#pragma once
#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "engine/types.h"

struct Tile {
    int x = 0, y = 0;
    friend Tile operator+(Tile a, Tile b) { return {a.x + b.x, a.y + b.y}; }
    friend bool operator==(Tile, Tile) = default;
    operator Vec2() const { return {static_cast<float>(x), static_cast<float>(y)}; }
};

inline constexpr Tile kSteps[8] = {{0, -1}, {1, -1}, {1, 0}, {1, 1}, {0, 1}, {-1, 1}, {-1, 0}, {-1, -1}};

inline int distance(Tile a, Tile b) { return std::max(std::abs(a.x - b.x), std::abs(a.y - b.y)); }   // in steps

// The direction whose 45 degrees hold the way between two tiles; the fallback when they are the same.
inline int directionTo(Vec2 from, Vec2 to, int fallback) {
    float dx = to.x - from.x, dy = to.y - from.y, ax = std::fabs(dx), ay = std::fabs(dy);
    if (ax == 0 && ay == 0) return fallback;
    constexpr float kSlope = 0.41421356f;          // tan 22.5 degrees
    bool wide = ay < ax * kSlope, tall = ax < ay * kSlope;
    if (wide) return dx > 0 ? 2 : 6;
    if (tall) return dy > 0 ? 4 : 0;
    if (dx > 0) return dy > 0 ? 3 : 1;
    return dy > 0 ? 5 : 7;
}
