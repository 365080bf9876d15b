// Learnt skills and the quick bar.
#pragma once
#include "core/value.h"

struct SkillState {
    Value skillInfo = Record{};                    // prefix -> skill record
    Value quickBarList = Record{};                 // slot -> {index, type, id, isOpen}
    Value settingList = Record{};                  // settings kept by the server
};
