#include "app/panels/boss/boss_maps.h"

#include "app/control/MapControl.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/config/boss.h"
#include "app/manager/config/monsters.h"
#include "app/manager/red_dots/checks.h"
#include "app/myutil/colored.h"
#include "app/myutil/map_conditions.h"
#include "app/ui/window.h"

namespace BossHall {

void goToBossMap(const Value& map, const Value& forNpc) {
    if (map["npcId"]) net().fly2Npc(map["npcId"], true, forNpc);
    else net().flyByTransfer(map["transferId"], {}, true);
    LayerManager::close(kWindow);
}

void aimOnArrival(const Value& mapId, const Value& bossId) {
    constexpr double kSettles = 0.5;               // s, until who stands there was told
    static EventProxy arrival;
    arrival.removeAllEventListeners();
    arrival.addEventListener(EVENT_MAP_ENTER, [mapId, monster = GameConfigManager::getTJBossInfo(bossId)["monConfig"]](const Value&) {
        if (mapId != net().mCurMapId) return;
        Scheduler::once(kSettles, [monster] { MainRole::selecteNearTarget(monster); });
        arrival.removeAllEventListeners();
    });
}

// The field bosses have no count; of a family of welfare bosses some kills must be left.
static bool hasKillsLeft(const Value& group) {
    constexpr int kField = 1, kFirstWelfare = 4, kLastWelfare = 7;     // types
    const int type = group["tabType"].i();
    return type == kField || (type >= kFirstWelfare && type <= kLastWelfare && RedNodeManager::checkFuLiBossRed(type - kFirstWelfare + 1));
}

// The main task has led to him, or does so now.
static bool isKnownFromTasks(const Value& monster) {
    for (const Value& task : GameConfigManager::getTasksByType(Const::TASK_MAINLINE).items())
        if (GameConfigManager::preyOf(task) == monster)
            return TaskControl::hasFinishTask(task["id"]) || TaskControl::getMainTaskId() == task["id"];
    return false;
}

Value ownBoss(const Value& resting) {
    constexpr int kAhead = 10;                     // levels
    Value strongest;
    for (const Value& boss : GameConfigManager::gameTJBoss.rows().items()) {
        const Value group = GameConfigManager::getGameBossGroup(boss["groupId"]);
        const double level = group["bosslv"].num();
        if (!GameConfigManager::isListedInHall(boss) || level <= strongest["bosslv"].num()) continue;
        if (level > net().mLevel + kAhead && !isKnownFromTasks(boss["monConfig"])) continue;
        if (!resting[group["id"]] && hasKillsLeft(group) && MyUtil::getMapJoinConditions(boss["mapId"]).met) strongest = group;
    }
    return strongest;
}

Value restingAmong(const Value& bosses) {
    Value resting = Value::record(), up = Value::record();
    for (const Value& boss : bosses.items())
        (boss["intValue"] == 1 ? up : resting).set(GameConfigManager::getTJBossInfo(boss["strValue"])["groupId"], true);
    for (const auto& [group, isUp] : up.fields()) resting.remove(group);
    return resting;
}

std::string ownBossText(const Value& boss) { return boss ? "适合您的首领：" + GameConfigManager::nameWithLevel(boss) : ""; }

void showInHall(const Value& boss) { LayerManager::open(kWindow, GameConfigManager::getBossHallPage(boss["id"])); }

void showMapCell(Node cell, const Value& map, const Value& bossCount, bool isOpen) {
    auto write = [&](const char* name, const std::string& text, Color color) {
        cell.get<Text>(name).set(text).setColor(isOpen ? color : kGrey);
    };
    std::string flagKey = "mapflag_" + map["flag"].str();
    write("map_name", MapControl::getMapNameNoPre(map["name"].str()), map["flag"] == 1 ? kOrange : kGreen);
    write("level", map["flag"] ? "(" + LangConst(flagKey) + ")" : levelInBrackets(map), kBeige);
    write("count", "(" + numberText(bossCount.num()) + LangConst("common_count") + ")", kGreen);
}

std::string levelInBrackets(const Value& map) { return "(" + numberText(map["playerLv"].num()) + LangConst("common_level") + ")"; }

void showRefreshState(Text text, bool isUp) {
    text.set(isUp ? LangConst("pc_jizhanBoss") : LangConst("pc_jizhanBoss2")).setColor(metTint(isUp));
}

}  // namespace BossHall
