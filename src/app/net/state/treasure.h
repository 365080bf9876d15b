// Magic treasures, divine swords, soul hunting and bounties.
#pragma once
#include "core/value.h"

struct TreasureState {
    Value liehunEquipInfo = Record{}, shouhunEquipInfo = Record{}, mWeekReward = Record{}, fabaoLvList = Record{}, shenjianLvList = Record{};
    bool mIsInitFaBao = false;
    int shenJianReceiveStat = 0;
    int isReceiveTrial = 0;
    bool bIsShowHunShowWnd = false;                // the window of soul-beast amplification is open

    void setLieHunExp(const Value&) {}
    void setShouHunExp(const Value&) {}
    void initWeekRewardList(const Value&) {}
    void __setIsReceiveTrial(const Value&) {}
};
