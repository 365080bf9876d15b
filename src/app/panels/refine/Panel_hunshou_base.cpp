// The window of beast-soul equipment: amplifying it, and recycling what is spent.
#include "app/const/system_ids.h"
#include "app/ui/hosts/tab_host.h"
#include "app/ui/window.h"

class Panel_hunshou_base : public TabHost {
public:
    Panel_hunshou_base()
        : TabHost("UI_hunshou_base.csb",
                  {
                      {"btn_1", "Panel_hunshou_zengfu", "hunshou_002.png", SystemId::kSoulBeast},
                      {"btn_2", "Panel_hunshou_fenjie", "hunshou_001.png", SystemId::kSoulBeast},
                  },
                  {.hidesClosed = true}) {}
};
PANEL(Panel_hunshou_base);
