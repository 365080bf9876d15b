// Flying swords, strange beasts and demon form.
#pragma once
#include "core/value.h"

struct BeastState {
    Value feijianList = Record{}, feijianHHList = Record{}, yishouList = Record{}, yishouHHList = Record{};
    Value mFeijianhdgmList = Record{}, mFeijianhdlqList = Record{}, mYiShouhdgmList = Record{}, mYiShouhdlqList = Record{};
    Value tbRuMo = Record{};
    int mFeiJianBuyCount = 0, mYishouBuyCount = 0;
};
