#include "app/manager/VipManager.h"

namespace VipManager {

void initVipData(bool) {}
int getGiftHasBuyCount(const Value&) { return 0; }
bool checkVipRed() { return false; }

}  // namespace VipManager
