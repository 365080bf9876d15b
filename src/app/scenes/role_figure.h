// The figure that stands for a job in the choice and the creation of characters.
#pragma once
#include "core/value.h"
#include "engine/node.h"

// What the role wears, or how a new character of its job looks: {vocation, ...}, as the list of characters tells it. The chosen
// one stands in the light, and begins with a blow of its weapon.
void showRoleFigure(Node place, const Value& role, bool chosen);
