// The time under a button of the top grid: until an offer or activity ends, or until a battle begins.
#pragma once
#include "app/panels/hud/top/top_button.h"

// A refresh does nothing for a button that is not there.
namespace Badges {

// In a drop-down an activity's own time runs unseen.
void setUp(TopButton button, bool inDropDown = false);

Value systemOfOffer(const Value& activity);        // of the offers that are bought once; nothing for other activities
void refreshSsayTimer(TopButton button, const Value& activity);
void refreshKfjbpTimer(TopButton button);          // the treasure bowl of the server's opening
void refreshSmlbTimer(TopButton button);           // the mystery gift
void refreshXyzbTimer(TopButton button);           // the battle for the king's city
void refreshZzflTimer(TopButton button);           // the advantage of a new server
void refreshKfLsTimer(TopButton button);           // the cross-server league
void refreshSHZCTimer(TopButton button);           // the battlefield of souls

}  // namespace Badges
