// The operator's offers of talismans, as a row of buttons on the hunt's page. Each glows once a day until it is tapped.
#pragma once
#include "engine/node.h"

// Finds the offers by itself, again on each new day, for as long as the banner ("panel_active") lives.
void showTalismanOffers(Node banner);
