// Where a point of a turned body lies in its picture.
#pragma once
#include <cmath>

#include "engine/types.h"

namespace art {

// The body has its own space: to its right, forward and up. The eye looks down a little.
struct BodyView {
    float toEye;                                   // 1 when it faces the eye, -1 when it turns its back
    float toRight;                                 // 1 when it faces the right of the picture
    explicit BodyView(int direction) {             // 0 up to 4 down
        const float angle = static_cast<float>(4 - direction) * 0.785398f;  // an eighth of a turn each
        toEye = std::cos(angle);
        toRight = std::sin(angle);
    }
    float near() const { return toRight > 0 ? 1.f : -1.f; }          // the side that is nearer to the eye
    float depth(float right, float forward) const { return forward * toEye + right * toRight; }
    Vec2 at(float right, float forward, float up) const { return {forward * toRight - right * toEye, depth(right, forward) * 0.28f - up}; }
};

}  // namespace art
