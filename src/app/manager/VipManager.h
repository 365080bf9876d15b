// Membership and its gifts.
#pragma once
#include "core/value.h"

namespace VipManager {

void initVipData(bool silent = false);
int getGiftHasBuyCount(const Value& gift);
bool checkVipRed();                                // something waits in the recharge window

}  // namespace VipManager
