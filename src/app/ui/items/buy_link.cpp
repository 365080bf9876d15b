#include "app/ui/items/buy_link.h"

#include "app/manager/config/shop.h"

std::string autoBuyWords(const Value& item) {
    const Value goods = GameConfigManager::getGoodsForDiamonds(item);
    return goods ? formatText("不足时自动购买(%s钻石/个)", {goods["currPrice"]}) : "材料不足时自动购买";
}
