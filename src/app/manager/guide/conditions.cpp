// The checks by which a step of the guide asks about the game. Each is a type and its parameters, read two by two.

#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/guide/state.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/costs.h"
#include "app/myutil/current_map.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"
#include "app/util.h"

using namespace Const;
using util::splitList;

namespace GuideManager {

namespace {

enum Check {
    taskState = 2,
    panelState = 5,
    taskAuto = 6,
    mapIdCurrent = 7,
    taskTypeState = 9,
    taskMainNotState = 10,
    itemCanPick = 11,
    notOnMap = 32,
    isOnTower = 36,
    isGetFirstCharge1 = 37,
    setAutoPick1 = 38,
    bagLeftCount = 39,
    recycleSele = 40,
    panelLv = 41,
    vipLevel = 42,
    isAutoFight = 43,
    chumoTaskState = 44,
    isFirstCharge = 45,
    isGetReward = 46,
    isShowTisheng = 47
};

// Turns a, 1, b, 2 into [a, 1], [b, 2]. A last value without a partner becomes a list of one, and
// its state then reads as 0.
Value formatTable(const Value& values) {
    Value pairs = Value::list();
    for (size_t at = 1; at <= values.size(); at += 2) pairs.push(at < values.size() ? List{values[at], values[at + 1]} : List{values[at]});
    return pairs;
}

Value pairsOf(const Value& parameter) { return formatTable(splitList(parameter.str(), "#")); }

using PairTest = bool (*)(const Value& subject, int state);

// Without pairs the answer is false, while everyPair then answers true. The choice between them
// thus also settles what an empty parameter means.
bool anyPair(const Value& pairs, PairTest holds) {
    for (const Value& pair : pairs.items())
        if (holds(pair[1], pair[2].i())) return true;
    return false;
}

bool everyPair(const Value& pairs, PairTest holds) {
    for (const Value& pair : pairs.items())
        if (!holds(pair[1], pair[2].i())) return false;
    return true;
}

// An empty id is refused before the lookup. That matters for isTaskOfTypeIn, which passes on
// whatever id getTaskByType finds.
bool isTaskIn(const Value& id, int state) { return id && TaskControl::getTaskById(id)["status"] == state; }
bool isTaskOfTypeIn(const Value& type, int state) { return isTaskIn(TaskControl::getTaskByType(type.i()), state); }
bool isMainTaskIn(const Value& id, int state) { return TaskControl::getMainTaskId() == id && isTaskIn(id, state); }
// The state is not used; it is there so that the function fits PairTest.
bool isOnMap(const Value& id, int) { return id == net().mCurMapId; }
// State 1 asks for an open panel on this level, and any other state for none.
bool isLayerUsed(const Value& level, int state) { return LayerManager::hasOpenedAndVisiblePanels(level.i()) == (state == 1); }

// A name that is not a panel fails for both states, so a wrong name never passes as "closed".
bool isPanelIn(const Value& name, int state) { return panelExists(name.str()) && LayerManager::isPanelOpened(name.str()) == (state == 1); }

bool isGradeIn(const Value& grade, int state) {
    bool selected = false;
    for (const Value& saved : UserConfig::getConf("recycleGrade").items()) selected = selected || saved.i() == grade.i();
    // State 1 wants the grade among the saved ones and 0 wants it absent. Any other state passes
    // either way.
    return selected ? state != 0 : state != 1;
}

// The player has a main task, but has done nothing for so long, and nothing points at it.
bool idlesFor(double ms, const Value& step) {
    // Inside an instance, while fighting by hand-off or while moving, standing still is not
    // idling, and without a main task there is nothing to point at.
    if (net().isFuBen || MainRole::_autoFight || MainRole::getState() != STATE_IDLE || !TaskControl::getMainTask()) return false;
    if (LayerManager::isPanelOpened("Panel_maintask")) return false;
    if (!LayerManager::callPanel("Panel_guide", "getArrowByPanel", "minitask").empty()) return false;
    double now = game::getTime();
    // Two waits must be over: the player has stood for ms, and the step's lastTime is more than ms
    // ago. With 30000, a step that ran 10 seconds ago does not pass, however long he has been
    // standing. A step without lastTime needs just the first.
    return now - MainRole::startStandTime >= ms && (!step["lastTime"] || now - step["lastTime"].num() > ms);
}

// With no current map both questions answer false, so a step that wants the player outside the
// tower does not pass either.
bool isInTower(bool wanted) { return currentMap() && isOnTowerMap() == wanted; }

bool isStrongerButtonShown(bool wanted) {
    // The layer is tested first because its function is called through it. While it is missing,
    // neither wish passes.
    return LayerManager::getMiniSkill() && bool(LayerManager::getMiniSkill()->var["checkTiShengIsVisible"]()) == wanted;
}

bool passes(int type, const Value& pairs, const Value& step) {
    // Checks with a single parameter read this one; those that take several go through all the
    // pairs.
    Value first = pairs[1][1];
    switch (type) {
        case taskState: return everyPair(pairs, isTaskIn);
        case panelState: return everyPair(pairs, isPanelIn);
        case taskAuto: return idlesFor(first.num(), step);
        case mapIdCurrent: return anyPair(pairs, isOnMap);
        case taskTypeState: return anyPair(pairs, isTaskOfTypeIn);
        // Passes when none of the listed tasks is the main task in the given state, so also with
        // an empty list.
        case taskMainNotState: return !anyPair(pairs, isMainTaskIn);
        case itemCanPick: return MainRole::haveNeedPickItem() == (first.i() == 1);
        case notOnMap: return !anyPair(pairs, isOnMap);
        case levelPlayerCanUp: return checkPlayerCanUp(first.i());
        case levelHeroCanUp: return checkHeroCanUp(first.i());
        case isOnTower: return isInTower(first.i() == 1);
        case isGetFirstCharge1: return true;
        case setAutoPick1: return G_AutoPickEquip <= 1;
        // Without a parameter the check fails instead of comparing with 0.
        case bagLeftCount: return first && net().getLeftBagNum() <= first.num();
        case recycleSele: return everyPair(pairs, isGradeIn);
        case panelLv: return everyPair(pairs, isLayerUsed);
        // Reading clears the flag: after one change of the VIP level the first check to ask
        // passes, and later ones fail until the next change.
        case vipLevel: return std::exchange(var.vipChange, false);
        // Here 0 asks for fighting and any other number for not fighting. The next checks that
        // compare with 0 read the same way round, unlike itemCanPick, where 1 means yes.
        case isAutoFight: return MainRole::_autoFight == (first.i() == 0);
        case chumoTaskState: return isTaskOfTypeIn(TASK_CHUMO, first.i());
        case isFirstCharge: return (playerValue(attr_Vip_Exp) <= 0) == (first.i() == 0);
        case isGetReward: return rewardWaits(Activity_First_j) == (first.i() == 0);
        case isShowTisheng: return isStrongerButtonShown(first.i() != 0);
        // An unknown type fails, and with it the whole alternative it stands in.
        default: return false;
    }
}

bool passesAll(const Value& checks, const Value& step) {
    for (const Value& check : checks.items())
        if (!passes(check[1].i(), check[2], step)) return false;
    return true;
}

}  // namespace

// Takes a check as it is written, with its parameter still a text such as "Panel_role_level#1",
// and splits that first. The parsed checks of a step go straight to passes().
bool getCheckResult(const Value& check, const Value& step) { return passes(check[1].i(), pairsOf(check[2]), step); }

// Gives a list of alternatives, each a list of checks [type, pairs]. "34:1,5:Panel_role_level#1"
// becomes one alternative with two checks, the second being [5, [[Panel_role_level, 1]]]. What is
// not a text is taken as parsed already and returned as it is.
Value parseChecks(const Value& expression) {
    if (!expression.isText()) return expression;
    Value alternatives = Value::list();
    for (const Value& alternative : splitList(expression).items()) {
        Value checks = Value::list();
        for (const Value& text : splitList(alternative, ",").items()) {
            Value check = splitList(text, ":");
            checks.push(List{check[1].i(), pairsOf(check[2])});
        }
        alternatives.push(checks);
    }
    return alternatives;
}

// Every alternative is tried, also after one has passed: a check may clear what it reads.
bool passesChecks(const Value& step) {
    Value alternatives = parseChecks(step["checkGroup"]);
    // A step without checks passes. The |= below does not stop at the first success, as || would.
    bool passed = alternatives.empty();
    for (const Value& checks : alternatives.items()) passed |= passesAll(checks, step);
    return passed;
}

}  // namespace GuideManager
