// The window of the treasure collection: the atlas, and the storehouse. {index} names the tab.
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/hosts/tab_host.h"
#include "app/ui/window.h"

// Hosts the two tabs and keeps the red dot on that of the storehouse. When a treasure has been put
// on, the event refreshes the dot and shows the page again. An index below 1 is raised to 1, the
// first tab.
class Panel_xszc_base : public TabHost {
public:
    Panel_xszc_base()
        : TabHost("UI_xszc_base.csb", {{"tab_1", "Panel_xszc_tujian", "zctj.png"}, {"tab_2", "Panel_xszc_baoku", "xsbk.png"}}) {}

    void onOpen(const Value& args) override {
        on(EVENT_XSZC_EQUIP_CHANGED, [this] {
            showDot();
            showPage();
        });
        showDot();
        TabHost::onOpen(args);
    }

private:
    static constexpr int kStorehouse = 2;

    Wish wishOf(const Value& args) const override { return {std::max(1, args["index"].i())}; }
    void showDot() const { RedNodeManager::showRed(tabNode(kStorehouse), net().canRequireZhenBao()); }
};
PANEL(Panel_xszc_base);
