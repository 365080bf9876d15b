// In the gem dungeon: the time that is left, and whether its boss has fallen.
#include "app/myutil/colored.h"
#include "app/ui/answers.h"
#include "app/ui/maps/cross_maps.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/window.h"

// Fills the tracker from two messages: S_1113 sets kills, countdown and reward, while S_1125
// renews the kills alone.
class Panel_gemmaptab : public MapTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("uilayout/UI_baoshifuben_track.csb"));
        bindHelp("baoshifuben");
        bindLeave(LangConst("tips_title_gem"));
        on(S_1113_IntStrMsg, ifGranted([this](const Value& state) {
            showKills(state["intValue"].i());
            countDown(CrossMaps::secondsOf(state["strValue"]));
            band.get<Text>("txt_reward").set("宝石");
        }));
        on(S_1125_IntStrMsg, ifGranted([this](const Value& state) { showKills(state["intValue"].i()); }));
        // Sent last, when both handlers already listen, so that no answer can slip past them.
        net().sendPbMsg(C_1113_NULL);
        return widget;
    }

private:
    void showKills(int kills) const {
        // One kill meets the condition: 0 reads (0/1) in the unmet tint, 1 reads (1/1) in the met
        // one.
        band.get<Text>("txt_condition").set(formatText("击杀BOSS (%d/1)", {kills})).setColor(metTint(kills >= 1));
    }
};
MAP_TRACKER(Panel_gemmaptab, .maps = {"m81104"});
