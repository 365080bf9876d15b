// Whether the rule of a system holds now.

#include "app/AppUtil.h"
#include "app/const/Const.h"
#include "app/const/system_ids.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/editions.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/elements.h"
#include "app/manager/config/vip.h"
#include "app/manager/guide/element_gems.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/opening/state.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/myutil/costs.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"
#include "app/util.h"

namespace FunManager {

namespace {

// The server's clock counts milliseconds, while the dates it is compared with are in seconds.
double serverSeconds() { return net().getServerTime() / 1000; }

bool isPassShut() {
    constexpr double kFirstSeason = 1601481600, kFirstSeasonOfMorv = 1604160000;      // 1 October and 1 November 2020, at UTC+8
    // The start goes by the platform group, not by the channel; for "morv" it lies 31 days later.
    // After the start, a status of 0 still keeps the pass shut.
    return serverSeconds() < (PlatformManager::getPlatform() == "morv" ? kFirstSeasonOfMorv : kFirstSeason) || net().mZztxzStatus == 0;
}

// Systems that are over for this player, or that this edition does not have.
bool isExcepted(const Value& row) {
    constexpr int kTopGrid = 0, kLastDayOfFirstMonth = 30;
    const Value id = row["id"];
    // Where isOBRTTest holds, the top grid keeps just the two recharge rows. A row kept here must
    // still pass the checks below.
    if (row["aid"] == kTopGrid && game::isOBRTTest() && id != SystemId::kDailyRecharge && id != SystemId::kFirstRechargeGift) return true;
    if (row["platformId"] && !game::isEqualPid(row["platformId"].str())) return true;
    // From here on an id has its one answer, returned at once. False does not open the system; it
    // leaves the decision to holds.
    if (id == SystemId::kLimitedTasks) return net().limitTaskEnd;
    if (id == SystemId::kQuestionnaire) return net().isQuestionEnd;
    if (id == SystemId::kSuperVip) return !GameConfigManager::getGameChaojiVip();
    if (id == "so_2163") return row["cmd"][3].str().starts_with('^');     // its page has no address
    if (id == "so_365") return game::isZekGame() || game::isKZGame() || game::isEqualPid("obrt") || game::isOBRT();
    if (id == SystemId::kDivineWeapon) return net().fashionList.has("ws002");
    if (id == SystemId::kSupremePass) return isPassShut();
    if (id == SystemId::kElementAssistant) return ActiveManager::checkFinishYuanSuAcitve();
    if (id == SystemId::kElementAscent) return net().mLevel >= GameConfigManager::getYuanSuConstByKey("open_lv").num();
    // Day 30 still passes and day 31 does not. The mode is part of the test, so a row of this
    // system with another rule goes on; the next line works alike.
    if (id == SystemId::kFreeFashion) return row["mode"] == int(ByLevel) && game::getSvrOpenDay() > kLastDayOfFirstMonth;
    if (id == SystemId::kFineHunt) return row["mode"] == int(FromDay) && game::getSvrOpenDay() > kLastDayOfFirstMonth;
    return false;
}

double realmLevel(int kind) {
    enum Realm { HuaShen = 1, HuaJie = 2, HuaSheng = 4, HuaYu = 5 };
    switch (kind) {
        case HuaShen: return playerValue(Const::attr_huashen_lv);
        case HuaJie: return playerValue(Const::attr_huajie_lv);
        case HuaSheng: return playerValue(Const::attr_huasheng_lv);
        case HuaYu: return playerValue(Const::attr_huayu_lv);
        // A kind without a case, such as 3, counts as level 0 and so meets only a demand of 0 or
        // less.
        default: return 0;
    }
}

bool holds(const Value& row) {
    // What par holds depends on the mode. The numbers below are read ahead for the modes that use
    // them; for BetweenDays par[1] is a text, and first is not used.
    const Value par = row["par"];
    const int level = net().mLevel;
    const int day = game::getSvrOpenDay();
    const int first = par[1].i(), second = par[2].i();
    switch (row["mode"].i()) {
        case ByLevel: return level >= first;
        case TaskHandedIn: return TaskControl::hasFinishTask(par[1]);
        // A task that was handed in counts as accepted too, so the system is still found open at a
        // login after the task is done.
        case TaskAccepted: return TaskControl::hasFinishTask(par[1]) || TaskControl::hasTask(par[1]);
        case AfterMerger: return game::getSvrMergerDay() > 0;
        case FromDay: return day >= first && level >= second;
        case UntilDay:                                 // the offers stay until their last reward is claimed
            if (row["id"] == SystemId::kSuperValue && ActiveManager::getActiveStatus(row["activityId"]) == Const::Active_CanGet)
                return true;
            // The last day counts: with first at 7 the row holds on day 7 and no longer on day 8.
            return day <= first && level >= second;
        case ByGuildLevel: return net().getFamilyInfoByKey("lv").num() >= first;
        case AfterAscension: return day >= first && level >= second && MainRole::getAttr(Const::attr_feisheng).num() > 0;
        case BetweenDays: {
            // With par {"3,7", 20} the row holds from day 3 to day 7, both included, for players
            // of level 20 and above.
            Value days = util::splitList(par[1], ",");
            return days[1].num() <= day && day <= days[2].num() && level >= second;
        }
        case ByHuaShen: return playerValue(Const::attr_huashen_lv) >= first;
        // Only -1 stands for being outside the league; 0 is a valid value inside it.
        case InLeague: return playerValue(Const::attr_kfls_jiandun) != -1;
        case FromDate: return serverSeconds() >= AppUtil::localTime(List{par[1], par[2], par[3], 0});
        case ByElement: return GuideManager::getYuanSuHighestLevel() >= first;
        case ByDayAndElement: return day >= first && GuideManager::getYuanSuHighestLevel() >= second;
        // All three demands must be met. With par {10, 2, 5, 3} it takes day 10, a level of 5 in
        // attr_huajie_lv and 3 in attr_zaibian_allget.
        case ByRealm: return day >= first && realmLevel(second) >= par[3].num() && playerValue(Const::attr_zaibian_allget) >= par[4].num();
        default: return false;
    }
}

}  // namespace

bool isOpenById(const Value& system, bool notCheckActive) {
    // Works the rule out anew and does not look at isOpen, so the answer can differ from the list
    // the row is in until a trigger moves it. An unknown id is not open.
    Value row = state.rows[system];
    if (!row) return false;
    // With notCheckActive the caller vouches for the activity, as triggerByActivity does; the
    // exceptions and the rule are still tested.
    if (row["activityId"] && !notCheckActive && !ActiveManager::activeIsOpen(row["activityId"])) return false;
    return !isExcepted(row) && holds(row);
}

}  // namespace FunManager
