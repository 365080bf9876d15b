/*
 * Works out two figures that no row holds: the day's total of hosting minutes and a map type's
 * recharge steps.
 */
#include "app/manager/config/hangup.h"

#include <algorithm>
#include <set>

namespace GameConfigManager {

int getAllHangupTime() {
    double minutes = 0;
    // Each grant counts with the highest of its three rewards: 30, 60 and 0 add 60.
    for (const Value& grant : gameHangupTime.rows().items())
        minutes += std::max({grant["reward"].num(), grant["reward1"].num(), grant["reward2"].num()});
    return Value(minutes).i();
}

Value getSoloMapRecharge(const Value& type) {
    static constexpr Rows ofType{gameSoloMap, "type"};
    // The set both sorts and drops repeats: 30, 6, 30 becomes 6, 30.
    std::set<double> steps;
    for (const Value& row : ofType(type).items()) steps.insert(row["recharge"].num());
    Value list = Value::list();
    for (double step : steps) list.push(step);
    return list;
}

}  // namespace GameConfigManager
