// The foes' side of a fight.
#pragma once
#include "practice/rules/call.h"

namespace Practice {

// Who was struck remembers it: the state's "foes" has for each when he was struck first and last, when he strikes next, and
// from where he came.
void anger(const Call& call, const Value& foe);

}  // namespace Practice
