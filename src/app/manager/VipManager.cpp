#include "app/manager/VipManager.h"

namespace VipManager {

void initVipData(bool) {}
bool checkVipRed() { return false; }

}  // namespace VipManager
