#pragma once
#include "engine/node.h"

// What drifts through the air of a map, by its look: petals, leaves, snow or sparks. It lies over the figures, and costs
// nothing unless it is drawn.
Node createWeather();
