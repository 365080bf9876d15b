/*
 * Turns events into two pop-ups. Message 926 names an item; dealmsg926 looks up its place and
 * level and opens the family tip when the player wears nothing as good there but has the mate.
 * Completed sets go into a list that openTzjhPanel empties one by one: a set waits while the panel
 * is open, and the panel's close event brings the next.
 */
#include "app/manager/TipsLayerManager.h"

#include "app/UserConfig.h"
#include "app/const/ItemConst.h"
#include "app/manager/config/items.h"
#include "app/manager/layers/LayerManager.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"
#include "engine/scheduler.h"

namespace TipsLayerManager {

namespace {

constexpr char kFamilyTips[] = "Panel_family_tips", kSetTips[] = "Panel_tzjh";
enum Mate { Worn = 1, InBag = 2 };

struct State {
    EventProxy events;
    Value taozhuang_list = List{};                 // completed sets that wait, oldest first
    OwnedTimer next;
};
State state;

// Is there a piece in the other place of the pair, of the same level?
bool hasMate(const Value& items, int pairPlace, const Value& level) {
    for (const auto& [slot, item] : items.fields()) {
        Value row = GameConfigManager::getItemInfo(item["id"]);
        if (row["place"] == pairPlace && row["needLv"] == level) return true;
    }
    return false;
}

bool betterIsWorn(const Value& worn, int place, const Value& level) {
    for (const auto& [slot, item] : worn.fields()) {
        Value row = GameConfigManager::getItemInfo(item["id"]);
        // A worn piece of the same level is already enough to make the new one not worth a tip.
        if (row["place"] == place && row["needLv"].num() >= level.num()) return true;
    }
    return false;
}

void dealmsg926(const Value& event) {
    if (event["result"] != 0) return;
    if (int day = UserConfig::getConf("FamilyBagTips").i(); day != 0 && day == game::getSvrOpenDay()) return;      // dismissed for today
    Value notice = event["msg"];
    Value row = GameConfigManager::getItemInfo(notice["strValue"]);
    Value level = row["needLv"];
    int place = row["place"].i();
    int pairPlace = place ^ 1;                     // 2 with 3, 4 with 5; weapon and clothes have none
    Value worn = net().getBagItemInfo(ItemConst::equipIndex);
    // Places 0 and 1 would name each other under the xor, so they are turned away here.
    if (place < 2 || betterIsWorn(worn, place, level)) return;
    auto open = [&](Mate mate) { openFamilyTips({{"strValue", notice["strValue"]}, {"strValue2", notice["strValue2"]}, {"type", mate}}); };
    // A worn mate goes before one in the bag, and at most one tip opens.
    if (hasMate(worn, pairPlace, level)) open(Worn);
    else if (hasMate(net().getBagItemInfo(), pairPlace, level)) open(InBag);
}

void handleTaoZhuangActive(const Value& event) {
    state.taozhuang_list.push(event["msg"]);
    openTzjhPanel();
}

void openNextSoon() {
    // The short wait gives the panel time to go; if it is still closing by then, openTzjhPanel
    // calls this again.
    if (!state.taozhuang_list.empty()) state.next = Scheduler::once(0.01, openTzjhPanel);
}

}  // namespace

void init() {
    dispose();
    state.events.addEventListener(EVENT_TAOZHUANG_ACTIVE, handleTaoZhuangActive);
    state.events.addEventListener(EVENT_TZJH_CLOSE, [](const Value&) { openNextSoon(); });
    state.events.addEventListener(S_926_Str2Msg, dealmsg926);
}

void dispose() {
    state.events.removeAllEventListeners();
    state = {};
}

void openFamilyTips(const Value& tip) {
    // An open panel takes the new tip in place, without being opened a second time.
    if (LayerManager::isPanelOpened(kFamilyTips)) LayerManager::getPanelByName(kFamilyTips)->onOpen(tip);
    else LayerManager::open(kFamilyTips, tip);
}

void openTzjhPanel() {
    if (state.taozhuang_list.empty() || LayerManager::isPanelOpened(kSetTips)) return;
    if (LayerManager::getPanelState(kSetTips) == LayerManager::Closing) return openNextSoon();
    // Lists count from 1. The set is taken out before the panel opens, so it is shown once.
    Value set = state.taozhuang_list[1];
    state.taozhuang_list.remove(1);
    LayerManager::open(kSetTips, set);
}

}  // namespace TipsLayerManager
