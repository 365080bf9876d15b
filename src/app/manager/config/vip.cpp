/*
 * Works out what is left to pay for a VIP level, picks the contact row for the player's channel
 * and server, and looks up maze cells.
 */
#include "app/manager/config/vip.h"

#include "app/manager/config/on_server.h"
#include "app/manager/platform/PlatformManager.h"

namespace GameConfigManager {

// Nothing when the level has no row. 100 points are one unit of money: needGold 5000 with vipExp
// 2000 leaves 30.
Value getNextVipNeedMoney(const Value& nextLevel, double vipExp) {
    Value row = getVipInfoByLv(nextLevel);
    return row ? (row["needGold"].num() - vipExp) / 100 : Value();
}

Value getGameChaojiVip() {
    // The first match wins; a row without "server" fits every server of its channel.
    for (const Value& row : gameChaojiVip.rows().items())
        if (row["pid"].str() == PlatformManager::getPlatformId() && (!row["server"] || onServer(row["server"]))) return row;
    return {};
}

Value getGameMgGezi(const Value& cell, const Value& eventId) {
    static constexpr Find find{gameMgGezi, {"hdId", "id"}};
    static constexpr Tree cells{gameMgGezi, {"hdId", "id"}, orEmpty};
    if (Value row = find(eventId, cell)) return row;
    return eventId ? cells(eventId) : Value::record();
}

}  // namespace GameConfigManager
