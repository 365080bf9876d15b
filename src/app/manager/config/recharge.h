// What real money buys: goods and cards, gift packs, treasure bowls, and the wheels and sales of those who recharge.
#pragma once
#include "app/manager/config/table.h"

namespace GameConfigManager {

enum PhoneType { PHONE_IOS = 1, PHONE_ANDROID };
PhoneType getPlatformType();                                        // whose goods are sold here

TABLE(gameRecharge, "GameRecharge", start, variant);
TABLE(gameRechargeCard, "GameRechargeCard", start, variant);
Value getGameRecharge(const Value& goodsType, bool shown = false);  // by goods id; "shown" leaves out what this player may not see
inline constexpr Row   getGameRechargeById{gameRecharge};
Value getGameRechargeByGoodId(const Value& goodId);
inline constexpr Row   getGameRechargeCard{gameRechargeCard};

// Types: 1 of the day, 2 of the week, 3 of the month, 4 recommended, 5 of new servers, 7 cards.
TABLE(gameGift, "GameGift", start, variant);
inline constexpr Row   getGameGiftById{gameGift};
void initGameGift();                                                // the packs of types 1 to 5 stay as they are until the next call
Value getGameGift(int type);
Value getGameGiftReward(const Value& gift);                         // [{id, count}], as is the next
Value getGameLjczReward(const Value& cumulativeRecharge);
Value getKgflReawrd();                                              // today's rewards: ["I3800009,1", ...]

// What a box offers: {type = 1 for gold or 2 for an item, cost_data = {id, num}, reward = [{id, num}], pre_cost}.
Value getItemUseMPPrReward(const Value& itemId);

TABLE(gameFkms, "GameFkms", lazy);                                  // flash sales
inline constexpr Whole getGameFkms{gameFkms};
inline constexpr Row   getGameFkmsById{gameFkms};
inline constexpr Rows  getFkmsDataByIndex{gameFkms, {"type", "activityId"}, sortedBy("order")};

TABLE(gameShengShouZPActive, "GameShengShouZPActive", lazy);        // the lucky wheel's tiers
inline constexpr Row   getGameXyzpById{gameShengShouZPActive};
Value getGameXyzpNextLevel(double rechargedToday, const Value& timesThisMonth);      // the next that can be reached

TABLE(gameZhiZunZPConst, "GameZhiZunZPConst", lazy);
TABLE(gameNewZhiZunZPConst, "GameNewZhiZunZPConst", lazy);
TABLE(gameNewZhiZunZPActive, "GameNewZhiZunZPActive", lazy);
inline constexpr Whole getGameZhiZunZPConst{gameZhiZunZPConst};
Value getGameNewZhiZunZPConst(const Value& refreshes = {});         // the price of the next refresh
inline constexpr Find  getGameNewZzzpByTypeId{gameNewZhiZunZPActive, {"type", "id"}};
inline constexpr Rows  getGameZzzpByType{gameNewZhiZunZPActive, "type", sortedBy("index")};

TABLE(gameSevenDays, "GameSevenDays", lazy, variant);               // treasure bowls
TABLE(gameSevenDaysConst, "GameSevenDaysConst", lazy, variant);
TABLE(mGameTouZiConst, "GameTouZiConst", lazy, variant);
inline constexpr Rows  getGameSevenDays{gameSevenDays, "hdId", sortedBy("id")};
inline constexpr Row   getGameSevenDaysConst{gameSevenDaysConst, orAll};
inline constexpr Row   getGameTouZiConst{mGameTouZiConst, orAll};

TABLE(gameSmlbActive, "GameSmlbActive", lazy, variant);             // the mystery gift
inline constexpr Row   getGameSmlbActive{gameSmlbActive};

}  // namespace GameConfigManager
