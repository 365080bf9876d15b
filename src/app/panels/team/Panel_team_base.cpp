// The team window: the own team, four lists of players to team up with, and those who ask.
#include "app/ui/hosts/tab_host.h"
#include "app/ui/window.h"

class Panel_team_base : public TabHost {
public:
    Panel_team_base()
        : TabHost("UI_team_base.csb",
                  {{"img_tab_1", "Panel_team_self"},
                   {"img_tab_2", "Panel_team_list"},
                   {"img_tab_3", "Panel_team_list"},
                   {"img_tab_4", "Panel_team_list"},
                   {"img_tab_5", "Panel_team_list"},
                   {"img_tab_6", "Panel_team_message"}},
                  {.holder = "layer_team"}) {}

    void onOpen(const Value& args) override {
        TabHost::onOpen(args);
        on(EVENT_TEAM_CHANGED, [this, before = net().mTeamId] {
            if (!net().mTeamId.empty() && net().mTeamId != before) choose(1);
        });
    }
};
PANEL(Panel_team_base, .layerLv = 2, .sampleCommand = "gmteam");
