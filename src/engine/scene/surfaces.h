// The surfaces of the skin, painted by the program itself.
#pragma once
#include <functional>
#include <string_view>

#include "engine/scene/canvas.h"

class Painter;

struct Surface {
    static constexpr float kRound = -1;            // a cap of half the height, for round ends
    enum Fit : unsigned char { Stretch, Square };  // Square: as large as fits, in the middle of its area
    std::function<void(Painter&)> paint;
    float cap = 0;                                 // further than this from both sides all columns are alike; 0: none are
    float margin = 0;                              // room for a shadow around it
    Fit fit = Stretch;
};

namespace Surfaces {
const Surface* find(std::string_view name);        // null when there is none
Picture picture(const Surface& surface, Size size, float density);     // of one without caps and margin
}
