// The button that tells whom the player attacks, and its menu of the modes that the map allows.
#pragma once
#include "engine/node.h"

namespace PkMenu {

void init(Node card);                              // listens for as long as the card lives
void showMode(Node card);

}  // namespace PkMenu
