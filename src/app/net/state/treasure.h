// Magic treasures, divine swords, soul hunting, cards and bounties.
#pragma once
#include "core/value.h"

struct TreasureState {
    Value liehunEquipInfo = Record{}, shouhunEquipInfo = Record{}, mWeekReward = Record{}, fabaoLvList = Record{}, shenjianLvList = Record{};
    bool mIsInitFaBao = false;
    int shenJianReceiveStat = 0;
    bool _isActivateCard = false, mCardTiQu = false;
    Value mCardList = Record{}, mCardStarList = Record{};
    int isReceiveTrial = 0;
    bool bIsShowHunShowWnd = false;
};
