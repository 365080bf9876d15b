// The player's currencies at the top of a window, always up to date. Windows of the centre layer get it by themselves.
#pragma once
#include "engine/node.h"

namespace Com_top_money {

void createTo(Node window);                        // once; a second call does nothing
// The bar that shows now, for coins ("img_gold") and diamonds ("img_zuanshi") that fly there; none when no window has one.
Node current();

}  // namespace Com_top_money
