// Systems that open and close while the player plays, and the icons that activities bring with them.
#include <algorithm>
#include <vector>

#include "app/AppUtil.h"
#include "app/MyLog.h"
#include "app/const/Const.h"
#include "app/const/system_ids.h"
#include "app/editions.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/activity.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/opening/state.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"

namespace FunManager {

namespace {

using RowTest = std::function<bool(const Value& row)>;

// Those who hear of a change open and close rows themselves, so a list is never walked while it is changed.
std::vector<Value> rowsOf(const Value& list, const RowTest& test) {
    std::vector<Value> found;
    for (const Value& row : list.items())
        if (test(row)) found.push_back(row);
    return found;
}

Value firstOf(const Value& list, const RowTest& test) {
    for (const Value& row : list.items())
        if (test(row)) return row;
    // No match gives an empty value, which open refuses, so callers can pass the result straight
    // on.
    return {};
}

void takeOut(const Value& list, const Value& row) {
    // Goes from the end to the start, because a removal moves the later entries down. A row that
    // is in the list twice is taken out twice.
    for (size_t at = list.size(); at >= 1; --at)
        if (list[at] == row) list.remove(at);
}

bool hasMode(const Value& row, std::initializer_list<Mode> modes) { return std::ranges::count(modes, row["mode"].i()) > 0; }

// False when it was open already, or is no row.
bool markOpen(const Value& row) {
    // This makes opening repeatable: a second trigger for the same row neither lists it again nor
    // announces it again. The lists are changed here, before open announces the row, so a listener
    // finds it open already.
    if (!row || row["isOpen"]) return false;
    row.set("isOpen", true);
    state.hasOpensSys.push(row);
    takeOut(state.needTriggers, row);
    trace("fun", "open", row["name"], row["id"]);
    return true;
}

// The member of a group shows inside the group's icon, and is not announced. Answers whether the row was.
bool open(const Value& row, bool openPanel = false) {
    if (!markOpen(row)) return false;
    if (!ActiveManager::isOpenUnitOpensvrActive(row)) {
        sysOpening(row, openPanel);
        return true;
    }
    // Kept under its activity, the member is left out by getSysOpenedData and counted by
    // leaveGroup. The group's own icon is made below, unless an earlier member has brought it.
    state.opensvrHdData.set(row["activityId"], row);
    ActiveManager::createActive(row["unitType"]);
    triggerByOpensvrUnitActivity(row);
    return false;
}

std::vector<Value> dueRows(std::initializer_list<Mode> modes) {
    // The mode is compared first, so the full rule is worked out just for rows this trigger
    // concerns. The result is a list of its own, which stays whole while opening changes
    // needTriggers.
    return rowsOf(state.needTriggers, [&](const Value& row) { return hasMode(row, modes) && isOpenById(row["id"]); });
}

void openAll(const std::vector<Value>& rows) {
    // A listener may have opened a later row of this list in the meantime; markOpen then passes it
    // over.
    for (const Value& row : rows) open(row);
}

void leaveGroup(const Value& member) {
    const Value group = member["unitType"];
    // Has to come before the loop, which would otherwise find this member itself and keep the icon
    // of an empty group.
    state.opensvrHdData.remove(member["activityId"]);
    net().dispatchEvent(EVENT_YUNYING_UPDATE, {{"id", group}, {"not_change", true}});
    ActiveManager::updateGroupStatus(group);
    for (const auto& [activity, other] : state.opensvrHdData.fields())
        if (other["unitType"] == group) return;
    ActiveManager::showActive(group, false);
}

void addIcon(const Value& id, const Value& row, bool openPanel = false) {
    constexpr int kTopGrid = 0;
    // An id that is already in the table gets no second icon. This is also what lets each new
    // member of a group ask for the group's icon.
    if (!id || state.rows.has(id) || game::isOBRTTest()) return;
    // The id serves as activityId too, so closeByActivity finds the icon, and RunTime tells
    // sysClose to drop the row.
    for (const Field& field : {Field{"id", id}, {"activityId", id}, {"mode", RunTime}, {"aid", kTopGrid}, {"kuafuOpen", 1}})
        row.set(field.key, field.value);
    state.rows.set(id, row);
    // Opened directly, without isOpenById: holds has no case for RunTime and would answer false.
    // The row never passes through needTriggers.
    markOpen(row);
    sysOpening(row, openPanel);
}

// The group is both the id of the icon and its picture, and the command carries it along for the
// page to open.
void addGroupIcon(const Value& group) { triggerByYunYingActivity(group, group, List{"open_unit_hd", group}); }

}  // namespace

// Triggers -------------------------------------------------------------------------------------------------------

void triggerByLv(int level) {
    constexpr double kLimitedTasksMs = 24 * 3'600'000;
    // dueRows tests net().mLevel and not the argument, so mLevel must hold the new level before
    // this is called.
    for (const Value& row : dueRows({ByLevel, FromDay, UntilDay})) {
        // The level is par[1] for ByLevel and par[2] for the two day rules. A FromDay row with {3,
        // 40} opens on day 5 with the call for level 40; the rows of other levels are left alone.
        if (row["par"][hasMode(row, {ByLevel}) ? 1 : 2] != level) continue;
        // Set before the row is opened, so that the end, 24 hours from now, is known when the
        // opening is announced.
        if (row["id"] == SystemId::kLimitedTasks) net().xianshiEndTime = game::getTime() + kLimitedTasksMs;
        open(row);
    }
}

void triggerByTask(const Value& taskId, int taskState) {
    if (taskState != Const::TASK_STATE_PASSED && taskState != Const::TASK_STATE_ACCEPTED) return;
    Mode mode = taskState == Const::TASK_STATE_PASSED ? TaskHandedIn : TaskAccepted;
    // Opens one row at most, the first that waits for this task in this state.
    open(firstOf(state.needTriggers, [&](const Value& row) { return hasMode(row, {mode}) && row["par"][1] == taskId; }));
}

void triggerByFamilyLv(int level) {
    // Compares with the level handed in, not with the stored guild data. A call with 5 opens the
    // rows for 3 as well as those for 5.
    openAll(rowsOf(state.needTriggers, [&](const Value& row) { return hasMode(row, {ByGuildLevel}) && row["par"][1].num() <= level; }));
}

void triggerByOpenDay() {
    // UntilDay is not among these, since a later day can end such a rule but not fulfil it.
    for (const Value& row : dueRows({FromDay, AfterAscension, FromDate, ByDayAndElement, ByRealm})) {
        open(row);
        net().sendSaveSetInfo(row["id"], 1);       // so that the next login does not tell of it again
    }
}

// The whole rule is tested again, so the day and the level must be reached as well.
void triggerBySpecial() { openAll(dueRows({AfterAscension})); }
void triggerByHuaShen() { openAll(dueRows({ByHuaShen})); }
// Goes by the mode alone, so rows that wait for another kind of realm are tested too.
void triggerByHuaYu() { openAll(dueRows({ByRealm})); }
void triggerByYuanSu() { openAll(dueRows({ByElement, ByDayAndElement})); }

Value triggerByActivity(const Value& activity, bool openPanel) {
    if (!activity) return {};
    // The activity has just been reported, so its own state is not asked again; the rest of the
    // rule still counts.
    Value row = firstOf(state.needTriggers, [&](const Value& row) { return row["activityId"] == activity && isOpenById(row["id"], true); });
    // Empty also for a member of a group, although its row is open now: the group's icon stands
    // for it.
    return open(row, openPanel) ? row : Value();
}

void openKflsSys() { open(state.rows[SystemId::kLeague]); }
// The rule is not asked. An unknown id or an open system changes nothing.
void forceOpen(const Value& system) { open(state.rows[system]); }
void openAllSystem() {
    openAll(rowsOf(state.needTriggers, [](const Value& row) { return !row["activityId"]; }));
}

void showNewOpenSys() {
    auto isUntold = [](const Value& row) {
        // These rules can come true while the player is away, so initData finds the rows open
        // without a word to the player. A saved setting under the row's id means that it was told
        // before.
        return hasMode(row, {FromDay, ByElement, ByDayAndElement, ByRealm}) && row["openIcoId"] && !net().getSettingInfo(row["id"]);
    };
    for (const Value& row : rowsOf(state.hasOpensSys, isUntold)) {
        sysOpening(row);
        net().sendSaveSetInfo(row["id"], 1);
    }
}

void sysCheckOpenById(const Value& system) {
    // Announces the row again without testing its rule or changing a list.
    if (Value row = state.rows[system]) sysOpening(row);
}

// Closing --------------------------------------------------------------------------------------------------------

void sysClose(const Value& system, bool isYunYing) {
    // The row is held here, so it can still be sent with the event after it has left the table.
    Value row = state.rows[system];
    if (!row) return;
    row.set("isOpen", false);
    takeOut(state.hasOpensSys, row);
    if (hasMode(row, {RunTime})) state.rows.remove(system);    // else it would keep the activity's next icon from being made
    else if (!isYunYing && !firstOf(state.needTriggers, [&](const Value& waiting) { return waiting == row; })) state.needTriggers.push(row);
    trace("fun", "close", row["name"], row["id"]);
    net().dispatchEvent(EVENT_SYSTEM_CLOSE, {{"data", row}});
}

bool closeByActivity(const Value& activity) {
    // The test for an empty activity is needed, as rows without an activityId could match it.
    Value row = firstOf(state.hasOpensSys, [&](const Value& row) { return activity && row["activityId"] == activity; });
    if (!row) return false;
    // Only the row stored for this activity leaves the group, and it does so before it is closed.
    if (state.opensvrHdData[activity] == row) leaveGroup(row);
    sysClose(row["id"]);
    return true;
}

void sysCheckCloseById(const Value& system) {
    // Sends the event only; the row keeps its isOpen and its place in the lists.
    if (Value row = state.rows[system]) net().dispatchEvent(EVENT_SYSTEM_CLOSE, {{"data", row}});
}

// Icons of activities --------------------------------------------------------------------------------------------

void triggerByPlatActive(const Value& id) {
    constexpr int kOfPlatform = 3;
    // An empty id, or a template without hdId, ends in addIcon, which then adds nothing.
    Value activity = id ? GameConfigManager::getGameTempActive(id) : Value();
    Value endTime = activity["endTime"] ? Value(AppUtil::localTime(activity["endTime"])) : Value();
    addIcon(activity["hdId"],
            {{"name", "平台运营活动（模板）"},
             {"activityType", kOfPlatform},
             {"rowId", activity["row"]},
             {"colId", activity["col"]},
             {"btnId", activity["btnId"]},
             {"cmd", activity["cmd"]},
             {"endTime", endTime},
             {"showEffct", activity["effect"]},
             {"hideTime", activity["hideTime"]},
             {"recharge", activity["recharge"]},
             {"vip", activity["vip"]}});
}

void triggerByYunYingActivity(const Value& id, const Value& iconId, const Value& cmd, bool openPanel) {
    constexpr int kOfOperator = 1, kRow = 2, kColumn = 4;
    const Value icon{
        {"name", "运营活动（模板）"}, {"activityType", kOfOperator}, {"rowId", kRow}, {"colId", kColumn}, {"btnId", iconId}, {"cmd", cmd}};
    addIcon(id, icon, openPanel);
}

void triggerByYunYingUnitActivity() { addGroupIcon(Const::Activity_yyhd); }
void triggerByOpensvrUnitActivity(const Value& member) { addGroupIcon(member["unitType"]); }

bool closeYunYingActivity(const Value& id) {
    if (!state.rows.has(id)) return false;
    // True keeps the row from waiting in needTriggers for a trigger. The removal below also covers
    // a row of another mode, which sysClose leaves in the table.
    sysClose(id, true);
    state.rows.remove(id);
    return true;
}

// The icon was added under the template's hdId and not under id, so it has to be looked up the
// same way.
bool closePlatActive(const Value& id) { return id && closeYunYingActivity(GameConfigManager::getGameTempActive(id)["hdId"]); }

}  // namespace FunManager
