/*
 * Finds the equipment set that a piece belongs to, with one search shared by three tables.
 */
#include "app/manager/config/guide.h"

namespace GameConfigManager {

static Value suitWith(Table& suits, const Value& equipId) {
    // Sets are tried in table order, so a piece listed in two gives the earlier one; a piece in
    // none gives nothing.
    for (const Value& suit : suits.rows().items())
        for (const Value& id : suit["items"].items())
            if (id == equipId) return suit;
    return {};
}

Value getGameEquipSuitById(const Value& equipId) { return suitWith(gameEquipSuit, equipId); }
Value getGameYuanSuEquipSuitById(const Value& equipId) { return suitWith(gameYuanSuEquipSuit, equipId); }
Value getGameFSEquipSuitById(const Value& equipId) { return suitWith(gameFSEquipSuit, equipId); }

}  // namespace GameConfigManager
