// What the mining window and the trackers both read of the miner and its dig.
#pragma once
#include <cmath>
#include <optional>
#include <vector>

#include "app/manager/config/digging.h"
#include "app/myutil/items.h"
#include "app/net/NetClient.h"
#include "app/util.h"

namespace Mining {

inline int minerLevel() { return net().getPlayerValue(Const::attr_mine_quality).i(); }
inline int digsLeft() { return net().getPlayerValue(Const::attr_count_wakuang).i(); }
inline int plundersLeft() { return net().getPlayerValue(Const::attr_count_lueduo).i(); }

// Of one dig. Empty for a level without a row.
inline std::vector<MyUtil::ItemInfo> outputOf(int level) {
    Value row = GameConfigManager::getGameMines(level);
    Value counts = util::splitList(row["rewardCount"].str(), ",");
    std::vector<MyUtil::ItemInfo> output;
    for (const Value& id : util::splitList(row["rewardId"], ",").items())
        output.push_back({.id = id, .count = counts[output.size() + 1].i()});
    return output;
}

// By the answer 1419: nothing without a dig, 0 or less when its output waits.
inline std::optional<double> secondsLeft(const Value& state) {
    double end = state["strValue"].num();
    if (end <= 0) return {};
    return std::ceil(end / 1000) - net().getServerTimeSecond();
}

}  // namespace Mining
