// When the checks run: at login, when something they depend on has changed, and when a window opens. Never by the clock.
#include <map>

#include "app/MyLog.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/parts.h"
#include "app/net/NetClient.h"
#include "engine/scheduler.h"

namespace RedNodeManager {

namespace {

struct {
    EventProxy eventProxy;
    std::vector<std::string> justOpened;           // systems
    OwnedTimer opening;
    bool serverInitOver = false;
} state;

// Checks that take arguments, as the tables need them.
void checkRedBags() { checkRedBag(); }
void clearShop() { checkShop(); }
void checkWeek() { checkMainWeek(); }

// Login ----------------------------------------------------------------------------------------------------------

void loginCheck() {
    run({refreshCardData, checkPetRedPoint, checkPetMainPoint, checkYuanShen, checkShenLu, checkMainSkill, checkAchievement, checkMainVip,
         [] { checkXianShiTask(); }, checkWenJuan});
}

void checkAll() {
    run({checkFusion,      checkLieHun,       checkShouHun,     checkShenQiZP,    checkXuMiBag,     checkBag,          checkShenQi,
         checkHead,        checkFSQingHua,    checkDuanZao,     initRedBagData,   checkRedBags,     clearShop,         checkRings,
         checkMainCardBtn, checkFuLi,         checkWeek,        checkFaBao,       checkMainWing,    checkShenBingZhu,  checkMainFuMo,
         checkWM,          checkFashionRed,   checkMainHuaShen, checkYuanSu,      checkMainZaiBian, checkQH,           checkMainPanGu,
         checkXBBoxState,  checkZzbkMainRed,  checkFbjhMainRed, initOffline,      checkMainTiSheng, checkVipRed,       checkPetMainPoint,
         checkKfjbpRed,    checkYuanSuGem,    checkTyhdYjcfRed, checkTyhdYgysRed, checkSHQP,        checkShenShouMain, checkXszcSysRed,
         checkMainJueXing, checkZhuanShiMain, checkXingXiuMain});
}

void handleServerInitOver() {
    state.serverInitOver = true;
    run({initUserConfigFusion, initEquipCountByType, initBagJingLianExp, setShenQiNeedEquipLevel, checkAll});
}

// Windows --------------------------------------------------------------------------------------------------------

const std::map<std::string, Check> openCheck = {
    {"Panel_bag", openBagCheck},
    {"Panel_bag_bag", checkShenQiZP},
    {"Panel_bag_split", checkSplitting},
    {"Panel_chengjiu", checkAchievement},
    {"Panel_fuli_base", checkPanelFuli},
    {"Panel_gonglue_base", handleOpenGongLueBase},
    {"Panel_hongbaofuli_base", checkRedBags},
    {"Panel_hongbaofuli_shoushi", checkRedBags},
    {"Panel_hongbaofuli_taozhuang", checkRedBags},
    {"Panel_hongbaofuli_yongjiu", checkRedBags},
    {"Panel_juexing_base", checkMainJueXing},
    {"Panel_liehun_base", checkLieHun},
    {"Panel_liehun_level", checkFusion},
    {"Panel_pet_yuansu", checkPetYuanSuRedPoint},
    {"Panel_rxzc_base", checkFusion},
    {"Panel_saodang", checkHangUp},
    {"Panel_shenghun_base", checkFusion},
    {"Panel_shenjie", checkRings},
    {"Panel_shenka", handleCardOpend},
    {"Panel_shenshou_base", checkShenShouMain},
    {"Panel_shop", clearShop},
    {"Panel_shouhun_base", checkShouHun},
    {"Panel_shouhun_level", checkFusion},
    {"Panel_skill_baseExt", checkMainSkill},
    {"Panel_vip_base", refreshVipRed},
    {"Panel_week_base", checkWeekPanelBase},
    {"Panel_wing", checkWingPanel},
    {"Panel_xingxiu_base", checkXingXiuMain},
    {"Panel_zhuanshi_base", checkZhuanShiMain},
};

void handlePanelOpen(const Value& event) {
    watchWindow(event["pName"]);
    if (auto row = openCheck.find(event["pName"].str()); row != openCheck.end()) row->second();
}

// Systems that open ----------------------------------------------------------------------------------------------

const std::map<std::string, Checks> kOnSystemOpen = {
    {"so_230", {checkWenJuan}},
    {"so_117", {checkMainPanGu, checkQH}},
    {"so_1170", {checkKaiTian, checkMainPanGu, checkQH}},
    {"so_116", {checkMainCardBtn, checkQH}},
    {"so_1056", {checkHangUp}},
    {"so_364", {checkHangUp}},
    {"so_231", {initWeekTask, initEquipCountByType, checkWeek, checkWeekPanelBase}},
    {"so_201", {checkFuLi, [] { forceOnceEver("so_201"); }, [] { GuideManager::checkStrongSign(); }}},
    {"so_335", {checkFusion}},
    {"so_1057", {[] { GuideManager::checkStrongFeiSheng(); }, checkFeiSheng, checkHead}},
    {"so_1173", {checkMainHuaShen, checkQH}},
    {"so_1173a", {checkMainHuaShen, checkQH}},
    {"so_348", {checkYuanSu, checkQH}},
    {"so_354", {checkMainWing, checkQH}},
    {"so_356", {checkYuanSu, checkQH}},
    {"so_360", {checkFusion}},
    {"so_362", {checkYuanSu, checkQH}},
    {"so_363", {checkTuMoJingLian, checkHead}},
    {"so_1178", {checkPetMainPoint, checkQH}},
    {"so_1180", {checkXuMiBag}},
    {"so_1182", {checkHuanHua, checkHead}},
};

// The HUD hears of a new system after this does, so its button is there only in the next frame.
void handSysOpend(const Value& event) {
    state.justOpened.push_back(event["data"]["id"].str());
    state.opening = Scheduler::once(0, [] {
        for (const std::string& system : std::exchange(state.justOpened, {}))
            if (auto row = kOnSystemOpen.find(system); row != kOnSystemOpen.end()) run(row->second);
        checkMainTiSheng();
    });
}

// Other events ---------------------------------------------------------------------------------------------------

void handleLevelChanged() {
    constexpr int kLevelOfArtefactHint = 400;
    run({[] { handleShopRefresh(); }, checkZhuanShiMain, checkXingXiuMain});
    if (net().mLevel == kLevelOfArtefactHint) addFusionData("I5300002");
}

void handleDayUpdate() { run({checkShouHun, refreshCardData, checkWingSkill, checkMainWing, checkMainTiSheng, checkFamily, checkQH}); }
void handleFuWenChanged() { run({checkQH, checkMainJueXing}); }
void handleFamilyApply() { run({checkQH, checkFamily}); }
void handleFamilyInfo() { run({checkFamily, checkQH}); }
void handleAchievement() { run({checkAchievement, checkQH}); }

void handleReceiveRedState(const Value& event) {
    if (event["bType"] == "mainXS") checkXuanShang();
}

void handleReceiveRedInfo(const Value& event) {
    if (event["result"] == 0) trace("red", "通用红点提醒");
}

template <class Handler> void on(std::initializer_list<Key> events, Handler* handler) {
    for (Key name : events)
        state.eventProxy.addEventListener(name, [handler](const Value& event) {
            if constexpr (std::invocable<Handler*, const Value&>) handler(event);
            else handler();
        });
}

void listen() {
    watchEvents(state.eventProxy);
    on({EVENT_SERVER_INIT_OVER}, handleServerInitOver);
    on({EVENT_PANEL_OPENED}, handlePanelOpen);
    on({EVENT_SYSTEM_OPEN}, handSysOpend);
    on({EVENT_ATTRIBUTE_CHANGE}, handleAttrChange);
    on({EVENT_BAG_CHANGE}, handleBagChanged);
    on({EVENT_LEVEL_CHANGE}, handleLevelChanged);
    on({EVENT_DAY_UPDATE}, handleDayUpdate);

    on({EVENT_SKILL_EXP_CHANGE, EVENT_ZYZJ_ACTIVE_SYS, EVENT_ZYZJ_ACTIVE, EVENT_ZYZJ_UPGRADE, EVENT_ZYZJ_RESET, EVENT_ITEM_CHANGE,
        EVENT_LZ_SET_SKILL, EVENT_LZ_ACTIVE_SYS, EVENT_XINGHE_UPGRADE},
       checkMainSkill);
    on({EVENT_ZZHW_UPGRADE}, checkZuZhouHuanWu);
    on({EVENT_LIEHUN_EQUIP_CHANGED}, handleLieHunEquipChanged);
    on({EVENT_XSZC_EQUIP_CHANGED}, checkXszcSysRed);
    on({EVENT_FUWEN_BAG}, handleFuWenChanged);
    on({EVENT_ZHUANSHI_SHENGJI}, checkZhuanShiMain);
    on({EVENT_XINGXIU_SHENGJI}, checkXingXiuMain);

    on({EVENT_FAMILY_APPLY}, handleFamilyApply);
    on({EVENT_FAMILY_INFO}, handleFamilyInfo);
    on({S_927_IntIdMsg}, dealmsg927);
    on({S_913_YouShangResp}, dealmsg913);
    on({EVENT_FRIEND_APPLY, EVENT_FRIEND_UPDATA}, handleFriendApply);
    on({EVENT_ACHIEVE_CHANGE}, handleAchievement);

    on({EVENT_TASK_CHANGE, EVENT_TASK_REMOVE, EVENT_TASK_ADD}, checkXianShiTask);
    on({EVENT_TASK_WEEK_CHANGE}, handleWeekTaskChanged);
    on({EVENT_TASK_WEEK_REMOVE}, handleWeekTaskRemoved);
    on({EVENT_TASK_WEEK_ADD}, handleWeekTaskAdd);
    on({EVENT_TASK_ZZBK_CHANGE}, handleZzbkTaskChanged);
    on({EVENT_TASK_XIANSH_CHANGE}, handleFbjhTaskChanged);
    on({S_1623_IntIdMsg}, handleReceiveHY);

    on({EVENT_RECYCLE_EQUIP}, handleRecyleChanged);
    on({EVENT_SHOP_LIMIT_REFRESH}, handleShopRefresh);
    on({EVENT_ACTIVE_LOCAL_STATUS_REFRESH}, checkCzthDdqg);
    on({EVENT_REDPOINT_STATE}, handleReceiveRedState);
    on({S_3004_NoticeOperateResp}, handleReceiveRedInfo);
}

}  // namespace

void init() {
    dispose();
    listen();
    run({initFusionData, loginCheck});
}

void drawOnNewHud() {
    loginCheck();
    if (state.serverInitOver) checkAll();
}

void dispose() {
    state.eventProxy.removeAllEventListeners();
    state = {};
    run({resetChecks, resetForcedDots, forgetMaterials});
}

}  // namespace RedNodeManager
