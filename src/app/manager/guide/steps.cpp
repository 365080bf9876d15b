// The steps of the guide: which are tested when something happens, and whether their triggers hold.

#include "app/MyLog.h"
#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/config/guide.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/guide/state.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"
#include "app/util.h"

using namespace Const;
using util::splitList;

namespace GuideManager {

namespace {

// Two separate ranges, which rest on the order of the guide_type constants. Types between them are
// not filed, so triggerGuildByType() finds no steps under them.
bool isTriggerType(int type) {
    return (type >= guide_type_level && type <= guide_type_bagItemAdd) || (type >= guide_type_playerNotAdd && type <= guide_type_bagFull);
}

void fileUnderTriggers(const Value& step) {
    for (const Value& entry : step["trigger"].items()) {
        if (!isTriggerType(entry[1].i())) continue;
        std::vector<Value>& steps = var.guideData[entry[1].i()];
        // A step with two entries of one type is filed once. Looking at the last element is
        // enough, because steps are filed one after another: for the types A, B, A the list of A
        // still ends with this step.
        if (steps.empty() || steps.back() != step) steps.push_back(step);
        step.set("cmd", splitList(step["doThing"]));
    }
}

// It takes a copy of the steps: an action may log the player out, which clears their lists.
void runSteps(std::vector<Value> steps, const Value& event) {
    // Each step is tested just before its turn, so it sees what the actions before it have
    // changed.
    for (const Value& step : steps)
        if (checkGuideById(step["id"], event)) doAction(step);
}

const std::string& getNeedLevelDan() { return net().mLevelUpNeed; }

bool holdsPills(const Value& parameter) {          // "#3"
    // Lists count from 1 and the text before "#" is the first part: "#3" splits into "" and "3",
    // and [2] gives 3. A count of 0 never holds.
    int count = splitList(parameter, "#")[2].i();
    return count > 0 && net().getItemCountById(ItemConst::packgeIndex, getNeedLevelDan()) >= count;
}

bool addsOneOf(const Value& items, const Value& event) {
    // One of the listed items is enough; they need not all have been added.
    for (const Value& item : splitList(items, "#").items())
        if (event["addList"].has(item)) return true;
    return false;
}

enum class Verdict { holds, fails, decides };      // the last: the step is triggered, whatever the other entries say

Verdict judge(const Value& entry, const Value& event) {
    auto needs = [](bool condition) { return condition ? Verdict::holds : Verdict::fails; };
    // needs() leaves the step to its other entries, suffices() triggers it alone. Both give fails
    // when their condition is not met.
    auto suffices = [](bool condition) { return condition ? Verdict::decides : Verdict::fails; };
    Value parameter = entry[2];
    // An event without a change, such as the empty one from the timer, moves no money, even if the
    // parameter is 0.
    auto moneyMoved = [&] { return event["change"] && event["change"].num() >= parameter.num(); };
    auto taskIsIn = [&](int state) { return TaskControl::getTaskById(parameter)["status"] == state; };

    constexpr int kNoNumber = -1;
    switch (static_cast<int>(numberOf(entry[1].str(), kNoNumber))) {
        case kNoNumber: return Verdict::fails;
        case guide_type_level: return needs(holdsPills(parameter));
        case guide_type_openPanel:
        case guide_type_closePanel: return needs(event["pName"] && event["pName"] == parameter);
        case guide_type_moneyAdd: return suffices(moneyMoved());
        case guide_type_moneySub: return needs(moneyMoved());
        case guide_type_taskAdd: return suffices(taskIsIn(TASK_STATE_ACCEPTED));
        // Without a parameter any completed task will do, and the step is triggered at once.
        case guide_type_taskComplete: return suffices(!parameter || taskIsIn(TASK_STATE_COMPLETE));
        case guide_type_bagItemAdd: return needs(addsOneOf(parameter, event));
        // Other numeric types ask nothing more of the event: for them it is enough that they were
        // fired.
        default: return Verdict::holds;
    }
}

// All of its entries count, whichever type has fired.
bool isTriggered(const Value& step, const Value& event) {
    bool all = true;
    // A failure does not end the loop, since a later entry may still decide: fails then decides
    // gives true, holds then fails gives false. A step without entries is triggered.
    for (const Value& entry : step["trigger"].items()) {
        Verdict verdict = judge(entry, event);
        if (verdict == Verdict::decides) return true;
        all = all && verdict == Verdict::holds;
    }
    return all;
}

}  // namespace

void skipSteps() {
    var.guideData.clear();
    var.schedulerCfg.clear();
    var.triggerScheduler = {};
}

void initData() {
    // Clearing first lets this run again without filing the steps twice.
    skipSteps();
    for (const Value& step : GameConfigManager::gameGuide.rows().items()) {
        if (step["checkGroup"]) step.set("checkGroup", parseChecks(step["checkGroup"]));
        fileUnderTriggers(step);
        step.remove("lastTime");                   // the last character's
        // A continued step goes on the timer as well as under its triggers, so both ways can start
        // it.
        if (step["trigger"] && step["isContinued"]) var.schedulerCfg.push_back(step);
    }
    // With no continued steps there is no timer. Its event is empty, so entries that need a panel
    // or added items fail there.
    if (!var.schedulerCfg.empty()) var.triggerScheduler = Scheduler::every(1, [](double) { runSteps(var.schedulerCfg, {}); }, true);
}

void triggerGuildByType(int type, const Value& event) {
    trace("guild", "trigger guild by type:", type);
    // The type only picks the candidates; checkGuideById() then judges every step anew.
    if (auto filed = var.guideData.find(type); filed != var.guideData.end()) runSteps(filed->second, event);
}

bool checkGuideById(const Value& id, const Value& event) {
    Value step = GameConfigManager::getGameGuideById(id);
    // Both level bounds are included: minLv 10 and maxLv 20 admit 10 and 20.
    if (!step || net().mLevel < step["minLv"].num() || net().mLevel > step["maxLv"].num()) return false;
    return isTriggered(step, event) && passesChecks(step);
}

void stampContinuedSteps() {
    for (const Value& step : var.schedulerCfg) step.set("lastTime", game::getTime());
}

// The arrow at a boss's treasure was tapped away: it comes back while the treasure stays in the bag.
void updateBossTreasueTick() {
    constexpr double kSeconds = 600;
    // While the timer is running a further tap does not restart it: taps at 0 and 300 seconds lead
    // to one look at 600.
    if (!var.boss_tick) var.boss_tick = Scheduler::once(kSeconds, [] { net().checkBossTreasureArrow(); });
}

}  // namespace GuideManager
