/*
 * Finds where an item is sold and from which level it is of use. That level comes from the item's
 * own row or else from the mall, and an item whose use brings others also takes theirs into
 * account, one layer deep. Results are kept beside the item table's indexes, so each id is worked
 * out once for as long as those rows stay loaded.
 */
#include "app/manager/config/shop.h"

#include <algorithm>
#include <cctype>
#include <string>
#include <utility>
#include <vector>

#include "app/manager/config/items.h"
#include "app/manager/config/parse.h"

namespace GameConfigManager {

static Value goodsOf(const Value& itemId, Key field, const Value& wanted) {
    // The first match in table order wins. Only the row's id is made plain here, so itemId must
    // come in plain already.
    for (const Value& row : gameShop.rows().items()) {
        std::string id = plainItemId(row["itemId"]);
        if (!id.empty() && itemId == id && row["type"].num() != 99 && (!wanted || row[field].num() == wanted.num())) return row;
    }
    return {};
}

Value getGoodsCfgByItemId(const Value& itemId, const Value& tab) { return goodsOf(itemId, "type", tab); }
Value getGoodsCfgByItemIdMoneyType(const Value& itemId, const Value& moneyType) { return goodsOf(itemId, "moneyType", moneyType); }

int ownLevel(const Value& id) {
    constexpr int kLastMallTab = 4;                // other shops open later than what they sell serves
    const int level = getItemInfo(id)["needLv"].i();
    // A needLv of 0 or 1 leaves the question to the mall: tab 2 with a buylv of 30 gives 30, while
    // tab 6 leaves needLv as it is.
    if (level > 1) return level;
    const Value goods = getGoodsCfgByItemId(id);
    return goods && goods["type"].i() <= kLastMallTab ? goods["buylv"].i() : level;
}

// Of the items that a use brings, wherever its parameters name them: "I2600001*50&I2600003*1", "5:I2600003".
static void addLevels(const Value& parameters, std::vector<int>& levels) {
    for (const Value& part : parameters.items()) addLevels(part, levels);
    if (!parameters.isText()) return;
    std::string word;
    // The added space closes the last word; a word counts only if it is a key of either table.
    for (const char c : parameters.str() + ' ') {
        if (std::isalnum(static_cast<unsigned char>(c))) word += c;
        else if (const std::string id = std::exchange(word, ""); itemConfigs[id] || equipConfigs[id]) levels.push_back(ownLevel(id));
    }
}

static int workOutLevel(const std::string& id) {
    const Value row = getItemInfo(id);
    std::vector<int> levels;
    addLevels(row["useMPPar"], levels);
    if (levels.empty()) return ownLevel(id);
    const bool isChoice = row["useMPId"][1].str().find("Optional") != std::string::npos;
    // With an own level of 10 and contents of 20 and 50, a choice serves from 20 and anything else
    // from 50.
    return std::max(ownLevel(id), isChoice ? std::ranges::min(levels) : std::ranges::max(levels));
}

int usableFrom(const Value& itemId) {
    const std::string id = plainItemId(itemId);
    // This is the kept record itself, not a copy, so what is set in it is found by the next call.
    const Value known = itemConfigs.made("usableFrom", [] { return Value::record(); });
    if (!known.has(id)) known.set(id, workOutLevel(id));
    return known[id].i();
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
