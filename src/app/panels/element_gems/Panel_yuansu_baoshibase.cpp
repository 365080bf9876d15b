// The window of the element gems and their mine: {tab}.
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/hosts/tab_host.h"

// TabHost does the work; each entry gives it a button, the panel behind that button and a title
// picture.
class Panel_yuansu_baoshibase : public TabHost {
public:
    Panel_yuansu_baoshibase()
        : TabHost("uilayout/UI_yuansu_baoshibase.csb",
                  {{"btn_1", "Panel_yuansu_gem", "title_ysbs.png"}, {"btn_2", "Panel_yuansu_mine", "title_ysbs_wk.png"}},
                  {.secondOpen = SecondOpen::Chooses}) {}
};
PANEL(Panel_yuansu_baoshibase);
// The button names have to match those in the tab list above.
RED_DOTS({"ysgemTab1", "Panel_yuansu_baoshibase", "btn_1"}, {"ysgemTab2", "Panel_yuansu_baoshibase", "btn_2"});
