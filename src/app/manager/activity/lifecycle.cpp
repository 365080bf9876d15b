// The activities that open and close without a word from the server: at the login, on a new day, when the player's values change.
#include "app/AppUtil.h"
#include "app/const/system_ids.h"
#include "app/manager/TuijianManager.h"
#include "app/manager/activity/state.h"
#include "app/manager/config/elements.h"
#include "app/manager/config/opensvr.h"
#include "app/manager/config/parse.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/checks.h"
#include "app/server_days.h"
#include "core/durations.h"

using namespace Const;

namespace ActiveManager {

namespace {

constexpr int kWheelsDay = 8, kSuperInvestmentDay = 15;            // of the server

// In the last minute before a Monday, and in its own last minute, neither kind of a weekly activity begins.
bool isDayOf(const Value& activity, const Value& ofMondays, const Value& ofOtherDays) {
    constexpr int kMonday = 1;
    const double now = net().getServerTimeSecond();
    const bool monday = AppUtil::getWeek(now) == kMonday;
    // With Sunday 23:59:30 as now, a minute later is Monday, the two answers differ and both kinds
    // are refused. Monday 23:59:30 is refused likewise, as a minute later is Tuesday.
    if (monday != (AppUtil::getWeek(now + kMinuteSeconds) == kMonday)) return false;
    return activity == (monday ? ofMondays : ofOtherDays);
}

void openWith(const Value& activity, int status) { showActive(activity, true, false, status); }

// State 0 leaves the plan closed, 2 opens it with a reward to take, and any other value opens it
// without a known status.
void openInvestment(const Value& plan, int state) {
    constexpr int kClosed = 0, kRewardWaits = 2;
    if (state != kClosed) openWith(plan, state == kRewardWaits ? Active_CanGet : kNoStatus);
}

// On a Monday the card opens for everyone; on other days its second kind opens just for those
// whose bought value is not 0, and that value becomes its status. The request for details goes out
// when one of them was opened.
void openWeeklyCard() {
    const int bought = net().getPlayerValue(attr_week_hyd_status).i();
    if (checkWeekHydAcitvie(Activity_Hydzk)) showActive(Activity_Hydzk, true);
    else if (bought != 0 && checkWeekHydAcitvie(Activity_Hydzk_1)) openWith(Activity_Hydzk_1, bought);
    else return;
    net().sendPbMsg(C_1316_NULL);
}

// Called at the login, on a new day and after a payment, so it leaves a bowl that is already open
// as it is.
void openTreasureBowl() {
    if (!activeIsOpen(Activity_kf_jbp) && net().getPlayerValue(attr_kfjbp_status).num() > 0) showActive(Activity_kf_jbp, true);
}

void clearResetActiveRed() {
    for (const char* daily : {"hfxbcount", "hfzp1", "hfzp2", "hfzp3", "kf_fbczfl1", "kf_fbczfl2", "kf_fbczfl3"})
        updateActiveStatus(daily, Active_NotGet, true);
    // These two may run for several days, so their status is withdrawn when their time is over;
    // the ones above are withdrawn on every new day.
    for (const char* timed : {"kf_hfczfb", "kf_hflc"})
        if (Value record = getActive(timed); record && leftTimeOf(record["data"]) <= 0) updateActiveStatus(timed, Active_NotGet, true);
}

// The mystery gift's time is 0 when it can be taken, negative when it has gone, and else the end of its countdown.
void checkSmlbActive() {
    const double end = net().getPlayerValue(attr_smlb_time).num();
    // The end itself counts as over: with an end of 1000, the gift closes at server second 1000
    // and is still shown at 999.
    if (end < 0 || (end > 0 && end <= net().getServerTimeSecond())) {
        FunManager::sysClose(SystemId::kMysteryPack);
        LayerManager::close("Panel_hd_smlb");
        return;
    }
    FunManager::forceOpen(SystemId::kMysteryPack);
    RedNodeManager::checkSmlbRed();
    // The window opens by itself while the countdown runs. At 0 there is just the button with its
    // red dot.
    if (end > 0) LayerManager::open("Panel_hd_smlb");
}

void closeActiveByLevelChange() {
    // Reaching open_lv is enough to close the element ascent; below it nothing changes.
    if (net().mLevel < GameConfigManager::getYuanSuConstByKey("open_lv").num()) return;
    FunManager::sysClose(SystemId::kElementAscent);
    LayerManager::close("Panel_hd_yszslv");
}

void handleAttrChange(const Value& event) {
    const Value changed = event["msg"];
    if (changed.has(attr_todayrecharge_gold))
        for (const Value sale : {Activity_Sqzl, Activity_Fkms})
            if (activeIsOpen(sale)) net().sendPbMsg(C_2109_IdMsg, {{"strValue", sale}});
    // Read once, before openWeeklyCard() can change the answer. That function sends C_1316_NULL
    // itself, so a late card is not asked for twice.
    const bool hasCard = activeIsOpen(Activity_Hydzk) || activeIsOpen(Activity_Hydzk_1);
    if (hasCard && (changed.has(attr_week_hyd_status) || changed.has(attr_week_hyd))) net().sendPbMsg(C_1316_NULL);
    const bool isLateCard = !hasCard && changed.has(attr_week_hyd_status) && net().getPlayerValue(attr_week_hyd_status).i() != 0;
    if (isLateCard) openWeeklyCard();              // it was paid as its Monday ended
    if (changed.has(attr_kfjbp_status)) {
        openTreasureBowl();                        // it may be paid as its sale ends
        net().dispatchEvent(EVENT_ACTIVE_KFJBP_REFRESH);
    }
    if (changed.has(attr_smlb_time)) checkSmlbActive();
    if (changed.has(net_level)) closeActiveByLevelChange();
    if (changed.has(net_vip)) initPlatActive();
}

void handleRechargeSuccess(const Value&) { initPlatActive(); }

void onServerInitOver(const Value&) {
    // With the super-value offers open, the recommendation waits for their reply, since
    // takeCzthStatus() ends in the same refresh. Refreshing here as well would walk the rows
    // before the offers' states are known.
    if (activeIsOpen(Activity_Czth)) updateCzthStatus();
    else TuijianManager::forceRefresh();
}

// Decides from the server's list whether the super-value activity stays open. One offer is enough:
// not yet taken, and either without a range of days or with today's server day inside it. If all
// are taken or out of their days, or the list is empty, the activity closes.
void takeCzthStatus(const Value& reply) {
    bool onSale = false;
    for (const Value& entry : reply["list"].items()) {
        Value offer = entry["id"] ? GameConfigManager::getOpenSvrSubActive(Activity_Czth, entry["id"]) : Value();
        if (!offer) continue;
        Value days = offer["completeConditionPar"][3];
        if (entry["status"] != Active_HasGet && (!days || GameConfigManager::inRange(days.str(), game::getSvrOpenDay()))) onSale = true;
        // Stored without notifying; one event after the loop tells of the whole list.
        updateSubActiveStatus(Activity_Czth, entry["id"], entry["status"].i(), false);
    }
    // Has to follow the loop, which has just written the status that is read here.
    if (getSubActiveStatus(Activity_Czth, Activity_Czth_cwsl) == Active_HasGet) net().setPetPowerBought();
    showActive(Activity_Czth, onSale);
    // Comes after showActive(), so that the walk meets the activity as it now is.
    TuijianManager::forceRefresh();
    net().dispatchEvent(EVENT_ACTIVE_LOCAL_STATUS_REFRESH, {{"id", SystemId::kSuperValue}});
}

}  // namespace

// Made at the first call, so the order in which the files' static objects are built does not
// matter.
State& var() {
    static State state;
    return state;
}

// Passes on a message that has a body and a result of 0 or more, and drops the rest. Positive
// results get through too, so a handler that wants 0 alone must test for it. The listener hangs on
// the shared proxy and goes with dispose().
void onMessage(int id, Reply handler) {
    var()._eventProxy.addEventListener(id, [handler = std::move(handler)](const Value& event) {
        const int result = event["result"].i();
        if (event["msg"] && result >= 0) handler(event["msg"], result);
    });
}

void init() {
    // Must come before the state is replaced, as it removes the listeners through the old proxy.
    // Thus a further init() after a logout does not leave handlers registered twice.
    dispose();
    var() = {};
    var()._eventProxy.addEventListener(EVENT_SERVER_INIT_OVER, onServerInitOver);
    listenToNotices();
    listenToOffers();
    listenToOperator();
    var()._eventProxy.addEventListener(EVENT_ATTRIBUTE_CHANGE, handleAttrChange);
    var()._eventProxy.addEventListener(EVENT_RECHARGE_SUCCESS, handleRechargeSuccess);
}

void dispose() { var()._eventProxy.removeAllEventListeners(); }

void initActive(const Value& login) {
    for (const Value activity : {Activity_First_j, Activity_First, Activity_First2, Activity_Czth, Activity_Cz})
        showActive(activity, true);                // 1682 closes those that are done with
    if (login["zhenbaogeStauts"].i() == 0) openWith(Activity_Zbg, Active_CanGet);
    if (login["everyDayCzFlag"].i() == 0) openWith(Activity_Mrcz, login["everyDayCz"].i());
    openInvestment(Activity_Tzjh, login["touziStatus"].i());
    openInvestment(Activity_Cjtz, login["superTouziStatus"].i());
    openInvestment(Activity_Tzjl, login["tzjlStatus"].i());

    // The same value serves as the status of both kinds. The Monday kind opens for everyone, the
    // other one just when sundayWelfare is not 0.
    const int welfare = login["sundayWelfareAward"].i();
    if (checkAcitvieOpenTime(Activity_Zrfl)) openWith(Activity_Zrfl, welfare);
    if (login["sundayWelfare"].i() != 0 && checkAcitvieOpenTime(Activity_Zrfl_1)) openWith(Activity_Zrfl_1, welfare);
    openWeeklyCard();
    openTreasureBowl();
    // A login can fall on any later day, hence "at least" here, where updateDayChange() tests for
    // the exact day. A sszhuanPan of 1 keeps the lucky wheel shut but not the other wheel.
    if (game::getSvrOpenDay() >= kWheelsDay) {
        if (login["sszhuanPan"] != 1) openWith(Activity_Xyzp, Active_NotGet);
        openWith(Activity_Zzzp, Active_NotGet);
    }
    initPlatActive();
}

void updateDayChange() {
    // Lists the new day's rows first; the walk from the first row follows when updateCzthStatus()
    // below gets its reply.
    TuijianManager::initData();
    const int day = game::getSvrOpenDay();
    // Serves the player who stays online from day 7 to day 8. The activities open at once, and the
    // two requests fetch their states.
    if (day == kWheelsDay) {
        if (net().sszhuanPan != 1) showActive(Activity_Xyzp, true);
        showActive(Activity_Zzzp, true);
        showActive(Activity_Tzjl, true);
        net().sendPbMsg(C_1740_NULL);
        net().sendPbMsg(C_3016_NULL);
    }
    if (day == kSuperInvestmentDay) {
        showActive(Activity_Cjtz, true);
        net().sendPbMsg(C_1696_NULL);
    }
    updateCzthStatus();
    clearResetActiveRed();
    if (net().sundayWelfare.i() != 0 && checkAcitvieOpenTime(Activity_Zrfl_1)) showActive(Activity_Zrfl_1, true);
    if (net().getPlayerValue(attr_week_hyd_status).i() != 0 && checkWeekHydAcitvie(Activity_Hydzk_1)) showActive(Activity_Hydzk_1, true);
    openTreasureBowl();
    initPlatActive();
}

// The first two requests go out in any case, the others just for activities that are open here.
void sendRefreshActive() {
    net().sendPbMsg(C_1002_NULL);
    net().sendPbMsg(C_1672_NULL);
    if (activeIsOpen(Activity_Tzjh)) net().sendPbMsg(C_1690_NULL);
    if (activeIsOpen(Activity_Tzjl)) net().sendPbMsg(C_3016_NULL);
    if (activeIsOpen(Activity_Cjtz)) net().sendPbMsg(C_1696_NULL);
    if (activeIsOpen(Activity_Xyzp)) net().sendPbMsg(C_1740_NULL);
    if (activeIsOpen(Activity_Czth)) updateCzthStatus();
}

bool checkAcitvieOpenTime(const Value& activity) { return isDayOf(activity, Activity_Zrfl, Activity_Zrfl_1); }
bool checkWeekHydAcitvie(const Value& activity) { return isDayOf(activity, Activity_Hydzk, Activity_Hydzk_1); }

void updateCzthStatus() {
    sendMsg(Activity_Czth, [](const Value& reply, int result) {
        // A result other than 0 leaves the offers, the button and the recommendation as they were.
        if (result == 0) takeCzthStatus(reply);
    });
}

}  // namespace ActiveManager
