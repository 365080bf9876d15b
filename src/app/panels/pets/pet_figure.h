// A pet drawn large in a window.
#pragma once
#include "engine/node.h"

// From its design row, in place of the one before. The offset is that of the art.
void showPetFigure(Node place, const Value& row, Vec2 offset = {});
