// Learnt skills and the quick bar.
#pragma once
#include "core/value.h"

struct SkillState {
    Value skillInfo = Record{};                    // prefix -> skill record
    Value quickBarList = Record{};                 // slot -> {index, type, id, isOpen}
    Value settingList = Record{};                  // settings kept by the server

    Value getSkill(const Value& prefix) const;     // nothing when it is not learnt
    Value getLimitSkills() const;                  // those that expire, as entries of the quick bar; nothing without any
    bool checkSkillUpGrade() const;                // one of them can be raised now

    void useSkill(const Value& row, const Value& cast) const;  // its cooldown starts
    void sendEnterChaint(const Value& fullId, int x, int y) const;
    void sendBreakSkill(const Value& prefix) const;

    void _initSkillInfo(const Value&) {}           // the learnt skills of the login record
    void _initQuickBar(const Value&) {}
};
