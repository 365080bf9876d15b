// Small notices by number: that something waits to be claimed, was reset at midnight, or is over.
#include "app/net/NetClient.h"

#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/const/LangConst.h"
#include "app/control/TaskControl.h"
#include "app/manager/ActiveManager.h"
#include "app/manager/FunManager.h"
#include "app/manager/GuideManager.h"
#include "app/manager/LayerManager.h"
#include "app/manager/PromptManager.h"
#include "app/manager/RedNodeManager.h"
#include "app/manager/config/vip.h"

using namespace Const;

static void investment(const char* activity, int state) {
    if (state == 0 || state == 1) ActiveManager::showActive(activity, state == 1);
    else ActiveManager::updateActiveStatus(activity, state == 2 ? Active_CanGet : 0, true);
}

static void forgetFinished(int type) {
    for (const Value& row : TaskControl::getAllFinishTask(type).items()) TaskControl::removeFinishTask(row["id"]);
}

static void superMember() {
    if (!GameConfigManager::getGameChaojiVip()) return;
    FunManager::forceOpen("so_115");
    if (UserConfig::getConf("chaoji_vip").num() > 0) return;
    UserConfig::setConf("chaoji_vip", 1);
    UserConfig::save();
    LayerManager::open("Panel_chaoji_vip");
}

static void allianceApplication() {
    net().mLianMengRes = true;
    LayerManager::addTipsButton(LangConst("sys_name_lianmeng"), "family_chat.png", [](Node) {
        PromptManager::showPrompt("有帮会申请加入您的联盟，请前往处理", [] { LayerManager::open("Panel_rxzc_base", {{"tab", 7}}); }, {}, {});
    });
}

static void passReset(int type) {
    TaskControl::removeAllTaskAcceptedByType(type);
    forgetFinished(type);
    net().dispatchEvent(EVENT_TASK_ZZTXZ_CHANGE);
}

static void change(int what, const Value& text) {
    NetClient& me = net();
    int value = text.i();
    switch (what) {
        case attr_super_touzi: return investment(Activity_Cjtz, value);
        case attr_7ritouzi: return investment(Activity_Tzjh, value);
        case attr_jl_touzi: return investment(Activity_Tzjl, value);
        case attr_zhenbaoge:
            if (value == 0) ActiveManager::updateActiveStatus(Activity_Zbg, Active_CanGet, true);
            return;
        case 0:                                    // the sign-in reward
            if (value != 1) return;
            me.mSignPoint = 1;
            RedNodeManager::checkFuLi();
            return void(GuideManager::checkStrongSign());
        case 1:                                    // what was missed can be made up for
            if (value != 1) return;
            me.mZiyuanPoint = 1;
            RedNodeManager::checkFuLi();
            return void(GuideManager::checkStrongZhaoHui());
        case 3: me.mVipCzjjPoint = value; return LayerManager::showGuajiOrVipPanel();
        case 4:                                    // a new week
            me.mIsRefreshWeekTask = true;
            TaskControl::removeWeekTask();
            me.initWeekRewardList({});
            return void(RedNodeManager::checkWeekTask());
        case 5:                                    // a step of the recharge of several days
            me.continuityMaps.set(value, 1);
            return RedNodeManager::checkVipRed();
        case 6: me.mzfdhPoint = 1; return RedNodeManager::checkZfdhRed();
        case 7:                                    // the supreme treasury opens
            forgetFinished(TASK_ZZBK);
            return void(FunManager::triggerByActivity(Activity_zzbk));
        case 9: return value == 1 ? me.setHangUpTimeState(true) : void();
        case 10:
            if (value == TASK_XIANSH_FBJH && !ActiveManager::activeIsOpen(Activity_fbjh) && ActiveManager::getActive(Activity_fbjh))
                FunManager::triggerByActivity(Activity_fbjh);
            return;
        case 11: return ActiveManager::getActive(text) ? ActiveManager::showActive(text, false) : void();
        case 12:
            me.mEmailPoint = value;
            RedNodeManager::checkQH();
            return void(RedNodeManager::checkEmailRedPoint());
        case 13: return superMember();
        case 14: return ActiveManager::updateActiveStatus(Activity_Zzzp, 1, true);
        case 15: return ActiveManager::showActive(Activity_Xyzp, false);
        case 16: return allianceApplication();
        case 17:
            return PromptManager::showPrompt(LangConst("txt_shijie_boss1"), [] {
            }, {}, {{"buttonNum", 1}, {"desc2", ""}, {"title_id", "ch0054"}});
        case 18: me.sundayWelfare = 0; return ActiveManager::showActive(Activity_Zrfl_1, false);
        case 19:                                   // the supreme pass
            if (value == 0) RedNodeManager::changeZztxzRed(true);
            if (value != 1) return;
            me.mZztxzStatus = 0;
            return FunManager::sysClose("so_244");
        case 20: return passReset(value);
        case 21: me.mzzlbPoint = 1; return RedNodeManager::checkZzlbhRed();
        case 22:                                   // bowls that fill with time
            me.mSclbJbp = value;
            RedNodeManager::checkVipRed();
            return me.dispatchEvent(EVENT_RECHARGE_OPEN);
        case 23: me.mKfJbpPoint = 1; return RedNodeManager::checkKfjbpRed();
        case 24:                                   // gifts for swords and beasts that were bought
            me.mFeijianhdgmList.set(value, 1);
            return RedNodeManager::checkTyhdYjcfRed();
        case 25: me.mYiShouhdgmList.set(value, 1); return RedNodeManager::checkTyhdYgysRed();
    }
}

void AttributeState::dealStatusChange(const Value& msg) {
    for (const Value& entry : msg["list"].items()) change(entry["intValue"].i(), entry["strValue"]);
    net().dispatchEvent(EVENT_JINRITUIJIAN_CJTZ_CHANGE);
}
