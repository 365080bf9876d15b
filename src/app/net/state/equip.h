// What was done to worn equipment: strengthening, gems, sets, refinement.
#pragma once
#include "core/value.h"

struct EquipState {
    Value intensifyList = Record{}, yuansuIntensifyList = Record{}, feishengintensifyList = Record{}, zhuanshengIntensifyList = Record{},
          zhulingList = Record{}, tbSHQPGongMingState = Record{};

    Value gemList = Record{};
    bool gemOpenState = false;
    Value mPanGuEquip = Record{}, mKaiTianEquip = Record{};

    Value ringJingLian = Record{}, mEquipKaiGuang = Record{}, mEquipKaiGuangFM = Record{}, mPanguJingLian = Record{}, mEquipSHQP = Record{},
          mRyJingLian = Record{}, mTmJingLian = Record{}, yuanshenJingLian = Record{}, tbLiuDaoQHList = Record{};
    bool mIsActiveKG = false, mIsActiveFuMo = false, mIsActiveSHQP = false;
    int mActiveRYZB = 0, mActiveSJZB = 0, mActiveSXZB = 0, mActiveFSZB = 0, mActiveTMZB = 0;
    Value mRYZBList = Record{}, mSJZBList = Record{}, mSXZBList = Record{}, mFSZBList = Record{}, mTMZBList = Record{};
    int mLeftJLRingCount = 0;
};
