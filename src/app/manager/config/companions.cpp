/*
 * Reads the companion tables for exchange items, demon skins and demon rows by position.
 */
#include "app/manager/config/companions.h"

#include "app/manager/config/parse.h"

namespace GameConfigManager {

constexpr int kDemonForms = 5;

Value getShenShouZhiHuanTb() { return splitList(gameShenShouZhiHuan[1]["item"]); }

Value getGameRuMoHuanHua() {
    static constexpr Lists types{gameRuMo, "type"};
    Value skins = Value::list();
    // Types up to kDemonForms are left out, so type 6 is the first skin; rows[1] is its first row.
    for (const auto& [type, rows] : types().fields())
        if (type.number() > kDemonForms) skins.push(rows[1]);
    return skins;
}

Value getGameRuMoCfgByIndex(const Value& position) {
    Value row = gameRuMo[position];
    return row ? row : Value::record();
}

}  // namespace GameConfigManager
