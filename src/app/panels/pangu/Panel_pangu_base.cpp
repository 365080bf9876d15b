// The window of the Pangu gear and of heaven-opening.
#include "app/const/system_ids.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/hosts/tab_host.h"

// Opens each of two pages from its own tab button and ties it to the system it belongs to.
class Panel_pangu_base : public TabHost {
public:
    Panel_pangu_base()
        : TabHost("uilayout/UI_pangu_base.csb",
                  {
                      {.node = "btn_1", .page = "Panel_pangu", .system = SystemId::kPangu},
                      {.node = "btn_2", .page = "Panel_kaitian", .system = SystemId::kKaitian},
                  }) {}
};
PANEL(Panel_pangu_base);

// Two dots sit on the tab buttons above, the third on the refining button inside Panel_pangu.
RED_DOTS({"pg_tab", "Panel_pangu_base", "btn_1"},
         {"kt_tab", "Panel_pangu_base", "btn_2"},
         {"pg_jl", "Panel_pangu", "btn_jinglian"});
