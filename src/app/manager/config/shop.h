// The mall, the shopping cart and the bag exchange.
#pragma once
#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(gameShop, "GameShop", start);                                 // the server's purchase limits are written into these rows
inline constexpr Row   getShopInfoById{gameShop};
inline constexpr Whole getAllGoodsInfo{gameShop};
inline constexpr Rows  getShopGoodsByType{gameShop, "type"};
// Where an item is sold, bound or not; the tab 99 is not looked at.
Value getGoodsCfgByItemId(const Value& itemId, const Value& tab = {});
Value getGoodsCfgByItemIdMoneyType(const Value& itemId, const Value& moneyType = {});
// The level from which an item serves, as its row or the mall says; a chest serves when all that it holds does, or the first choice.
int usableFrom(const Value& itemId);
int ownLevel(const Value& id);                     // the same without what it holds

TABLE(gameBuyShop, "GameBuyShop", start);
TABLE(gameBuyShopConst, "GameBuyShopConst", start);
inline constexpr Row   getBuyShopInfoById{gameBuyShop};
inline constexpr Whole getBuyShopGoodsInfo{gameBuyShop};
inline constexpr Whole getBuyShopConst{gameBuyShopConst};
Value getBuyShopConstByKey(const Value& key);                       // a list of numbers

TABLE(gameBagZhiHuan, "GameBagZhiHuan", start);
inline constexpr Whole getGameBagZhiHuan{gameBagZhiHuan};

}  // namespace GameConfigManager
