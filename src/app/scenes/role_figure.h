// The figure that stands for a job in the choice and the creation of characters.
#pragma once
#include "engine/node.h"

void showRoleFigure(Node place, int job);          // how a new character of this job looks, moving
