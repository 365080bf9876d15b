// How far worn things were refined, place by place: rings, consecration and its sister tracks, the gear against the
// calamities, and the later kinds of equipment.
#pragma once
#include "core/value.h"

struct RefineState {
    // Rings: index -> {index, lv, exp}
    Value ringJingLian = Record{};
    int mLeftJLRingCount = 0;                      // how many may still be devoured today
    void initRingJingLian(const Value& login) const;
    void setRingJingLianInfo(const Value& index, const Value& lv, const Value& exp) const;
    Value getRingJianLianByIndex(const Value& index) const;

    // Consecration, its demon-subduing, the three souls and seven spirits, and Pangu refinement: place -> {place, lv}
    bool mIsActiveKG = false, mIsActiveFuMo = false, mIsActiveSHQP = false;
    Value mEquipKaiGuang = Record{}, mEquipKaiGuangFM = Record{}, mEquipSHQP = Record{}, mPanguJingLian = Record{};
    void initEquipKaiGuang(const Value& login);
    int getEquipKaiGuangLevel(int place) const { return mEquipKaiGuang[place]["lv"].i(); }
    int getEquipFumoLevel(int place) const { return mEquipKaiGuangFM[place]["lv"].i(); }
    int getEquipSHQPLevel(int place) const { return mEquipSHQP[place]["lv"].i(); }
    int getPanGuJingLianLevel(int place) const { return mPanguJingLian[place]["lv"].i(); }
    void activateSHQP() { mIsActiveSHQP = true; }
    void setEquipKaiGuangLevel(int place, int lv) const;
    void setEquipFuMoLevel(int place, int lv) const;
    void setEquipSHQPLevel(int place, int lv) const;
    void setPanGuJingLianLevel(int place, int lv) const;

    // Against the calamities: position -> level, by type of gear (1 honour, 2 ring, 3 zodiac, 4 ascension, 5 demon-slayer)
    int mActiveRYZB = 0, mActiveSJZB = 0, mActiveSXZB = 0, mActiveFSZB = 0, mActiveTMZB = 0;
    Value mRYZBList = Record{}, mSJZBList = Record{}, mSXZBList = Record{}, mFSZBList = Record{}, mTMZBList = Record{};
    void initZBList(const Value& login) const;
    void setZBLevelByPos(int position, int level, int type) const;
    Value getZBLevelByPos(int position, int type = 1) const;   // nothing for another type

    // Demon-slayer gear, places 0-9; primordial-spirit gear, places 34-49: place -> level
    Value mTmJingLian = Record{}, yuanshenJingLian = Record{};
    void initTmJingLianData(const Value& login) const;
    void setTmJingLianByPlace(int place, int level) const { mTmJingLian.set(place, level); }
    int getTmJingLianByPlace(int place) const { return mTmJingLian[place].i(); }
    void initYuanShenJingLian(const Value& login) const;
    void setYuanShenJingLianByPlace(int place, int level) const { yuanshenJingLian.set(place, level); }
    Value getYuanShenJingLianByPlace(int place) const { return yuanshenJingLian[place]; }
    Value getYuanShenJingLianLevelByPlace(int group) const;    // the eight levels of group 1 (42-49) or 2 (34-41)

    // Honour gear, places 0-9: place -> {level, exp}
    Value mRyJingLian = Record{};
    void initRyJingLianData(const Value& login) const;
    void setRyJingLianByPlace(int place, int level, int exp) const { mRyJingLian.set(place, {{"level", level}, {"exp", exp}}); }
    Value getRyJingLianByPlace(int place) const { return mRyJingLian[place]; }

    // The six paths: slot 0-5 -> {index = the server's place, lv}
    Value tbLiuDaoQHList = Record{};
    void initLiuDaoQHList(const Value& levels) const;
    void updateLiuDaoQHList(const Value& change) const;
    int getLiuDaoNum() const;                      // souls, -1 when unknown
    bool checkLiuDaoUpgrade() const;               // a slot could be raised now
};
