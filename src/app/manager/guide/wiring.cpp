// The guide's life, and the events that trigger its steps and run the checks of the hints. Changes of the bag and of the player's
// values have a file of their own.
#include "app/const/Const.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/config/maps.h"
#include "app/manager/guide/state.h"
#include "app/net/NetClient.h"

using namespace Const;

namespace GuideManager {

State var;

namespace {

const HintKeys kFirstCharges{"first_f", "first", "first_2"};

const struct {
    std::vector<Key> events;
    HintKeys hints;
} kHintsByEvent[]{
    {{EVENT_ACHIEVE_CHANGE}, {"achievement"}},
    {{EVENT_SKILL_CHANGE}, {"skill"}},
    {{EVENT_TASK_CHANGE, EVENT_TASK_ADD, EVENT_TASK_REMOVE}, {"xianshi"}},
    {{EVENT_ACTIVE_STATUS_CHANGE, EVENT_ACTIVE_OPEN_CHANGE}, kFirstCharges},
    {{EVENT_DAY_UPDATE}, {"wing_skill"}},
    {{EVENT_SHOUHUN_ACTIVE_STATUS}, {"shouhun_active"}},
    {{EVENT_ZYZJ_ACTIVE_SYS, EVENT_ZYZJ_ACTIVE, EVENT_ZYZJ_UPGRADE, EVENT_ZYZJ_RESET}, {"zhiye_zhuanjing"}},
    {{EVENT_ZZHW_UPGRADE}, {"zuzhou_huanwu"}},
    {{EVENT_XINGHE_UPGRADE}, {"xinghe"}},
    {{S_3391_XilianList}, {"lunpan"}},
    {{EVENT_FUWEN_BAG}, {"juexing", "fuwen"}},
    {{EVENT_ZHUANSHI_SHENGJI}, {"zhuanshi"}},
    {{S_3431_Int2IdMsg}, {"shenji"}},
    {{EVENT_XINGXIU_SHENGJI}, {"xingxiu"}},
};

const struct {
    std::string_view system;
    HintKeys hints;
} kHintsBySystem[]{
    {"so_348", {"ys_active"}},
    {"so_354", {"wing_ys"}},
    {"so_359", {"shenghun_exp", "shenghun_lv"}},
    {"so_361", {"shouhun_active"}},
    {"so_362", {"zhuansheng_exp", "zhuansheng_lv"}},
    {"so_363", {"jinglian_tumo"}},
    {"so_1182", {"huanhua_lv", "huanhua_active"}},
    {"so_1189", {"pgjl"}},
};

Dispatcher::Listener panelTrigger(int type) {
    return [type](const Value& event) {
        if (event["pName"] != "Panel_guide") triggerGuildByType(type, event);
    };
}

// Back from an instance, the main task goes on.
void handleMapEntered(const Value& event) {
    triggerGuildByType(guide_type_mapChanged);
    if (!net().isFuBen && event["lastMapId"] && GameConfigManager::checkMapIsFuBen(event["lastMapId"]))
        TaskControl::beginAutoMainTask({}, true);
}

void handleTouch(const Value&) {
    stampContinuedSteps();
    triggerGuildByType(guide_type_mouseClick);
}

void handleLevelChanged(const Value&) {
    checkHints({"kaikongshi"});
    checkAuToComPoseDan();
}

void handlePetChanged(const Value& event) {
    constexpr int kLevel = 2;
    if (event["bType"] == kLevel) checkHints({"hero", "xldh"});
}

void handleSystemChanged(const Value& event) {
    checkHints({"first_f", "first", "first_2", "xianshi"});
    for (const auto& [system, hints] : kHintsBySystem)
        if (event["data"]["id"] == system) checkHints(hints);
}

void handleRedPoint(const Value& event) {
    if (event["bType"] == "mainXS") checkStrongBossXS();
}

void listen() {
    var.eventProxy.addEventListener(EVENT_PANEL_OPENED, panelTrigger(guide_type_openPanel))
        .addEventListener(EVENT_PANEL_CLOSED, panelTrigger(guide_type_closePanel))
        .addEventListener(EVENT_BAG_CHANGE, handleBagChanged)
        .addEventListener(EVENT_ATTRIBUTE_CHANGE, handleAttrChanged)
        .addEventListener(EVENT_MAP_ENTER, handleMapEntered)
        .addEventListener(EVENT_GUIDE_CLICKED, handleTouch)
        .addEventListener(EVENT_LEVEL_CHANGE, handleLevelChanged)
        .addEventListener(EVENT_PET_CHANGE, handlePetChanged)
        .addEventListener(EVENT_SYSTEM_OPEN, handleSystemChanged)
        .addEventListener(EVENT_SYSTEM_CLOSE, handleSystemChanged)
        .addEventListener(EVENT_REDPOINT_STATE, handleRedPoint)
        .addEventListener(EVENT_SHOP_LIMIT_REFRESH, handleShopRefresh)
        .addEventListener(EVENT_BOSS_TREATURE_TICK, [](const Value&) { updateBossTreasueTick(); })
        .addEventListener(S_1623_IntIdMsg, checkStrongMuBiao)
        .addEventListener(S_2159_KapailianhuaResp, refreshCardData);
    for (const auto& [events, hints] : kHintsByEvent)
        for (Key event : events) var.eventProxy.addEventListener(event, [&hints](const Value&) { checkHints(hints); });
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
