// Awakening, class specialisation, the cursed weapon and combo kills.
#pragma once
#include "core/value.h"

struct AwakenState {
    Value juexing_list = Record{}, jxskill_list = Record{}, jxfuwen_bag = Record{}, jxfuwen_euqip = Record{}, zhuanJingList = Record{}, tbSkillLianZhan = Record{};
    int mIsActiveJX = 0;
    bool IsZhuanJingActiveSys = false, IsActiveLianZhan = false;
    int nZuZhouHuanWuLv = 0;

    void initJueXingList(const Value&) {}
    void initJueXingFuWenBag(const Value&) {}
    void initJueXingFuWenEquip(const Value&) {}
    void initZhuanJingList(const Value&) {}
    void setActiveZhuangJingSys(const Value&) {}
    void setZuZhouHuanWuLv(const Value&) {}
    void setLianZhanIsActive(const Value&) {}
    void setLianZhanSkill(const Value&) {}
};
