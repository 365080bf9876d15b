// The primordial spirit and cultivation.
#pragma once
#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(yuanShenEquips, "GameYuanshenZb", lazy);
TABLE(yuanShenConst, "GameYuanshenConst", lazy);                    // one row, a column for each constant
TABLE(gameYuanshenLvUp, "GameYuanshenLvUp", lazy);
inline constexpr Whole getYuanShenEquips{yuanShenEquips};
Value getYuanShenByType(const Value& type);
bool isYuanShenEquip(int place);
Value getYuanShenConstByKey(Key name);                              // a number, or the texts of a list
inline constexpr Row getGameYuanshenUpLvByLv{gameYuanshenLvUp};

TABLE(gameXiulian, "GameXiulian", lazy);
inline constexpr Row getXiuLianCfgByLv{gameXiulian};

// What can be donated and what it scores by day: [{order, itemId, index = [{day = [first, last], score}]}].
TABLE(gameXiulianConst, "GameXiulianConst", lazy);
TABLE(gameFeiShengJuanXian, "GameFeiShengJuanXian", lazy);
Value getXiuLianConst();
Value getGameFeiShengJuanXian();                                    // also "cost_num" and "cost_value"

}  // namespace GameConfigManager
