// The window of demon subduing and the supernatural powers, each plain and by element.
#include "app/const/system_ids.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/hosts/tab_host.h"
#include "app/ui/window.h"

class Panel_fumo_base : public TabHost {
public:
    Panel_fumo_base()
        : TabHost("uilayout/UI_fumo_base.csb",
                  {
                      {"img_tab_fumo", "Panel_fumo", "title_fumo.png", SystemId::kSubduing},
                      {"img_tab_shentong", "Panel_shentong", "st_title.png", SystemId::kPowers},
                      {"img_tab_yuansu", "Panel_fumo_yuansu", "title_fomu_yuansu.png", SystemId::kElementSubduing},
                      {"img_tab_yuansu_st", "Panel_shentong_yuansu", "st_title_yuansu.png", SystemId::kElementPowers},
                  }) {}

    // Only a bonus item that was just used changes the page of the open window.
    void onUpdate(const Value& args) override {
        TabHost::onUpdate(args);
        if (args["tab"] && args["use_id"]) choose(1, args);
    }

private:
    bool hasCome(int tab) const override {
        constexpr int kByElementLevels = 20;
        if (FunManager::getOpenByDataId(tabAt(tab).system)["mode"] == kByElementLevels) return net().checkIsActiveYuanSu();
        return TabHost::hasCome(tab);
    }
};
PANEL(Panel_fumo_base);

RED_DOTS({"roleFM", "Panel_fumo_base", "img_tab_fumo"},
         {"roleST", "Panel_fumo_base", "img_tab_shentong"},
         {"fumoYS", "Panel_fumo_base", "img_tab_yuansu"},
         {"yuansuShenTong", "Panel_fumo_base", "img_tab_yuansu_st"});
