// The dots of the welfare hall and of events, and the states of activities that follow from the player's values.
#include "app/const/system_ids.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/recharge/VipManager.h"
#include "app/manager/red_dots/check_parts.h"
#include "app/server_days.h"

namespace RedNodeManager {

// The welfare hall -----------------------------------------------------------------------------------------------

void checkFuLi() {
    // One dot for the four flags that checkPanelFuli shows one by one, so a flag added there
    // belongs here too.
    drawOnTopBar("mainFl", net().mSignPoint == 1 || net().mZiyuanPoint == 1 || net().mGuajiPoint == 1 || net().gongGaoStauts == 1);
}

void checkPanelFuli() {
    // Each dot follows its own flag, and a flag that is no longer 1 takes its dot away.
    checkAddOrRemove("signPoint", net().mSignPoint == 1);
    checkAddOrRemove("ziyuanPoint", net().mZiyuanPoint == 1);
    checkAddOrRemove("guajiPoint", net().mGuajiPoint == 1);
    checkAddOrRemove("gonggaoPoint", net().gongGaoStauts == 1);
}

void initOffline() { drawOnTopBar("mainGj", net().mGuajiPoint > 0); }

// Events ---------------------------------------------------------------------------------------------------------

void checkWenJuan() { drawOnTopBar("mainWJ", isOpenById(SystemId::kQuestionnaire) && !kept().isCheckWenJuan); }

void setWenJuanCheckState() {
    // Set before the check, which reads it and so puts the dot out at once.
    kept().isCheckWenJuan = true;
    checkWenJuan();
}

// A gift that was bought, or the reward for having taken so many of them.
static bool giftWaits(const Value& gifts, const Value& claimed, Table& rewards) {
    // Counts the gifts already taken. It is complete only if no gift in the list can be taken,
    // since such a gift answers at once.
    int taken = 0;
    for (const auto& [gift, state] : gifts.fields()) {
        if (state == Active_CanGet) return true;
        taken += state == Active_HasGet;
    }
    for (const Value& reward : rewards.rows().items())
        if (reward["count"].num() <= taken && claimed[reward["index"]] != Active_HasGet) return true;
    return false;
}

void checkTyhdYgysRed() {
    // A closed system is passed over, so its dot is neither drawn nor removed here.
    if (isOpenById(SystemId::kAncientBeasts))
        checkAddOrRemove("mainTyhdYgys", giftWaits(net().mYiShouhdgmList, net().mYiShouhdlqList, gameYiShouTyhdGetCfg));
}

void checkTyhdYjcfRed() {
    // The same rule as for checkTyhdYgysRed, with this event's own gifts, claims and reward table.
    if (isOpenById(SystemId::kSwordPower))
        checkAddOrRemove("mainTyhdYjcf", giftWaits(net().mFeijianhdgmList, net().mFeijianhdlqList, gameFeiJianTyhdGetCfg));
}

void checkKfjbpRed() {
    if (isOpenById(SystemId::kTreasureBowl)) checkAddOrRemove("mainKfjbp", net().mKfJbpPoint == 1);
}

// The item must also stand in this check's row of watches, or a change in the bag would not ask it
// again.
void checkXBBoxState() { drawOnTopBar("mainXB", net().getXBState() == 1 || holds("I2204001", 1)); }
// The caller decides; nothing is worked out here.
void changeZztxzRed(bool on) { checkAddOrRemove("mainZztxz", on); }
bool checkSmlbRed() { return checkAddOrRemove("mainSmlb", playerValue(attr_smlb_time) == 0); }

// States of activities -------------------------------------------------------------------------------------------

void checkCzthDdqg(const Value& event) {
    constexpr int kNeeded = 20;
    // The event tells of any activity, so others are ignored. The watch on the item calls this
    // without an event and goes on.
    if (event && event["id"] != SystemId::kSuperValue) return;
    Value status = ActiveManager::getSubActiveStatus(Activity_Czth, Activity_Czth_ddqg, true);
    // A reward already taken must not be offered again because the bag still holds the items, and
    // without a status there is nothing to update.
    if (!status || status == Active_HasGet) return;
    // It goes both ways: once the bag no longer holds the 20, Active_CanGet falls back to
    // Active_NotGet.
    ActiveManager::updateSubActiveStatus(Activity_Czth, Activity_Czth_ddqg, holds("I4005001", kNeeded) ? Active_CanGet : Active_NotGet, true);
}

void checkKgflRed() {
    // The server's day picks which of the two activities gets the point; the other is not touched.
    // The point itself is passed as the status.
    ActiveManager::updateActiveStatus(game::getSvrOpenDay() == Activity_kgfl_1_day ? Activity_Kgfl_1 : Activity_Kgfl, net().mkgflPoint, true);
}

void checkZfdhRed() { ActiveManager::updateActiveStatus(Activity_zfdh, net().mzfdhPoint, true); }

void checkZzlbhRed() {
    // The same point goes to Activity_zzlb while that is open, and to Activity_zzhl otherwise.
    ActiveManager::updateActiveStatus(ActiveManager::activeIsOpen(Activity_zzlb) ? Activity_zzlb : Activity_zzhl, net().mzzlbPoint, true);
}

// Here the manager answers yes or no, so the answer is first turned into a status.
void checkVipRed() { ActiveManager::updateActiveStatus(Activity_Cz, VipManager::checkVipRed() ? Active_CanGet : Active_NotGet, true); }

// When they are asked again --------------------------------------------------------------------------------------

static void inviteToWelfare(const Value& event) {
    // The event comes for any system that opens, and only the welfare hall's own opening forces
    // its dot.
    if (event["data"]["id"] == SystemId::kWelfare) forceOnceEver(SystemId::kWelfare);
}

// Both need the event's fields, which a watched check is not given.
static const Hearings hearings{
    {EVENT_ACTIVE_LOCAL_STATUS_REFRESH, checkCzthDdqg},
    {EVENT_SYSTEM_OPEN, inviteToWelfare},
};
// Rows with neither values, items nor events are asked when everything is looked at, and those
// with windows also as one opens. A check that reads a new value or item needs it named in its
// row.
static const Watches watches{
    {.check = checkFuLi},
    {.check = checkPanelFuli, .windows = {"Panel_fuli_base"}},
    {.check = initOffline},
    {.check = checkWenJuan, .events = {EVENT_LOGIN_INIT_RESP}},
    {.check = checkTyhdYgysRed},
    {.check = checkTyhdYjcfRed},
    {.check = checkKfjbpRed},
    {.check = checkXBBoxState, .items = {"I2204001"}},
    {.check = [] { checkCzthDdqg(); }, .items = {"I4005001"}},
    {.check = checkKgflRed, .values = {attr_todayrecharge_gold}},
    {.check = checkZfdhRed, .values = {attr_todayrecharge_gold}},
    {.check = checkVipRed},
    {.hints = {"first_f", "first", "first_2"},
     .events = {EVENT_ACTIVE_STATUS_CHANGE, EVENT_ACTIVE_OPEN_CHANGE, EVENT_SYSTEM_OPEN, EVENT_SYSTEM_CLOSE}},
};

}  // namespace RedNodeManager
