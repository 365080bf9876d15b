// Divine beasts, miracles, reincarnation, constellations, the wheel and transformation.
#pragma once
#include "core/value.h"

struct RealmState {
    int mHuanHuaLv = 0;
    Value mHuanHuaList = Record{}, tbRareTreasuresList = Record{}, tbShenShouList = Record{}, tbShenJiList = Record{}, tbXingHe = Record{}, tbLunPanList = Record{};
    int mZhuanShiLv = 0, mXingXiuLv = 0;
};
