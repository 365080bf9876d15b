// Two pop-ups that nobody asks for: a piece of the guild's storehouse that makes a pair with the player's own, and the sets
// that the player completes, one after the other.
#pragma once
#include "core/value.h"

namespace TipsLayerManager {

void init();
void dispose();

void openFamilyTips(const Value& tip);  // {strValue = item id, strValue2 = its realId, type = its mate is 1 worn, 2 in the bag}
void openTzjhPanel();                              // the oldest set that waits

}  // namespace TipsLayerManager
