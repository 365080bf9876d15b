// The artefact window: magic treasures, formations and divine swords.
#include "app/const/system_ids.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/hosts/tab_host.h"
#include "app/ui/hosts/wanted_tab.h"

class Panel_specail_base : public TabHost {
public:
    Panel_specail_base()
        : TabHost("uilayout/UI_specail_base.csb",
                  {
                      {"tab_fabao", "Panel_fabao", "title_fabao.png", SystemId::kMagicTreasure},
                      {"tab_zhenfa", "Panel_zhenfa", "title_zhenfa.png", SystemId::kFormation},
                      {"tab_shenjian", "Panel_shenjian", "title_shenjian.png", SystemId::kDivineSword},
                  }) {}

private:
    // A closed tab gives way to the first, and the first to the second. That is all: no further one is tried.
    Wish wishOf(const Value& args) const override {
        const Value named = wantedTab(args);
        const int tab = named ? named.i() : 1;
        if (tab < 1 || tab > tabCount()) return {};
        if (FunManager::isOpenById(tabAt(tab).system)) return {tab};
        return {tab == 1 ? 2 : 1};
    }

    void onFirstTabRefused(int) override {}
};
PANEL(Panel_specail_base);

RED_DOTS({"sprcail_fabao", "Panel_specail_base", "tab_fabao"},
         {"sprcail_zhenfa", "Panel_specail_base", "tab_zhenfa"},
         {"sprcail_shenjian", "Panel_specail_base", "tab_shenjian"});
