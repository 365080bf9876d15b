// Nothing takes the player's hands away: what comes by itself waits while he has a window open, has just touched the screen or
// fights by hand or with a boss. Then it comes in turn, each thing when the one before has gone.
#pragma once
#include <functional>
#include <string>

#include "core/value.h"

namespace FreeHands {

void touched();
bool areFree();                                    // also in a fight
bool haveRested(double ms);                        // nothing was touched for so long
bool windowIsOpen();
void setOut();                                     // a way begins
bool windowCameOnTheWay();                         // one is open, and none was then
bool fightsBoss();
bool isOccupied();                                 // an escort, a dig, an event: no task leads away from it by itself
bool forNews();
void wait(std::function<void()> news);             // told at once when they are free for it; never after a logout

// Called in a moment, as soon as he stands still; not at all if he was led away or killed meanwhile, or looks for something else.
void standAndLook(std::function<void()> look);
void stopLooking();

// A pop-up that announces something. In the window that brought it about it shows at once.
void announce(const std::string& popup, const Value& args, const std::string& broughtAboutIn);

}  // namespace FreeHands
