// Taps that come too late: they mean what stood there a moment ago. Such a tap neither presses what stands there now nor moves the
// hero. LayerManager tells of its windows; who else takes something away, or puts something in its place, tells it here.
#pragma once
#include "engine/node.h"

namespace LateTaps {

// From now on they meet nothing. "ended" hears of those that nobody else sees.
using TouchHandler = std::function<void(const Touch&)>;
void watch(const Node& interface, const Node& windows, const Node& bottom, TouchHandler ended);
void touchEnded(const Touch& touch);               // of all others
void forget();                                     // what comes now has seen the screen as it is

void cameUnderTheFinger();                         // a window, or another price: the second half of a double tap does not mean it
void closed(const Node& panel, bool isWindow);     // else it belongs to the HUD, whose other buttons may be tapped at once
void backdropCame();                               // a tap that was on its way to the HUD goes on to it
void viewChanged();                                // by itself
void mapChanged();
void buttonFolded(const Node& button);             // of the HUD, by itself

bool mayMoveHero(Vec2 point);

}  // namespace LateTaps
