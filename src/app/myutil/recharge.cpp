/*
 * Opens the recharge window and guards what needs a privilege. checkPrivilege answers at once; the
 * offer it opens on a refusal acts later, through a callback.
 */
#include "app/myutil/recharge.h"

#include "app/editions.h"
#include "app/manager/layers/LayerManager.h"
#include "app/net/NetClient.h"

namespace MyUtil {

// Editions in traditional Chinese begin on the page of the privileges.
void showRechargePanel() { LayerManager::open("Panel_hd_sclb_base", game::isTW() ? Value(Record{{"type", 6}}) : Value()); }

bool checkPrivilege(int kind, int level, const std::string& window) {
    if (net().checkVipLevel(kind, level)) return true;
    // Copies the kind and the window's name, since it runs after this function has returned.
    auto get = [kind, window] {
        LayerManager::open("Panel_vip_base", {{"tab", kind}});
        if (!window.empty()) LayerManager::close(window);
    };
    LayerManager::open("Panel_vip_tips", {{"vip_type", kind}, {"lv", level}, {"sure_call", get}});
    return false;
}

}  // namespace MyUtil
