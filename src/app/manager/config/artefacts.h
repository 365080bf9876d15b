// The five divine artefacts, whose containers are 16 to 20, and their wheel.
#pragma once
#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(gameShengShouCfg, "GameShengShouCfg", lazy);
TABLE(gameShengShouSuit, "GameShengShouSuit", lazy);
TABLE(gameShengShouConst, "GameShengShouConst", lazy);
TABLE(gameShengShouZhuanPan, "GameShengShouZhuanPan", lazy);
Value getAllShenShouCfg();                                          // container -> row by level
inline Value getShenShouCfgByTypeAndLevel(const Value& container, const Value& level) { return getAllShenShouCfg()[container.num()][level.num()]; }
inline constexpr Tree  getAllShenShouSuit{gameShengShouSuit, {"weidu", "lv"}};
inline constexpr Cell  getGameShengShouConstByValue{gameShengShouConst, "value"};
double getGameShengShouMaxValue();                                  // today's cap of the artefact value
inline constexpr Row   getGameShengShouZhuanPanByIndex{gameShengShouZhuanPan};

}  // namespace GameConfigManager
