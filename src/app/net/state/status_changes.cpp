// Small notices by number: that something waits to be claimed, was reset at midnight, or is over.
#include "app/const/system_ids.h"
#include "app/net/NetClient.h"

#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/const/LangConst.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/vip.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/manager/red_dots/RedNodeManager.h"

using namespace Const;

// A notice has one of these numbers, or that of an attribute.
enum Notice {
    // These share one switch with the attribute numbers, so a new notice must not take a number
    // that an attribute case already uses. Numbers without a case, such as 2 and 8, are ignored.
    SignInWaits = 0,
    RetrievalWaits = 1,                            // what was missed can be made up for
    GrowthFund = 3,
    NewWeek = 4,
    RechargeStepWaits = 5,                         // of the recharge of several days
    FormationExchange = 6,
    TreasuryOpens = 7,
    HangUpTime = 9,
    ArtefactTasks = 10,
    RebateEnds = 11,
    MailWaits = 12,
    SuperMember = 13,
    SupremeWheel = 14,
    LuckyWheelEnds = 15,
    AllianceApplication = 16,
    WorldBossTitle = 17,
    WeekendEnds = 18,
    SupremePass = 19,
    PassTasksReset = 20,
    SupremeGift = 21,
    InvestmentBowl = 22,
    OpeningBowl = 23,
    SwordBought = 24,                              // its gift can be claimed
    BeastBought = 25,
};

// States 0 and 1 hide or show the activity. For others the entry's status is updated: 2 marks a
// reward as claimable, and any further number marks it as not claimable.
static void investment(const char* activity, int state) {
    enum { Closed, Open, RewardWaits };
    if (state == Closed || state == Open) ActiveManager::showActive(activity, state == Open);
    else ActiveManager::updateActiveStatus(activity, state == RewardWaits ? Active_CanGet : Active_NotGet, true);
}

static void forgetFinished(int type) {
    for (const Value& row : TaskControl::getAllFinishTask(type).items()) TaskControl::removeFinishTask(row["id"]);
}

// Without a configuration for this membership nothing happens. Otherwise the system is opened at
// every notice, but the panel only once on a device: the mark is saved before it opens.
static void superMember() {
    if (!GameConfigManager::getGameChaojiVip()) return;
    FunManager::forceOpen(SystemId::kSuperVip);
    if (UserConfig::getConf("chaoji_vip").num() > 0) return;
    UserConfig::setConf("chaoji_vip", 1);
    UserConfig::save();
    LayerManager::open("Panel_chaoji_vip");
}

static void allianceApplication() {
    // The notice leaves a button instead of interrupting the player. Pressing it brings up the
    // prompt, and the alliance page opens from there.
    net().mLianMengRes = true;
    LayerManager::addTipsButton(LangConst("sys_name_lianmeng"), "family_chat.png", [](Node) {
        auto openAlliance = [] { LayerManager::open("Panel_rxzc_base", {{"tab", 7}}); };
        PromptManager::showPrompt("有帮会申请加入您的联盟，请前往处理", openAlliance, {}, {});
    });
}

// The prompt merely informs: its one button has an empty action.
static void worldBossTitle() {
    const Value look{{"buttonNum", 1}, {"desc2", ""}, {"title_id", "ch0054"}};
    PromptManager::showPrompt(LangConst("txt_shijie_boss1"), [] {}, {}, look);
}

// The notice's value is the task type. Its accepted and finished tasks are both dropped before the
// event, so listeners find the list already emptied.
static void passReset(int type) {
    TaskControl::removeAllTaskAcceptedByType(type);
    forgetFinished(type);
    net().dispatchEvent(EVENT_TASK_ZZTXZ_CHANGE);
}

// Value 0 lights the red dot and leaves the system open; value 1 clears the status and closes it.
// Other values do nothing.
static void supremePass(int value) {
    constexpr int kRewardWaits = 0, kOver = 1;
    if (value == kRewardWaits) RedNodeManager::changeZztxzRed(true);
    if (value != kOver) return;
    net().mZztxzStatus = 0;
    FunManager::sysClose(SystemId::kSupremePass);
}

// The mark is set before the red dot and the guide are checked, so both run with the new state.
// retrievalWaits keeps the same order.
static void signInWaits() {
    net().mSignPoint = 1;
    RedNodeManager::checkFuLi();
    GuideManager::checkStrongSign();
}

static void retrievalWaits() {
    net().mZiyuanPoint = 1;
    RedNodeManager::checkFuLi();
    GuideManager::checkStrongZhaoHui();
}

// Last week's tasks and rewards are cleared first; the red dot is worked out after that, so it
// does not rest on old progress.
static void newWeek() {
    net().mIsRefreshWeekTask = true;
    TaskControl::removeWeekTask();
    net().initWeekRewardList({});
    RedNodeManager::checkWeekTask();
}

// Each case reads the text in its own way: as a state, as an amount, as a key into a list or, for
// RebateEnds, as the activity itself.
static void takeNotice(int what, const Value& text) {
    NetClient& me = net();
    // Converted once for the cases that need a number. RebateEnds uses the text as it came.
    const int value = text.i();
    switch (what) {
        case attr_super_touzi: investment(Activity_Cjtz, value); break;
        case attr_7ritouzi: investment(Activity_Tzjh, value); break;
        case attr_jl_touzi: investment(Activity_Tzjl, value); break;
        case attr_zhenbaoge:
            // Here 0 is the value that reports something to claim, unlike the sign-in and
            // retrieval notices, which react to 1.
            if (value == 0) ActiveManager::updateActiveStatus(Activity_Zbg, Active_CanGet, true);
            break;
        case SignInWaits:
            if (value == 1) signInWaits();
            break;
        case RetrievalWaits:
            if (value == 1) retrievalWaits();
            break;
        case GrowthFund:
            // The value itself is stored rather than a fixed 1, so a later notice can set it back
            // to 0. Mail and the investment bowl work the same way.
            me.mVipCzjjPoint = value;
            LayerManager::showGuajiOrVipPanel();
            break;
        case NewWeek: newWeek(); break;
        case RechargeStepWaits:
            // The value names the step, not a state: a 3 marks entry 3 and leaves the other steps
            // as they are.
            me.continuityMaps.set(value, 1);
            RedNodeManager::checkVipRed();
            break;
        case FormationExchange:
            me.mzfdhPoint = 1;
            RedNodeManager::checkZfdhRed();
            break;
        case TreasuryOpens:
            // Finished tasks of this type go before the activity is triggered, so that it does not
            // start with them still marked as done.
            forgetFinished(TASK_ZZBK);
            FunManager::triggerByActivity(Activity_zzbk);
            break;
        case HangUpTime:
            if (value == 1) me.setHangUpTimeState(true);
            break;
        case ArtefactTasks:
            // Two conditions must hold: the value is this one task type, and the activity is known
            // at the moment. Other types are ignored.
            if (value == TASK_XIANSH_FBJH && ActiveManager::getActive(Activity_fbjh)) FunManager::triggerByActivity(Activity_fbjh);
            break;
        case RebateEnds:
            // An activity that is not there needs no hiding, so it is left alone.
            if (ActiveManager::getActive(text)) ActiveManager::showActive(text, false);
            break;
        case MailWaits:
            me.mEmailPoint = value;
            RedNodeManager::checkQH();
            RedNodeManager::checkEmailRedPoint();
            break;
        case SuperMember: superMember(); break;
        case SupremeWheel: ActiveManager::updateActiveStatus(Activity_Zzzp, Active_CanGet, true); break;
        case LuckyWheelEnds: ActiveManager::showActive(Activity_Xyzp, false); break;
        case AllianceApplication: allianceApplication(); break;
        case WorldBossTitle: worldBossTitle(); break;
        case WeekendEnds:
            // The stored state is cleared before the entry is hidden.
            me.sundayWelfare = 0;
            ActiveManager::showActive(Activity_Zrfl_1, false);
            break;
        case SupremePass: supremePass(value); break;
        case PassTasksReset: passReset(value); break;
        case SupremeGift:
            me.mzzlbPoint = 1;
            RedNodeManager::checkZzlbhRed();
            break;
        case InvestmentBowl:
            me.mSclbJbp = value;
            RedNodeManager::checkVipRed();
            me.dispatchEvent(EVENT_RECHARGE_OPEN);
            break;
        case OpeningBowl:
            // The value is not read here: the arrival of the notice is enough to set the mark, as
            // with the supreme gift and the formation exchange.
            me.mKfJbpPoint = 1;
            RedNodeManager::checkKfjbpRed();
            break;
        case SwordBought:
            // The value is the key of the bought entry, so several purchases can wait side by
            // side. Beasts have a list and a red dot of their own.
            me.mFeijianhdgmList.set(value, Active_CanGet);
            RedNodeManager::checkTyhdYjcfRed();
            break;
        case BeastBought:
            me.mYiShouhdgmList.set(value, Active_CanGet);
            RedNodeManager::checkTyhdYgysRed();
            break;
    }
}

void AttributeState::dealStatusChange(const Value& msg) {
    // Entries are handled in the order they came, so of two for the same number the later one has
    // the last word.
    for (const Value& entry : msg["list"].items()) takeNotice(entry["intValue"].i(), entry["strValue"]);
    // Sent once for the whole message, after the last entry, even if none of the numbers was
    // known.
    net().dispatchEvent(EVENT_JINRITUIJIAN_CJTZ_CHANGE);
}
