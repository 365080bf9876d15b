// What was done to worn equipment: strengthening, gems, sets, refinement.
#pragma once
#include "core/value.h"

// Plain public state that checks nothing on writing, so whoever changes a field must keep it in
// line with the others.
struct EquipState {
    // These start as empty records and not as empty values, so keys can be looked up and set
    // before anything was stored.
    Value intensifyList = Record{}, yuansuIntensifyList = Record{}, feishengintensifyList = Record{}, zhuanshengIntensifyList = Record{},
          zhulingList = Record{}, tbSHQPGongMingState = Record{};

    Value gemList = Record{};
    bool gemOpenState = false;
    Value mPanGuEquip = Record{}, mKaiTianEquip = Record{};

    Value ringJingLian = Record{}, mEquipKaiGuang = Record{}, mEquipKaiGuangFM = Record{}, mPanguJingLian = Record{}, mEquipSHQP = Record{},
          mRyJingLian = Record{}, mTmJingLian = Record{}, yuanshenJingLian = Record{}, tbLiuDaoQHList = Record{};
    bool mIsActiveKG = false, mIsActiveFuMo = false, mIsActiveSHQP = false;
    // The five numbers stand in the same order as the five records on the next line; keep both in
    // step when a kind is added.
    int mActiveRYZB = 0, mActiveSJZB = 0, mActiveSXZB = 0, mActiveFSZB = 0, mActiveTMZB = 0;
    Value mRYZBList = Record{}, mSJZBList = Record{}, mSXZBList = Record{}, mFSZBList = Record{}, mTMZBList = Record{};
    int mLeftJLRingCount = 0;

    // The init methods down to the end leave both their argument and the struct untouched, so
    // their order does not matter.
    void _initIntensifyList(const Value&) {}
    void _initYuanuSIntensifyList(const Value&) {}
    void _initFsIntensifyList(const Value&) {}
    void _initZhuanShengIntensifyList(const Value&) {}
    void _initZhulingList(const Value&) {}
    void initSanHunQiPoGongMingList(const Value&) {}

    void _initGemList(const Value&) {}
    void _initPanGuEquip(const Value&) {}
    void _initKaiTianEquip(const Value&) {}
    void setGemOpenState() {}

    void initRingJingLian(const Value&) {}
    void initRyJingLianData(const Value&) {}
    void initTmJingLianData(const Value&) {}
    void initYuanShenJingLian(const Value&) {}
    void initEquipKaiGuang(const Value&) {}
    void initLiuDaoQHList(const Value&) {}
    void initZBList(const Value&) {}
};
