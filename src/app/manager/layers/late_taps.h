// Taps that come too late: they mean what stood there a moment ago. Such a tap neither presses what stands there now nor moves the
// hero. LayerManager tells of its windows; who else takes something away, or puts something in its place, tells it here.
#pragma once
#include "engine/node.h"

namespace LateTaps {

// From now on they meet nothing. "ended" hears of those that nobody else sees.
using TouchHandler = std::function<void(const Touch&)>;
void watch(const Node& interface, const Node& windows, const Node& hud, TouchHandler ended);
void forget();                                     // what comes now has seen the screen as it is

void windowOpened();
void windowClosed(const Node& window);
void hudPartClosed(const Node& part);              // what the HUD shows in its place may be tapped at once
void backdropCame();  // a tap that was on its way to the HUD gets there, and does not close the window unread
void priceChanged();  // nor may a double tap pay the next price unread
void buttonFolded(const Node& button);  // by itself, as a part of the HUD
void viewChanged();  // by itself

bool mayMoveHero(Vec2 point);

}  // namespace LateTaps
