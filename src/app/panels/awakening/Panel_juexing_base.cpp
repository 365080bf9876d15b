// The awakening window: acupoints, runes and their decomposition; before the character is awakened, the activation.
#include "app/const/system_ids.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/panels/awakening/awakening.h"
#include "app/ui/hosts/tab_host.h"
#include "app/ui/window.h"

class Panel_juexing_base : public TabHost {
public:
    // Each row gives the tab's button, the panel it opens and the title picture. The button names
    // are used again by the red dots at the end of the file, so rename them together.
    Panel_juexing_base()
        : TabHost("uilayout/UI_juexing_base.csb",
                  {
                      {"btn_1", "Panel_juexing", "jxtitle_name.png"},
                      {"btn_2", "Panel_juexing_fuwen", "jxtitle_fuwen.png"},
                      {"btn_3", "Panel_juexing_fenjie", "jxtitle_split.png"},
                  }) {}

    void onOpen(const Value& args) override {
        // Once awakened, the activation page goes first and the tabs are then refreshed, with
        // isReady() now able to answer true.
        on(EVENT_JUEXING_ACTIVE, [this] {
            LayerManager::close(kActivation, true);
            refreshTabs();
        });
        RedNodeManager::updateForceRedStatus(SystemId::kAwakening);
        TabHost::onOpen(args);
        // The page is laid into this window's own "lay_activation" node, so it comes after
        // TabHost::onOpen.
        if (!isReady()) LayerManager::openPage(kActivation, {}, widget.get("lay_activation"), name, {});
    }

    void onClose(bool byDispose) override {
        TabHost::onClose(byDispose);
        // The page was opened under its own name, so an ordinary close has to take it along.
        if (!byDispose) LayerManager::close(kActivation, true);
    }

private:
    static constexpr char kActivation[] = "Panel_juexing_activate";

    bool isReady() const override { return Awakening::isActive(); }
};
PANEL(Panel_juexing_base, .sampleCommand = Awakening::kSampleCommand);

RED_DOTS({"juexing", "Panel_juexing_base", "btn_1"},
         {"fuwen", "Panel_juexing_base", "btn_2"});
