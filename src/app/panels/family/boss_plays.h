// What the plays page, the boss's window and its side bar share.
#pragma once
#include "app/control/main_role/MainRole.h"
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
    RedNodeManager::updateForceRedStatus(kBossSystem);
    RedNodeManager::checkFamily();
    RedNodeManager::checkQH();
}

inline void goToBossLair(const Value& then) {
    constexpr int kLairX = 43, kLairY = 48;
    MainRole::startAutoMoveToMap({.mapId = net().mCurMapId, .x = kLairX, .y = kLairY, .flag = Const::move_to_pos, .taskTarget = then});
}

}  // namespace Guild
