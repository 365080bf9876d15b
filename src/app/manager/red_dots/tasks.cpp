// The dots of the tasks of the week, of a limited time and of the treasuries, and of the strategy guide.
#include "app/const/system_ids.h"
#include "app/control/task/limited_task.h"
#include "app/control/task/task_board.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/parse.h"
#include "app/manager/guide/hint_table.h"
#include "app/manager/red_dots/check_parts.h"
#include "app/manager/red_dots/growth_steps.h"

namespace RedNodeManager {

// Each check here reads the task lists and the player's state, works out one bool and hands it to
// checkAddOrRemove, drawAll or drawOnTopBar. The week is layered: checkWeekTask draws the inner
// dot, and checkMainWeek adds the flag that handleReceiveHY keeps and draws the top bar. The
// equipment tasks lie in kept() between calls, so they are rebuilt when week tasks come or go. The
// tables at the end register handlers that take an event's fields and checks that take none.
static bool isComplete(const Value& task) { return task["status"] == TASK_STATE_COMPLETE; }

// The week -------------------------------------------------------------------------------------------------------

constexpr int kQualities = 3, kEquipmentQuality = 3;   // the three groups of the week's tasks

// Every second task of a group earns a reward. A claimed one is named "..._quality_...".
static bool weekRewardWaits(int quality) {
    // With one reward of the group claimed, the next waits at (1 + 1) * 2 = 4 complete tasks; 3
    // are not enough.
    constexpr int kTasksOfReward = 2;
    int complete = 0, claimed = 0;
    for (const Value& task : TaskControl::getAllTaskByType(TASK_WEEK).items())
        complete += isComplete(task) && task["model"]["quality"] == quality;
    // A claimed reward counts for the group whose number stands at index 2 of its name split at
    // "_".
    for (const auto& [reward, isClaimed] : net().mWeekReward.fields()) claimed += util::splitList(reward.text(), "_")[2].i() == quality;
    return complete >= (claimed + 1) * kTasksOfReward;
}

// Starts from a new list, so tasks that have gone drop out. checkCommitEquip reads the result.
void initWeekTask() {
    Value tasks = kept().task_equip = List{};
    for (const Value& task : TaskControl::getAllTaskByType(TASK_WEEK).items())
        if (task["model"]["quality"] == kEquipmentQuality) tasks.push(task);
}

// Sums the bag's pieces by level and place. For "16-20" with place 3, a piece of level 18 at place
// 3 counts and one of level 18 at place 4 does not.
int countEquipmentFor(const Value& parameters) {
    std::string levels = parameters[1].str();
    // Only a range brings a place with it. For a single level wantedPlace stays null, and pieces
    // of any place count.
    Value wantedPlace = levels.find('-') != std::string::npos ? parameters[3] : Value();
    int pieces = 0;
    for (const auto& [at, count] : equipCounts().item_count_place)
        if (auto [level, place] = at; inRange(levels, level) && (!wantedPlace || wantedPlace.i() == place)) pieces += count;
    return pieces;
}

bool checkCommitEquip() {
    // The first ask may come before any week task was added or removed, so the list is made here
    // if it is not there yet.
    if (!kept().task_equip) initWeekTask();
    for (const Value& task : kept().task_equip.items()) {
        Value row = task["model"];
        // One fitting piece is enough; the count that the task asks for is not compared. Tasks
        // that are already complete are passed over.
        if (row["conditions"] == "f_ExchangeItemCount" && !isComplete(task) && countEquipmentFor(row["conditionsPar"]) > 0) return true;
    }
    return false;
}

bool checkWeekTask(bool noNotify) {
    // While the system is closed, neither the dot nor the guide is touched.
    if (!isOpenById(SystemId::kWeek)) return false;
    bool red = anyOf(1, kQualities, weekRewardWaits) || checkCommitEquip();
    // The guide hears of rewards and equipment alone; mIsRefreshWeekTask lights the dot below but
    // is not passed on.
    GuideManager::checkStrongWeekTask(red, noNotify);
    return checkAddOrRemove("weekTask", red || net().mIsRefreshWeekTask);
}

bool checkMainWeek(bool noNotify) {
    // checkWeekTask stands first so that it runs, and draws its own dot, even when isHuoYueRed is
    // already set.
    bool red = checkWeekTask(noNotify) || kept().isHuoYueRed;
    drawOnTopBar("mainEW", red);
    return red;
}

void checkWeekPanelBase() {
    // This call lets the guide notify; the one that handleReceiveHY makes through
    // checkMainWeek(true) does not.
    checkWeekTask();
    handleReceiveHY();
}

void handleReceiveHY(const Value& event) {
    // Without an event, as when the window opens, the flag of the last message stays and is only
    // drawn again. It has to be set before checkMainWeek reads it.
    if (event) kept().isHuoYueRed = event["msg"]["intValue"] == 1;
    checkAddOrRemove("weekMubiao", kept().isHuoYueRed);
    checkMainWeek(true);
}

// Tasks of a limited time ----------------------------------------------------------------------------------------

void checkXianShiTask(const Value& event) {
    Value type = event["task"]["type"];
    // When the event names no task, type is null and these branches are passed over.
    if (type == TASK_SHEN_BING) checkShenBingZhu();
    if (type == TASK_YUANSU) {
        checkYuanSu();
        checkYuanSuLevel();
        // The switch's dot sums up systems that it hides, so it is asked after their checks. A
        // handler that takes an event has to do this itself, because lookAgain() asks the switch
        // only when a watched check or sum was touched.
        checkQH();
    }
    // A call without a task, as at login, draws this dot too; a task of another type leaves it
    // alone.
    if (!event["task"] || type == TASK_XIANSH) drawOnTopBar("mainXSTask", LimitedTask::hasRewardWaiting());
}

void checkFbjhMainRed() {
    Value tasks = TaskControl::getAllTaskByType(TASK_XIANSH, TASK_XIANSH_FBJH);
    // A list of exactly one task is red whatever its status. With more, one of them must be
    // complete, and an empty list gives no dot.
    bool red = tasks.size() == 1;
    for (const Value& task : tasks.items()) red |= isComplete(task);
    checkAddOrRemove("mainFbjh", red);
}

void checkShenBingZhu() {
    // The dot invites while no such task is there, or while it is forced. Having "ws002" in
    // fashionList puts it out either way.
    bool invites = !TaskControl::getTaskByType(TASK_SHEN_BING) || isForceShowRed(SystemId::kDivineWeapon);
    drawOnTopBar("mainSB", !net().fashionList["ws002"] && isOpenById(SystemId::kDivineWeapon) && invites);
}

// The treasury ---------------------------------------------------------------------------------------------------

// The reward of a chained task can be taken only after that of the task before it.
static bool treasuryRewardWaits() {
    const Value tasks = TaskControl::getTaskBoard(TASK_ZZBK);
    // The board counts from 1, so tasks[at - 1] is the task before. If task 3 is chained and
    // complete, it waits until task 2 has passed.
    return anyOf(1, static_cast<int>(tasks.size()), [&](int at) {
        bool chained = bool(tasks[at]["model"]["relayResultsPar"][1][2]);
        return isComplete(tasks[at]) && (!chained || tasks[at - 1]["status"] == TASK_STATE_PASSED);
    });
}

void checkZzbkMainRed() {
    // Asked on its own line so that "fbbk_fbbk" is drawn whatever the activity's status is.
    bool red = checkAddOrRemove("fbbk_fbbk", treasuryRewardWaits());
    checkAddOrRemove("mainZzbk", red || ActiveManager::getActiveStatus(Activity_Fkms) == Active_CanGet);
}

// The strategy guide ---------------------------------------------------------------------------------------------

void checkMainTiSheng() { checkAddOrRemove("mainTS", checkGongLue() || checkSysReward()); }

// Both are called one by one because the || in checkMainTiSheng stops at the first red, which
// would leave the dots of the second undrawn.
void handleOpenGongLueBase() {
    checkGongLue();
    checkSysReward();
}

bool checkGongLue() { return checkAddOrRemove("gl_gl", isForceShowRed(SystemId::kStrategy) && isOpenById(SystemId::kStrategy)); }

bool checkSysReward() {
    bool red = false;
    // A system counts when its state is 0, its row has a "lowLv" and it is open. Once one is
    // found, the lookups for the rest are skipped.
    for (const auto& [system, state] : net().mSysRewardList.fields())
        red = red || (state.num() == 0 && FunManager::getOpenByDataId(system.text())["lowLv"] && isOpenById(system.text()));
    return drawAll({"gl_sys", "gl_sys_1"}, red);
}

// When they are asked again --------------------------------------------------------------------------------------

static bool isEquipment(const Value& row) { return ItemConst::isEquipment(row["id"]); }
// Hearings run before the watched checks of the same event, so checkMainWeek already finds the new
// list.
static void noteWeekTasks(const Value&) { initWeekTask(); }

static const GuideManager::HintRows hints{
    {"week", "player_up_wt", {"Panel_week_base", 1}},
    {"huoyue", "player_up_hy", {"Panel_week_base", Record{{"tab", 2}}}},
};
// Rows of one event are heard in this order: handleReceiveHY has stored the flag before
// GuideManager::checkStrongMuBiao is called.
static const Hearings hearings{
    {EVENT_TASK_WEEK_ADD, noteWeekTasks},  {EVENT_TASK_WEEK_REMOVE, noteWeekTasks},
    {S_1623_IntIdMsg, handleReceiveHY},    {S_1623_IntIdMsg, GuideManager::checkStrongMuBiao},
    {EVENT_TASK_CHANGE, checkXianShiTask}, {EVENT_TASK_ADD, checkXianShiTask},
    {EVENT_TASK_REMOVE, checkXianShiTask}, {EVENT_TASK_XIANSH_CHANGE, checkXianShiTask},
};
// A Check holds a plain function without parameters, so checks with optional ones are wrapped in
// lambdas that capture nothing. Rows without any cause run when everything is looked at.
static const Watches watches{
    {.check = checkWeekPanelBase, .windows = {"Panel_week_base"}},
    {.check = [] { checkMainWeek(); },
     .material = isEquipment,
     .events = {EVENT_TASK_WEEK_CHANGE, EVENT_TASK_WEEK_ADD, EVENT_TASK_WEEK_REMOVE}},
    {.check = [] { checkXianShiTask(); }, .events = {EVENT_LOGIN_INIT_RESP}},
    {.hints = {"xianshi"},
     .events = {EVENT_TASK_CHANGE, EVENT_TASK_XIANSH_CHANGE, EVENT_TASK_ADD, EVENT_TASK_REMOVE, EVENT_SYSTEM_OPEN, EVENT_SYSTEM_CLOSE}},
    {.check = checkFbjhMainRed, .events = {EVENT_TASK_XIANSH_CHANGE}},
    {.check = checkShenBingZhu},
    {.check = checkZzbkMainRed, .events = {EVENT_TASK_ZZBK_CHANGE}},
    {.check = checkMainTiSheng},
    {.check = handleOpenGongLueBase, .windows = {"Panel_gonglue_base"}},
};

}  // namespace RedNodeManager
