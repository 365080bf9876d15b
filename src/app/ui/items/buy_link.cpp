#include "app/ui/items/buy_link.h"

#include "app/manager/config/items.h"
#include "app/manager/config/shop.h"

std::string autoBuyWords(const Value& item) {
    struct Payment {
        int moneyType;
        const char* words;
    };
    for (const Payment& payment : {Payment{2, "不足时自动购买(%s钻石/个)"}, Payment{1, "不足时自动购买(%s元宝/个)"}}) {
        const Value goods = GameConfigManager::getGoodsCfgByItemIdMoneyType(GameConfigManager::plainItemId(item), payment.moneyType);
        if (goods) return formatText(payment.words, {goods["currPrice"]});
    }
    return "材料不足时自动购买";
}
