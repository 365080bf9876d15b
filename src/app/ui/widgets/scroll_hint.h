// The arrow that tells of more goods: it shows on each day until the player has once scrolled the list to its end.
#pragma once
#include <string>

#include "app/ui/widgets/Com_listView.h"

// The plain arrow: it shows while more lies below. After each building of the list.
void showScrollHint(const Com_listView& list, Node arrow);

// After each building of the list. The day is kept in the player's settings under the key.
void showDailyScrollHint(const Com_listView& list, Node arrow, const std::string& key, bool horizontal = false);
