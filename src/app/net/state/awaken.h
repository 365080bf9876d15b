// Awakening, class specialisation, the cursed weapon and combo kills.
#pragma once
#include "core/value.h"

struct AwakenState {
    Value juexing_list = Record{}, jxskill_list = Record{}, jxfuwen_bag = Record{}, jxfuwen_euqip = Record{}, zhuanJingList = Record{}, tbSkillLianZhan = Record{};
    int mIsActiveJX = 0;
    bool IsZhuanJingActiveSys = false, IsActiveLianZhan = false;
    int nZuZhouHuanWuLv = 0;
};
