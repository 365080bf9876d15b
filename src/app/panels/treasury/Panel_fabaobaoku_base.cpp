// The artefact treasury: its tasks, and the three pages of the flash sale.
#include "app/manager/config/recharge.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/hosts/tab_host.h"
#include "app/ui/sales/threshold_shop.h"
#include "app/ui/window.h"

using Const::Activity_Fkms;

// Hosts four tabs on two kinds of page: the first holds the tasks, and the other three open the
// same sale page with a different number. The tasks decide how long the panel lives, while a sale
// tab depends on having goods in the config.
class Panel_fabaobaoku_base : public TabHost {
public:
    Panel_fabaobaoku_base()
        : TabHost("UI_fbbk_base.csb",
                  {
                      {"btn_1", "Panel_hd_zzbk"},
                      {.node = "btn_2", .page = "Panel_hd_fkms", .args = {{"tab", 1}}},
                      {.node = "btn_3", .page = "Panel_hd_fkms", .args = {{"tab", 2}}},
                      {.node = "btn_4", .page = "Panel_hd_fkms", .args = {{"tab", 3}}},
                  },
                  {.secondOpen = SecondOpen::ChoosesNamedTab}) {}

    Node init(const Value& args) override {
        TabHost::init(args);
        on(EVENT_FBBK_UPDATE_RED, [this] { showDots(); });
        on(EVENT_ACTIVE_STATUS_CHANGE, [this](const Value& event) {
            if (event["id"] == Activity_Fkms) showDots();
        });
        on(EVENT_ACTIVE_OPEN_CHANGE, [this](const Value& event) {
            // The end of the tasks closes the whole panel, even if the sale still runs.
            if (event["id"] == Const::Activity_zzbk && event["status"] == 0) return close();
            if (event["id"] == Activity_Fkms && !shownPage()) choose(kTasks);      // the sale's end has closed its page
        });
        return widget;
    }

private:
    static constexpr int kTasks = 1;
    // Tab 2 is page 1 and tab 4 is page 3. These must match the "tab" arguments given in the
    // constructor.
    static int salePage(int tab) { return tab - kTasks; }

    // The tab of tasks is there without a check.
    bool hasCome(int tab) const override {
        return tab == kTasks || !GameConfigManager::getFkmsDataByIndex(salePage(tab), Activity_Fkms).empty();
    }

    void onTabShown(int tab) override {
        showArtOver(widget.get("bg"), tab == kTasks ? "fbbk_bg_1.png" : "fbbk_bg_2.png");
        showDots();
    }

    // The tab in view gets no dot, so onTabShown() has to call this after each change of tab.
    void showDots() const {
        RedNodeManager::checkZzbkMainRed();
        for (int tab = kTasks + 1; tab <= tabCount(); ++tab)
            RedNodeManager::showRed(tabNode(tab), tab != shownTab() && hasUnseenGoods(Activity_Fkms, salePage(tab)));
    }
};
PANEL(Panel_fabaobaoku_base);
RED_DOTS({"fbbk_fbbk", "Panel_fabaobaoku_base", "btn_1"});
