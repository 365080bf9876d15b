// Equipment sets, item prompts, and the guide of new players.
#pragma once
#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(gameEquipSuit, "GameEquipSuit", second);
TABLE(gameYuanSuEquipSuit, "GameYuanSuEquipSuit", lazy);
TABLE(gameFSEquipSuit, "GameFSEquipSuit", lazy);
TABLE(gameTMSuit, "GameTMSuit", second);
inline constexpr Whole getGameEquipSuit{gameEquipSuit};
inline constexpr Whole getGameYuanSuEquipSuit{gameYuanSuEquipSuit};
inline constexpr Whole getGameFSEquipSuit{gameFSEquipSuit};
Value getGameEquipSuitById(const Value& equipId);                   // the first set with this piece
Value getGameYuanSuEquipSuitById(const Value& equipId);
Value getGameFSEquipSuitById(const Value& equipId);
inline constexpr Find getgameTMSuitByLv{gameTMSuit, {"lv", "place"}};

TABLE(gamePrompt, "GamePrompt", second);                            // which new items are offered for use
inline constexpr Row getGamePrompt{gamePrompt};

TABLE(gameTrial, "GameTrial", second);
TABLE(gameGuide, "GameGuide", second, variant);
TABLE(gameGuideArrow, "GameGuideArrow", second, variant);
inline constexpr Row   getTrialInfo{gameTrial};
inline constexpr Whole getGameGuide{gameGuide};
inline constexpr Row   getGameGuideById{gameGuide};
inline constexpr Row   getGameGuideArrow{gameGuideArrow};

}  // namespace GameConfigManager
