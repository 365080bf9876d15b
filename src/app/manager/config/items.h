// Items, equipment and skill runes: whatever the player can hold.
#pragma once
#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(itemConfigs, "GameItems", loader);
TABLE(equipConfigs, "GameEquips", loader);
TABLE(gameSkillFuWen, "GameSkillFuWen", lazy);
TABLE(fakeItems, "FakeItems", start);

void loadItemCfg();
void loadEquipCfg();

// The row of any item, also of its unbound form ("_I3100003").
Value getItemInfo(const Value& id);
bool checkIsEquip(const Value& id);
bool checkIsFuWen(const Value& id);
inline constexpr Row  getGameSkillFuWenById{gameSkillFuWen};
inline constexpr Rows getEquipByTypeLv{equipConfigs, {"type", "needLv"}};
inline constexpr Cell getFakeItemId{fakeItems, "id"};               // (currency type) -> the item id that shows it

// Level pills: one use lifts the player to the pill's level.
Value getAllLevelDan();                                             // the ids of all of them
Value getDanByLevel(const Value& level);                            // the id of the highest pill up to this level

}  // namespace GameConfigManager
