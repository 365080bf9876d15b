// In the cave paradise: the rings that give points, the points as they come, and the time left.
#include "app/manager/config/table.h"
#include "app/panels/timed_events/event_tracker.h"
#include "engine/actions.h"
#include "native/world/ghosts.h"
#include "native/world/map.h"

namespace GameConfigManager {
TABLE(gameActDtfd, "GameActDtfd", lazy);           // the first and the last row only mark the ends
}

// Lays the effects on the map once, in init, and then draws each S_1068 message: points, floor,
// the bar to the next points, and the clock.
class Panel_activity_dtfd_zhuizong : public EventTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("UI_dongtian_track.csb"));
        bindLeave();
        pinAboveHud(widget.get("Panel_6"));
        for (const char* overMap : {"Panel_6", "nd_add"}) widget.get(overMap).fields().set("overlay", true);
        on(S_1068_FirePanelResp, ifTold([this](const Value& state) { showState(state); }));
        addMapEffects();
        return widget;
    }

private:
    static void addMapEffects() {
        constexpr int kLineEffect = 409001;
        WorldMap* map = NetCC::getMap();
        Value rows = GameConfigManager::gameActDtfd.rows();
        // Rows count from 1, so starting at 2 and stopping before size() leaves out both marker
        // rows: of 6 rows, 2 to 5 are drawn. Without a map the loop does not start.
        for (size_t at = 2; map && at < rows.size(); ++at) {
            Value row = rows[at];
            map->addMapEffect(static_cast<float>(row["x"].num()), static_cast<float>(row["y"].num()), row["effectId"].i(), true);
        }
        addEffectOnTiles("16,32;17,33;18,34;19,35;20,36;21,37;22,38", kLineEffect, false);
    }

    void showState(const Value& state) {
        constexpr double kRefill = 5;              // s until the next points
        // The list may be empty; the shown points then stay as they are, while the floor and the
        // bar are still refreshed.
        if (!state["list"].empty()) showPoints(state["list"][1]["intValue"].i());
        widget.get<Text>("txt_floorvalue").set(state["lv"]);
        ProgressBar bar = widget.get<ProgressBar>("Panel_2_0").setPercent(0);
        // A message can come before the last fill is done; without the stop two progress actions
        // would move the same bar.
        bar.stopAllActions();
        bar.run(act::progress(kRefill, 0, 100));
        // "time" is a moment in milliseconds, not a duration: 900000 at server second 600 leaves
        // 300 s. Only the first message starts the clock, later ones let it run on.
        if (!hasClock()) countDown(state["time"].num() / 1000 - net().getServerTimeSecond(), AppUtil::kShortClock, AtZero::Close);
    }

    void showPoints(int points) {
        // The message holds the total, so the gain is the difference from the last one: totals of
        // 30 and then 45 show +30 and +15.
        widget.get<Text>("BitmapFontLabel_2").set(formatText("+%d", {points - points_}));
        // The last gain has risen by 100 and faded out on this same node, so place and opacity are
        // set back before it runs again.
        Node gain = widget.get("nd_add").setVisible(true).setOpacity(255).setPosition(-29, 12);
        gain.stopAllActions();
        gain.run(act::together({act::moveBy(1, {0, 100}), act::fadeOut(1)}));
        // Stored only after the gain has been worked out from the old total.
        points_ = points;
        widget.get<Text>("BitmapFontLabel_1").set(Value(points)).setVisible(true);
        widget.get("qlfuben_rank1_1").setVisible(true);
        widget.get<Text>("txt_jifen").set(Value(points));
    }

    int points_ = 0;
};
MAP_TRACKER(Panel_activity_dtfd_zhuizong, .maps = {"m80301"});
