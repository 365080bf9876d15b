/*
 * Converts recycling rewards for display and filters the welfare tables by merger, floor and
 * player level. The lists are built anew at each call, so callers may change them.
 */
#include "app/manager/config/welfare.h"

#include "app/editions.h"
#include "app/net/NetClient.h"

namespace GameConfigManager {

// Type 0 stays as it is. Otherwise 250 becomes type 3 with 2.5, while 50 keeps its type and
// becomes 5; 99 is still divided by 10.
RecycleReward getRealRecycleType(int type, double amount) {
    if (game::isVantor() || type == 0) return {0, amount};
    return amount > 99 ? RecycleReward{3, amount / 100} : RecycleReward{type, amount / 10};
}

Value getRecycleByType(const Value& type, const Value& mergeTime) {
    static constexpr Rows ofType{recycleModel, "type"};
    Value found = Value::list();
    for (const Value& row : ofType(type).items())
        if ((row["isMerger"].num() == 1) == (mergeTime.num() > 0)) found.push(row);
    return found;
}

Value getAllMoWangAllMaps() {
    Value maps = Value::record();
    // If a floor stood twice, the later row's map would stay.
    for (const Value& row : gameMoWang.rows().items()) maps.set(row["num"].num(), row["mapId"]);
    return maps;
}

Value getGameStrongerByType(const Value& list) {
    static constexpr Rows ofList{gameStronger, "id"};
    Value found = Value::list();
    for (const Value& row : ofList(list).items())
        if (row["level"].num() <= net().mLevel) found.push(row);
    found.sort([](const Value& a, const Value& b) { return a["index"].num() > b["index"].num(); });
    return found;
}

}  // namespace GameConfigManager
