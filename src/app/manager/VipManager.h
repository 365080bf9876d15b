// Membership and its gifts.
#pragma once
#include "core/value.h"

namespace VipManager {

void initVipData(bool silent = false);
int getGiftHasBuyCount(const Value& gift);
bool checkVipRed();                                // something waits in the recharge window
void sendRecharge(const Value& goodsId, const Value& giftId = {});     // asks for the order of a row of GameRecharge

}  // namespace VipManager
