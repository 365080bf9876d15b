// Items, equipment and skill runes: whatever the player can hold.
#pragma once
#include <string>

#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(itemConfigs, "GameItems", loader);
TABLE(equipConfigs, "GameEquips", loader);
TABLE(gameSkillFuWen, "GameSkillFuWen", lazy);
TABLE(fakeItems, "FakeItems", start);

void loadItemCfg();
void loadEquipCfg();

std::string plainItemId(const Value& id);                           // "I3100003" of "_I3100003", its unbound form
// The row of any item, also of its unbound form.
Value getItemInfo(const Value& id);
bool checkIsEquip(const Value& id);
bool checkIsFuWen(const Value& id);
inline constexpr Row  getGameSkillFuWenById{gameSkillFuWen};
inline constexpr Rows getEquipByTypeLv{equipConfigs, {"type", "needLv"}};
inline constexpr Cell getFakeItemId{fakeItems, "id"};               // (currency type) -> the item id that shows it

// What holds them: slots of the bag beyond the first, insurance against their loss, the XuMi space.
TABLE(gameBagOpen, "GameBagOpen", lazy);
TABLE(gameTouBaoCfgs, "GameTouBaoCfgs", lazy);
TABLE(gameXuMiBag, "GameXuMiBag", lazy);
TABLE(gameXuMiConst, "GameXuMiConst", lazy);
inline constexpr Row   getGameBagOpenById{gameBagOpen};
inline constexpr Lists getTouBaoAllCfgs{gameTouBaoCfgs, "type", sortedBy("place")};
inline constexpr Whole getGameXuMiBagConfigs{gameXuMiBag};
inline constexpr Row   getGameXuMuBagCfgById{gameXuMiBag};
inline constexpr Cell  getGameXuMiConstByKey{gameXuMiConst, "value"};

// Level pills: one use lifts the player to the pill's level.
Value getAllLevelDan();                                             // the ids of all of them
Value getDanByLevel(const Value& level);                            // the id of the highest pill up to this level

}  // namespace GameConfigManager
