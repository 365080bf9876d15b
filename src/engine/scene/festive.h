// The festive surfaces of events and sales: "banner" in three lacquers, "poster" and "halo".
#pragma once
#include <string_view>

#include "engine/scene/surfaces.h"

namespace Festive {
const Surface* findSurface(std::string_view name);
}
