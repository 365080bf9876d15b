// What the server says of all activities alike: which have opened or ended, and which rewards wait.
#include <map>

#include "app/control/task/TaskControl.h"
#include "app/manager/activity/state.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/checks.h"
#include "app/server_days.h"

using namespace Const;

namespace ActiveManager {

namespace {

// Turns the server's general notices and claim lists into activity records, HUD buttons, red dots
// and events. A notice first gets its effective type, then isForPlayer decides whether this player
// keeps it. An accepted notice that has not ended is stored with its end time and its button is
// triggered, while an ended or refused one loses its record and button. Claim lists write part
// statuses into the records and let the roll-up reach the buttons. Nothing reacts until
// listenToNotices has registered the handlers.
constexpr int kEnded = 0, kOpen = 1;               // the types of a notice; 2 is about to open

// Activities that share a window map to the same name. A refused opening also comes through here,
// and the type test leaves its window alone.
void closeActivePanel(const Value& activity, int type) {
    static const std::map<std::string, const char*> windows = {
        {Activity_Zrfl, "Panel_hd_zrfl"},     {Activity_Zrfl_1, "Panel_hd_zrfl"},    {Activity_Kgfl, "Panel_hd_kgfl"},
        {Activity_Kgfl_1, "Panel_hd_kgfl"},   {Activity_Xyzp, "Panel_hd_xyzp"},      {Activity_Fkms, "Panel_hd_fkms"},
        {Activity_Gwc, "Panel_hd_gouwuche"},  {Activity_xbkh, "Panel_xbkh_base"},    {Activity_fbcc, "Panel_tyhd_base"},
        {Activity_hfqd, "Panel_tyhd_base"},   {Activity_kf_bgzk, "Panel_tyhd_base"}, {Activity_jpxb, "Panel_jpxb_base"},
        {Activity_kfhd, "Panel_opensvr_base"}};
    auto window = windows.find(activity.str());
    if (type == kEnded && window != windows.end()) LayerManager::close(window->second);
}

// The server announces to everybody also what this player is done with.
bool isForPlayer(const Value& activity) {
    // These answers are read from the player's state as the notice arrives and are not
    // reconsidered here when that state changes later.
    if (activity == Activity_Zrfl_1) return net().sundayWelfare.i() != 0;
    if (activity == Activity_Hydzk_1) return net().getPlayerValue(attr_week_hyd_status).i() != 0;
    if (activity == Activity_kf_jbp) return net().getPlayerValue(attr_kfjbp_status).i() != -1;
    // dealMsg1189 sets this to 1 once its request succeeds, so a repeated opening notice cannot
    // bring the button back.
    if (activity == Activity_Kgfl || activity == Activity_Kgfl_1) return net().kgflStatus.i() == 0;
    if (activity == Activity_fbjh) return !TaskControl::isFinishFbjhTask();
    if (activity == Activity_Xyzp) return net().sszhuanPan != 1;
    return true;
}

// The notice has no purchase states, so they are requested separately. The handlers of 2109 and
// 2306 drop an answer for an activity without a record.
void askForState(const Value& activity, int type) {
    if (activity == Activity_Fkms || activity == Activity_Sqzl) net().sendPbMsg(C_2109_IdMsg, {{"strValue", activity}});
    if (activity == Activity_Ryzl && type == kOpen) net().sendPbMsg(C_2306_NULL);
}

// createActive hands back an existing record, so a repeated notice refreshes the type and end but
// keeps the statuses. Without a time, a new record keeps its end of -1 and an old one its former
// end.
void keepOpen(const Value& activity, int type, const Value& leftMs) {
    Value record = createActive(activity);
    record.set("opened", type);
    // Stored as a moment on the game clock: at 1000000 with 60000 left, the end is 1060000.
    if (!leftMs.str().empty()) record.set("endTime", game::getTime() + leftMs.num());
}

void checkDot(const Value& activity) {
    if (activity == Activity_Kgfl || activity == Activity_Kgfl_1) RedNodeManager::checkKgflRed();
    else if (activity == Activity_zfdh) RedNodeManager::checkZfdhRed();
    else if (activity == Activity_zzhl || activity == Activity_zzlb) RedNodeManager::checkZzlbhRed();
}

void takeNotice(const Value& notice) {
    const Value activity = notice["id"];
    int type = notice["type"].i();
    // With a status of 2, an ending becomes an opening before anything else reads the type, and
    // isForPlayer then accepts it because 2 is not -1.
    if (activity == Activity_kf_jbp && type == kEnded && net().getPlayerValue(attr_kfjbp_status).num() > 0) type = kOpen;
    const bool accepted = isForPlayer(activity);
    askForState(activity, type);

    if (type != kEnded && accepted) {
        keepOpen(activity, type, notice["time"]);
        FunManager::triggerByActivity(activity);
    } else {
        // The part statuses go with the record, so a later opening starts without them.
        var().datas.remove(activity);
        FunManager::closeByActivity(activity);
        closeActivePanel(activity, type);
    }
    // Its record is kept without a button, which a later task may still bring.
    if (activity == Activity_fbjh && type == kOpen && !accepted) keepOpen(activity, type, notice["time"]);
    if (activity == "hd030" || activity == "hd031") net().updateMJNpcTitle();
    if (accepted) checkDot(activity);
    // The status is the corrected type, not the verdict of isForPlayer: a refused activity can be
    // announced here as 1.
    net().dispatchEvent(EVENT_ACTIVE_OPEN_CHANGE, {{"id", activity}, {"status", type}});
}

void dealMsg1002(const Value& msg) {
    for (const Value& notice : msg["list"].items())
        if (notice["id"]) takeNotice(notice);
}

// showActive ignores an activity without a record, so a timer running out after the server's own
// ending changes nothing.
void onActiveTimerOver(const Value& event) { showActive(event["id"], false); }

void tellPaidOffer(const Value& activity) {
    if (takePaidOffer(activity)) net().dispatchEvent(EVENT_ACTIVE_SSAY_REFRESH, {{"msg", activity}});
}

void dealMsg1672(const Value& msg) {
    for (const Value& entry : msg["list"].items()) {
        bool ended = false;
        for (const Value& part : entry["list"].items()) {
            if (part == "end") {
                // Remembered in a flag because the decision to skip belongs to the outer loop.
                ended = true;
                showActive(entry["id"], false);
            } else {
                // Parts are stored silently, so an entry with three of them leads to one status
                // update after the loop.
                updateSubActiveStatus(entry["id"], part, Active_CanGet, false);
            }
        }
        // Without this, tellPaidOffer would open a single offer again right after its end.
        if (ended) continue;
        updateActiveStatus(entry["id"], Active_CanGet, true);
        tellPaidOffer(entry["id"]);                // after a lost line nothing else tells of the payment
    }
}

void dealMsg1676(const Value& msg) {
    const Value activity = msg["strValue"];
    updateSubActiveStatus(activity, msg["strValue2"], Active_CanGet, true);
    if (activity == Activity_First2) net().dispatchEvent(EVENT_FIRST_RECHARGE_REFRESH, {{"msg", msg}});
    tellPaidOffer(activity);
    RedNodeManager::checkVipRed();
}

void dealMsg1680(const Value& msg) {
    // 0 shows the daily recharge and another value hides it, but not while the preliminary
    // recharge is open, which keeps that button off the HUD.
    if (!activeIsOpen(Activity_First_j)) showActive(Activity_Mrcz, msg["intValue"].i() == 0);
}

void dealMsg1699() {}                              // the first recharge's state, which 1682 has told already

void dealMsg3015(const Value& msg) {
    constexpr int kZodiacGuard = 1;
    // The message serves several subjects by number, and the others are ignored here.
    if (msg["intValue"] != kZodiacGuard) return;
    const bool open = msg["intValue2"] == 1;
    showActive(Activity_Sxsh, open);
    if (open) return;
    LayerManager::close("Panel_sx_kaimen");
    LayerManager::close("Panel_sx_reward");
}

}  // namespace

void listenToNotices() {
    var()._eventProxy.addEventListener(EVENT_ACTIVE_TIME_OVER, onActiveTimerOver);
    onMessage(S_1002_HuodongOpenOrCloseResp, dealMsg1002);
    onMessage(S_1672_CanRewardIdsResp, dealMsg1672);
    onMessage(S_1676_Str2Msg, dealMsg1676);
    onMessage(S_1680_IntIdMsg, dealMsg1680);
    onMessage(S_1699_FirstShouChong, dealMsg1699);
    onMessage(S_3015_Int2IdMsg, dealMsg3015);
}

}  // namespace ActiveManager
