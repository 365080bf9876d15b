// In the area of the thief invasion: the frogs that are left, and after their king's fall the chests.
#include <cmath>

#include "app/manager/activity/ActiveManager.h"
#include "app/myutil/colored.h"
#include "app/server_days.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/window.h"

// Draws the invasion's state, first the one net() remembers and then each one that
// EVENT_SHIEF_CHANGE brings. A state that has ended is not drawn; when it comes as an event, it
// closes the panel.
class Panel_thief : public MapTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("UI_modao_track.csb"));
        bindHelp("modao");
        bindLeave();
        on(EVENT_SHIEF_CHANGE, [this](const Value& event) { showState(event["msg"]); });
        return widget;
    }

    void onOpen(const Value&) override {
        takeTab();
        fitBand();
        if (!hasEnded(net()._shiefInfo)) showState(net()._shiefInfo);      // an end that is remembered was that of the last invasion
    }

private:
    // The values are those of "status" in the state.
    enum King { kKilled, kThere, kToCome };

    // The king's fall alone is not the end, as the chests still have their time: the invasion is
    // over when "clientTime" has run out too. An empty state is no end.
    static bool hasEnded(const Value& state) { return !state.empty() && state["status"].i() == kKilled && state["clientTime"].num() <= 0; }

    void showState(const Value& state) {
        if (state.empty()) return;
        if (hasEnded(state)) return end();

        const int king = state["status"].i();
        // The first number is what is left, the second the total. On the next line the total
        // stands in "type".
        showLeft("txt_wabingvalue", formatText("%d/%d", {state["x"].i(), state["count"].i()}), state["x"].i() > 0);
        showLeft("txt_wajiangvalue", formatText("%d/%d", {state["y"].i(), state["type"].i()}), state["y"].i() > 0);
        const char* absent = king == kToCome ? "0/1 (未出现)" : "0/1 (已击杀)";
        showLeft("txt_wawangvalue", king == kThere ? "1/1 (已出现)" : absent, king == kThere);
        widget.get<Text>("txt_goldgiftvalue").set(formatText("%d/%d", {state["currentX"].i(), state["currentY"].i()}));
        widget.get("lay_fight").setVisible(king != kKilled);
        widget.get("lay_chests").setVisible(king == kKilled);
        // One of the two areas has just given way to the other, so the band is fitted again.
        fitBand();
        // A remembered state may be old, so the time since it was told is taken off; without
        // "toldAt" nothing is.
        const double since = state["toldAt"] ? game::getTime() - state["toldAt"].num() : 0;
        // "time" counts while it is above 0, otherwise "clientTime". With 60000 ms told 1500 ms
        // ago, 58.5 s are left and the clock starts at 59.
        countDown(std::ceil(((state["time"].num() > 0 ? state["time"] : state["clientTime"]).num() - since) / 1000));
    }

    void showLeft(const char* line, const std::string& text, bool any) const { widget.get<Text>(line).set(text).setColor(metTint(any)); }

    void end() const {
        // Both ids under which the invasion is listed are taken off before the panel closes.
        ActiveManager::showActive("hd001", false);
        ActiveManager::showActive("hd001_1", false);
        widget.after(0, [this] { close(); });      // its opener takes the tab for it first, which closing gives back
    }
};
MAP_TRACKER(Panel_thief, .sampleMap = "m80711");
