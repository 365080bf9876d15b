// Whether one of the day's exchanges is left and can be paid, and whether a reward for donations waits.
#include "app/const/Const.h"
#include "app/manager/config/ascension.h"
#include "app/manager/config/honour.h"
#include "app/manager/config/immortal.h"
#include "app/manager/config/parse.h"
#include "app/manager/config/shop.h"
#include "app/manager/config/yuanshen.h"
#include "app/manager/guide/growth.h"
#include "app/myutil/costs.h"
#include "app/server_days.h"

using namespace Const;
using namespace GameConfigManager;

namespace GuideManager {

// The price rises with each exchange of the day, and the server counts those that are left.
static Value nextExchange(const Row& byCount, const Value& allowances, int leftKey) {
    double left = playerValue(leftKey);
    // With an allowance of 5 and 3 left, 2 have been made, so row 5 - 3 + 1 = 3 prices the next
    // one. With none left the result is empty, which callers test before they read a price.
    return left > 0 ? byCount(byOpenDay(allowances) - left + 1) : Value();
}

bool canBuyXianLi() {
    constexpr int kPetLevel = 70;
    Value row = nextExchange(getFairyExChange, FariyContant.rows()[1]["ids"], attr_FairyBuyRe);
    return row && net().getHeroInfo()["lv"].i() >= kPetLevel && hasMoney(row["gold"]);
}

bool canBuyXiuWei() {
    double level = playerValue(attr_feisheng);
    // At level 0, or with no row for the next level, the answer is no even while exchanges are
    // left.
    if (level <= 0 || !getFeiShengCfg(level + 1)) return false;
    Value row = nextExchange(getXiuweiExChange, GameFeishengConst["count"]["ids"], attr_feisheng_count_duihuan);
    return row && hasMoney(row["needXianli"]);     // money, whatever the column is called
}

bool hasHonourToGain() {
    double level = playerValue(attr_rongyu_lv);
    return level > 0 && (getRongYuCfgByLevel(level + 1) || getGameHuaYuCfgByLv(playerValue(attr_huayu_lv) + 1));
}

bool canBuyHonour() {
    // This counter rises towards a limit, while those that nextExchange reads hold what is left.
    // The price is that of row 1 however many have been made.
    return hasHonourToGain() && playerValue(attr_rongyu_count) < getRongYuExchangeCount() && hasMoney(getRongYuExchangeCfg(1)["needMoney"]);
}

bool canBuySocketStone() {
    constexpr int kOpenedByStones = 4;
    Value goods = getShopInfoById("II2712001");
    if (goods["personLimitCount"].num() <= 0 || !hasMoney(goods["currPrice"])) return false;
    // One closed socket, marked "null", at any place is enough.
    for (const auto& [place, gems] : net().gemList.fields())
        if (anyOf(1, kOpenedByStones, [&](int socket) { return gems["list"][socket] == "null"; })) return true;
    return false;
}

Value donationTermsOfToday(const Value& tier) {
    const int today = game::getSvrOpenDay();
    // Both ends count: a period of days 3 to 7 holds on day 3 and on day 7. The first that fits
    // wins.
    for (const Value& period : tier["index"].items())
        if (period["day"][1].num() <= today && today <= period["day"][2].num()) return period;
    return {};
}

bool isDonationClaimed(int tier) {
    // The list numbers tiers from 0, so "0,2" stands for tiers 1 and 3. The -1 can match no tier
    // from 1 on, whereas a 0 would match tier 1.
    for (const Value& claimed : splitList(net().getPlayerValue(attr_fs_jx_reward), ",").items())
        if (numberOf(claimed.str(), -1) == tier - 1) return true;
    return false;
}

bool canClaimDonation(int tier) {
    if (isDonationClaimed(tier)) return false;
    for (const Value& row : getGameFeiShengJuanXian().items())
        if (row["order"] == tier) return reaches(attr_fs_jx_num, donationTermsOfToday(row)["score"]);
    return false;
}

}  // namespace GuideManager
