// What the game recommends today.
#pragma once
#include "core/value.h"

namespace TuijianManager {

void initData();
void updateTuijianState();                         // tells of the one of today: EVENT_JINRITUIJIAN_STATE {id}
void forceRefresh();                               // lists them anew, after a purchase
void trrigerBylV();                                // after a change of level

}  // namespace TuijianManager
