// What the plays page, the boss's window and its side bar share.
#pragma once
#include "app/control/main_role/MainRole.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/panels/family/guild.h"
#include "app/server_days.h"

namespace Guild {

// Nothing for a difficulty that the table lacks.
inline Value bossRow(const Value& difficulty) {
    for (const Value& row : GameConfigManager::getGameFamilyboss().items())
        if (row["index"] == difficulty) return row;
    return {};
}

// From then on guilds light no bonfire, and the boss asks for no level.
inline bool isLateDay() {
    constexpr int kLateDay = 30;
    return game::getSvrOpenDay() >= kLateDay;
}

// The guild level from which the boss can be summoned.
inline int bossOpensAt() {
    constexpr int kEarlyLevel = 6;
    return isLateDay() ? 1 : kEarlyLevel;
}

inline std::string opensAtText(int level) { return formatText("帮会%d级开启", {level}); }

inline void markBossSeen() {
    RedNodeManager::updateForceRedStatus(kBossSystem);
    RedNodeManager::checkFamily();
    RedNodeManager::checkQH();
}

constexpr char kBossTracker[] = "Panel_family_play_boss_cebianlan";

inline bool isBossSummoned() { return LayerManager::isPanelOpened(kBossTracker); }

inline void goToBossLair(const Value& then) {
    constexpr int kLairX = 43, kLairY = 48;
    MainRole::startAutoMoveToMap({.mapId = net().mCurMapId, .x = kLairX, .y = kLairY, .flag = Const::move_to_pos, .taskTarget = then});
}

}  // namespace Guild
