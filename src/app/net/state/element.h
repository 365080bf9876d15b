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
    double mGemPower = 0;
    Value mActiveYSSQ = Record{}, mLevelYSSQ = Record{}, mActiveYSSQSZ = Record{}, mLevelYSSQSZ = Record{};
    int mIsActiveXuMiBag = 0;
    double mXuMiStartTime = 0;

    int getShenQiActiveByIndex(int index) const { return mShenQiState[index].i(); }
    int getShenQiLevelByIndex(int index) const { return mShenQiLevel[index].i(); }
    int getYuanSuLevelByIndex(int element) const { return mYuanSuLevel[element].i(); }             // elements from 1 to 4
    Value getYuanSuFoMoLvByType(int element) const { return mYuanSuFuMoLevel[element]; }
    void initYuanSuLevel(const Value&) {}
    void initYuanSuFuMoLevel(const Value&) {}
    void initYuanSuPetDanYaoLevel(const Value&) {}
    void setAnQiActiveState(const Value&) {}
    void setAnQiLevelByType(const Value&, const Value&) {}
    void setActiveStateYSSQ(const Value&, const Value&) {}
    void setActiveStateYSSQSZ(const Value&, const Value&) {}
    void setLevelYSSQ(const Value&, const Value&) {}
    void setLevelYSSQSZ(const Value&, const Value&) {}
    void refreshXuMiActiveState() {}
    void setYuanSuGemMineNums(const Value&) {}
    void initYuanSuGemList(const Value&) {}
};
