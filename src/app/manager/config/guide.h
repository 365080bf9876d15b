// Equipment sets, item prompts, the guide of new players, and hints on what helps.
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
inline constexpr Find  getGameEquipSuitById{gameEquipSuit, "items"};              // the first set with this piece
inline constexpr Find  getGameYuanSuEquipSuitById{gameYuanSuEquipSuit, "items"};
inline constexpr Find  getGameFSEquipSuitById{gameFSEquipSuit, "items"};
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

TABLE(gameSysOpens, "SysOpens", lazy, variant);                     // FunManager hands these out
TABLE(gameSysOpensStay, "SysOpensStay", lazy, variant);

TABLE(gameHelpCfg, "GameHelpCfg", lazy);                            // where to get what is lacking
TABLE(gameSysOpensWord, "SysOpensWord", lazy, variant);             // what is said of a system before it opens, and after
TABLE(gameBossQiPao, "GameBossQipao", lazy, variant);               // offers beside a boss's head
inline constexpr Row   getGameHelpCfg{gameHelpCfg};
inline constexpr Row   getSysOpenWrodCfg{gameSysOpensWord};
inline void loadGameBossQiPao() { gameBossQiPao.loadOnce(); }
inline constexpr Whole getBossQiPao{gameBossQiPao};
inline constexpr Row   getBossQiPaoById{gameBossQiPao};

}  // namespace GameConfigManager
