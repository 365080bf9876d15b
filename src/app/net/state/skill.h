// Learnt skills. A full skill id is the skill's prefix with the level in three digits behind it: 210001003.
#pragma once
#include "core/value.h"

struct SkillState {
    // Prefix -> {id, lv, exp, model = the row of that level, cdEndTime = when it is ready, invaildTime = when it expires};
    // both times by the local clock, ms.
    Value skillInfo = Record{};

    Value getSkill(const Value& prefix) const;     // nothing when it is not learnt
    Value getLimitSkills() const;                  // those that expire, as entries of the quick bar; nothing without any
    bool checkSkillUpGrade() const;                // one of them can be raised now

    void useSkill(const Value& row, const Value& cast) const;  // its cooldown starts
    void sendEnterChaint(const Value& fullId, int x, int y) const;
    void sendBreakSkill(const Value& prefix) const;

    void _initSkillInfo(const Value& learnt) const;            // of the login record
    void activeCardSkill() const;                  // of the divine cards
};
