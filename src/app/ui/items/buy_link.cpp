/*
 * Words the tick for automatic buying with the price of one piece; the first currency with a goods
 * row wins, so 2 is asked before 1.
 */
#include "app/ui/items/buy_link.h"

#include "app/manager/config/items.h"
#include "app/manager/config/shop.h"

std::string autoBuyWords(const Value& item) {
    constexpr std::pair<int, const char*> kCurrencies[]{{2, "钻石"}, {1, "元宝"}};         // as a goods row's "moneyType"
    for (const auto& [moneyType, name] : kCurrencies)
        if (const Value goods = GameConfigManager::getGoodsCfgByItemIdMoneyType(GameConfigManager::plainItemId(item), moneyType))
            return formatText("不足时自动购买(%s%s/个)", {goods["currPrice"], name});
    return "材料不足时自动购买";
}
