// The VIP window: the gifts of the levels, and the privilege cards.
#include "app/manager/recharge/VipManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/checks.h"
#include "app/ui/hosts/tab_host.h"
#include "app/ui/hosts/way_back.h"
#include "app/ui/widgets/Com_top_money.h"
#include "app/ui/window.h"

// Frames the gift page and the card page as two tabs under a money bar. The arguments it opens
// with also hold the way back, which is followed on closing. A claim on the gift page may raise a
// flag in VipManager, and a close that is no disposal answers it by opening the first-recharge
// window.
class Panel_vip_base : public TabHost {
public:
    Panel_vip_base()
        : TabHost("UI_vip_base.csb", {{.node = "btn_1", .page = "Panel_vip_fuli", .name = "fuli"},
                                      {.node = "btn_2", .page = "Panel_vip_tequan", .name = "tequan"}}) {}

    void onOpen(const Value& args) override {
        Com_top_money::createTo(widget);
        wayBack_ = WayBack(args);
        TabHost::onOpen(args);
    }

    void onClose(bool byDispose) override {
        TabHost::onClose(byDispose);
        RedNodeManager::checkMainVip();
        wayBack_.follow(byDispose);
        if (!byDispose && VipManager::getShowXfysFlag()) {
            LayerManager::open("Panel_firstrecharge");
            net().dispatchEvent(EVENT_ZZFL_UPDATE);
        }
        // Cleared on disposal too, so a raised flag can't open that window after a later visit.
        VipManager::setShowXfysFlag(false);
    }

private:
    WayBack wayBack_;
};
PANEL(Panel_vip_base);

RED_DOTS({"vipFuli", "Panel_vip_base", "btn_1"},
         {"vipTeQuan", "Panel_vip_base", "btn_2"});
