// The window of the five transformation tiers. A tier's tab shows once the tier before it has opened.
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/panels/transformation/tiers.h"
#include "app/ui/hosts/tab_host.h"
#include "app/ui/window.h"

// The order of kTransformationTiers numbers the buttons: the first tier gets btn_1, and its key
// completes the panel name, as in Panel_huashen. The red dots below are tied to these button
// numbers, so both must change together.
static std::vector<PageTab> tierTabs() {
    std::vector<PageTab> tabs;
    for (const TransformationTier* tier : kTransformationTiers)
        tabs.push_back({"btn_" + std::to_string(tabs.size() + 1), std::string("Panel_") + tier->key, tier->title, tier->system});
    return tabs;
}

class Panel_huashen_base : public TabHost {
public:
    Panel_huashen_base() : TabHost("uilayout/UI_huashen_base.csb", tierTabs()) {}

    void onOpen(const Value& args) override {
        // A system can open while the window is up, and its opening may bring in the next tab.
        on(EVENT_SYSTEM_OPEN, [this] { refreshTabs(); });
        TabHost::onOpen(args);
    }

private:
    // Tabs count from 1. Tab 3 asks whether the system of tab 2 is open; tab 1 has none before it.
    bool hasCome(int tab) const override { return tab == 1 || FunManager::isOpenById(tabAt(tab - 1).system); }
};
PANEL(Panel_huashen_base);

RED_DOTS({"hs_tab", "Panel_huashen_base", "btn_1"},
         {"hj_tab", "Panel_huashen_base", "btn_2"},
         {"hm_tab", "Panel_huashen_base", "btn_3"},
         {"hss_tab", "Panel_huashen_base", "btn_4"},
         {"hy_tab", "Panel_huashen_base", "btn_5"},
         {"hs_exp", "Panel_huashen", "btn_get_exp"},
         {"hj_exp", "Panel_huajie", "btn_get_exp"},
         {"hss_exp", "Panel_huasheng", "btn_get_exp"},
         {"hy_exp", "Panel_huayu", "btn_get_exp"});
