// The window of the calamity stages: a tab for each family of gear.
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/net/state/calamity_gear.h"
#include "app/ui/hosts/tab_host.h"

// The number given to calamityGear() is the family's type, the same that its page passes to
// StagePage, so button, page and type must be kept in step.
class Panel_zaibian_base : public TabHost {
public:
    // The gear of types 1 to 5 must exist when the window is built, because each result is
    // dereferenced at once to take its system.
    Panel_zaibian_base()
        : TabHost("UI_zaibian_base.csb",
                  {
                      {.node = "btn_1", .page = "Panel_rongyu_zaibian", .system = calamityGear(1)->system},
                      {.node = "btn_2", .page = "Panel_shenjie_zaibian", .system = calamityGear(2)->system},
                      {.node = "btn_3", .page = "Panel_shengxiao_zaibian", .system = calamityGear(3)->system},
                      {.node = "btn_4", .page = "Panel_feisheng_zaibian", .system = calamityGear(4)->system},
                      {.node = "btn_5", .page = "Panel_tumo_zaibian", .system = calamityGear(5)->system},
                  },
                  {.secondOpen = SecondOpen::ChoosesNamedTab}) {}
};
PANEL(Panel_zaibian_base);

RED_DOTS({"wm_rongyuzb", "Panel_zaibian_base", "btn_1"},
         {"zb_shenjie", "Panel_zaibian_base", "btn_2"},
         {"zb_feisheng", "Panel_zaibian_base", "btn_4"},
         {"zb_tumo", "Panel_zaibian_base", "btn_5"});
