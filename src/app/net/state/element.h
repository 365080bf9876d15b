// The element chapter with its gems, pet and holy artefacts; hidden weapons, divine artefacts and the XuMi bag.
#pragma once
#include "core/value.h"

struct ElementState {
    // The chapter: its tasks open it, the last one completes it.
    bool checkIsOpenYuanSu() const;
    bool checkIsActiveYuanSu() const;
    Value mYscloakBuy, mYsOneKeyFinish;            // 1: the wing was bought; the tasks were finished at one stroke
    void setElementWingBought() { mYscloakBuy = 1; }
    void setElementsFinished() { mYsOneKeyFinish = 1; }

    Value mYuanSuLevel = List{0, 0, 0, 0}, mYuanSuFuMoLevel = List{0, 0, 0, 0};
    void initYuanSuLevel(const Value& login) const;
    void refreshYuanSuLv() const;                  // from the player's value
    int getYuanSuLevelByIndex(int element) const { return mYuanSuLevel[element].i(); }
    int getMaxYuanSuLevel() const;
    void initYuanSuFuMoLevel(const Value& levels) const;
    int getYuanSuFoMoLvByType(int element) const { return mYuanSuFuMoLevel[element].i(); }

    int mYuanSuPetStatus = 0;                      // 0: not activated
    Value mYuanSuPetDanYaoLevel = Record{};        // elixir -> level
    void updateYuanSuPetStatus(int status);
    void initYuanSuPetDanYaoLevel(const Value& elixirs) const;
    Value getYuanSuPetLvByItem(const Value& elixir) const { return mYuanSuPetDanYaoLevel[elixir]; }

    // Gems: place -> the items in its holes. The mine has miners, an assistant and cells of its own.
    Value mYuansuGemList = Record{};
    int mGemActiveState = 0, mGemMineNums = 0, mGemMishuStatus = 0;
    double mGemPower = 0;
    void initYuanSuGemList(const Value& places) const;
    Value getYuanSuGemListByIndex(const Value& place) const;
    void setYuanSuGemItemByPlace(const Value& place, int hole, const Value& item) const;
    void hireGemAssistant() { mGemMishuStatus = 1; }
    void setYuanSuGemMineNums(const Value& count) { mGemMineNums = count.i(); }

    // Holy artefacts: place -> state and level, of their awakening and of their casting
    Value mActiveYSSQ = Record{}, mLevelYSSQ = Record{}, mActiveYSSQSZ = Record{}, mLevelYSSQSZ = Record{};
    void setActiveStateYSSQ(const Value& place, const Value& state) const { mActiveYSSQ.set(place, state); }
    void setLevelYSSQ(const Value& place, const Value& level) const { mLevelYSSQ.set(place, level); }
    void setActiveStateYSSQSZ(const Value& place, const Value& state) const { mActiveYSSQSZ.set(place, state); }
    void setLevelYSSQSZ(const Value& place, const Value& level) const { mLevelYSSQSZ.set(place, level); }
    int getActiveStateYSSQByPlace(const Value& place) const { return mActiveYSSQ[place].i(); }
    int getLevelYSSQByPlace(const Value& place) const { return mLevelYSSQ[place].i(); }
    int getActiveStateYSSQSZByPlace(const Value& place) const { return mActiveYSSQSZ[place].i(); }
    int getLevelYSSQSZByPlace(const Value& place) const { return mLevelYSSQSZ[place].i(); }

    int mIsActiveAnQi = 0;
    Value mAnQiList = Record{};                    // hidden weapon -> level
    void setAnQiActiveState(const Value& state) { mIsActiveAnQi = state.i(); }
    void setAnQiLevelByType(const Value& type, const Value& level) const { mAnQiList.set(type, level); }
    int getAnQiLevelByType(const Value& type) const { return mAnQiList.has(type) ? mAnQiList[type].i() : -1; }

    // The five divine artefacts
    Value mShenQiState = List{0, 0, 0, 0, 0}, mShenQiLevel = List{0, 0, 0, 0, 0};
    void setShenQiActiveByIndex(int index, int state) const;
    void setShenQiLevelByIndex(int index, int level) const;
    int getShenQiActiveByIndex(int index) const { return mShenQiState[index].i(); }
    int getShenQiLevelByIndex(int index) const { return mShenQiLevel[index].i(); }

    int mIsActiveXuMiBag = 0;                      // as it was when it was last looked at
    double mXuMiStartTime = 0;                     // server ms
    void refreshXuMiActiveState();
};
