// The guide's life, and the events that trigger its steps. Changes of the bag and of the player's values have a file of their own.
#include "app/const/Const.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/config/maps.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/guide/hint_table.h"
#include "app/manager/guide/state.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/current_map.h"
#include "app/net/NetClient.h"

using namespace Const;

namespace GuideManager {

State var;

namespace {

Dispatcher::Listener panelTrigger(int type) {
    return [type](const Value& event) {
        if (event["pName"] != "Panel_guide") triggerGuildByType(type, event);
    };
}

// Back from an instance, the main task goes on, unless the player has flown to a place of his choice. It waits until the map has
// changed: a walk that began before would count as one that has just come through a gate.
void handleMapEntered(const Value& event) {
    constexpr int kCity = 1;
    triggerGuildByType(guide_type_mapChanged);
    if (event["flown"] && currentMap()["worldType"] != kCity) return;
    if (!net().isFuBen && event["lastMapId"] && GameConfigManager::checkMapIsFuBen(event["lastMapId"]))
        Scheduler::once(0, [] { TaskControl::beginAutoMainTask({}, true); });
}

void handleTouch(const Value&) {
    stampContinuedSteps();
    triggerGuildByType(guide_type_mouseClick);
}

template <class Test> void checkHintsThat(const Test& passes) {
    HintKeys hints;
    for (const Hint& hint : allHints())
        if (passes(hint)) hints.push_back(hint.key);
    checkHints(hints);
}

void handleSystemChanged(const Value& event) {
    const Value system = event["data"]["id"];
    checkHintsThat([&](const Hint& hint) { return hint.system && system == hint.system; });
}

void handleLevelChanged(const Value&) {
    checkHintsThat([](const Hint& hint) { return hint.limited; });
    checkAuToComPoseDan();
}

void listen() {
    var.eventProxy.addEventListener(EVENT_PANEL_OPENED, panelTrigger(guide_type_openPanel))
        .addEventListener(EVENT_PANEL_CLOSED, panelTrigger(guide_type_closePanel))
        .addEventListener(EVENT_BAG_CHANGE, handleBagChanged)
        .addEventListener(EVENT_ATTRIBUTE_CHANGE, handleAttrChanged)
        .addEventListener(EVENT_MAP_ENTER, handleMapEntered)
        .addEventListener(EVENT_GUIDE_CLICKED, handleTouch)
        .addEventListener(EVENT_LEVEL_CHANGE, handleLevelChanged)
        .addEventListener(EVENT_SYSTEM_OPEN, handleSystemChanged)
        .addEventListener(EVENT_SYSTEM_CLOSE, handleSystemChanged)
        .addEventListener(EVENT_BOSS_TREATURE_TICK, [](const Value&) { updateBossTreasueTick(); });
}

}  // namespace

// By the name of its class, or the one that it is opened by. The first checks run before the game's scene is built.
bool panelExists(const std::string& panel) { return Panels::known(panel) || LayerManager::getComponentByName(panel); }

void init() {
    dispose();
    var = {};
}

void initGuide() {
    var.eventProxy.removeAllEventListeners();      // a login record also comes after a lost connection
    initData();
    if (Value task = TaskControl::getTaskByType(TASK_CHUMO); task && TaskControl::getTaskById(task)["status"] == TASK_STATE_COMPLETE)
        triggerGuildByType(guide_type_taskComplete);
    listen();
}

void dispose() {
    var.eventProxy.removeAllEventListeners();
    var.triggerScheduler = {};
    var.card_timer = {};
    var.boss_tick = {};
}

}  // namespace GuideManager
