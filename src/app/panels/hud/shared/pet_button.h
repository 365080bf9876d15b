// The button that calls the pet out or sends it to rest: in the phone's centre and in the PC's skill bar.
#pragma once
#include "engine/widgets.h"

namespace PetButton {

void bind(Button button);                          // its tap, its picture, and visible when pets are open
void handlePetState(Button button);                // on EVENT_PET_CHANGE

}  // namespace PetButton
