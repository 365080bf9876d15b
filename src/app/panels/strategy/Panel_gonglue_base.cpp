// The strategy window: the preview of systems, and advice on growing.
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/hosts/tab_host.h"

class Panel_gonglue_base : public TabHost {
public:
    Panel_gonglue_base()
        : TabHost("UI_gonglue_base.csb",
                  {{"btn_1", "Panel_gonglue_sys", "img_gl_sys_title.png"}, {"btn_2", "Panel_gonglue", "img_gl_title.png"}}) {}
};
PANEL(Panel_gonglue_base);

RED_DOTS({"gl_sys", "Panel_gonglue_base", "tabs/btn_1"},
         {"gl_gl", "Panel_gonglue_base", "tabs/btn_2"});
