// Magic treasures and divine swords, the two soul hunts, weekly rewards and the trial.
#pragma once
#include "core/value.h"

struct TreasureState {
    // Type -> level
    Value fabaoLvList = Record{}, shenjianLvList = Record{};
    bool mIsInitFaBao = false;                     // the list has come
    int shenJianReceiveStat = 0;                   // the reward for all swords: 1 can be taken, 2 was
    void initFabaoLvList(const Value& msg) const;
    void initShenJianLvList(const Value& msg) const;
    void setFaBaoLvByIndex(const Value& type, const Value& level) const { fabaoLvList.set(type, level); }
    void setShenJianLvByIndex(const Value& type, const Value& level) const { shenjianLvList.set(type, level); }
    void setShenJianReward(const Value& state) { shenJianReceiveStat = state.i(); }
    int getAllFabaoLv() const;
    bool checkFaBaoIsActive(const Value& type) const { return fabaoLvList[type].num() > 0; }
    bool checkShenJianIsActive(const Value& type) const { return shenjianLvList[type].num() > 0; }
    bool checkFaBaoActiveNums(int needed) const;

    // {exp, equipList: slot -> {status (1 open), level, itemId}}
    Value liehunEquipInfo = Record{}, shouhunEquipInfo = Record{};
    void setLieHunExp(double exp) const;
    void setShouHunExp(double exp) const;
    double getLieHunExp() const { return liehunEquipInfo["exp"].num(); }
    double getShouHunExp() const { return shouhunEquipInfo["exp"].num(); }
    Value getLieHunEquipInfoByIndex(int slot) const { return liehunEquipInfo["equipList"][slot]; }
    Value getShouHunEquipInfoByIndex(int slot) const { return shouhunEquipInfo["equipList"][slot]; }
    void setLieHunIndexLockStateByIndex(int slot, int status) const { change(getLieHunEquipInfoByIndex(slot), "status", status); }
    void setShouHunIndexLockStateByIndex(int slot, int status) const { change(getShouHunEquipInfoByIndex(slot), "status", status); }
    void setLieHunIndexEquipLvByIndex(int slot, int level) const { change(getLieHunEquipInfoByIndex(slot), "level", level); }
    void setShouHunIndexEquipLvByIndex(int slot, int level) const { change(getShouHunEquipInfoByIndex(slot), "level", level); }
    bool bIsShowHunShowWnd = false;                // the window of soul-beast amplification is open
    void setHunShouWindow(bool open) { bIsShowHunShowWnd = open; }

    Value mWeekReward = Record{};                  // claimed rewards of the week's tasks -> true
    void initWeekRewardList(const Value& rewards) const;
    void addWeekRewardList(const Value& reward) const { mWeekReward.set(reward, true); }
    bool checkWeekReward(const Value& reward) const { return bool(mWeekReward[reward]); }

    int isReceiveTrial = 0;                        // 1: the trial's reward was taken, its end not yet
    void __setIsReceiveTrial(const Value& state) { isReceiveTrial = state.i(); }
    int getIsReceiveTrial() const { return isReceiveTrial; }

private:
    static void change(const Value& slot, Key field, int value) {
        if (slot) slot.set(field, value);
    }
};
