// Each window that the player can open on a PC closes by Escape, unless a touch beside it closes it.
#include <set>

#include "all_systems.h"
#include "client_test.h"
#include "engine/input.h"
#include "practice/showcase.h"

// What opens by itself to tell something, and goes by itself, lets the key pass.
static const std::set<std::string> kPassing{
    "Panel_attr",          "Panel_effect",     "Panel_guide",   "Panel_level_up",       "Panel_transfer",
    "Panel_recycle_money", "Panel_time_altas", "option_notice", "option_center_notice", "sys_open"};
// Pages that take the place of another while something is locked or chosen; their windows close.
static const std::set<std::string> kPages{"Panel_fight_geren", "Panel_juexing_activate", "Panel_liehun_ronghe",
                                          "Panel_set_shengwu", "Panel_shenka_activate",  "Panel_yuansu_open"};

TEST_F(ClientTest, EscapeClosesEveryWindow) {
    NEEDS_ALL_SYSTEMS();
    constexpr int kWindows = 2, kClosesOnTouch = 1;
    startClient("windows1");
    enterAsVeteran();
    Showcase showcase;
    for (const Sight& sight : showcase.survey()) {
        const PanelRow* row = LayerManager::getComponentByName(sight.window);
        const bool isPage = !sight.tabs.empty() || sight.window != sight.subject || kPages.contains(sight.window);
        if (isPage || !row || row->def.layerLv < kWindows || kPassing.contains(sight.window)) continue;
        if (row->def.notEsc || row->def.shade == kClosesOnTouch) continue;
        showcase.open(sight);
        Showcase::settle();
        for (size_t above = showcase.surfaces().size(); above > 0 && LayerManager::isPanelOpened(sight.window); --above) {
            Input::key(Input::kEscape, true);
            Input::key(Input::kEscape, false);
            Showcase::settle();
        }
        EXPECT_FALSE(LayerManager::isPanelOpened(sight.window)) << sight.window << " needs a btn_close, or .esc in its registration";
        showcase.clear();
    }
}
