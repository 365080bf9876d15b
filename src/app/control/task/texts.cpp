// What a task's row tells the player: what to do, how far it is, and what it gives.
#include <algorithm>

#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/const/LangConst.h"
#include "app/control/task/TaskControl.h"
#include "app/control/task/rows.h"
#include "app/manager/config/activity.h"
#include "app/manager/config/items.h"
#include "app/manager/config/maps.h"
#include "app/manager/config/monsters.h"

using namespace Const;

namespace TaskControl {

// The first row whose level range holds the player's level wins, both ends included; outside every
// range the text is empty.
static std::string recycleText() {
    for (const Value& row : GameConfigManager::gameTaskRecovery.rows().items())
        if (row["lv"][1].i() <= net().mLevel && net().mLevel <= row["lv"][2].i()) return "回收:" + row["desc"].str();
    return "";
}

// The order of the checks decides. Recycling tasks skip the row's own texts, a row of kNoTaskType
// shows canAccDec whatever its status, and an escort shows completeDesc as soon as it is past
// TASK_STATE_CAN_ACCEPT, not just when complete.
std::string getTaskText(const Value& row, int status, const Value& count, const Value& maxCount) {
    if (row["type"] == TASK_RECYCLE) return recycleText();
    if (row["type"] == kNoTaskType || status == TASK_STATE_CAN_ACCEPT)
        return formatText(row["canAccDec"].str(), {count.num(), maxCount.num()});
    Value npcName = GameConfigManager::getNpc(row["relayNpcId"])["name"];
    if (row["type"] == TASK_ESCORT) return formatText(row["completeDesc"].str(), {npcName});
    if (status == TASK_STATE_COMPLETE) {
        std::string text = byMap(row, "completeDesc", "other2").str();
        // Without a relayNpcId there is no name to fill in, so the text goes out unformatted.
        return row["relayNpcId"] ? formatText(text, {npcName}) : text;
    }
    return formatText(byMap(row, "desc", "other").str(), getTaskConditions(count, row["conditions"], row["conditionsPar"]));
}

// The order in each list is the order in which the text's places are filled, so it must change
// together with the texts in the rows. Lists count from 1.
Value getTaskConditions(const Value& counts, const Value& condition, const Value& parameters) {
    using GameConfigManager::getMapInfo, GameConfigManager::getMonster;
    double done = counts[1].num();
    if (condition == "f_KillMonster") return List{getMonster(parameters[1])["name"], done, parameters[2]};
    if (condition == "f_CollectItem") return List{getMonster(parameters[4])["name"], done, parameters[2]};
    if (condition == "f_KillMonsterSpecialType") return List{LangConst["monLevel"][parameters[2].i()].str(), done, parameters[1]};
    if (condition == "f_KillMonsterSpecialType3") return List{done, parameters[1]};
    if (condition == "f_IntoMap" || condition == "f_MapMonster") return List{getMapInfo(parameters[1])["name"], done, parameters[2]};
    if (condition == "F_FinishTypeTask" || condition == "f_Equip") return List{done, parameters[2]};
    if (condition == "f_EquipJieLingCount") return List{done, parameters[3]};
    // Conditions not named above end here. With counts {3} and parameters {10} the list is {3, 10,
    // 0}; a missing goal becomes 0.
    Value goal = parameters[condition == "f_JnBossTask" ? 2 : 1];
    return List{done, goal ? goal : Value(0), 0};
}

// With parameters {20, "1-2", "5-7"} and grade 6, position 2 fails and position 3 matches. Both
// ends of a range count; no grade or another condition gives false.
bool checkIsNeedMonstGrade(const Value& row, const Value& grade) {
    if (!grade || row["conditions"] != "f_KillMonsterSpecialType3") return false;
    Value parameters = row["conditionsPar"];       // how many, then the ranges
    for (size_t position = 2; position <= parameters.size(); ++position) {
        GradeRange range(parameters[position]);
        if (range.lowest <= grade.i() && grade.i() <= range.highest) return true;
    }
    return false;
}

// Rewards ----------------------------------------------------------------------------------------------------------

static Value itemOfCurrency(const Value& result) {
    using namespace ItemConst::FakeItem;
    struct Currency { std::string_view result; int kind; };
    // clang-format off
    constexpr Currency kCurrencies[]{
        {"e_AddGiveGold", GIVEGOLD}, {"e_Gold", GOLD}, {"e_BindMoney", MONEYBIND}, {"e_BindMoneyPaoHuan", MONEYBIND},
        {"e_Money", MONEYBIND}, {"e_FamilyGongxian", BANGGONG}, {"e_AddWeiwang", JUNGONG}};
    // clang-format on
    auto currency = std::ranges::find(kCurrencies, result.str(), &Currency::result);
    // The empty value makes getRewardItems() pass over a result that is no currency.
    return currency == std::end(kCurrencies) ? Value() : GameConfigManager::getFakeItemId(currency->kind);
}

// The two lists run in parallel: what stands at one position in both belongs together. Unknown
// results add nothing and e_AddItemOnce may add several, so positions in the returned list need
// not match those in results.
Value getRewardItems(const Value& results, const Value& parameters, int job) {
    List rewards;
    auto give = [&](const Value& itemId, const Value& count) { rewards.push({{"itemId", itemId}, {"count", count.num()}}); };
    for (size_t position = 1; position <= results.size(); ++position) {
        Value result = results[position], given = parameters[position];
        if (result == "e_AddItem") {
            give(given[1], given[2]);
        } else if (result == "e_AddVocationItem") {
            // job counts from 0 and lists from 1: of "101#102#103", job 1 gets 102.
            give(util::splitList(given[1], "#")[job + 1], given[2]);
        } else if (result == "e_AddItemOnce") {
            for (const Value& text : given[1].items()) {
                Value itemAndCount = util::splitList(text, "#");
                give(itemAndCount[1], itemAndCount[2]);
            }
        } else if (Value itemId = itemOfCurrency(result)) {
            // A currency has its amount first, since its item id comes from the table above and
            // not from the parameters.
            give(itemId, given[1]);
        }
    }
    return rewards;
}

}  // namespace TaskControl
