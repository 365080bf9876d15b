#include "app/manager/config/shop.h"

#include <algorithm>
#include <string>

#include "app/manager/config/items.h"
#include "app/manager/config/parse.h"

namespace GameConfigManager {

static Value goodsOf(const Value& itemId, Key field, const Value& wanted) {
    for (const Value& row : gameShop.rows().items()) {
        std::string id = plainItemId(row["itemId"]);
        if (!id.empty() && itemId == id && row["type"].num() != 99 && (!wanted || row[field].num() == wanted.num())) return row;
    }
    return {};
}

Value getGoodsCfgByItemId(const Value& itemId, const Value& tab) { return goodsOf(itemId, "type", tab); }
Value getGoodsCfgByItemIdMoneyType(const Value& itemId, const Value& moneyType) { return goodsOf(itemId, "moneyType", moneyType); }

Value getGoodsForDiamonds(const Value& itemId) {
    constexpr int kDiamonds = 2;
    return getGoodsCfgByItemIdMoneyType(plainItemId(itemId), kDiamonds);
}

int usableFrom(const Value& itemId) {
    return std::max(getItemInfo(plainItemId(itemId))["needLv"].i(), getGoodsForDiamonds(itemId)["buylv"].i());
}

Value getBuyShopConstByKey(const Value& key) {
    static constexpr Find find{gameBuyShopConst, "key"};
    Value row = find(key);
    if (!row) return {};
    Value numbers = Value::list();
    for (const Value& text : splitList(row["value"]).items()) numbers.push(text.num());
    return numbers;
}

}  // namespace GameConfigManager
