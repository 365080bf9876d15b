// The window of the divine furnace: a tab for each of its three pieces.
#include <set>

#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/hosts/tab_host.h"
#include "app/ui/hosts/wanted_tab.h"
#include "app/ui/window.h"

class Panel_shenlu_base : public TabHost {
public:
    Panel_shenlu_base()
        : TabHost("UI_shenlu_base.csb",
                  {
                      {.node = "tab_1", .page = "Panel_shenlu_xuanbing", .name = "xuanbing"},
                      {.node = "tab_2", .page = "Panel_shenlu_xueyu", .name = "xueyu"},
                      {.node = "tab_3", .page = "Panel_shenlu_lingbao", .name = "lingbao"},
                  }) {}

private:
    Wish wishOf(const Value& args) const override {
        constexpr int kWhenNoneIsOpen = 2;
        if (wantedTab(args)) return TabHost::wishOf(args);
        for (int tab = 1; tab <= tabCount(); ++tab)
            if (FunManager::checkIsOpen(name, tab, true)) return {tab};
        return {kWhenNoneIsOpen};
    }

    // Guides hear again of the pages that were hidden before, not only of the one just left.
    void onTabShown(int tab) override {
        hidden_.erase(tab);
        for (int other : hidden_) net().dispatchEvent(EVENT_PANEL_CLOSED, {{"pName", pageName(other)}});
        if (last_ && last_ != tab) hidden_.insert(last_);
        last_ = tab;
        RedNodeManager::checkShenLuPanel();
    }

    std::set<int> hidden_;
    int last_ = 0;
};
PANEL(Panel_shenlu_base);

RED_DOTS({"SL_1", "Panel_shenlu_base", "tab_1"},
         {"SL_2", "Panel_shenlu_base", "tab_2"},
         {"SL_3", "Panel_shenlu_base", "tab_3"});
