// The windows of the two soul hunts, and the fusion page, whose tab neither of them shows.
#include "app/const/system_ids.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/growth_steps.h"
#include "app/panels/soul_hunt/edition.h"
#include "app/ui/hosts/tab_host.h"
#include "app/ui/widgets/Com_top_money.h"
#include "app/ui/window.h"

// Both windows share these three tabs and differ only in the layout and in the edition, which
// supplies the first two pages and the system whose red status is updated on opening.
class SoulWindow : public TabHost {
public:
    SoulWindow(const SoulEdition& edition, std::string layout)
        : TabHost(std::move(layout),
                  {
                      {.node = "tab_1", .page = edition.drawPage, .system = SystemId::kStore},
                      {.node = "tab_2", .page = edition.levelPage, .system = SystemId::kStore},
                      {.node = "tab_3", .page = "Panel_liehun_ronghe", .system = SystemId::kPangu},
                  }),
          edition_(edition) {}

    void onOpen(const Value& args) override {
        Com_top_money::createTo(widget);
        TabHost::onOpen(args);
        RedNodeManager::updateForceRedStatus(edition_.system);
    }

protected:
    static constexpr int kFusionTab = 3;

    // Tabs count from 1, so 3 is the fusion page. It is refused before TabHost is asked, whatever
    // its system says.
    bool hasCome(int tab) const override { return tab != kFusionTab && TabHost::hasCome(tab); }

private:
    // Held by reference, so the edition must outlive the window.
    const SoulEdition& edition_;
};

class Panel_liehun_base : public SoulWindow {
public:
    Panel_liehun_base() : SoulWindow(lieHun(), "uilayout/UI_liehun_base.csb") {}
};
PANEL(Panel_liehun_base);

// Until the edition is activated it has no tabs, and shows the draw page, which offers the activation.
class Panel_shouhun_base : public SoulWindow {
public:
    Panel_shouhun_base() : SoulWindow(shouHun(), "uilayout/UI_shouhun_base.csb") {}

    void onOpen(const Value& args) override {
        on(EVENT_SHOUHUN_ACTIVE_STATUS, [this] { refreshActiveState(); });
        // Taken before the first placePage(), which moves this very layer. Read after it, the x
        // might already be the shifted one.
        besideTabs_ = widget.get("layer").x();
        placePage();
        // Before the activation the arguments are dropped, so no tab is asked for while hasCome()
        // refuses them all.
        SoulWindow::onOpen(RedNodeManager::beastSoulsActive() ? args : Value());
    }

private:
    // The activation is read at each call and not kept, so refreshActiveState() need only refresh
    // the tabs when the status changes.
    bool hasCome(int tab) const override { return RedNodeManager::beastSoulsActive() && SoulWindow::hasCome(tab); }

    void refreshActiveState() {
        refreshTabs();
        placePage();
        shouHun().checkDots();
    }

    // Without tabs it stands in the middle of the window.
    void placePage() const {
        // Half the column is 62: a layer laid out at x = 200 stands at 138 without tabs and at 200
        // with them. Each placing starts from the stored x, so repeated calls don't add up.
        constexpr float kTabColumn = 124;
        widget.get("layer").setX(RedNodeManager::beastSoulsActive() ? besideTabs_ : besideTabs_ - kTabColumn / 2);
    }

    float besideTabs_ = 0;
};
PANEL(Panel_shouhun_base, .sampleCommand = kActivateShouHun);

RED_DOTS({"lh_sj", "Panel_liehun_base", "tab_2"},
         {"sh_sj", "Panel_shouhun_base", "tab_2"});

// None of its controls does anything.
class Panel_liehun_ronghe : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_liehun_rh.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/img_lh_rhbg.jpg", true);
        return widget;
    }
};
PANEL(Panel_liehun_ronghe);
