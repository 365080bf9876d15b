// The element chapter, hidden weapons, artefacts and the XuMi bag.
#pragma once
#include "core/value.h"

struct ElementState {
    Value mShenQiState = List{0, 0, 0, 0, 0}, mShenQiLevel = List{0, 0, 0, 0, 0};
    Value mYuanSuLevel = List{0, 0, 0, 0}, mYuanSuFuMoLevel = List{0, 0, 0, 0};
    int mYuanSuPetStatus = 0;
    Value mYuanSuPetDanYaoLevel = Record{}, mYscloakBuy, mYsOneKeyFinish;
    int mIsActiveAnQi = 0;
    Value mAnQiList = Record{};
    int mGemMineNums = 0, mGemMishuStatus = 0;
    Value mYuansuGemList = Record{};
    int mGemActiveState = 0;
    Value mActiveYSSQ = Record{}, mLevelYSSQ = Record{}, mActiveYSSQSZ = Record{}, mLevelYSSQSZ = Record{};
    int mIsActiveXuMiBag = 0;
    double mXuMiStartTime = 0;
};
