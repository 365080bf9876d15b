// Two ways to earn money in one window: the tower and the money tree.
#include "app/const/system_ids.h"
#include "app/manager/opening/FunManager.h"
#include "app/ui/hosts/tab_host.h"

class Panel_getmoney_base : public TabHost {
public:
    Panel_getmoney_base()
        : TabHost("UI_getmoney_base.csb",
                  {
                      {"btn_1", "Panel_tower", {}, SystemId::kTower},
                      {"btn_2", "Panel_yaoqianshu", {}, SystemId::kMoneyTree},
                  }) {}

protected:
    Wish wishOf(const Value& args) const override {
        int tab = std::min(TabHost::wishOf(args).tab, tabCount());
        return {FunManager::isOpenById(tabAt(tab).system) ? tab : tabCount() + 1 - tab};
    }
};
PANEL(Panel_getmoney_base);
