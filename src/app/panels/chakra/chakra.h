// What the chakra wheel and its tip share.
#pragma once
#include "core/value.h"

// What an attribute of the wheel gives at a level, by its row: a number, or a range {low, high}.
inline Value chakraValue(const Value& row, int level) {
    Value perLevel = row["magicPars"][1];
    if (perLevel.size() > 1) return List{level * perLevel[1].num(), level * perLevel[2].num()};
    return level * perLevel[1].num() / (row["gap"].num() > 0 ? row["gap"].num() : 1);
}
