// In windows, a soft light takes the place of missing effects, on a long button or a link along its edge.
#pragma once
#include <functional>

#include "engine/node.h"

// It swells and fades once for each loop; with 0 loops it breathes for ever.
void playGlow(const Node& place, int loops, std::function<void()> ended);
