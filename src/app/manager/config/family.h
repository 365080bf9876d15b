// The guild.
#pragma once
#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(gameFamily, "GameFamily", lazy);                              // by guild level
TABLE(gameFamilyUpLv, "GameFamilyUpLv", lazy);
TABLE(gameFamilyconst, "GameFamilyconst", lazy);
TABLE(gameFamilydonateitem, "GameFamilydonateitem", lazy);
TABLE(gameFamilygod, "GameFamilygod", lazy);
TABLE(gameFamilyshop, "GameFamilyshop", lazy);
TABLE(gameFamilyboss, "GameFamilyboss", lazy);
TABLE(gameFamilyplay, "GameFamilyplay", lazy);

// The guild level is itself the table's key, so no field has to be searched.
inline constexpr Row   getGameFamilyByLv{gameFamily};
inline constexpr Row   getGameFamilyUpLvByLv{gameFamilyUpLv};
// Gives the "value" field alone, so callers need not know how the row is laid out.
inline constexpr Cell  getGameFamilyconst{gameFamilyconst, "value"};
// One donation by its key; the next line hands out the same table whole, for going through the
// choices.
inline constexpr Row   getGameFamilydonateitem{gameFamilydonateitem};
inline constexpr Whole getGameFamilydonations{gameFamilydonateitem};
inline constexpr Whole getGameFamilygod{gameFamilygod};
inline constexpr Whole getGameFamilyshop{gameFamilyshop};
inline constexpr Whole getGameFamilyboss{gameFamilyboss};
// Searches the field "nameID", because the name is not what the rows are keyed by.
inline constexpr Find  getGameFamilyPlayByName{gameFamilyplay, "nameID"};

}  // namespace GameConfigManager
