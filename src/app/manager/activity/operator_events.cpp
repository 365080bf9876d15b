// The events that the operator sets up while the game runs: the server announces and withdraws them, and sends their pages.
#include <algorithm>
#include <array>

#include "app/manager/activity/state.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/server_days.h"
#include "app/util.h"

using namespace Const;

namespace ActiveManager {

namespace {

// Keeps the operator's events in step with the HUD. An announcement creates or refreshes an event,
// its button and its status; a withdrawal, or a page whose rows are all claimed, removes it again.
// If another event already occupies the same single window, the newcomer waits in waitingTwins
// until withdraw frees the window and replays its announcement. From the 15th server day the
// events share one group button instead of having their own. The record table, operatorEvents and
// waitingTwins are shared state and have to change together.
constexpr int kFirstSingleWindow = 8000;           // the families below it have tabs
constexpr std::array kClosingFamilies{8005, 8007, 8008, 8018};     // withdrawn once all their rows are claimed

// Two events of one single window are shown as one.
Value getYunYingSameAloneActive(const Value& announcement) {
    if (announcement["alone"].i() < kFirstSingleWindow) return {};
    for (const auto& [id, event] : var().operatorEvents.fields())
        if (event["alone"] == announcement["alone"] && event["id"] != announcement["id"]) return event;
    return {};
}

bool getCloseYunYingActive(const Value& id) { return var().autoClosing.contains(id.str()); }

// Its page is asked for at once, since there may be nothing left on it.
void checkCloseYunYingActive(const Value& announcement) {
    const int family = announcement["alone"].i();
    const Value id = announcement["id"];
    // An event of family 8005 is marked and its page requested; one of 8006 is neither.
    // dealmsg1353 later reads the mark to decide on withdrawal.
    if (std::ranges::count(kClosingFamilies, family)) var().autoClosing.insert(id.str());
    if (family >= kFirstSingleWindow && getCloseYunYingActive(id)) net().sendPbMsg(C_1353_IdMsg, {{"strValue", id}});
}

Value eventOf(const Value& announcement) {
    constexpr int kOfOperator = 1;
    Value event = Record{};
    // Copied field by field into a new record, so the additions below do not end up in the
    // announcement, which is kept as the record's info.
    for (const auto& [key, value] : announcement.fields()) event.set(key, value);
    const Value window = getAloneName(announcement["alone"].i());
    event.set("panelType", window);
    event.set("btnId", announcement["imgId"]);
    event.set("activityType", kOfOperator);
    event.set("cmd", List{"open", window, announcement["id"]});
    return event;
}

void dealMsgYunYing1350(const Value& msg) {
    const Value id = msg["id"];
    const int status = msg["status"].i();
    const Value record = createActive(id, true);
    // Both records must exist before a status is set, because updateActiveStatus ignores an
    // activity without one.
    createActive(Activity_yyhd, true);
    if (Value twin = getYunYingSameAloneActive(msg)) {
        // The visible event takes over the newcomer's status, while a negative status means there
        // is none to pass on. The announcement is kept whole because it is replayed later.
        if (status >= 0) updateActiveStatus(twin["id"], status, true);
        var().waitingTwins.set(id, msg);
        return;
    }

    const Value event = eventOf(msg);
    // Has to precede the status update: updateActiveStatus looks the id up here to decide whether
    // the group's dot must follow.
    var().operatorEvents.set(id, event);
    record.set("info", msg);
    if (status >= 0) {
        updateActiveStatus(id, status, true);
        net().dispatchEvent(EVENT_QDHD_UPDATE_ACTIVE);
    }
    // On day 14 the event gets its own button, on day 15 the group's button is triggered. The
    // group's button is left alone for an event whose window the client lacks.
    if (!isOpenUnitYyhd()) FunManager::triggerByYunYingActivity(id, msg["imgId"], event["cmd"]);
    else if (FunManager::hasPanel(event)) FunManager::triggerByYunYingUnitActivity();
    checkCloseYunYingActive(msg);
}

// The event must already be gone from operatorEvents, since both the group's status and the search
// below count what is left there.
void takeFromHud(const Value& id) {
    FunManager::closeYunYingActivity(id);          // it may have a button of its own from before they were grouped
    if (!isOpenUnitYyhd()) return;
    net().dispatchEvent(EVENT_YUNYING_UPDATE, {{"id", Activity_yyhd}, {"not_change", true}});
    updateGroupStatus(Activity_yyhd);
    for (const auto& [other, event] : var().operatorEvents.fields())
        if (FunManager::hasPanel(event)) return;
    // Events without a window may remain. They keep the group's record alive, but its button goes
    // because it would lead nowhere.
    if (var().operatorEvents.empty()) var().datas.remove(Activity_yyhd);
    FunManager::closeYunYingActivity(Activity_yyhd);
}

// Another event of the same single window can show from now on.
void withdraw(const Value& id) {
    // Read before the removal below, which takes the family away with the event.
    const Value family = var().operatorEvents[id]["alone"];
    var().datas.remove(id);
    var().operatorEvents.remove(id);
    // The event may be withdrawn while still waiting, and must not be replayed afterwards.
    var().waitingTwins.remove(id);
    takeFromHud(id);
    for (const auto& [twin, announcement] : var().waitingTwins.fields()) {
        if (announcement["alone"] != family) continue;
        // Held separately because the entry is removed while the loop stands on it. The loop is
        // then left at once, as its container has changed.
        const Value next = announcement;
        var().waitingTwins.remove(next["id"]);
        // Replayed like a new announcement. If two are waiting, one takes the window and the other
        // waits on.
        return dealMsgYunYing1350(next);
    }
}

void dealMsgYunYing1351(const Value& msg) { withdraw(msg["strValue"]); }

// The page is requested again just when a window with tabs is open. One request is enough, so the
// first open window ends the search.
void dealMsgYunYing1356(const Value& msg) {
    for (const auto& [family, window] : getAloneName().fields())
        if (family.number() < kFirstSingleWindow && LayerManager::isPanelOpened(window.str()))
            return net().sendPbMsg(C_1352_IdMsg, {{"strValue", msg["strValue"]}});
}

void dealmsg1352(const Value& msg, int result) {
    if (result == 0) net().dispatchEvent(EVENT_YUNYING_1352, {{"msg", msg}, {"result", result}});
}

void dealmsg1353(const Value& msg, int result) {
    if (result != 0) return;
    bool allTaken = true;
    for (const Value& row : msg["list"].items()) allTaken &= row["status"] == Active_HasGet;
    // A page without rows leaves allTaken true, so a marked event with nothing on it is withdrawn
    // as well.
    if (allTaken && getCloseYunYingActive(msg["oaid"])) withdraw(msg["oaid"]);

    if (std::string picture = msg["imgId"].str(); !picture.empty()) {
        // imgscene/a.png becomes imgbg/a.png. This comes before the event, so listeners receive
        // the final path.
        util::replaceAll(picture, "imgscene/", "imgbg/");
        msg.set("imgId", picture);
    }
    net().dispatchEvent(EVENT_YUNYING_1353, {{"msg", msg}, {"result", result}});
}

}  // namespace

void listenToOperator() {
    onMessage(S_1350_OperatingActivitiesicoResp, dealMsgYunYing1350);
    onMessage(S_1351_IdMsg, dealMsgYunYing1351);
    onMessage(S_1352_OpenIcoResp, dealmsg1352);
    onMessage(S_1353_OpenPanelResp, dealmsg1353);
    onMessage(S_1356_IdMsg, dealMsgYunYing1356);
}

Value getYunYingDatas() { return var().operatorEvents; }

// Families with tabs can have several events at once; the first one found is returned.
Value getYunYingDataByAlone(int family) {
    for (const auto& [id, event] : var().operatorEvents.fields())
        if (event["alone"] == family) return event;
    return {};
}

bool isOpenUnitYyhd() {
    constexpr int kGroupedFromDay = 15;
    return game::getSvrOpenDay() >= kGroupedFromDay;
}

bool isOpenUnitOpensvrActive(const Value& system) { return system["unitType"] && isOpenUnitYyhd(); }

}  // namespace ActiveManager
