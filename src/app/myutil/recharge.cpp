#include "app/myutil/recharge.h"

#include "app/game.h"
#include "app/manager/LayerManager.h"

namespace MyUtil {

void showRechargePanel() { LayerManager::open("Panel_hd_sclb_base", game::isTW() ? Record{{"type", 6}} : Value()); }

}  // namespace MyUtil
