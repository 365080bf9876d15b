// What a map asks of those who want to enter it. The server decides; this is what the screens show.
#pragma once
#include <string>

#include "core/value.h"

namespace MyUtil {

struct JoinConditions {
    bool met = true;                               // all of them
    // For display, in the order of the table: {state = met, text, text1 = another wording, checkType = the kind}. The level
    // also has par and bType = checkLv, for screens with words of their own.
    Value entries = List{};
    std::string obstacle() const;                  // the text of the first that isn't met; empty without one
};
JoinConditions getMapJoinConditions(const Value& mapId);       // a map without a row in the table is open

}  // namespace MyUtil
