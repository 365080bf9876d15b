/*
 * Answers which points lead from a map and which one lies at a tile. Points come from the design
 * table and from a list kept on mapTransfer under "dynamicTransfer", which addDynamicTransfer
 * extends. mMiniMapConn is built from the table alone, so ways added while playing don't show
 * there.
 */
#include "app/manager/config/maps.h"

#include <cmath>

namespace GameConfigManager {

TABLE(gameFeishengMap, "GameFeishengMap", lazy);                    // the NPC of each ascension map; no screen reads it

void loadMapCfgs() {
    for (Table* table : {&mapTransfer, &gameMaps, &mapRelives, &mapAreaEvent, &mapEffects, &mapEnters, &mapVipEnters}) table->loadOnce();
}

Value mMiniMapConn(const Value& mapId) {
    return mapTransfer.made("mMiniMapConn", [] {
        Value targets = Value::record();
        for (const Value& point : mapTransfer.rows().items()) {
            if (!point["mapId"]) continue;
            if (!targets[point["mapId"]]) targets.set(point["mapId"], Value::list());
            // Two points with the same target put its id in the list twice.
            targets[point["mapId"]].push(point["targetId"]);
        }
        return targets;
    })[mapId];
}

static Value dynamicTransfer() { return mapTransfer.made("dynamicTransfer", Value::list); }

Value getMapTransfer(const Value& mapId, const Value& x, const Value& y) {
    if (!x || !y) return {};
    // Added points are searched first and win over the table's. One tile off on either axis still
    // matches: a point at 10, 20 answers for 11, 19 but not for 12, 20.
    for (const Value& points : {dynamicTransfer(), mapTransfer.all()})
        for (const Value& point : points.items())
            if (point["mapId"] == mapId && std::fabs(point["x"].num() - x.num()) <= 1 && std::fabs(point["y"].num() - y.num()) <= 1)
                return point;
    return {};
}

void addDynamicTransfer(const Value& mapId, int x, int y, const Value& targetId) {
    dynamicTransfer().push({{"mapId", mapId}, {"x", x}, {"y", y}, {"type", -1}, {"targetId", targetId}});
}

}  // namespace GameConfigManager
