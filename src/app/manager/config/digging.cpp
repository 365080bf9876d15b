/*
 * Scans tables for what no key leads to: a group's first-kill reward and the map items.
 */
#include "app/manager/config/digging.h"

#include "app/manager/config/items.h"

namespace GameConfigManager {

Value getFirstRewardByGroup(const Value& groupId) {
    // Rows with no "first" are passed over, so the reward may stand on a later row of the group.
    for (const Value& row : gameJNBoss.rows().items())
        if (row["tabType"] == groupId && row["first"]) return row["first"];
    return {};
}

Value getCangBaoTuCfg(bool isSuiPian) {
    Value maps = Value::list();
    // Ids that itemConfigs lacks are skipped. The rest count as fragments when "type2" is 3003 and
    // as whole maps otherwise.
    for (const char* id : {"I3000001", "I3001001", "I3002001", "I3004001", "I3000010", "I3001010", "I3002010"})
        if (Value row = itemConfigs[id]; row && (row["type2"].num() == 3003) == isSuiPian) maps.push(row);
    return maps;
}

}  // namespace GameConfigManager
