// What a map asks of those who want to enter it.
#pragma once
#include "core/value.h"

namespace MyUtil {

struct JoinConditions {
    bool met = true;
    Value entries = List{};                        // {state, text, text1, par, bType, checkType} each, for display
};
JoinConditions getMapJoinConditions(const Value& mapId);

}  // namespace MyUtil
