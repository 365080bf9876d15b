#include "app/myutil/recharge.h"

#include "app/game.h"
#include "app/manager/LayerManager.h"

namespace MyUtil {

// Editions in traditional Chinese begin on the page of the privileges.
void showRechargePanel() { LayerManager::open("Panel_hd_sclb_base", game::isTW() ? Value(Record{{"type", 6}}) : Value()); }

}  // namespace MyUtil
