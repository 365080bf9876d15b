// What recharging brings: daily and cumulative rewards, investment plans, gift chains, discounts, the mystery shop.
#pragma once
#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(mGameEveryDayRecharge, "GameEveryDayRecharge", lazy);
inline constexpr Row getEveryDayRecharge{mGameEveryDayRecharge};

TABLE(gameTouZiJieLi, "GameTouZiJieLi", start, variant);
TABLE(mGame7RiTouZi, "Game7RiTouZi", lazy, variant);
TABLE(mGameSuperTouZi, "GameSuperTouZi", lazy, variant);
inline constexpr Rows  getTouZiJieLiByType{gameTouZiJieLi, "checkName"};
inline constexpr Rows  get7RiTouZiByType{mGame7RiTouZi, "checkName"};
inline constexpr Whole getSuperTouZi{mGameSuperTouZi};

TABLE(gameLeijichongzhi, "GameLeijichongzhi", start);
TABLE(gameNewLeijichongzhi, "GameNewLeijichongzhi", start);
TABLE(gameLjczConst, "GameLjczConst", start);
TABLE(gameNewLjczConst, "GameNewLjczConst", start);
Value getGameLeijichongzhi();                                       // the server says which of the two generations runs
Value getGemeLjczConst();

TABLE(mGameZheKou, "GameZheKou", lazy);
TABLE(gameShenMiBaoZong, "GameShenMiBaoZong", lazy);
TABLE(mGameSpecialGift, "GameSpecialGift", lazy);
inline constexpr Whole getGameZheKou{mGameZheKou};
inline constexpr Row   getGameShenMiBaoZong{gameShenMiBaoZong, orAll};
inline constexpr Rows  getGameSpecialGift{mGameSpecialGift, {}, sortedBy("index")};

// Gifts that open one after the other: step "id" of slot "index" in an event, -1 for the last.
TABLE(gameHfthGift, "GameHfthGift", start);
TABLE(gameXsqgGift, "GameXsqgGift", start);
inline constexpr Find giftStep{gameHfthGift, {"index", "id", "hdId"}}, lastGiftStep{gameHfthGift, {"index", "nextId", "hdId"}};
inline constexpr Find rushStep{gameXsqgGift, {"index", "id", "hdId"}}, lastRushStep{gameXsqgGift, {"index", "nextId", "hdId"}};
inline Value getGameHfthGiftLast(const Value& index, const Value& event) { return lastGiftStep(index, -1, event); }
inline Value getGameXsqgGiftLast(const Value& index, const Value& event) { return lastRushStep(index, -1, event); }
inline Value getGameHfthGift(const Value& index, const Value& id, const Value& event) { return (id.num() == -1 ? lastGiftStep : giftStep)(index, id, event); }
inline Value getGameXsqgGift(const Value& index, const Value& id, const Value& event) { return (id.num() == -1 ? lastRushStep : rushStep)(index, id, event); }

TABLE(gameSmshop, "GameSmshop", start);
TABLE(gameSmshopConst, "GameSmshopConst", start);
inline constexpr Row getGameSmshop{gameSmshop};
Value getGameSmshopConst(const Value& refreshes);                   // the price of the next refresh

}  // namespace GameConfigManager
