// Where a point of a turned body lies in its picture.
#pragma once
#include <cmath>

#include "engine/types.h"

namespace art {

// The body has its own space: to its right, forward and up. The eye looks down a little.
struct BodyView {
    float c, s;
    explicit BodyView(int direction) {             // 0 up to 4 down
        float angle = static_cast<float>(4 - direction) * 0.785398f;
        c = std::cos(angle), s = std::sin(angle);
    }
    float near() const { return s > 0 ? 1.f : -1.f; }          // the side that is nearer to the eye
    float depth(float right, float forward) const { return forward * c + right * s; }
    Vec2 at(float right, float forward, float up) const { return {forward * s - right * c, depth(right, forward) * 0.28f - up}; }
};

}  // namespace art
