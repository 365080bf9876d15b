/*
 * Decides which goods and gift packs are offered on this device and channel, and turns the texts
 * of the design data into lists of rewards. Look-ups of goods start from getPlatformType, so its
 * answer settles which store's rows are seen. Gift lists depend on the server's day and are held
 * in giftsByType once initGameGift has run. The wheels at the end pick a tier or a price.
 */
#include "app/manager/config/recharge.h"

#include <algorithm>

#include "app/AppUtil.h"
#include "app/const/Const.h"
#include "app/editions.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/items.h"
#include "app/manager/config/parse.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/server_days.h"

namespace GameConfigManager {

constexpr const char *kGold = "_I3100003", *kVipExperience = "I3100013";

PhoneType getPlatformType() {
    // These channels are matched before the system's name is asked, so they get Android goods even
    // on iOS.
    for (const char* channel : {"25062ios", "vwios", "qzios", "vbrios"})   // their store sells the Android goods
        if (PlatformManager::getPlatformId() == channel) return PHONE_ANDROID;
    return PlatformManager::systemName() == "ios" ? PHONE_IOS : PHONE_ANDROID;
}

static Value storeProduct(const Value& goods) { return goods["channel_" + PlatformManager::getChannel()]; }

static bool isShown(const Value& goods) {
    // Type 1 is shown to everyone, type 2 only to an account whose gm is above 0, and other types
    // to nobody.
    if (goods["showType"].num() != 1 && !(goods["showType"] == 2 && net().gm > 0)) return false;
    // While isTempForbidden holds, iOS goods need a product for the current channel.
    return goods["phoneType"] != PHONE_IOS || !game::isTempForbidden() || storeProduct(goods);
}

Value getGameRecharge(const Value& goodsType, bool shown) {
    static constexpr Find ofChannel{gameRecharge, "platformId"};
    static constexpr Rows ofType{gameRecharge, {"phoneType", "goodsType"}, sortedBy("goodId")};
    Value channel = ofChannel(PlatformManager::getPlatformId())["platformId"];   // nothing when it has no goods of its own
    Value found = Value::list();
    // The two sets don't mix: a platform with goods of its own gets just those, another one just
    // the goods without a "platformId".
    for (const Value& goods : ofType(getPlatformType(), goodsType).items())
        if (goods["platformId"] == channel && (!shown || isShown(goods))) found.push(goods);
    return found;
}

Value getGameRechargeByGoodId(const Value& goodId) {
    static constexpr Find find{gameRecharge, {"phoneType", "goodId"}};
    return find(getPlatformType(), goodId);
}

// Gift packs ------------------------------------------------------------------------------------------------------

static Value giftsByType;

void initGameGift() {
    // The old lists must go first, because getGameGift returns a held list before it computes one.
    // The new record is put in place after the loop, and its lists then stay as they are until the
    // next call, even when the day changes.
    giftsByType = {};
    Value gifts = Value::record();
    for (int type = 1; type <= 5; ++type) gifts.set(type, getGameGift(type));
    giftsByType = gifts;
}

static bool canBeSold(const Value& gift) {
    Value goods = getGameRechargeByGoodId(gift["goodId"]);
    // On iOS with a channel set, a pack needs a product for that channel or a "goodOrder";
    // elsewhere it passes.
    return goods["phoneType"] != PHONE_IOS || PlatformManager::getChannel().empty() || storeProduct(goods) || goods["goodOrder"];
}

Value getGameGift(int type) {
    static constexpr Rows ofType{gameGift, "type", sortedBy("index")};
    if (Value gifts = giftsByType[type]) return gifts;
    int day = game::getSvrOpenDay();
    double now = net().getServerTimeSecond();
    // Packs of types 2 and 3 are judged by the day their period began, so they don't change within
    // it: on day 10 with getWeek giving 3, the day used is 8.
    if (type == 2) day -= AppUtil::getWeek(now) - 1;                             // the day on which the week began
    if (type == 3) day -= static_cast<int>(numberOf(AppUtil::getDay(now))) - 1;  // or the month
    // A period that began before the server opened counts from day 1: day 3 on the 15th of a month
    // would give -11.
    day = std::max(day, 1);
    Value found = Value::list();
    for (const Value& gift : ofType(type).items())
        if (gift["startTime"].num() <= day && day <= gift["endTime"].num() && !gift["isHide"] && canBeSold(gift)) found.push(gift);
    return found;
}

// Rewards ---------------------------------------------------------------------------------------------------------

Value getGameGiftReward(const Value& gift) {
    Value rewards = Value::list();
    if (gift["gold"].num() > 0) rewards.push({{"id", kGold}, {"count", gift["gold"]}});
    Value ids = splitList(gift["itemId"], ",");
    Value counts = splitList(gift["itemCount"], ",");
    // Ids and counts are paired by position: "A,B" with "5,1" gives five of A and one of B.
    for (size_t i = 1; i <= ids.size(); ++i) rewards.push({{"id", ids[i]}, {"count", counts[i].num()}});
    if (gift["vipExp"].num() > 0) rewards.push({{"id", kVipExperience}, {"count", gift["vipExp"]}});
    return rewards;
}

Value getGameLjczReward(const Value& cumulativeRecharge) {
    Value rewards = Value::list();
    Value kinds = splitList(cumulativeRecharge["type"]);
    Value values = splitList(cumulativeRecharge["reward"]);
    // The kind at each place says how to read the value at the same place: an item with its count,
    // or a bare amount of gold. Other kinds add nothing.
    for (size_t i = 1; i <= kinds.size(); ++i) {
        Value item = splitList(values[i], ",");
        if (kinds[i] == "e_AddItem") rewards.push({{"id", item[1]}, {"count", item[2]}});
        if (kinds[i] == "e_GiveGold") rewards.push({{"id", kGold}, {"count", values[i]}});
    }
    return rewards;
}

// "1-7#I3800009,1&I2300001,50;8-30#...": the rewards of the range that holds today, or the last.
Value getKgflReawrd() {
    Value rewards = Value::list();
    for (const Value& entry : splitList(getGlobalPars("kgflreward")).items()) {
        Value parts = splitList(entry, "#");
        // Assigned before the range is tested, which is what leaves the last entry standing when
        // no range fits: with "1-7#...;8-30#...", day 40 gets the second. An empty setting gives
        // an empty list.
        rewards = splitList(parts[2], "&");
        if (inRange(parts[1].str(), game::getSvrOpenDay())) break;
    }
    return rewards;
}

Value getItemUseMPPrReward(const Value& itemId) {
    Value item = getItemInfo(itemId);
    Value offer = Value::record();
    // Callers get an empty record, without "reward", for an item that isn't such an exchange or
    // whose kind of cost is neither of the two below.
    if (item["useMPId"][1] != "M_ConsumeAddItem") return offer;
    // Group 1 holds the kind of cost, group 2 the cost and group 3 the rewards. The earlier price
    // is in group 4 for gold, but in the last group for items.
    Value groups = item["useMPPar"];
    Value kind = groups[1][1];
    Value cost = groups[2][1];
    if (kind.num() == Const::consumGold) {
        offer = Record{{"type", 1}, {"cost_data", Record{{"num", cost.num()}}}, {"pre_cost", groups[4][1]}};
    } else if (kind == "consumItem2") {
        // A cost of "A#3" means three of item A; the earlier price is written the same way, and
        // only its number is used.
        Value pair = splitList(cost, "#");
        Value before = splitList(groups[groups.size()][1], "#");
        offer = Record{{"type", 2}, {"cost_data", Record{{"id", pair[1]}, {"num", pair[2].num()}}}, {"pre_cost", before[2].num()}};
    } else {
        return offer;
    }
    Value rewards = Value::list();
    // Rewards are split by "#" and each one by "&": "A&5#B&1" gives five of A and one of B.
    for (const Value& reward : splitList(groups[3][1], "#").items()) {
        Value pair = splitList(reward, "&");
        rewards.push({{"id", pair[1]}, {"num", pair[2]}});
    }
    offer.set("reward", rewards);
    return offer;
}

// Wheels ----------------------------------------------------------------------------------------------------------

Value getGameXyzpNextLevel(double rechargedToday, const Value& timesThisMonth) {
    static constexpr Rows tiers{gameShengShouZPActive, {}, sortedBy("money")};
    // Tiers run from the cheapest up. With tiers at 100, 200 and 500 and 150 recharged, the answer
    // is 200, or 500 once the monthly count of 200 is used up. Nothing comes back when no tier is
    // left.
    for (const Value& tier : tiers().items())
        if (tier["money"].num() > rechargedToday && timesThisMonth[tier["index"]].num() < tier["countMonthly"].num()) return tier;
    return {};
}

Value getGameNewZhiZunZPConst(const Value& refreshes) {
    static constexpr Find find{gameNewZhiZunZPConst, "count"};
    Value prices = gameNewZhiZunZPConst.all();
    Value price = find(refreshes);
    // Without a count the caller gets the whole table, not a row.
    if (!refreshes) return prices;
    // A count that has no row takes the entry whose key is the table's size, so the keys must run
    // from 1 without gaps for this to be the last price.
    return price ? price : prices[prices.size()];
}

}  // namespace GameConfigManager
