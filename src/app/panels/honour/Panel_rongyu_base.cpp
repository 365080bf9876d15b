// The window of honour and prestige: {tab}.
#include "app/const/system_ids.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/hosts/closed_system.h"
#include "app/ui/hosts/tab_host.h"
#include "app/ui/window.h"

// Hosts two pages as tabs and decides which may be opened. wishOf picks the page to start with,
// hasCome hides the tab buttons unless both pages are there, and allows turns down a tab whose
// system is closed and tells the player why.
class Panel_rongyu_base : public TabHost {
public:
    Panel_rongyu_base()
        : TabHost("uilayout/UI_weiming_base.csb",
                  {
                      {"btn_1", "Panel_rongyu", "rongyu_title.png", SystemId::kHonourLevel},
                      {"btn_2", "Panel_weiming", "weiming_titile.png", SystemId::kHonour},
                  }) {}

private:
    // These numbers are the one-based rows of the table above.
    enum { Honour = 1, Prestige };

    // One tab alone is no choice, and needs no button.
    bool hasCome(int) const override { return TabHost::hasCome(Honour) && TabHost::hasCome(Prestige); }

    Wish wishOf(const Value& args) const override {
        const bool wantsHonour = TabHost::wishOf(args).tab == Honour;
        // A wish for honour is met if its system is open; in the other cases the window starts on
        // prestige.
        return {wantsHonour && FunManager::isOpenById(tabAt(Honour).system) ? Honour : Prestige};
    }

    bool allows(int tab) override {
        const std::string& system = tabAt(tab).system;
        if (FunManager::isOpenById(system)) return true;
        tellWhyClosed(system);
        return false;
    }
};
PANEL(Panel_rongyu_base);
RED_DOTS({"wm_rongyu", "Panel_rongyu_base", "btn_1"});
