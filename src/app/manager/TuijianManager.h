// What the game recommends today.
#pragma once
#include "core/value.h"

namespace TuijianManager {

void initData();

}  // namespace TuijianManager
