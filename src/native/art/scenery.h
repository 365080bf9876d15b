// What stands on the ground for good.
#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "native/art/brush.h"

enum class Ground : char;

namespace art {

struct Scenery {
    std::string name;                              // of its picture, with the variant's number
    Size size;
    Vec2 foot;                                     // in the picture
    void (*paint)(Brush, int variant);
    Size shadow;                                   // half of it
    bool grows = false;                            // then no two are alike in size and place
};

// What stands on such a tile of a map with that look. The chance picks among the look's trees.
std::optional<Scenery> sceneryOn(Ground ground, std::string_view look = {}, int chance = 0);

}  // namespace art
