// What the plays page, the boss's window and its side bar share.
#pragma once
#include "app/const/system_ids.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/panels/family/guild.h"

namespace Guild {

// Nothing for a difficulty that the table lacks.
inline Value bossRow(const Value& difficulty) {
    for (const Value& row : GameConfigManager::getGameFamilyboss().items())
        if (row["index"] == difficulty) return row;
    return {};
}

inline void markBossSeen() {
    RedNodeManager::updateForceRedStatus(SystemId::kGuildBoss);
    RedNodeManager::checkFamily();
    RedNodeManager::checkQH();
}

}  // namespace Guild
