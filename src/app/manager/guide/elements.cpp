// What can be done in the element chapter: its tasks and levels, its hidden weapons, its gems.
#include <algorithm>

#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/const/elements.h"
#include "app/const/system_ids.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/config/elements.h"
#include "app/manager/config/treasures.h"
#include "app/manager/guide/element_gems.h"
#include "app/manager/guide/gem_holes.h"
#include "app/manager/guide/growth.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/costs.h"
#include "app/net/NetClient.h"

using namespace Const;
using namespace GameConfigManager;
using FunManager::isOpenById;

namespace GuideManager {

constexpr int kWeapons = 6;

// The chapter ------------------------------------------------------------------------------------------------------

bool checkYuanSuActive() {
    // The chapter is offered as long as it has not begun: no task of its type is running and none
    // of its tasks is finished.
    if (!isOpenById(SystemId::kElements) || TaskControl::hasTaskByType(TASK_YUANSU)) return false;
    for (const char* task : Elements::kTasks)
        if (TaskControl::hasFinishTask(task)) return false;
    return true;
}

bool checkYuanSuTask() {
    Value task = TaskControl::getTaskByType(TASK_YUANSU);
    // What the running task asks for is written as a cost in its model, so it is tested against
    // the player's holdings like a price.
    return task && isOpenById(SystemId::kElements) && holdsCost(TaskControl::getTaskById(task)["model"]["conditionsPar"]);
}

static Value stepOfElement(int element) {
    // stepFrom looks up rows by level alone, so the lambda adds the element.
    return stepFrom(net().getYuanSuLevelByIndex(element), [element](double level) { return getYuanSuCfgByTypeAndLevel(element, level); });
}

bool canRaiseYuanSu(int element) {
    Value row = stepOfElement(element);
    // No row means that the element has no further step.
    if (!row || !reaches(attr_yuansu_exp, row["needexp"])) return false;
    // cumId and needpars run side by side: the kind of a condition and its values. For the kind
    // consumYsLv, [2, 30] asks for element 2 at level 30. Other kinds are not tested here and do
    // not hold the answer back.
    for (size_t condition = 1; condition <= row["cumId"].size(); ++condition) {
        Value needed = row["needpars"][condition];     // [element, level]
        if (row["cumId"][condition] == consumYsLv && net().getYuanSuLevelByIndex(needed[1].i()) < needed[2].num()) return false;
    }
    return true;
}

static bool elementsAreActive() { return isOpenById(SystemId::kElements) && net().checkIsActiveYuanSu(); }

bool checkYuanSuLevelUp() { return elementsAreActive() && anyOf(1, Elements::kCount, canRaiseYuanSu); }
bool checkIsMaxYuanSu() {
    // All elements are at the top when none of them has a further step.
    return !anyOf(1, Elements::kCount, [](int element) { return bool(stepOfElement(element)); });
}

bool checkYuanSuDuiHuan() {
    constexpr int kAboveLevel = 600;
    // The level must lie above 600, so 601 is the first that passes. When no element can rise any
    // more the exchange is not offered, even with exchanges and money left.
    return elementsAreActive() && net().mLevel > kAboveLevel && !checkIsMaxYuanSu() && playerValue(attr_duihuan_ys) > 0 &&
           hasMoney(getYuanSuConstByKey("money"));
}

// Hidden weapons. One that is not activated has the level -1 ---------------------------------------------------------

bool canActivateAnQi(int weapon) {
    Value conditions = getGameAnQiCfgByType(weapon)["consum"];
    // Without this test a weapon with no conditions would run through the empty loop and count as
    // ready. A level of 0 or more means that it is already active.
    if (!conditions || net().getAnQiLevelByType(weapon) >= 0) return false;
    for (const Value& condition : conditions.items()) {        // [weapon, level] or [diamonds]
        // The length tells the two kinds apart: [3, 5] asks for weapon 3 at level 5, and [200] for
        // 200 diamonds. An inactive weapon, at -1, meets no level from 0 up.
        bool met = condition.size() > 1 ? net().getAnQiLevelByType(condition[1]) >= condition[2].num() : hasDiamonds(condition[1]);
        if (!met) return false;
    }
    return true;
}

bool canRaiseAnQi(int weapon) {
    Value row = getGameAnQiCfgByType(weapon);
    int level = net().getAnQiLevelByType(weapon);
    // The lower bound keeps out weapons that are not activated, the upper one those already at
    // maxLv.
    return level >= 0 && level < row["maxLv"].num() && holdsCost(row["xiliancum"]);
}

bool canRaiseAnQiSkill(int weapon) {
    Value skill = net().getSkill(skillOf(getGameAnQiCfgByType(weapon)["skillId"]));
    auto rowAt = [weapon](double level) { return getGameAnQiSkillByType(weapon, level); };
    // A skill the player has not learned answers false. Otherwise the cost comes from the step
    // after the level in the skill's model.
    return skill && holdsCost(stepFrom(skill["model"]["lv"].num(), rowAt)["itemId"]);
}

bool checkYuanSuAnQiActive() {
    if (!isOpenById(SystemId::kHiddenWeapon)) return false;
    // The system itself is activated first, for diamonds; after that it is a question of the
    // single weapons.
    return net().mIsActiveAnQi == 0 ? hasDiamonds(getGameAnQiConstByType("activeSysGold")) : anyOf(1, kWeapons, canActivateAnQi);
}

bool checkYuanSuAnQiLevel() { return isOpenById(SystemId::kHiddenWeapon) && anyOf(1, kWeapons, canRaiseAnQi); }
bool checkYuanSuAnQiSkill() { return isOpenById(SystemId::kHiddenWeapon) && anyOf(1, kWeapons, canRaiseAnQiSkill); }

// Gems ---------------------------------------------------------------------------------------------------------------

int getYuanSuTotalLevel() {
    int levels = 0;
    for (int element = 1; element <= Elements::kCount; ++element) levels += net().getYuanSuLevelByIndex(element);
    return levels;
}

// Starts at 0, so the result is never negative.
int getYuanSuHighestLevel() {
    int highest = 0;
    for (int element = 1; element <= Elements::kCount; ++element) highest = std::max(highest, net().getYuanSuLevelByIndex(element));
    return highest;
}

bool canOpenYuanSuSocket(int place, int socket) {
    Value row = getGameYuanSuMineOpenByPlace(place);
    // The two columns count differently: levels from 1, costs from 0. Hole 2 reads needLv[2] and
    // costItemId1.
    return getYuanSuTotalLevel() >= row["needLv"][socket].num() && holdsCost(row["costItemId" + std::to_string(socket - 1)]);
}

// Goes through the holes in order and returns at the first that can be opened or can take a better
// gem. An empty hole with a fitting gem is just remembered, as a later hole may still offer one of
// those: with hole 1 empty and hole 2 ready to open, the answer is Open.
static GemStep findGemStep(int place, const GemHoles::Gems& bag) {
    bool fillsHole = false;
    // Bounded by both numbers, since a place may have fewer entries than kHoles.
    for (int hole = 1; hole <= std::min(GemHoles::kHoles, GemHoles::entries(place)); ++hole) {
        if (GemHoles::isLocked(place, hole)) {
            if (canOpenYuanSuSocket(place, hole)) return GemStep::Open;
        } else if (GemHoles::bestFor(place, hole, bag, GemHoles::kHoles)) {
            if (!GemHoles::isEmpty(place, hole)) return GemStep::Replace;
            fillsHole = true;
        }
    }
    return fillsHole ? GemStep::Add : GemStep::None;
}

GemStep findYuanSuGemStep(int place) { return findGemStep(place, GemHoles::inBag()); }

bool checkYuanSuGem() {
    if (!isOpenById(SystemId::kElementGems)) return false;
    // The bag is gathered once here and handed to every place, instead of anew for each as
    // findYuanSuGemStep would do.
    const GemHoles::Gems bag = GemHoles::inBag();
    return anyPlace(GemHoles::kPlaces, [&](int place) { return findGemStep(place, bag) != GemStep::None; });
}

int checkYuansuGemMine() {
    // A closed system counts as 0 stacks and is reported as empty. The zero test comes before the
    // comparison, so an empty mine is not called full when the bag's size is 0.
    int stacks = isOpenById(SystemId::kElementGems) ? net().getBagItemNumByType(ItemConst::yuansuGemIndex) : 0;
    if (stacks == 0) return gemMineEmpty;
    return stacks >= playerValue(attr_yuansu_gem_bag) ? gemMineFull : gemMineHolds;
}

bool hasRechargedForMiShu() {
    constexpr double kHundredths = 100;
    // The attribute counts in hundredths of the unit of the table: 3000 meets a "recharge" of 30.
    return playerValue(attr_weekrecharge_gold) / kHundredths >= getGameYuanSuMineMiShu()["recharge"].num();
}

// Asks for the secretary's status to be 0 besides the recharge, so the hint goes away once the
// status changes.
bool checkYuansuGemMiShu() { return net().mGemMishuStatus == 0 && hasRechargedForMiShu(); }

}  // namespace GuideManager
