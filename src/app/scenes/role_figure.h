// The figure that stands for a job in the choice and the creation of characters.
#pragma once
#include "engine/node.h"

// How a new character of this job looks. The chosen one stands in the light, and begins with a blow of its weapon.
void showRoleFigure(Node place, int job, bool chosen);
