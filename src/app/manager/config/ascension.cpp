/*
 * Selects the steps reached so far from the reincarnation and constellation tables, and finds the
 * rebirth set by an item's level and place.
 */
#include "app/manager/config/ascension.h"

#include "app/manager/config/items.h"

namespace GameConfigManager {

static Value stepsUpTo(Table& table, const Value& index) {
    Value steps = Value::record();
    for (const Value& row : table.rows().items())
        if (index && row["index"].num() <= index.num()) steps.set(row["index"], row);
    return steps;
}

Value getGameZhuanShiBefByIndex(const Value& index) { return stepsUpTo(gameZhuanShi, index); }
Value getGameXingXiuBefByIndex(const Value& index) { return stepsUpTo(gameXingXiu, index); }

Value getGameZhuanShengSuitById(const Value& itemId) {
    static constexpr Find ofPlace{gameZhuanShengSuit, {"level", "places"}};
    Value item = getItemInfo(itemId);
    return item ? ofPlace(item["level"], item["place"]) : Value();
}

}  // namespace GameConfigManager
