// Flying swords, strange beasts and demon form.
#pragma once
#include "native/world/ghost.h"

struct BeastState {
    Value feijianList = Record{}, feijianHHList = Record{}, yishouList = Record{}, yishouHHList = Record{};
    Value mFeijianhdgmList = Record{}, mFeijianhdlqList = Record{}, mYiShouhdgmList = Record{}, mYiShouhdlqList = Record{};
    Value tbRuMo = Record{};
    int mFeiJianBuyCount = 0, mYishouBuyCount = 0;

    // Of anybody on the map; without a record the player's own
    void upDataFeiJianShow(const CCNetGhost& = {}) {}          // the mount
    void setRuMoShowResId(const CCNetGhost& = {}, const Value& = {}) {}        // the demon form

    void initFeiJianList(const Value&) {}
    void initYiShouList(const Value&) {}
    void initFeiJianHHList(const Value&) {}
    void initYiShouHHList(const Value&) {}
    void initFeiJianHdgmList(const Value&) {}
    void initFeiJianHdlqList(const Value&) {}
    void initYiShouHdgmList(const Value&) {}
    void initYiShouHdlqList(const Value&) {}
    void initRuMoList(const Value&) {}
};
