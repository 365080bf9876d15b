// Turning the pages of a grid with a finger.
#pragma once
#include <functional>

#include "engine/node.h"

// A touch that begins on the area and travels upwards turns on (1), one downwards back (-1). Its cells still take taps.
void onPageSwipe(Node area, std::function<void(int step)> turn);
