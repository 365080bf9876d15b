// What the windows and trackers of the cross-server maps do alike.
#pragma once
#include "app/ui/panel.h"

namespace CrossMaps {

// From a page of the hub, which closes. While the activity does not run the player is told so, or that its system is still closed.
void enterFromHub(const Value& mapId, bool runs, const Value& system = {});

PanelAlign besideTopButtons();                     // the place of a tracker's round button
void walkTo(const Value& mapId, int x, int y);

double secondsOf(const Value& ms);                 // whole ones, rounded up
bool isNumber(const Value& field);                 // a number, or a text that reads as one
bool tellsNumber(const Value& message, Key field); // the same, and it was not left out

}  // namespace CrossMaps
