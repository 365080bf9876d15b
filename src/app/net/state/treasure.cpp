/*
 * Stores the levels of treasures and swords, the two soul hunts and the claimed weekly rewards as
 * the server reports them. Treasures and swords share readLevels for whole lists and
 * takeActivation for single activations; both write the levels before they run the guide and red
 * dot checks, which are about those levels. The soul hunts share setExp and slotsOf in the same
 * way, and each has its own record and event.
 */
#include "app/net/NetClient.h"

#include "app/const/LangConst.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/red_dots/RedNodeManager.h"

// Magic treasures and divine swords ------------------------------------------------------------------------------

static void readLevels(const Value& list, const Value& msg) {
    // Entries are merged by type, so a type that the message doesn't mention keeps its level.
    for (const Value& entry : msg["list"].items()) list.set(entry["intValue"], entry["intValue2"]);
    // An empty list has changed no level, so the checks can be skipped.
    if (msg["list"].empty()) return;
    GuideManager::checkStrongFaBao();
    RedNodeManager::checkFaBao();
    RedNodeManager::checkQH();
}

void TreasureState::initFabaoLvList(const Value& msg) const { readLevels(fabaoLvList, msg); }
void TreasureState::initShenJianLvList(const Value& msg) const { readLevels(shenjianLvList, msg); }

int TreasureState::getAllFabaoLv() const {
    int sum = 0;
    for (const auto& [type, level] : fabaoLvList.fields()) sum += level.i();
    return sum;
}

bool TreasureState::checkFaBaoActiveNums(int needed) const {
    // Counts down for each treasure with a level. With levels 3, 0 and 1, needed 2 ends at 0 and
    // is met, while needed 3 ends at 1 and is not. A need of 0 is met even by an empty list.
    for (const auto& [type, level] : fabaoLvList.fields())
        if (level.num() > 0) --needed;
    return needed <= 0;
}

SERVER_ANSWER(S_2173_FabaoListResp) {              // no body: none has a level
    if (result != 0) return;
    // Set before the levels are read, so that the checks started by readLevels already see it, and
    // set for an empty list as well.
    net().mIsInitFaBao = true;
    net().initFabaoLvList(msg);
}

SERVER_MESSAGE(S_3446_FabaoListResp) {
    if (result == 0) net().initShenJianLvList(msg);
}

// The bag and an item's tip send activations too, so they are kept here. An open page hears of them by their ids.
static void takeActivation(int id, const Value& levels, const GuideManager::HintCheck& hint, const Value& msg, int result) {
    if (result == 0 && msg["intValue"].num() > 0) {
        // A new activation starts at level 1. It is stored first, so that the checks after it
        // count it.
        levels.set(msg["intValue"], 1);
        hint();
        RedNodeManager::checkSpecail();
        RedNodeManager::checkFaBao();
        RedNodeManager::checkQH();
    }
    // Sent after a failure too; the result goes along so that the page can tell.
    net().dispatchEvent(id, {{"msg", msg}, {"result", result}});
}

SERVER_ANSWER(S_2168_IntIdMsg) { takeActivation(S_2168_IntIdMsg, net().fabaoLvList, GuideManager::checkStrongFaBao, msg, result); }
SERVER_ANSWER(S_3441_IntIdMsg) { takeActivation(S_3441_IntIdMsg, net().shenjianLvList, GuideManager::checkStrongShenJian, msg, result); }

// Soul hunting ---------------------------------------------------------------------------------------------------

static void setExp(const Value& hunt, double exp, Key text) {
    // The old value has to be read before it is replaced, as the gain is the difference.
    Value before = hunt["exp"];
    hunt.set("exp", exp);
    // Only a gain is announced: from 100 to 130 shows 30, from 130 to 50 shows nothing. The first
    // value after login has nothing to compare with and stays silent.
    if (before && exp > before.num()) net().showGetTxt(LangConst(text, exp - before.num()));
}

void TreasureState::setLieHunExp(double exp) const { setExp(liehunEquipInfo, exp, "pc_getlhexp"); }
void TreasureState::setShouHunExp(double exp) const { setExp(shouhunEquipInfo, exp, "pc_getshexp"); }

static Value slotsOf(const Value& msg) {
    List slots;
    // The place in the message becomes the slot's index, by which the getters find it, so no entry
    // may be skipped or reordered.
    for (const Value& slot : msg["equipList"].items())
        slots.push({{"status", slot["intValue"]}, {"level", slot["intValue2"]}, {"itemId", slot["strValue"]}});
    return slots;
}

SERVER_MESSAGE(S_3049_LiehunEquipResp) {
    if (result != 0) return;
    net().setLieHunExp(msg["exp"].num());
    net().liehunEquipInfo.set("equipList", slotsOf(msg));
    net().dispatchEvent(EVENT_LIEHUN_EQUIP_CHANGED);
}

SERVER_MESSAGE(S_3272_LiehunEquipResp) {
    if (result != 0) return;
    net().setShouHunExp(msg["exp"].num());
    net().shouhunEquipInfo.set("equipList", slotsOf(msg));
    net().dispatchEvent(EVENT_SHOUHUN_EQUIP_CHANGED);
}

// Weekly rewards, the trial --------------------------------------------------------------------------------------

void TreasureState::initWeekRewardList(const Value& rewards) const {
    // The message replaces the whole set. Without clearing, a reward that it no longer lists would
    // still count as claimed.
    mWeekReward.clear();
    for (const Value& reward : rewards.items()) addWeekRewardList(reward["strValue"]);
}

SERVER_MESSAGE(S_1123_NULL) {                      // the reward for finishing was taken
    // After a failure the window stays open and the flag keeps its value, so the reward can still
    // be asked for.
    if (result != 0) return;
    LayerManager::close("Panel_trialfinish");
    net().__setIsReceiveTrial(0);
}
