/*
 * Holds the state of several daily plays as the server tells it, and passes each change on to
 * tasks, panels and listeners. Bounties are the largest part: S_1126 brings the groups and bosses,
 * S_1134 marks a single kill in that stored copy, and the queries work out kinds, counts and
 * reward states from it on each call. The other handlers store or forward one message each and
 * raise an event or open a panel.
 */
#include "app/const/system_ids.h"
#include "app/net/NetClient.h"

#include "app/control/task/TaskControl.h"
#include "app/manager/config/digging.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/server_days.h"
#include "app/util.h"

// Bounties -------------------------------------------------------------------------------------------------------

// A group is {intValue = kind, intValue2 = 1 when it has a reward for the first time, intValue3 = the state of that}.
// A boss is {intValue = id, intValue2 = 1 when it was killed}.
enum RewardState { NotEarned, Earned, Taken };

static void showBountyDot() { net().dispatchEvent(EVENT_REDPOINT_STATE, {{"bType", "mainXS"}}); }

void PlayState::startDay() {
    mHongBaoBoss.clear();
    net().setTrialEnded(false);
    net().setPlayerValue(Const::attr_hongbao_value, 0);
}

void PlayState::setBossXSRed(bool on) {
    // Switching on tells the listeners only if the dot was off before; switching off tells them
    // every time.
    if (!std::exchange(isBossRedPoint, on) || !on) showBountyDot();
}

SERVER_ANSWER(S_1128_Int2IdMsg) {
    net().setBossXSRed(true);
    // Needed when the dot was already on, a case in which setBossXSRed raises no event.
    showBountyDot();
}

SERVER_ANSWER(S_1126_JnbossInfo) {
    if (result != 0) return;
    // A successful answer without a body means that the bounties are over. The last lists told
    // stay in xuanshangInfo.
    if (msg) {
        net().xuanshangInfo = msg;
    } else {
        net().mXuanShangEnd = true;
        LayerManager::close("Panel_boss_xuanshang");
        FunManager::sysClose(SystemId::kBounty);
    }
    TaskControl::refreshXuanShangTask();
    net().dispatchEvent(EVENT_BOSS_XUANSHNAG);
}

// The kind of the first group whose reward is in a state that passes; -1 without one.
template <class F> static int kindWhose(const F& rewardState) {
    // Only groups with a first-time reward count. With kind 3 taken, 5 earned and 7 not earned, in
    // this order, getNearXSIndex gives 7 and getNearNotFinishXSIndex gives 5.
    for (const Value& group : net().xuanshangInfo["groupList"].items())
        if (group["intValue2"] == 1 && rewardState(group["intValue3"].i())) return group["intValue"].i();
    return -1;
}

int PlayState::getNearXSIndex() const {
    return kindWhose([](int state) { return state == NotEarned; });
}
int PlayState::getNearNotFinishXSIndex() const {
    return kindWhose([](int state) { return state != Taken; });
}

// checkIsFinishXS writes into the group returned here, so it has to be the stored record and not a
// detached copy.
static Value groupOf(int kind) {
    for (const Value& group : net().xuanshangInfo["groupList"].items())
        if (group["intValue"] == kind) return group;
    return {};
}

Value PlayState::getXSBossStateByGroupId(int kind) const { return xuanshangInfo["bossList"] ? groupOf(kind)["intValue3"] : Value(); }

static int countBosses(int kind, bool killed) {
    int count = 0;
    for (const Value& boss : net().xuanshangInfo["bossList"].items())
        count += (boss["intValue2"] == 1) == killed && GameConfigManager::getJNBossById(boss["intValue"])["tabType"] == kind;
    return count;
}

int PlayState::getXSSkillNums(int kind) const { return countBosses(kind, true); }

void PlayState::checkIsFinishXS(const Value& bossId) const {
    int kind = GameConfigManager::getJNBossById(bossId)["tabType"].i();
    Value group = groupOf(kind);
    // A reward counts as earned once no boss of the kind is left alive in the list.
    if (group && countBosses(kind, false) == 0) group.set("intValue3", Earned);
}

SERVER_MESSAGE(S_1134_IntIdMsg) {                  // a boss with a bounty was killed
    if (result != 0) return;
    Value bosses = net().xuanshangInfo["bossList"];
    // Without a stored list there is nothing to mark, so the whole state is asked for instead.
    if (!bosses) return net().sendPbMsg(C_1126_NULL);
    for (const Value& boss : bosses.items())
        if (boss["intValue"] == msg["intValue"]) boss.set("intValue2", 1);
    // Must follow the loop: the boss just killed would otherwise still count as alive and the kind
    // would not be complete.
    net().checkIsFinishXS(msg["intValue"]);
    TaskControl::refreshXuanShangTask();
    net().dispatchEvent(EVENT_BOSS_XUANSHNAG_DEATH, {{"msg", msg}});
}

// Others ---------------------------------------------------------------------------------------------------------

SERVER_MESSAGE(S_3035_IdMsg) {                     // the red-packet boss, and more behind a comma
    if (result != 0) return;
    // Only the part before the first comma is kept: "a,b" gives "a".
    net().mHongBaoBoss = util::split(msg["strValue"].str(), ",").front();
    TaskControl::refreshHongBaoDaBao();
    net().dispatchEvent(EVENT_HONGBAO_BOSS);
}

SERVER_MESSAGE(S_2017_LuckyLootChange) {
    net().luckyLootInfo = msg["list"];
    net().dispatchEvent(EVENT_REFRESH_LUCKYLOOT);
}

SERVER_MESSAGE(S_2016_LuckyLootNotice) {
    if (msg["list"].empty()) return;
    // An open panel gets the new loot by event; otherwise it is opened with the message.
    if (LayerManager::isPanelOpened("Panel_vip_luckloot")) net().dispatchEvent(EVENT_LUCKLOOT_UPDATE, {{"msg", msg}});
    else LayerManager::open("Panel_vip_luckloot", {{"msg", msg}});
}

SERVER_MESSAGE(S_1069_DaobaozeiResp) {
    net()._shiefInfo = msg;
    // With the time of arrival in the record, a reader can tell how old its figures are.
    net()._shiefInfo.set("toldAt", game::getTime());
    net().dispatchEvent(EVENT_SHIEF_CHANGE, {{"msg", msg}});
}

SERVER_MESSAGE(S_1066_IntIdMsg) { LayerManager::open("Panel_activity_sxmz_res", {{"res", msg["intValue"]}, {"num", 1}}); }  // the maze
SERVER_MESSAGE(S_1033_IdMsg) { LayerManager::open("Panel_activity_zhuizong_sxmz_res", {{"res", 1}, {"num", 1}}); }  // the realms

SERVER_MESSAGE(S_2256_IdMsg) {
    if (result != 0) return;
    // The message gives the time left, which is turned into a fixed end: 60000 at server time
    // 1000000 gives 1060000.
    net().mKfLsJieDuanTime = msg["strValue"].num() + net().getServerTime();
    net().dispatchEvent(EVENT_KUAFULIANSAI_TIME);
}
