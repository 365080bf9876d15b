// What the utilities ask of the player's state. NetClient connects these; until then each answers what stands here.
#pragma once
#include <functional>
#include <string>

#include "core/value.h"

namespace NetHooks {

inline std::function<double()> serverTime = [] { return 0.0; };        // ms
inline std::function<double()> openServerTime = [] { return 0.0; };
inline std::function<double()> mergeServerTime = [] { return 0.0; };   // 0 on a server that was never merged

}  // namespace NetHooks
