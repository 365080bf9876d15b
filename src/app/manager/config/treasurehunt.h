// The treasure hunt: its kinds, prizes, luck and exchange.
#pragma once
#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(treasureItem, "TreasureItem", lazy);                          // by kind of hunt
TABLE(treasureConst, "TreasureConst", lazy);
TABLE(openSpecialXunBao, "OpenSpecialXunBao", lazy);
TABLE(treasureFen, "TreasureFen", lazy);
TABLE(servicexunbao, "ServiceXunBao", lazy);
TABLE(xunBaoXingYunDu, "XunBaoXingYunDu", lazy);                    // "type1": the draws from which the luck counts for kind 1

inline constexpr Row   getTreasureItem{treasureItem};
inline constexpr Whole getTreasureConst{treasureConst};
inline constexpr Row   getOpenSpecialXunBao{openSpecialXunBao};
Value getTreasureFen(const Value& tab, const Value& openDay = {});  // what the tab offers by that day
Value getServiceXunBao(const Value& kind, int round = 1);           // the prizes of the whole server
bool isShowXunBaoXyd(const Value& kind);
int getXunBaoXyd(const Value& kind, int draws);                     // the luck after so many draws

}  // namespace GameConfigManager
