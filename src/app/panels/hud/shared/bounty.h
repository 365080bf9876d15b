// The button of the bounty bosses, and the list that it opens. The phone has it in the skill area, the PC in the centre.
#pragma once
#include "engine/node.h"

namespace Bounty {

void bind(Node button);                            // hides it; a tap opens or closes the list
// Shows or hides the button, and opens the list unless the main task leads to other monsters. True: that task wants the
// target list opened for the next monster in view.
bool checkShowXSOrAttack(Node button);
void handleXSBossDeath(Node button);

Value taskThatWantsArrows();                       // the row of the main task, where it asks for monsters of a grade on this map

}  // namespace Bounty
