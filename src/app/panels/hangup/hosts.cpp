// The two windows of offline hosting: one where the level sets the hours, one where they are a stock of stamina.
#include "app/const/system_ids.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/checks.h"
#include "app/ui/hosts/tab_host.h"
#include "engine/layout.h"

class Panel_hangup_base : public TabHost {
public:
    Panel_hangup_base()
        : TabHost("UI_hangup_base.csb", {{"tab_1", "Panel_hangup", "hangup_title.png"}, {"tab_2", "Panel_saodang", "sd_title.png"}}) {}

    Node init(const Value& args) override {
        TabHost::init(args);
        widget.get("tabs").setVisible(canSweep());
        Layout::arrange(widget);
        return widget;
    }

    void onOpen(const Value& args) override {
        TabHost::onOpen(args);
        if (canSweep()) RedNodeManager::checkHangUp();
    }

protected:
    bool hasCome(int tab) const override { return tab == 1 || canSweep(); }
    bool allows(int tab) override { return hasCome(tab) && TabHost::allows(tab); }

private:
    static bool canSweep() { return FunManager::isOpenById(SystemId::kSweep); }
};
PANEL(Panel_hangup_base);

RED_DOTS({"saodang", "Panel_hangup_base", "tab_2"});

// For a server that keeps stamina, and so answers 3027 in another sense than the window above expects. The command of its system
// in SysOpens.json then names this one.
class Panel_hangup_tili_base : public TabHost {
public:
    Panel_hangup_tili_base() : TabHost("UI_hangup_tili_base.csb", {{"tab_1", "Panel_hangup_tili"}, {"tab_2", "Panel_hangup_time"}}) {
        var.set("setSelected", [this](const Value& tab) { choose(tab.i()); });
    }
};
PANEL(Panel_hangup_tili_base, .sampleCommand = "gmstamina");
