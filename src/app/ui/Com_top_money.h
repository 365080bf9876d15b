// The currencies at the top of a window.
#pragma once
#include "engine/node.h"

namespace Com_top_money {

void createTo(Node window);

}  // namespace Com_top_money
