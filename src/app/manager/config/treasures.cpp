/*
 * Sorts the card exchange recipes into groups by "type2", each with its title and its recipes in
 * "index" order. The result is worked out once and kept with the GameComposite table until that is
 * loaded again.
 */
#include "app/manager/config/treasures.h"

#include "app/manager/config/heros.h"

namespace GameConfigManager {

constexpr int kCardExchange = 200;                 // a recipe's type

Value getCardExchangeInfo() {
    return GameComposite.made("cardExchange", [] {
        static constexpr Rows recipes{GameComposite, "type", sortedBy("index")};
        Value groups = Value::record();
        for (const Value& recipe : recipes(kCardExchange).items()) {
            Value group = groups[recipe["type2"]];
            if (!group) {
                group = Record{{"type", recipe["type2"]}, {"title", recipe["typeName2"]}, {"list", Value::list()}};
                groups.set(recipe["type2"], group);
            }
            // The group isn't stored back, so this relies on groups and group sharing one list.
            group["list"].push(recipe);
        }
        return groups;
    });
}

}  // namespace GameConfigManager
