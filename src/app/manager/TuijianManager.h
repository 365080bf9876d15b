// What the game recommends today.
#pragma once
#include "core/value.h"

namespace TuijianManager {

void initData();
void trrigerBylV();                                // after a change of level

}  // namespace TuijianManager
