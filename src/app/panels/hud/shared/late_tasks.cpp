/*
 * Answers from the current task, opening and player data whether the bounty or the divine weapon
 * is due, and how far the forging has come. Nothing is stored, so the answers can change between
 * calls.
 */
#include "app/panels/hud/shared/late_tasks.h"

#include "app/const/Const.h"
#include "app/const/system_ids.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/opening/FunManager.h"
#include "app/net/NetClient.h"

namespace LateTasks {

bool isBountyDue() {
    constexpr int kLastGroup = 5;
    if (net().mXuanShangEnd || net().getNearNotFinishXSIndex() > kLastGroup) return false;
    return TaskControl::getDailyTask(Const::TASK_xsboss) && FunManager::isOpenById(SystemId::kBounty) &&
           net().mDailyCount[Const::TASK_xsboss]["leftCount"].num() > 0;
}

bool isDivineWeaponOpen() { return !net().fashionList["ws002"] && FunManager::isOpenById(SystemId::kDivineWeapon); }

// Lists count from 1. An open task is preferred, and without one the first entry of the finished
// tasks is used. A quality of 2 gives the number 3; without a row the number stays unset.
DivineWeapon divineWeapon() {
    Value open = TaskControl::getAllTaskByType(Const::TASK_SHEN_BING);
    Value row = open.empty() ? TaskControl::getAllFinishTashByType(Const::TASK_SHEN_BING)[1] : open[1]["model"];
    DivineWeapon weapon{.openTasks = static_cast<int>(open.size())};
    if (row) weapon.number = row["quality"].i() + 1;
    return weapon;
}

}  // namespace LateTasks
