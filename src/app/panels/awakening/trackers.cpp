// On the awakening floors: the band of the personal ones, and that of the boss floors with stamina and countdowns.
#include <cmath>

#include "app/AppUtil.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/ui/maps/stamina_tracker.h"
#include "app/ui/window.h"

// Two tracker bands for fixed lists of maps, built on different bases. The first loads its own
// layout and binds the text, help and leave button itself. The second hands its layout, request
// and options to StaminaTracker and overrides only how a boss name, a waiting time and the end of
// the stay are shown.
class Panel_juexing_geren_track : public MapTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("uilayout/UI_juexing_geren_track.csb"));
        band.get<UIRichText>("txt_desc").setString(LangConst["txt_sys_desc"]["juexing_geren_txt"]);
        bindHelp("juexing_geren_wenhao");
        bindLeave("要退出当前地图吗");
        return widget;
    }
};
MAP_TRACKER(Panel_juexing_geren_track, .maps = {"m90011", "m90012", "m90013"});

class Panel_juexing_track : public StaminaTracker {
public:
    Panel_juexing_track()
        : StaminaTracker({.layout = "uilayout/UI_juexing_track.csb",
                          .help = "juexing_wenhao",
                          .request = C_1091_NULL,
                          .byLevel = false,
                          .mostBosses = 3,
                          .showsMapExit = false}) {}

    Node init(const Value& args) override {
        StaminaTracker::init(args);
        // Bound after the base init, since band is searched here. The flight to m10101 starts only
        // from the prompt's callback, so a mere tap doesn't leave the map.
        band.get("btn_tuichu").onClick([] {
            PromptManager::showPrompt(LangConst("tips_title_zodiac"), [] { net().flyByTransfer("m10101"); });
        });
        return widget;
    }

private:
    std::string bossName(const Value& monster) const override { return monster["name"].str() + ":"; }
    // Rounded up to whole seconds: 1200 ms counts as 2 seconds, so zero isn't shown while some
    // time is left.
    std::string waitText(double milliseconds) const override { return AppUtil::formatTimer(std::ceil(milliseconds / 1000)); }
    void showEndOfStay(int seconds) const override { net().showTimeDown({{"time", seconds}, {"panel", name}}); }
};
MAP_TRACKER(Panel_juexing_track,
            .maps = {"m88001", "m88002", "m88003", "m88004", "m88005", "m89001", "m89002", "m89003", "m89004", "m89005", "m89006", "m89007"},
            .sampleMap = "m89006");
