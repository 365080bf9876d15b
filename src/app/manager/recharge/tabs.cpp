// Which tabs the recharge hub has, and in which of them something waits.
#include <algorithm>
#include <vector>

#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/editions.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/invest.h"
#include "app/manager/config/recharge.h"
#include "app/manager/recharge/VipManager.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"

using namespace Const;
using namespace GameConfigManager;

namespace VipManager {
namespace {

constexpr int kNewServerDays = 7, kGrowthFundLevel = 100;
constexpr int kLastTypeWithPacks = 900;
constexpr int kFundBought = 1, kFundUsedUp = 2;    // mVipCzjjPoint

bool isOver(int bowlStatus) { return net().getPlayerValue(bowlStatus) == -1; }

// A key without a row counts as a day that never comes. With a value of 8, the eighth day is the
// first to answer true.
bool hasDayCome(const char* key) {
    const Value row = getGameSevenDaysConst(key);
    return row && game::getSvrOpenDay() >= row["value"].i();
}

// The advanced bowl takes the place of the first one: it needs that to be over, while the first
// one's tab needs the opposite, so the two never stand together.
bool showsAdvancedBowl() {
    return isOver(attr_sclb_jbp_status) && !isOver(attr_sclb_gjjbp_status) && hasDayCome("gjOpenDay") &&
           net().getServerTimeSecond() >= UserConfig::getConf("gjjbpStartTime").num();
}

std::vector<int> tabTypes() {
    std::vector<int> tabs{recharge_jrtj, recharge_xflb, recharge_mrlb, recharge_mzlb, recharge_cz};
    // Each later call lands before the earlier ones: recharge_ljcz and then recharge_jbp give the
    // first tab, recharge_jbp, recharge_ljcz. The list must not be empty here, and recharge_cz
    // sees to that.
    auto putSecond = [&](int type) { tabs.insert(tabs.begin() + 1, type); };
    // What is not yet bought stands at the front, and moves to the very end once it is.
    auto putFirstUntilBought = [&](int type, bool bought) { tabs.insert(bought ? tabs.end() : tabs.begin(), type); };

    if (game::getSvrOpenDay() > kNewServerDays) std::erase(tabs, recharge_xflb);
    // Replaces the list before anything is inserted, so cumulative recharge and the cards can
    // still join the one tab that is left.
    if (game::isTempForbidden()) tabs = {recharge_cz};
    if (!isCloseVipActive(recharge_ljcz)) putSecond(recharge_ljcz);
    if (!game::isTempForbidden()) {
        if (hasDayCome("openDay") && !isOver(attr_sclb_jbp_status)) putSecond(recharge_jbp);
        if (showsAdvancedBowl()) putSecond(recharge_gjjbp);
        const int fund = net().mVipCzjjPoint;
        if (net().mLevel >= kGrowthFundLevel && fund != kFundUsedUp) putFirstUntilBought(recharge_czjj, fund == kFundBought);
    }
    // Comes after the growth fund, so while neither is bought the cards stand before it.
    putFirstUntilBought(recharge_zszs, getCardData(kPermanentCard)["intValue2"] == kNeverEnds);
    // Done last, over the finished list: a type up to 900 stays only if it has packs. recharge_cz
    // and the higher types are spared.
    std::erase_if(tabs, [](int type) { return type != recharge_cz && type <= kLastTypeWithPacks && getGameGift(type).size() == 0; });
    return tabs;
}

bool hasFreePack(int type, const Value& id) {
    for (const Value& gift : getGameGift(type).items()) {
        if (id && gift["id"].i() != id.i()) continue;
        // With a limit of 1, a free pack counts while it was taken 0 times and no more after the
        // first.
        if (gift["price"].num() == 0 && getGiftHasBuyCount(gift["id"]) < gift["limit"].i()) return true;
    }
    return false;
}

bool hasCumulativeReward() {
    for (const auto& [row, status] : net().continuityMaps.fields())
        if (status == Active_CanGet) return true;
    return false;
}

bool hasCardReward(int card) { return isCardRunning(card) && getCardData(card)["intValue"].i() == 0; }

bool hasFundReward(const Value& tier) {
    // With a tier its own status is asked for, without one that of the whole fund.
    return (tier ? ActiveManager::getSubActiveStatus(Activity_CZJJ, tier).i() : ActiveManager::getActiveStatus(Activity_CZJJ)) ==
           Active_CanGet;
}

}  // namespace

Value getTabHdTypeArr() {
    Value list = Value::list();
    for (int type : tabTypes()) list.push(type);
    return list;
}

Value getTabHdTypeArr(int position) { return getTabHdTypeArr()[position]; }

bool isCloseVipActive(int type) {
    if (type != recharge_ljcz) return true;
    // A single tier that is not yet claimed keeps the tab open. Types other than recharge_ljcz
    // have left above with true.
    for (const Value& row : getGameLeijichongzhi().items())
        if (net().continuityMaps[row["id"]] != Active_HasGet) return false;
    return true;
}

bool checkVipRed(int type, const Value& id) {
    const std::vector<int> tabs = tabTypes();
    // A tab that the hub does not show has no dot, whatever waits behind it. Type 0 asks for the
    // whole hub.
    if (type && !std::ranges::count(tabs, type)) return false;
    auto asked = [type](int tab) { return !type || type == tab; };

    if (asked(recharge_ljcz) && hasCumulativeReward()) return true;
    if (asked(recharge_zszs) && (hasCardReward(kMonthCard) || hasCardReward(kPermanentCard))) return true;
    // The order matters: rewards of cumulative recharge and of the cards are still announced
    // during the restriction, the bowls, the fund and the packs are not.
    if (game::isTempForbidden()) return false;
    if (asked(recharge_jbp) && net().mSclbJbp == 1) return true;
    if (asked(recharge_gjjbp) && net().mSclbJbp == 2) return true;
    if (asked(recharge_czjj) && hasFundReward(id)) return true;
    // Only shown tabs up to recharge_xflb are searched for free packs, and an id narrows the
    // search to that one pack.
    return std::ranges::any_of(tabs, [&](int tab) { return tab <= recharge_xflb && asked(tab) && hasFreePack(tab, id); });
}

}  // namespace VipManager
