// The guild.
#pragma once
#include "core/value.h"

struct FamilyState {
    Value _familyInfo = Record{{"_pkFamily", List{}}};
    int _familyApply = 0;

    void setDiduiFamilys(const Value&) {}
    void sendMsgAndGetFamilyInfo() {}
};
