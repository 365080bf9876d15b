/*
 * Looks up the spirit's equipment and constants, and turns the two donation tables into lists of
 * items with their scores by day. donations() does the shared work and leaves the reading of the
 * score text to the function it is given; each table keeps its own result until its rows are
 * loaded again.
 */
#include "app/manager/config/yuanshen.h"

#include <string>

#include "app/manager/config/parse.h"

namespace GameConfigManager {

Value getYuanShenByType(const Value& type) {
    static constexpr Rows ofType{yuanShenEquips, "type"};
    return type ? ofType(type) : Value();
}

bool isYuanShenEquip(int place) {
    // A row's "index" lists all the places its piece fits, so the place is sought in every list.
    for (const Value& row : yuanShenEquips.rows().items())
        for (const Value& worn : row["index"].items())
            if (worn.num() == place) return true;
    return false;
}

Value getYuanShenConstByKey(Key name) {
    Value value = yuanShenConst[1][name];
    // A number, or a missing constant, passes as it is; splitting is for texts.
    return value.isNothing() || value.isNumber() ? value : splitList(value);
}

// "[1,7]" loses its brackets and becomes the list of 1 and 7.
static Value commaList(std::string text) {
    std::erase_if(text, [](char c) { return c == '[' || c == ']'; });
    return splitList(text, ",");
}

// Each pair of a row's "index" is a range of days, "[1,7]", and what the donation scores then.
static Value donations(Table& table, Value (*score)(const Value& text)) {
    return table.made("donations", [&] {
        Value all = Value::list();
        for (const Value& row : table.rows().items()) {
            // Rows without "index" offer no donation and are left out.
            if (!row["index"]) continue;
            Value scores = Value::list();
            for (const Value& pair : row["index"].items()) {
                // The pair holds the days first and the score text second.
                Value entry = score(pair[2]);
                entry.set("day", commaList(pair[1].str()));
                scores.push(entry);
            }
            all.push({{"order", row["order"]}, {"itemId", row["itemId"]}, {"index", scores}});
        }
        return all;
    });
}

Value getXiuLianConst() {
    return donations(gameXiulianConst, [](const Value& text) -> Value { return {{"score", text}}; });
}

Value getGameFeiShengJuanXian() {
    return donations(gameFeiShengJuanXian, [](const Value& text) -> Value {
        // "[10,2,300]" gives score 10, cost_num 2 and cost_value 300.
        Value numbers = commaList(text.str());
        return {{"score", numbers[1].num()}, {"cost_num", numbers[2].num()}, {"cost_value", numbers[3].num()}};
    });
}

}  // namespace GameConfigManager
