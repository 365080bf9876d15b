// Buying in the mall.
#pragma once
#include "core/value.h"

// The shop's limits are kept first, then "bought" gets {msg, result}. False: the same purchase still waits for its answer.
bool buyGoods(const Value& shopId, int count, const Value& bought = {});
