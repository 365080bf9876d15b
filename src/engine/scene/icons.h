// The skin's small pictures: "icon.coin", "icon.lock" ..., and the marks of the maps, "mark.gate" ...
#pragma once
#include <string_view>

#include "engine/scene/surfaces.h"

namespace Icons {
const Surface* findSurface(std::string_view name);
}
