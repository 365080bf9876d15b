/*
 * Builds the rows of the task tracker and the words on them. gather merges the held tasks with the
 * entries that can be accepted, both read from net(), sorts them by rank and on Windows puts up to
 * two more rows on top. kindPicture and description then take one such row and read its model,
 * status and counts. Nothing is kept between calls: the numbers come from the player's values,
 * net() and the config at the moment of asking, so a caller has to ask again after a change.
 */
#include "app/panels/hud/tracker/task_rows.h"

#include <tuple>

#include "app/AppUtil.h"
#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/const/LangConst.h"
#include "app/const/system_ids.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/config/events.h"
#include "app/manager/config/monsters.h"
#include "app/manager/config/welfare.h"
#include "app/manager/config/yuanshen.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/costs.h"
#include "app/net/NetClient.h"
#include "app/panels/hud/shared/late_tasks.h"
#include "core/format.h"

using namespace Const;

namespace TaskRows {

namespace {

Value dailyRow(const Value& id) { return GameConfigManager::everyDayDo[id.str()]; }

// Until the magic treasure system opens, the maximum is 3 lower: a maxCount of 10 counts as 7.
// listsEntry and description both use this, so the row goes at the same number that its text gives
// as the goal.
int mostOfMaterials(const Value& entry) {
    constexpr int kOfArtefacts = 3;
    return entry["maxCount"].i() - (FunManager::isOpenById(SystemId::kMagicTreasure) ? 0 : kOfArtefacts);
}

// Materials stay until their count equals mostOfMaterials; the bounty has conditions of its own
// below; other entries are listed as they come.
bool listsEntry(const Value& entry) {
    constexpr int kBountyGroups = 6;
    Value id = entry["model"]["id"];
    if (id == TASK_CAILIAO) return entry["count"].i() != mostOfMaterials(entry);
    if (id != TASK_xsboss) return true;
    // After the main line the phone shows the bounty on the centre's card.
    return (WINDOWS_APP || !TaskControl::hasFinishTask(LAST_MAIN_TASK)) && net().getNearNotFinishXSIndex() < kBountyGroups;
}

// Tuples compare from left to right and false sorts before true, so branch tasks come first. The
// status is negated to put higher ones earlier, and a lower order decides between equals: (false,
// -1, 9) stands before (true, -2, 1).
auto rank(const Value& task) {
    Value model = task["model"];
    bool isBranch = model["type"] == TASK_BRANCH;
    Value ordering = !isBranch && task["id"] ? dailyRow(model["type"]) : model;            // a held task takes the order of its kind
    return std::tuple(!isBranch, -task["status"].i(), ordering["order"].num());
}

// This row is made up here in the shape of the others, so that rank-free insertion, kindPicture
// and description can treat it like a task. Without a number the name ends in 1.
Value divineWeaponEntry() {
    LateTasks::DivineWeapon weapon = LateTasks::divineWeapon();
    std::string name = "神兵任务" + std::to_string(weapon.number.value_or(1));
    Record model{{"id", "shenbing"}, {"type", TASK_SHEN_BING}, {"name", name}, {"imgTitle", "getequip.png"}};
    return {{"model", model}, {"count", 1}, {"limitTime", ""}, {"status", weapon.openTasks > 0 ? TASK_STATE_ACCEPTED : TASK_STATE_COMPLETE}};
}

// A complete entry chooses between two texts by whether the level still has a lingqi cost; before
// that the text gets the player's amount and the cost.
std::string cultivationLine(const Value& model, int status) {
    double needed = GameConfigManager::getXiuLianCfgByLv(playerValue(attr_xiulian_lv))["lingqi"].num();
    if (status == TASK_STATE_COMPLETE) return model[needed > 0 ? Key("comDec") : Key("accDec")].str();
    return formatText(model["canAccDec"].str(), {playerValue(attr_ling_count), needed});
}

// One index from net() picks both the boss's name and its count, so the two belong together. A
// group without a name in LangConst is called BOSS.
std::string bountyLine(const Value& model, int status) {
    constexpr int kBossesOfGroup = 4;
    if (status == TASK_STATE_COMPLETE) return "前往领奖";
    int group = net().getNearNotFinishXSIndex();
    Value name = LangConst["monName"][group];
    return formatText(model["canAccDec"].str(), {name ? name : Value("BOSS"), net().getXSSkillNums(group), kBossesOfGroup});
}

// A known boss goes before the progress. With 30 of 100 the line shows 30/100; from 100 on it
// calls for activation.
std::string redPacketLine() {
    if (!net().mHongBaoBoss.empty()) return formatText("击杀%s触发大爆", {GameConfigManager::getMonster(net().mHongBaoBoss)["name"]});
    double value = playerValue(attr_hongbao_value);
    double cap = GameConfigManager::getCurMaxValue();
    return value < cap ? formatText("获得大爆值（%d/%d）", {value, cap}) : "前往激活红包大爆";
}

}  // namespace

// On Windows the main line counts as listed even where checkTaskShow declines it, because gather
// puts that task in by itself.
bool listsType(int type) { return TaskControl::checkTaskShow(type) || (WINDOWS_APP && type == TASK_MAINLINE); }

Value gather() {
    List rows;
    // Filtering by checkTaskShow rather than listsType keeps the Windows exception out of this
    // loop; with it the main task could be listed twice, here and by the insert at the end.
    for (const auto& [id, task] : net().mTasks.fields())
        if (TaskControl::checkTaskShow(task["model"]["type"].i())) rows.push(task);
    for (const auto& [id, entry] : net().mCanAcceptTasks.fields())
        if (listsEntry(entry)) rows.push(entry);
    rows.sort([](const Value& a, const Value& b) { return rank(a) < rank(b); });
    if (!WINDOWS_APP) return rows;
    // Both inserts come after the sort and aim at place 1, the first of a list, so the later one
    // wins: the main task ends up first and the divine weapon second.
    if (LateTasks::isDivineWeaponDue()) rows.insert(1, divineWeaponEntry());
    if (Value main = TaskControl::getMainTask()) rows.insert(1, main);
    return rows;
}

// Kinds other than main and branch use the picture of their own model if it has one, as the divine
// weapon row does, and otherwise that of the daily table.
std::string kindPicture(const Value& task) {
    Value model = task["model"];
    if (model["type"] == TASK_MAINLINE) return "zhuxian.png";
    if (model["type"] == TASK_BRANCH) return "zhixian.png";
    return (model["imgTitle"] ? model : dailyRow(model["type"]))["imgTitle"].str();
}

// Special cases return before the general text, the tests by type before those by id. Mining that
// is not complete falls through to the last line.
std::string description(const Value& task) {
    constexpr int kWeaponTasks = 4;
    Value model = task["model"];
    Value id = model["id"];
    int status = task["status"].i();
    if (model["type"] == TASK_WAKUANG && status == TASK_STATE_COMPLETE) return model["comDec"].str();
    // Counts the finished ones: with 1 task still open it says 3/4.
    if (model["type"] == TASK_SHEN_BING) return formatText("前往铸造神兵（%d/4）", {kWeaponTasks - LateTasks::divineWeapon().openTasks});
    // Both ids share one counter and the maximum of the first one's daily row.
    if (id == TASK_ysrw1 || id == TASK_ysrw2)
        return formatText(model["canAccDec"].str(), {playerValue(net_yuanshen_times), dailyRow(TASK_ysrw1)["maxCount"]});
    if (id == TASK_xlrw2) return cultivationLine(model, status);
    if (id == TASK_xsboss) return bountyLine(model, status);
    if (id == TASK_hbboss) return redPacketLine();
    // Materials pass their reduced maximum, so the text does not ask for more than listsEntry
    // waits for.
    return TaskControl::getTaskText(model, status, task["count"], id == TASK_CAILIAO ? Value(mostOfMaterials(task)) : task["maxCount"]);
}

std::string miningLine(double secondsLeft) {
    return formatText(LangConst["txt_left_wakuang"].str(), {AppUtil::formatTimer(secondsLeft, AppUtil::kMinutesInWords)});
}

}  // namespace TaskRows
