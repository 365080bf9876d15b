/*
 * Takes a window and leaves it just as it was.
 */
#include "app/ui/Com_top_money.h"

namespace Com_top_money {

void createTo(Node) {}

}  // namespace Com_top_money
