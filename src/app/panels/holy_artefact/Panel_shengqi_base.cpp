// The window of the holy artefacts.
#include "app/const/system_ids.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/hosts/tab_host.h"

// Gives each of two pages a tab with a title picture and a system id. On opening, only the tab is
// taken over from the wish and the rest is dropped.
class Panel_shengqi_base : public TabHost {
public:
    Panel_shengqi_base()
        : TabHost("uilayout/UI_shengqi_base.csb",
                  {
                      {"btn_1", "Panel_shengqi_juexing", "img_yssq_title.png", SystemId::kHolyArtefact},
                      {"btn_2", "Panel_shengqi_shenzhu", "img_yssqsz_title.png", SystemId::kHolyCasting},
                  },
                  {.secondOpen = SecondOpen::Chooses, .hidesClosed = true}) {}

private:
    // The pages would take the window's tab for an artefact.
    Wish wishOf(const Value& args) const override { return {TabHost::wishOf(args).tab}; }
};
PANEL(Panel_shengqi_base);

// The button names have to match the tabs above, or a dot would not sit on its page's tab.
RED_DOTS({"shengqi_juexing", "Panel_shengqi_base", "btn_1"},
         {"shengqi_shenzhu", "Panel_shengqi_base", "btn_2"});
