// What rectangles cover together.
#pragma once
#include <algorithm>

#include "engine/types.h"

inline Rect around(const Rect& one, const Rect& other) {
    const float left = std::min(one.x, other.x), bottom = std::min(one.y, other.y);
    return {left, bottom, std::max(one.x + one.w, other.x + other.w) - left, std::max(one.y + one.h, other.y + other.h) - bottom};
}
