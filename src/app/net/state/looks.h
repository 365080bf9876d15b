// Fashions and titles.
#pragma once
#include "core/value.h"

struct LooksState {
    Value fashionList = Record{}, titleList = Record{};
};
