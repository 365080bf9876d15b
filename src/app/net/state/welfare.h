// Flags and counters of welfare, events and red dots.
#pragma once
#include "core/value.h"

struct WelfareState {
    int mSignPoint = 0, mZiyuanPoint = 0, mGuajiPoint = 0, mVipCzjjPoint = 0, mkgflPoint = 0, mzfdhPoint = 0, mzzlbPoint = 0, mEmailPoint = 0;
    bool mHangUpTime = false, isQuestionEnd = false, mLianMengRes = false, mChongWuShenLi = false;
    Value mFuLiBossLeftNum = List{0, 0, 0, 0, 0, 0};
    Value mSysRewardList = Record{};
    Value continuityMaps = Record{}, zhenfaRespList = Record{};

    // From the login records; nothing before them.
    Value zuanInfo, lotteryTotal, touziStatus, superTouziStatus, tzjlStatus, hefuVersion, sundayWelfare, sundayWelfareAward, hydZhouKaStauts,
        hydZhouKaAllValue, kgflStatus, vipBuyStatus, gongGaoStauts, mFamilyJuanXianNum, sszhuanPan, mContinuityNewTime, mZztxzStatus;

    void setHangUpTimeState(bool waits) { mHangUpTime = waits; }
    void setSysRewardList(const Value&) {}
    void setcontinuityMaps(const Value&) {}
};
