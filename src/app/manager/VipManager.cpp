#include "app/manager/VipManager.h"

namespace VipManager {

void initVipData(bool) {}

}  // namespace VipManager
