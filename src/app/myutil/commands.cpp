#include "app/myutil/commands.h"

#include "app/const/Const.h"
#include "app/control/MainRole.h"
#include "app/manager/config/maps.h"
#include "app/manager/config/monsters.h"
#include "app/net/NetClient.h"

using namespace Const;

namespace MyUtil {

namespace {

void toNpc(const Value& command) {
    if (Value npc = GameConfigManager::getNpc(command[2]))
        MainRole::startAutoMoveToMap({.mapId = npc["mapId"], .x = npc["initX"].i(), .y = npc["initY"].i(), .flag = move_to_npc, .transferId = npc["transferId"], .taskTarget = command});
}

void toTile(const Value& command) {
    MainRole::startAutoMoveToMap({.mapId = command[2], .x = command[3].i(), .y = command[4].i(), .flag = move_to_pos});
}

void toExit(const Value& command) {
    MainRole::startAutoMoveToMap({.mapId = command[2], .x = command[3].i(), .y = command[4].i(), .flag = move_to_pos, .taskTarget = "leavemap"});
}

void toMap(const Value& command) {
    if (command[2] == net().mCurMapId) return MainRole::startAutoFight();
    if (Value map = GameConfigManager::getMapInfo(command[2]))
        MainRole::startAutoMoveToMap({.mapId = command[2], .flag = move_to_pos, .transferId = map["transferId"], .noDisplay = true, .taskTarget = "autofight"});
}

// {"monster", id, x, y, flight, map}, or the id alone: then the middle of its map
void toMonster(const Value& command) {
    constexpr Tile kMiddle{36, 40};
    if (command.size() >= 6)
        return MainRole::startAutoMoveToMap({.mapId = command[6], .x = command[3].i(), .y = command[4].i(), .flag = move_to_ghost, .transferId = command[5], .taskTarget = command});
    if (Value monster = GameConfigManager::getMonster(command[2]))
        MainRole::startAutoMoveToMap({.mapId = monster["mapId"], .x = kMiddle.x, .y = kMiddle.y, .flag = move_to_ghost, .transferId = monster["transferId"], .taskTarget = command});
}

void fightHere(const Value&) {
    MainRole::stopAutoMove();
    MainRole::startAutoFight();
}

void fly(const Value& command) { net().flyByTransfer(command[2], command[3] == 1 ? Value("autofight") : Value()); }
void flyToMap(const Value& command) {
    if (Value map = GameConfigManager::getMapInfo(command[2])) net().flyByTransfer(map["transferId"], "autofight");
}
void flyToNpc(const Value& command) { net().fly2Npc(command[2], true); }
void enterMap(const Value& command) { net().enterMap(command[2]); }

constexpr struct { std::string_view verb; void (*run)(const Value& command); } kVerbs[]{
    {"npc", toNpc}, {"goto", toTile}, {"gomap", toMap}, {"leavemap", toExit}, {"monster", toMonster}, {"collect", toMonster}, {"autofight", fightHere},
    {"fly", fly}, {"flymap", flyToMap}, {"flynpc", flyToNpc}, {"enter", enterMap}, {"map", enterMap}};

}  // namespace

void clickTaskAction(const Value& command) {
    if (!command.isList() || command.empty()) return;
    MainRole::_taskTarget = {};
    for (const auto& [verb, run] : kVerbs)
        if (command[1] == verb) return run(command);
}

}  // namespace MyUtil
