// What the dots of the divine cards and their pages ask alike.
#pragma once
#include "core/value.h"

namespace RedNodeManager {

inline constexpr int kCopiesOfAFusion = 3;

bool canBeFused(const Value& card);                // a row of GameCard

}  // namespace RedNodeManager
