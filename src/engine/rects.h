// What rectangles cover together, and whether they share a part of it.
#pragma once
#include <algorithm>

#include "engine/types.h"

inline Rect around(const Rect& one, const Rect& other) {
    const float left = std::min(one.x, other.x), bottom = std::min(one.y, other.y);
    return {left, bottom, std::max(one.x + one.w, other.x + other.w) - left, std::max(one.y + one.h, other.y + other.h) - bottom};
}

inline bool overlap(const Rect& one, const Rect& other) {
    const Rect shared = one.cut(other);
    return shared.w > 0 && shared.h > 0;
}
