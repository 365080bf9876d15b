// The records of the open activities, and how a status rolls up to the tabs, buttons and groups that show them.
#include "app/manager/activity/state.h"
#include "app/manager/config/activity.h"
#include "app/manager/config/opensvr.h"
#include "app/manager/opening/FunManager.h"
#include "app/server_days.h"

using namespace Const;
using GameConfigManager::getOpenSvrActive;

namespace ActiveManager {

namespace {

// Holds the records of open activities and carries statuses upward. A part's status is written
// into its activity's record, updateActiveStatus derives the activity's own status from the parts
// when none is passed, and a change is then announced for the activity, its tab and its window.
// Operator events and grouped systems also refresh their group. Reading goes the other way:
// getActiveStatus takes the activity's own status if there is one and otherwise asks its children.
// Updating needs an existing record, so creation comes first.
bool isClaimable(const Value& activity) { return getActiveStatus(activity) == Active_CanGet; }

// No dot leads to an event whose window this client lacks.
bool offersClaim(const Value& event) { return isClaimable(event) && FunManager::hasPanel(var().operatorEvents[event]); }

bool operatorHasClaim() {
    for (const auto& [id, event] : var().operatorEvents.fields())
        if (offersClaim(event["id"])) return true;
    return false;
}

bool groupHasClaim(const Value& unitType) {
    for (const auto& [id, system] : FunManager::getOpenUnitData().fields())
        if (system["unitType"] == unitType && isClaimable(system["activityId"])) return true;
    return false;
}

// A single window's row names itself as its parent: it is no child of its own.
int statusOfChildren(const Value& activity) {
    const Value own = recordOf(activity);
    int status = kNoStatus;
    for (const auto& [id, child] : var().datas.fields()) {
        // A row with hdId tab and parentHdId window is a direct child of the tab. When the window
        // is asked, the row is one level further down, so the tab's status is consulted as well.
        const bool isChild = child["hdId"] == activity;
        if (child == own || (!isChild && child["parentHdId"] != activity)) continue;
        // Outside its hours a child cannot offer a claim, but the search goes on because a sibling
        // still might.
        if (getOpenSvrActive(child["hdId"]) && !isInsideHours(child["data"])) status = Active_NotGet;
        else if (child["status"] == Active_CanGet || (!isChild && isClaimable(child["hdId"]))) return Active_CanGet;
    }
    return status;
}

int statusOfParts(const Value& record) {
    for (const auto& [id, part] : record["subActive"].fields())
        if (part["status"] == Active_CanGet) return Active_CanGet;
    // Having no parts leads here too. Active_HasGet does not come out of this roll-up and has to
    // be passed in by the caller.
    return Active_NotGet;
}

void tellStatus(const Value& activity, const Value& record, int status) {
    net().dispatchEvent(EVENT_ACTIVE_STATUS_CHANGE, {{"id", activity}, {"status", status}});
    for (const Value& parent : {record["hdId"], record["parentHdId"]}) {
        // The chain ends at the first missing parent, so an activity standing alone sends one
        // event.
        if (!parent) return;
        // A claim below makes the parents claimable without asking. Otherwise the parent is
        // computed anew: if one row is taken while its sibling is claimable, the tab is still
        // announced as claimable. The record must already have its new status by then.
        if (status != Active_CanGet) status = getActiveStatus(parent);
        net().dispatchEvent(EVENT_ACTIVE_STATUS_CHANGE, {{"id", parent}, {"status", status}});
    }
}

void tellGroup(const Value& group, const Value& member) {
    updateGroupStatus(group);
    net().dispatchEvent(EVENT_YUNYING_UPDATE_RED, {{"hdId", member}});
}

}  // namespace

// Records --------------------------------------------------------------------------------------------------------

Value createActive(const Value& activity, bool ofOperator) {
    // Creating twice is harmless: the existing record comes back with its statuses and end.
    if (Value known = recordOf(activity)) return known;
    // An end of -1 stands for no known end, and kNoStatus makes getActiveStatus look to the
    // children.
    Value record = {{"endTime", -1}, {"status", kNoStatus}};
    var().datas.set(activity, record);
    // Operator and channel events are not searched for in the configuration; their callers attach
    // the data themselves.
    if (ofOperator || !activity) return record;

    if (Value calendarRow = GameConfigManager::getGameActivityById(activity)) {
        record.set("data", calendarRow);
    } else if (Value row = getOpenSvrActive(activity)) {
        record.set("data", row);
        record.set("hdId", row["hdId"]);
        // The tab's own row names the window, which gives tellStatus its second step upward.
        if (row["hdId"]) record.set("parentHdId", getOpenSvrActive(row["hdId"])["hdId"]);
    }
    return record;
}

// A tab may have no record of its own, in which case the first row belonging to it stands in.
Value getActive(const Value& activity) {
    if (!activity) return {};
    if (Value own = recordOf(activity)) return own;
    for (const auto& [id, record] : var().datas.fields())
        if (record["hdId"] == activity) return record;
    return {};
}

// Opening an activity again keeps its record. A status given here is stored without an event, and
// closing is ignored unless a record exists.
void showActive(const Value& activity, bool open, bool showPanel, const Value& status) {
    if (open) {
        Value record = createActive(activity);
        if (status) record.set("status", status);
        FunManager::triggerByActivity(activity, showPanel);
    } else if (activeIsOpen(activity)) {
        var().datas.remove(activity);
        FunManager::closeByActivity(activity);
    }
}

bool activeIsOpen(const Value& activity) { return activity && var().datas.has(activity); }

// Gives 0 when the activity is not open and -1 when it has no end. With an end of 1060000 at time
// 1045000 it gives 15000.
double getActiveLeftTime(const Value& activity) {
    if (!activeIsOpen(activity)) return 0;
    double end = recordOf(activity)["endTime"].num();
    return end > 0 ? end - game::getTime() : -1;
}

// Statuses -------------------------------------------------------------------------------------------------------

int getActiveStatus(const Value& activity) {
    if (!activity) return kNoStatus;
    if (activity == Activity_zchd) return operatorHasClaim() ? Active_CanGet : kNoStatus;
    if (activity == Activity_bqzg) return groupHasClaim(activity) ? Active_CanGet : kNoStatus;
    Value own = recordOf(activity)["status"];
    return own && own != kNoStatus ? own.i() : statusOfChildren(activity);
}

Value getSubActiveStatus(const Value& activity, const Value& part, bool orNothing) {
    Value parts = recordOf(activity)["subActive"];
    // Lets a caller tell an activity without stored parts from one whose part has a status.
    if (!parts && orNothing) return {};
    return parts[part.str()]["status"].i();
}

void updateActiveStatus(const Value& activity, const Value& status, bool notify) {
    const Value record = recordOf(activity);
    if (!record) return;
    const int now = status ? status.i() : statusOfParts(record);
    // An unchanged status sends no event, but the groups below are refreshed all the same.
    if (record["status"] != now) {
        record.set("status", now);
        if (notify) tellStatus(activity, record, now);
    }

    if (var().operatorEvents.has(activity)) tellGroup(Activity_yyhd, activity);
    if (Value system = FunManager::getOpenUnitData()[activity]) tellGroup(system["unitType"], activity);
}

void updateGroupStatus(const Value& group) {
    updateActiveStatus(group, statusFor(group == Activity_yyhd ? operatorHasClaim() : groupHasClaim(group)), true);
}

void updateSubActiveStatus(const Value& activity, const Value& part, int status, bool notify, bool notCreate) {
    if (notCreate && !activeIsOpen(activity)) return;
    const Value record = createActive(activity);
    if (!record["subActive"]) record.set("subActive", Record{});
    // Without notify the activity's own status is not recomputed, so a caller storing several
    // parts has to finish with updateActiveStatus.
    record["subActive"].set(part.str(), {{"status", status}});
    if (notify) updateActiveStatus(activity, {}, true);
}

// Requests -------------------------------------------------------------------------------------------------------

void sendMsg(const Value& activity, Reply reply) { net().sendPacketCallBack(C_1670_IdMsg, {{"strValue", activity}}, std::move(reply)); }

void sendMsgReward(const Value& activity, const Value& part, Reply reply) {
    net().sendPacketCallBack(C_1671_Str2Msg, {{"strValue", activity}, {"strValue2", part.str()}}, std::move(reply));
}

}  // namespace ActiveManager
