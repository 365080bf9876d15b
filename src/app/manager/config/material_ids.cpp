#include "app/manager/config/material_ids.h"

#include "app/manager/config/items.h"
#include "app/manager/config/treasures.h"

namespace GameConfigManager {

MaterialIds collectFaBaoMaterials() {
    MaterialIds ids;
    for (const Value& row : gameFabao.rows().items())
        if (row["itemId"]) ids.insert(plainItemId(row["itemId"]));
    return ids;
}

MaterialIds collectZhenFaMaterials() {
    MaterialIds ids;
    for (const Value& row : gameZhenfa.rows().items())
        if (Value id = row["itemId"] ? row["itemId"] : row["jiHuoConst"][1]) ids.insert(plainItemId(id));
    return ids;
}

}  // namespace GameConfigManager
