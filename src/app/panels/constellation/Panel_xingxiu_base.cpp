// The window of the constellations and of their coin shop.
#include "app/const/system_ids.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/hosts/tab_host.h"

// Hands TabHost two tabs, the star chain and the coin shop, which share one picture and one system
// id; the red dot "xingxiu" is tied to the first button only.
class Panel_xingxiu_base : public TabHost {
public:
    Panel_xingxiu_base()
        : TabHost("uilayout/UI_xingxiu_base.csb",
                  {
                      {"btn_1", "Panel_xingxiu", "xingxiu002.png", SystemId::kConstellation},
                      {"btn_2", "Panel_xingxiu_shop", "xingxiu002.png", SystemId::kConstellation},
                  },
                  {.hidesClosed = true}) {}
};
PANEL(Panel_xingxiu_base);

RED_DOTS({"xingxiu", "Panel_xingxiu_base", "btn_1"});
