/*
 * Chooses activity rows by their own flags or by the channel, server and device the game runs on,
 * and splits the reward texts into lists.
 */
#include "app/manager/config/activity.h"

#include "app/manager/config/on_server.h"
#include "app/manager/platform/PlatformManager.h"

namespace GameConfigManager {

Value getGameActivityByShow() {
    Value shown = Value::list();
    for (const Value& row : gameActivity.rows().items())
        if (row["isHide"].num() == 0) shown.push(row);
    return shown;
}

Value getGameTempActive(const Value& id) {
    if (id) return gameTempActive[id];
    Value here = Value::list();
    for (const Value& row : gameTempActive.rows().items()) {
        if (row["plat"] != "all" && row["plat"].str() != PlatformManager::getPlatformId()) continue;
        // A row that names a server is judged by that alone, and its device is not looked at.
        // Without a server, a row that names no device passes on all of them.
        if (row["server"] ? onServer(row["server"]) : !row["device"] || row["device"] == PlatformManager::systemName()) here.push(row);
    }
    return here;
}

Value getCMAwardInfo() {
    return gameTaskCMAward.made("texts", [] {
        Value texts = Value::record();
        for (const auto& [key, row] : gameTaskCMAward.all().fields()) texts.set(key, splitList(row["value"]));
        return texts;
    });
}

}  // namespace GameConfigManager
