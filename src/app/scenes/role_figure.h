#pragma once
#include "engine/node.h"

void showRoleFigure(Node place, int job);          // how a new character of this job looks, moving
