/*
 * Sends a recharge request as one message with two integers, the goods in intValue and the gift in
 * intValue2.
 */
#include "app/manager/VipManager.h"

#include "app/net/NetClient.h"

namespace VipManager {

void initVipData(bool) {}
int getGiftHasBuyCount(const Value&) { return 0; }
bool checkVipRed() { return false; }

void sendRecharge(const Value& goodsId, const Value& giftId) {
    net().sendPbMsg(C_3004_Int2IdMsg, {{"intValue", goodsId.i()}, {"intValue2", giftId.i()}});
}

}  // namespace VipManager
