// The gem holes of worn equipment, and the levels of the Pangu and Kaitian sets.
#pragma once
#include "core/value.h"

struct GemState {
    // Place -> {index = place, list = its five holes}. A hole is "null" while closed, "" while empty, else the gem's id.
    Value gemList = Record{};
    bool gemOpenState = false;                     // a closed hole could be opened now

    void _initGemList(const Value& places) const;  // of the login record
    void setGemOpenState();                        // finds out anew

    // Place -> level
    Value mPanGuEquip = Record{}, mKaiTianEquip = Record{};
    void _initPanGuEquip(const Value& login);
    void _initKaiTianEquip(const Value& login);
    int getPanGuSuitLv() const;                    // the lowest level of all places, 10 at most
    int getKaiTianSuitLv() const;
    const Value& getAllPanGuInfo() const { return mPanGuEquip; }
    const Value& getAllKaiTianInfo() const { return mKaiTianEquip; }
    int getPanGuEquipByIndex(int place) const { return mPanGuEquip[place].i(); }
    int getKaiTianEquipByIndex(int place) const { return mKaiTianEquip[place].i(); }
    void setPanGuEquipByIndex(int place, int level) const { mPanGuEquip.set(place, level); }
    void setKaiTianEquipByIndex(int place, int level) const { mKaiTianEquip.set(place, level); }
};
