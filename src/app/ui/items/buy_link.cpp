#include "app/ui/items/buy_link.h"

#include "app/manager/config/items.h"
#include "app/manager/config/shop.h"

std::string autoBuyWords(const Value& item) {
    constexpr int kForDiamonds = 2;
    const Value goods = GameConfigManager::getGoodsCfgByItemIdMoneyType(GameConfigManager::plainItemId(item), kForDiamonds);
    return goods ? formatText("不足时自动购买(%s钻石/个)", {goods["currPrice"]}) : "材料不足时自动购买";
}
