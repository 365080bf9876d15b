#include "app/manager/config/strengthen.h"

#include <string>

namespace GameConfigManager {

// "prop0" names an attribute and "value0" holds what it gives, up to 5.
Value getBeastAttributeByLvAndProp(const Value& level, const Value& attribute) {
    Value row = beastAttribute[level];
    for (int i = 0; attribute && i <= 5; ++i)
        if (row["prop" + std::to_string(i)] == attribute) return row["value" + std::to_string(i)];
    return {};
}

Value getYuanSuStrengthenMagicTypeAndLevel(const Value& element, const Value& level) {
    static constexpr Lists ofElement{yuanSuStrengthenMagic, "index"};
    return element && level ? ofElement(element)[level.i() + 1] : Value();
}

}  // namespace GameConfigManager
