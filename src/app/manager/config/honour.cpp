/*
 * Answers how many honour exchanges today allows and what appraising a piece costs.
 */
#include "app/manager/config/honour.h"

#include "app/manager/config/parse.h"

namespace GameConfigManager {

int getRongYuExchangeCount() { return static_cast<int>(byOpenDay(getgameRongYuConst("count")["value"])); }

Value getRongYuJianDingInfo(const Value& equip, const Value& material) {
    static constexpr Find cost{gameRongYuJianDing, {"type", "level", "places"}};
    // The material is matched against "type", and the piece's "place" against the field "places".
    return cost(material, equip["level"], equip["place"]);
}

}  // namespace GameConfigManager
