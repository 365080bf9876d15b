// Rows that hold on some servers only.
#pragma once
#include "app/manager/config/parse.h"
#include "app/net/NetClient.h"

namespace GameConfigManager {

// Whether the player's server, the 12 of "yy_s12", is among them.
inline bool onServer(const Value& ranges) {
    auto parts = util::split(net().mServerID, "_");
    if (parts.size() < 2) return inRanges(ranges.str(), 0);
    std::erase(parts[1], 's');
    return inRanges(ranges.str(), numberOf(parts[1]));
}

}  // namespace GameConfigManager
