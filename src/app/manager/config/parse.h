// Lists and ranges that the design data writes as texts.
#pragma once
#include <string_view>

#include "app/server_days.h"
#include "app/util.h"
#include "core/value.h"

namespace GameConfigManager {

using util::splitList;

// What holds on this day of the server, out of steps written [[1, 1000], [7, 1500]] or "1,1000;7,1500": the last step
// that has come, or the first.
inline double byOpenDay(const Value& steps) {
    int today = game::getSvrOpenDay();
    double amount = 0;
    bool first = true;
    for (const Value& step : (steps.isList() ? steps : splitList(steps)).items()) {
        Value pair = step.isList() ? step : splitList(step, ",");
        if (first || pair[1].num() <= today) amount = pair[2].num();
        first = false;
    }
    return amount;
}

// "3-7" with both ends, or "5" for that number alone; ranges are joined by ";".
inline bool inRange(std::string_view range, double number) {
    auto ends = util::split(range, "-");
    return !range.empty() && numberOf(ends.front()) <= number && number <= numberOf(ends.back());
}

inline bool inRanges(std::string_view ranges, double number) {
    for (const std::string& range : util::split(ranges, ";"))
        if (inRange(range, number)) return true;
    return false;
}

}  // namespace GameConfigManager
