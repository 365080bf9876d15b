// Awakening and its runes, mastery of the class, the cursed weapon, combo kills.
#pragma once
#include "core/value.h"

struct AwakenState {
    // Awakening: line -> level, skill -> level. Runes: id -> count; skill -> the five slots, "null" an empty one.
    Value juexing_list = Record{}, jxskill_list = Record{}, jxfuwen_bag = Record{}, jxfuwen_euqip = Record{};
    int mIsActiveJX = 0;                           // 1: activated

    void initJueXingList(const Value& login) const;
    void setJueXingListByType(int kind, const Value& index, int level) const;  // kind 1 a line, 2 a skill
    Value getJueXingListByType(int kind, const Value& index) const;
    void initJueXingFuWenBag(const Value& login) const;
    int getJueXingFuWenCount(const Value& rune) const { return jxfuwen_bag[rune].i(); }
    void setJueXingFuWenCount(const Value& rune, int count) const;             // the new total
    void initJueXingFuWenEquip(const Value& login) const;
    const Value& getJueXingFuWenEquip() const { return jxfuwen_euqip; }
    Value getJueXingFuWenEquipBySkill(const Value& skill) const;
    void setJueXingFuWenEquipBySkill(const Value& skill, int slot, const Value& rune) const;

    // Mastery: thirteen types, the last of which asks for all others. type -> {type, level}
    Value zhuanJingList = Record{};
    bool IsZhuanJingActiveSys = false;

    void initZhuanJingList(const Value& levels) const;
    void setZhuanJingList(const Value& type, int level) const;
    int getZhuanJingLevelByType(const Value& type) const { return zhuanJingList[type]["level"].i(); }
    void setActiveZhuangJingSys(const Value& state) {
        if (state == 1) IsZhuanJingActiveSys = true;
    }
    bool getActiveZhuangJingSys() const { return IsZhuanJingActiveSys; }
    bool IsZhuangJingMaxLv() const;                // the others are ready for the next level of the last
    bool chkZhuanJingUpgrade() const;

    int nZuZhouHuanWuLv = 0;                       // of the cursed weapon, 0 before it is activated
    void setZuZhouHuanWuLv(const Value& level) {
        if (level) nZuZhouHuanWuLv = level.i();
    }
    int getZuZhouHuanWuLv() const { return nZuZhouHuanWuLv; }
    bool getIsOpenZuZhouHuanWu() const { return nZuZhouHuanWuLv > 0; }
    bool chkZuZhouHuanWuUpgrade() const;

    // Combo kills: each pair of equipment places, 2 and 3 to 8 and 9, gives a skill of the lower piece's level.
    bool IsActiveLianZhan = false;
    Value tbSkillLianZhan = List{};                // the skills in their order, -1 for none

    void setLianZhanIsActive(const Value& state) { IsActiveLianZhan = state == 1; }
    bool getLianZhanIsActive() const { return IsActiveLianZhan; }
    void setLianZhanSkill(const Value& order);     // {intValue, intValue2, intValue3, strValue}
    const Value& getLianZhanSkill() const { return tbSkillLianZhan; }
    int getLianJiSkillLvByPos(int place1, int place2) const;
    Value getLianJiSkillCfg() const;               // the row of each pair's skill
    bool getIsHaveEquip(int place, const Value& worn) const;   // the bag has a better piece for the place
    bool chkLianJiSkillSet() const;                // a learnt skill has no slot
    bool chkLianJiSet() const;
};
