#include "app/net/NetClient.h"

#include "app/control/TaskControl.h"
#include "app/manager/FunManager.h"
#include "app/manager/LayerManager.h"
#include "app/util.h"

// Bounties -------------------------------------------------------------------------------------------------------

static void showBountyDot() { net().dispatchEvent(EVENT_REDPOINT_STATE, {{"bType", "mainXS"}}); }

void PlayState::setBossXSRed(bool on) {
    if (!std::exchange(isBossRedPoint, on) || !on) showBountyDot();
}

SERVER_ANSWER(S_1128_Int2IdMsg) {
    net().setBossXSRed(true);
    showBountyDot();
}

SERVER_ANSWER(S_1126_JnbossInfo) {
    if (result != 0) return;
    if (msg) {
        net().xuanshangInfo = msg;
    } else {
        net().mXuanShangEnd = true;
        LayerManager::close("Panel_boss_xuanshang");
        FunManager::sysClose("so_111");
    }
    TaskControl::refreshXuanShangTask();
    net().dispatchEvent(EVENT_BOSS_XUANSHNAG);
}

// Others ---------------------------------------------------------------------------------------------------------

SERVER_MESSAGE(S_3035_IdMsg) {                     // the red-packet boss, and more behind a comma
    if (result != 0) return;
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
    if (LayerManager::isPanelOpened("Panel_vip_luckloot")) net().dispatchEvent(EVENT_LUCKLOOT_UPDATE, {{"msg", msg}});
    else LayerManager::open("Panel_vip_luckloot", {{"msg", msg}});
}

SERVER_MESSAGE(S_1069_DaobaozeiResp) {
    net()._shiefInfo = msg;
    net().dispatchEvent(EVENT_SHIEF_CHANGE, {{"msg", msg}});
}

SERVER_MESSAGE(S_1066_IntIdMsg) { LayerManager::open("Panel_activity_sxmz_res", {{"res", msg["intValue"]}, {"num", 1}}); }        // the maze
SERVER_MESSAGE(S_1033_IdMsg) { LayerManager::open("Panel_activity_zhuizong_sxmz_res", {{"res", 1}, {"num", 1}}); }                // the realms

SERVER_MESSAGE(S_2256_IdMsg) {
    if (result != 0) return;
    net().mKfLsJieDuanTime = msg["strValue"].num() + net().getServerTime();
    net().dispatchEvent(EVENT_KUAFULIANSAI_TIME);
}
