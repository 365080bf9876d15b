// Membership and its gifts.
#pragma once
#include "core/value.h"

namespace VipManager {

void initVipData(bool silent = false);
bool checkVipRed();                                // something waits in the recharge window

}  // namespace VipManager
