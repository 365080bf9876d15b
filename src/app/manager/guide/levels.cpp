// Whether a level that is paid in currencies, experience or points can rise.
#include "app/const/Const.h"
#include "app/const/system_ids.h"
#include "app/manager/config/ascension.h"
#include "app/manager/config/heros.h"
#include "app/manager/config/honour.h"
#include "app/manager/config/immortal.h"
#include "app/manager/config/strengthen.h"
#include "app/manager/config/welfare.h"
#include "app/manager/config/yuanshen.h"
#include "app/manager/guide/growth.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/costs.h"
#include "app/net/NetClient.h"

using namespace Const;
using namespace GameConfigManager;
using FunManager::isOpenById;

namespace GuideManager {

// With pills above 0 it asks whether that many are held; with 0 or less it asks the reverse,
// whether none is left. Either way the level must be below the cap: with maxLv 100, a player at 99
// passes and one at 100 does not. No maxLv means no cap.
bool checkPlayerCanUp(int pills) {
    Value cap = getGameZhuanShiByIndex(net().mZhuanShiLv)["maxLv"];
    int held = net().getItemCountById({}, net().mLevelUpNeed);
    return (!cap || net().mLevel < cap.num()) && (pills > 0 ? held >= pills : held == 0);
}

bool checkHeroCanUp(int steps) {
    constexpr int kBreakthrough = 1;
    Value level = net().getHeroInfo()["lv"];
    if (!level || !getHeroByLv(level)) return false;
    // Without steps the question is turned round: true means that the money for the present
    // level's row is lacking.
    if (steps <= 0) return !hasMoney(getHeroByLv(level)["needmoney"]);
    double money = 0;
    // Adds up the price of all the steps before asking for the money once. From level 20, three
    // steps read the rows 20, 21 and 22. A breakthrough or a row without a price among them makes
    // the whole answer false, even if the steps before it could be paid.
    for (int step = 0; step < steps; ++step) {
        Value row = getHeroByLv(level.i() + step);
        if (!row["needmoney"] || row["needType"] == kBreakthrough) return false;
        money += row["needmoney"].num();
    }
    return hasMoney(money);
}

bool checkShenLu(int furnace, int steps, bool noActivation) {
    struct Keys { int level, experience; };
    const Keys kFurnaces[]{{attr_XuanBingLv, attr_XuanBingExp}, {attr_XueYuLv, attr_XueYuExp}, {attr_LingBaoLv, attr_LingBaoExp}};
    // Furnaces count from 1 and the array from 0, so the range must be tested before
    // kFurnaces[furnace - 1] is read.
    if (furnace < 1 || furnace > std::ssize(kFurnaces) || !isOpenById(SystemId::kFurnace)) return false;
    auto keys = kFurnaces[furnace - 1];
    double level = playerValue(keys.level);
    // At level 0 an activation that is open is reason enough, whatever the player holds. With
    // noActivation the costs below decide.
    if (level == 0 && !noActivation && FunManager::checkIsOpen("Panel_shenlu_base", furnace, true)) return true;

    Value rows = getShenluModelByType(furnace - 1);
    double experience = 0, diamonds = 0;
    for (int step = 0; step < steps; ++step) {
        Value row = stepFrom(level + step, [&](double at) { return rows[at]; });
        if (!row || net().mLevel < row["needLv"].num()) return false;
        // A step costs either diamonds or experience, so the two are summed apart and both sums
        // must be covered. An ordinary step of 100 exp followed by an istupo step of 50 needs 100
        // experience and 50 diamonds.
        if (row["istupo"] == 1) diamonds += row["topoCount"].num();
        else experience += row["exp"].num();
    }
    return reaches(keys.experience, experience) && hasDiamonds(diamonds);
}

bool checkFumpUp(int steps) {
    if (!isOpenById(SystemId::kSubduing)) return false;
    double money = 0;
    for (int step = 0; step < steps; ++step) {
        Value row = stepFrom(playerValue(attr_FMLevel) + step, getFumoByLv);
        // One step without a row fails the whole request, not just the part beyond it.
        if (!row) return false;
        money += row["needmoney"].num();
    }
    return hasMoney(money);
}

bool checkShenTong() {
    if (!isOpenById(SystemId::kPowers)) return false;
    Value row = stepFrom(playerValue(attr_ShenTong), getShenTongCfg);
    if (!row) return false;
    // cumId and needmoney run side by side, counted from 1: entry 1 names the currency and entry 1
    // of the other its amount. One cost that cannot be paid settles the answer.
    for (size_t cost = 1; cost <= row["cumId"].size(); ++cost) {
        Value kind = row["cumId"][cost];
        Value amount = row["needmoney"][cost];
        if (kind == consumMoney && !hasMoney(amount)) return false;
        if (kind == consumXianli && !hasXianli(amount)) return false;
    }
    return true;
}

bool checkYuanShen() {
    if (!isOpenById(SystemId::kPrimalSpirit)) return false;
    Value row = stepFrom(playerValue(net_yuanshen_lv), getGameYuanshenUpLvByLv);
    return row && reaches(net_yuanshen_exp, row["needConst"]) && hasMoney(row["money"]) && hasXianli(row["xianli"]);
}

// The first level is bought with diamonds.
bool checkFeisheng() {
    if (!isOpenById(SystemId::kAscension)) return false;
    double level = playerValue(attr_feisheng);
    Value row = stepFrom(level, getFeiShengCfg);
    if (!row || net().mLevel < row["needLv"].num()) return false;
    // The same column is a price in diamonds at level 0 and the experience to be reached at later
    // levels.
    return level == 0 ? hasDiamonds(row["feishengExp"]) : reaches(attr_feisheng_exp, row["feishengExp"]);
}

bool checkXianBan() {
    // A level of 0 gives no hint: only raising is looked at here, not the first gain.
    if (!isOpenById(SystemId::kFairy) || playerValue(attr_Fairy) <= 0) return false;
    Value row = stepFrom(playerValue(attr_Fairy), getFairyCfg);
    return row && net().mLevel >= row["needLv"].num() && hasXianli(row["xianLi"]);
}

bool checkAchievement() {
    if (!isOpenById(SystemId::kAchievement)) return false;
    Value row = stepFrom(net().achieveLevel, getChengJiuXunZhangCfg);
    return row && net().achievePoint >= row["maxCount"].num();
}

// The first level is bought with money.
bool canRaiseHonour() {
    double level = playerValue(attr_rongyu_lv);
    Value row = stepFrom(level, getRongYuCfgByLevel);
    return row && (level <= 0 ? hasMoney(row["needExp"]) : reaches(attr_rongyu_exp, row["needExp"]));
}

// Tells which way is open, not only whether one is. A row with lingqi above 0 goes by spirit
// alone: if that falls short the answer is kNone, without a look at pills. Other rows need both
// the item and the xianli. Level 0 has no row and gives kNone.
int findXiuLianRoad() {
    constexpr int kNone = 0, kByPills = 1, kBySpirit = 2;
    double level = playerValue(attr_xiulian_lv);
    Value row = level > 0 ? stepFrom(level, getXiuLianCfgByLv) : Value();
    if (!row) return kNone;
    if (row["lingqi"].num() > 0) return reaches(attr_ling_count, row["lingqi"]) ? kBySpirit : kNone;
    return holdsCost(row["item"]) && hasXianli(row["xianli"]) ? kByPills : kNone;
}

}  // namespace GuideManager
