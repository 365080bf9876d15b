// The activities with messages of their own: recharges and offers, investments, weekly welfare, the lucky wheel and the sales.
#include <algorithm>

#include "app/AppUtil.h"
#include "app/MyLog.h"
#include "app/const/system_ids.h"
#include "app/manager/TuijianManager.h"
#include "app/manager/activity/state.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/honour.h"
#include "app/manager/config/opensvr.h"
#include "app/manager/config/recharge.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/checks.h"
#include "app/server_days.h"

using namespace Const;

namespace ActiveManager {

namespace {

// Stores a list of {strValue = part, intValue = status} without an event. Answers whether one of them can be claimed.
bool storeParts(const Value& activity, const Value& parts) {
    bool claimable = false;
    for (const Value& part : parts.items()) {
        updateSubActiveStatus(activity, part["strValue"], part["intValue"].i(), false);
        // Accumulated instead of returned at the first hit, because the remaining parts must still
        // be stored.
        claimable |= part["intValue"] == Active_CanGet;
    }
    return claimable;
}

// Recharges and offers -------------------------------------------------------------------------------------------

struct SingleOffer {
    int kind;                                      // in 1682
    const char* activity;
    const char* system;
};
// Ties a kind in 1682 to its activity and system. takeButtonState searches by kind and
// takePaidOffer by activity, so one row serves both paths. A kind listed here must not reappear in
// the Kind enum, since this table is searched first and the switch would not be reached.
constexpr SingleOffer kSingleOffers[] = {
    {6, Activity_cwfj, SystemId::kBeastArcana},       {8, Activity_cwxy, SystemId::kPetLuck},
    {9, Activity_zszf, SystemId::kExclusiveBlessing}, {10, Activity_zbtq, SystemId::kTreasurePrivilege},
    {11, Activity_zzhw, SystemId::kCurseWeapon},      {12, Activity_xyld, SystemId::kLuckArrives}};

// A positive end stores the time, forces the system open and shows the button. Zero or less takes
// the activity away through showActive, which does nothing if it was not open.
void takeSingleOffer(const SingleOffer& offer, double endSeconds) {
    const Value activity = offer.activity;
    if (endSeconds > 0) {
        net().mSsayLikeHdEndTime.set(activity, endSeconds);
        FunManager::forceOpen(offer.system);
    }
    showActive(activity, endSeconds > 0);
}

void closeBmzgPages() {
    constexpr int kFirstPage = 2, kLastPage = 9;
    // Both bounds are included, so the records kf_bmzg2 to kf_bmzg9 are closed. Pages that are not
    // open are passed over.
    for (int page = kFirstPage; page <= kLastPage; ++page) showActive("kf_bmzg" + std::to_string(page), false);
}

// The state of a single offer is its end. Of the other kinds, any but 0 says that the player is done with it.
void takeButtonState(int kind, double state) {
    enum Kind { Preliminary = 1, First = 2, SuperValue = 3, Pavilion = 4, Second = 5, Bmzg = 7 };
    // This has to come before the test for 0, which is a real instruction for a single offer: kind
    // 6 with state 0 closes its activity, while kind 2 with state 0 leaves the first recharge as
    // it is.
    if (auto offer = std::ranges::find(kSingleOffers, kind, &SingleOffer::kind); offer != std::end(kSingleOffers))
        return takeSingleOffer(*offer, state);
    // Also handled ahead of the test for 0, because here 0 opens the activity and another value
    // closes it.
    if (kind == Pavilion) return showActive(Activity_Zbg, state == 0);
    // For the remaining kinds 0 means the player is not done, and this message does not open them.
    if (state == 0) return;
    switch (kind) {
        case Preliminary: return showActive(Activity_First_j, false);
        case First: return showActive(Activity_First, false);
        case Second: return showActive(Activity_First2, false);
        case SuperValue:
            showActive(Activity_Czth, false);
            net().setPetPowerBought();
            return;
        case Bmzg: return closeBmzgPages();
    }
}

// The HUD shows one of the three first recharges at most, and nothing else of the kind beside the preliminary one.
void settleRechargeButtons() {
    if (activeIsOpen(Activity_First_j)) {
        // Buttons are taken down but the records stay. Once the preliminary recharge is gone, the
        // next call can therefore bring back whatever is still open.
        for (const Value hidden : {Activity_First, Activity_First2, Activity_Mrcz, Activity_Cz}) FunManager::closeByActivity(hidden);
        return;
    }
    // The first recharge wins over the second. With both open, the second loses its button but not
    // its record; when 1682 reports the first as done, its record goes and this same message puts
    // up the second.
    if (activeIsOpen(Activity_First)) {
        FunManager::triggerByActivity(Activity_First);
        FunManager::closeByActivity(Activity_First2);
    } else if (activeIsOpen(Activity_First2)) {
        FunManager::triggerByActivity(Activity_First2);
    }
    if (activeIsOpen(Activity_Mrcz)) FunManager::triggerByActivity(Activity_Mrcz);
    // Triggered without looking for a record, unlike the buttons above.
    FunManager::triggerByActivity(Activity_Cz);
}

void dealMsg1682(const Value& msg) {
    // The whole list is applied before the buttons are settled, since the choice between them
    // depends on the records of several kinds at once.
    for (const Value& entry : msg["list"].items()) takeButtonState(entry["intValue"].i(), entry["intValue2"].num());
    settleRechargeButtons();
}

void dealMsg1661(const Value& msg) {
    const Value record = recordOf(Activity_Mrcz);
    if (!record) return;
    record.set("count", msg["count"].i());
    const bool claimable = storeParts(Activity_Mrcz, msg["list"]);
    bool allTaken = true;
    // One part with another status, claimable or not, keeps the activity open: taken and claimable
    // leaves it on the HUD, taken and taken closes it.
    for (const Value& part : msg["list"].items()) allTaken &= part["intValue"] == Active_HasGet;
    if (allTaken) showActive(Activity_Mrcz, false);
    else updateActiveStatus(Activity_Mrcz, statusFor(claimable), true);
    // Sent after closing too, so an open window still learns of the last claim.
    net().dispatchEvent(EVENT_ACTIVE_EVERY_DAY_RECHARGE, {{"msg", msg}});
}

// Investments ----------------------------------------------------------------------------------------------------

void takeInvestment(const Value& plan, const Value& msg) {
    const Value record = recordOf(plan);
    // A plan without a record is not open for this player, and its answer is dropped along with
    // its events.
    if (!record) return;
    record.set("touziStatus", msg["touziStatus"].i());
    if (plan == Activity_Tzjl) record.set("boss_list", msg["bossList"]);
    const bool claimable = storeParts(plan, msg["list"]);
    // An answer without parts brings just the investment's state. Updating from it would replace
    // the known status with one computed from nothing.
    if (!msg["list"].empty()) updateActiveStatus(plan, statusFor(claimable), true);
    // The record is complete by now, so the refresh and the listeners below can read the new state
    // from it.
    if (plan == Activity_Tzjl) TuijianManager::forceRefresh();
    if (plan == Activity_Cjtz) net().dispatchEvent(EVENT_JINRITUIJIAN_CJTZ_CHANGE);
    net().dispatchEvent(EVENT_ACTIVE_TOUZI, {{"msg", msg}, {"id", plan}});
}

// The three plans share one path and differ in the record they write to. Messages registered for
// them must therefore have the fields that takeInvestment reads.
void dealMsg7RiTouZi(const Value& msg) { takeInvestment(Activity_Tzjh, msg); }
void dealMsgTouZiJieLi(const Value& msg) { takeInvestment(Activity_Tzjl, msg); }
void dealMsgTouZi(const Value& msg) { takeInvestment(Activity_Cjtz, msg); }

// Welfare --------------------------------------------------------------------------------------------------------

bool isMonday() { return AppUtil::getWeek(net().getServerTimeSecond()) == 1; }

// False when the activity is not open.
bool takeWeekly(const Value& activity, int state, const Value& parts, bool alsoClaimable) {
    const Value record = recordOf(activity);
    if (!record) return false;
    record.set("touziStatus", state);
    // storeParts must stand on the left: || stops at a true left side, so with the operands
    // swapped a true alsoClaimable would leave the parts unstored.
    const bool claimable = storeParts(activity, parts) || alsoClaimable;
    // With no parts the status stays as it was, even when alsoClaimable is true.
    if (!parts.empty()) updateActiveStatus(activity, statusFor(claimable), true);
    return true;
}

void dealMsgZRFL(const Value& msg) {
    // Monday by server time selects one record and the other days the second. If that record is
    // not open, no event is sent.
    if (takeWeekly(isMonday() ? Activity_Zrfl : Activity_Zrfl_1, net().sundayWelfare.i(), msg["list"], false))
        net().dispatchEvent(EVENT_ACTIVE_ZHOURIFULI, {{"msg", msg}});
}

// 2104 has no data to store. It prompts a new request, and the answer comes in through
// dealMsgZRFL.
void dealMsg2104ZRFL(const Value&) { net().sendPbMsg(C_2101_NULL); }

void dealMsgHYDZK(const Value& msg) {
    constexpr int kFirstRewardDue = 2;
    const int state = net().getPlayerValue(attr_week_hyd_status).i();
    // In state 2 the first reward counts as waiting unless its entry says it was taken, even if no
    // entry in the list is marked claimable.
    const bool firstWaits = state == kFirstRewardDue && msg["list"][1]["intValue"] != Active_HasGet;
    if (takeWeekly(isMonday() ? Activity_Hydzk : Activity_Hydzk_1, state, msg["list"], firstWaits))
        net().dispatchEvent(EVENT_ACTIVE_HYDZK, {{"msg", msg}});
}

void dealMsg1189(const Value& event) {
    // A failed claim leaves the button, points and status untouched.
    if (event["result"].i() != 0) return;
    // Set first, so that isForPlayer refuses later notices and the dot check below sees the claim.
    net().kgflStatus = 1;
    // The activity runs under two ids, and the server's opening day tells which of them is on the
    // HUD now.
    showActive(game::getSvrOpenDay() == Activity_kgfl_1_day ? Activity_Kgfl_1 : Activity_Kgfl, false);
    net().mkgflPoint = 0;
    RedNodeManager::checkKgflRed();
    LayerManager::close("Panel_hd_kgfl");
}

// The lucky wheel and the sales ----------------------------------------------------------------------------------

void dealMsg1740(const Value& msg, int result) {
    const Value record = recordOf(Activity_Xyzp);
    if (!record) return;
    record.set("list", msg["list"] ? msg["list"] : List{});
    // This call also closes the activity once the wheel is exhausted, judging by the list stored
    // just above, so it has to follow that line. After closing there is no status left to update.
    if (isCloseXyzp()) return;
    updateXyzpActiveStatus();
    net().dispatchEvent(EVENT_ACTIVE_XYZP, {{"msg", msg}, {"result", result}});
}

void dealMsg2306(const Value& msg, int result) {
    if (!activeIsOpen(Activity_Ryzl)) return;
    const Value bought = Record{};
    // Turns the list into a lookup by goods: an entry of 3 and 2 becomes bought[3] = 2.
    for (const Value& entry : msg["list"].items()) bought.set(entry["intValue"].i(), entry["intValue2"]);
    for (const Value& goods : GameConfigManager::getGameRongYuActive().items())
        if (bought[goods["id"]].i() != goods["limit"].i())
            return net().dispatchEvent(EVENT_ACTIVE_RYZL, {{"msg", msg}, {"result", result}});
    LayerManager::close("Panel_hd_ryzl");
    // The window and button go, but the record stays, so activeIsOpen still answers true for this
    // sale.
    FunManager::closeByActivity(Activity_Ryzl);
}

// The limit is tested first: goods bought out stay taken however much was recharged. Otherwise
// today's recharge has to reach the threshold, and meeting it exactly is enough: 100 of 100
// qualifies.
int saleStatusOf(const Value& goods, int bought) {
    if (bought == goods["limit"].i()) return Active_HasGet;
    return statusFor(net().getTodayRecharge().num() >= goods["recharge"].num());
}

// Only goods whose state has changed count: what the player has looked at keeps its dot out.
void dealMsg2109(const Value& msg, int result) {
    const Value sale = msg["id"];
    const Value record = recordOf(sale);
    if (!record) return;
    const Value states = Record{};
    bool claimable = false;
    for (const Value& entry : msg["list"].items()) {
        const Value id = entry["strValue"];
        const Value goods = GameConfigManager::getGameFkmsById(id);
        if (!goods) {
            MyLog::print("配置表mshd中id为" + id.str() + "配置为空");
            // Goods missing from the configuration are logged and left out, so the rest of the
            // list still gets through.
            continue;
        }
        int status = saleStatusOf(goods, entry["intValue"].i());
        // Noted before the comparison, so that unchanged goods are in the new table too. That
        // table replaces the old one as a whole.
        states.set(id, status);
        // If the same claimable goods come in two messages running, the second skips them here,
        // claimable stays false and the sale's own status is lowered.
        if (record["active_status"][id] == status) continue;
        // For this sale the recharge alone is not enough: goods that fail the level check are
        // stored as not claimable and raise no dot.
        if (sale == Activity_Sqzl && !RedNodeManager::checkShenQiLevel(goods["type"].i())) status = Active_NotGet;
        updateSubActiveStatus(sale, id, status, false);
        claimable |= status == Active_CanGet;
    }
    if (!msg["list"].empty()) updateActiveStatus(sale, statusFor(claimable), true);
    // Written after the loop, which still needs the previous table to compare with.
    record.set("active_status", states);
    RedNodeManager::checkZzbkMainRed();
    net().dispatchEvent(EVENT_ACTIVE_FKMS, {{"msg", msg}, {"result", result}});
}

}  // namespace

void listenToOffers() {
    onMessage(S_1661_EveryDayRecharge, dealMsg1661);
    onMessage(S_1682_NoticeActiveBtn, dealMsg1682);
    // Both messages of a plan lead to one handler, so they update the same record in the same way.
    for (int id : {S_1690_TouZiPanelResp, S_1692_TouZiPanelResp}) onMessage(id, dealMsg7RiTouZi);
    for (int id : {S_3016_TouZiPanelResp, S_3018_TouZiPanelResp}) onMessage(id, dealMsgTouZiJieLi);
    for (int id : {S_1696_TouZiPanelResp, S_1698_TouZiPanelResp}) onMessage(id, dealMsgTouZi);
    onMessage(S_2101_SundayWelfareResp, dealMsgZRFL);
    onMessage(S_1316_HydZhouKaResp, dealMsgHYDZK);
    onMessage(S_2109_MiaoshaResp, dealMsg2109);
    onMessage(S_2306_BuyFashenList, dealMsg2306);
    onMessage(S_1740_SSZhuanPanResp, dealMsg1740);
    var()._eventProxy.addEventListener(S_2104_NULL, dealMsg2104ZRFL);
    var()._eventProxy.addEventListener(S_1189_NULL, dealMsg1189);
}

// Opens a single offer when its payment is known but its end is not. Other activities give false,
// which keeps tellPaidOffer quiet for them.
bool takePaidOffer(const Value& activity) {
    constexpr int kNoCountdown = 1;
    auto offer = std::ranges::find_if(kSingleOffers, [&](const SingleOffer& each) { return activity == each.activity; });
    if (offer == std::end(kSingleOffers)) return false;
    // Any positive end opens the offer, so 1 serves as a mark and not as a moment to count down
    // to. It replaces the end stored before.
    takeSingleOffer(*offer, kNoCountdown);
    return true;
}

// Answers false just while one of the three first recharges is open and no part of the second has
// moved beyond Active_NotGet.
bool checkRechageFljl() {
    if (!activeIsOpen(Activity_First_j) && !activeIsOpen(Activity_First) && !activeIsOpen(Activity_First2)) return true;
    for (const Value& part : GameConfigManager::getOpenSvrSubActive(Activity_First2).items())
        if (getSubActiveStatus(Activity_First2, part["id"]) != Active_NotGet) return true;
    return false;
}

// More than a question: when all prizes in the stored list are drawn it closes the activity before
// answering true. Callers must not count on the record after that answer.
bool isCloseXyzp() {
    const Value record = recordOf(Activity_Xyzp);
    if (!record || net().sszhuanPan == 1) return true;
    // Before the first list has arrived nothing is known about the prizes, so the wheel counts as
    // open.
    if (!record["list"]) return false;
    for (const Value& prize : record["list"].items())
        if (prize["intValue3"] != 1) return false;
    showActive(Activity_Xyzp, false);
    return true;
}

// The wheel's status follows from the player's points and not from stored parts. Too few points
// give Active_HasGet, which shows no claim.
void updateXyzpActiveStatus() {
    constexpr int kPoints = 6;                     // their place among the values of the beasts' wheel
    const bool canDraw = net().getPlayerValue(attr_shengshou)[kPoints].num() > GameConfigManager::getGlobalPars("ssCost").num();
    updateActiveStatus(Activity_Xyzp, canDraw ? Active_CanGet : Active_HasGet, true);
}

}  // namespace ActiveManager
