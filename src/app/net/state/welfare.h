// Flags and counters of welfare, events and red dots.
#pragma once
#include "core/value.h"

struct WelfareState {
    int mSignPoint = 0, mZiyuanPoint = 0, mGuajiPoint = 0, mVipCzjjPoint = 0;
    int mkgflPoint = 0, mzfdhPoint = 0, mzzlbPoint = 0, mEmailPoint = 0;
    int mSclbJbp = 0, mKfJbpPoint = 0;             // bowls that fill with time
    bool mHangUpTime = false, isQuestionEnd = false, mLianMengRes = false, mChongWuShenLi = false;
    Value mFuLiBossLeftNum = List{0, 0, 0, 0, 0, 0};           // by kind of boss
    Value mSysRewardList = Record{};               // opened system -> 1 when its reward was claimed
    Value continuityMaps = Record{};               // reward for recharging day by day -> 1 can be claimed, 2 was
    Value zhenfaRespList = Record{};
    Value mSsayLikeHdEndTime = Record{};           // an offer that is bought once -> its end in server seconds, 1 once it was bought

    // From the login records; nothing before them.
    Value zuanInfo, lotteryTotal, touziStatus, superTouziStatus, tzjlStatus, hefuVersion, sundayWelfare, sundayWelfareAward, hydZhouKaStauts,
        hydZhouKaAllValue, kgflStatus, vipBuyStatus, gongGaoStauts, mFamilyJuanXianNum, sszhuanPan, mContinuityNewTime, mZztxzStatus;

    void startDay();                               // and the month
    void setHangUpTimeState(bool waits) { mHangUpTime = waits; }

    // What a page took or found out
    void setSignedToday() { mSignPoint = 0; }
    void setOfflineRewardWaits(bool waits) { mGuajiPoint = waits; }
    void setNoticeRewardTaken() { gongGaoStauts = 0; }
    void setMailWaits(bool waits) { mEmailPoint = waits; }
    void setAllianceWaits(bool waits) { mLianMengRes = waits; }
    void setGrowthFund(int state) { mVipCzjjPoint = state; }                   // 1 bought, 2 used up
    void setRechargeBowlEmpty() { mSclbJbp = 0; }
    void setOpeningBowlEmpty() { mKfJbpPoint = 0; }
    void setSundayWelfareTaken() { sundayWelfare = 1; }
    void setPetPowerBought() { mChongWuShenLi = true; }
    void setDonations(int count) { mFamilyJuanXianNum = count; }
    void addDraws(int count) { lotteryTotal = lotteryTotal.i() + count; }
    void setContinuityReward(const Value& reward, int state) const { continuityMaps.set(reward, state); }

    void setSysRewardList(const Value& systems) const;
    void setSysRewardOne(const Value& system, const Value& state) const { mSysRewardList.set(system, state); }
    Value getSysRewardState(const Value& system) const { return mSysRewardList[system]; }
    void setcontinuityMaps(const Value& login) const;
    void setFuLiBossLeftCount(const Value& msg);
};
