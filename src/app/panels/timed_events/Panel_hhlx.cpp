// On the maps of the beast invasions and the event bosses: which of them runs, and for how long.
#include <algorithm>
#include <cmath>

#include "app/AppUtil.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/window.h"

// Follows one event id at a time. Opening takes the first of kEvents that is open, a later change
// among them replaces it, and a timer refreshes the time left once a second.
class Panel_hhlx : public MapTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("UI_hhlx_track.csb"));
        bindLeave("确定要退出此活动地图吗？");
        band.get<UIRichText>("txt_desc").setString(LangConst("txt_hhlx"));
        fitBand();
        return widget;
    }

    void onOpen(const Value&) override {
        on(EVENT_ACTIVE_OPEN_CHANGE, [this](const Value& event) {
            // Changes of other activities are ignored, so they cannot replace the event that is
            // followed.
            if (std::ranges::find(kEvents, event["id"].str()) != std::end(kEvents)) follow(event["id"].str());
        });
        auto running = std::ranges::find_if(kEvents, ActiveManager::activeIsOpen);
        // With none of them open the id is empty, and follow() then shows the title and help of
        // the invasions, not of the bosses.
        follow(running == std::end(kEvents) ? "" : *running);
        widget.every(1, [this](double) { showTime(); });
    }

private:
    static constexpr const char* kEvents[]{"hd015", "hd015_1", "hd015_10", "hd015_11"};

    void follow(std::string event) {
        event_ = std::move(event);
        bool isBoss = event_ == "hd015_10" || event_ == "hd015_11";
        setTitle(isBoss ? LangConst["txt_hdboss_title"] : LangConst["txt_hhlx_title"]);
        if (isBoss) bindHelp("hdboss");
        else bindHelp(net().getSvrMergeTime() > 0 ? "hfhhlx" : "hhlx");
        // Shows the new event's time at once instead of up to a second later.
        showTime();
    }

    void showTime() const {
        // Held at 0 so that a passed end does not show a negative time. The milliseconds are
        // rounded up: 1200 left show as 2 seconds, and 0 appears only at the end.
        double left = std::max(0.0, ActiveManager::getActiveLeftTime(event_));
        band.get<Text>("txt_left_time").set(AppUtil::formatTimer(std::ceil(left / 1000), AppUtil::kClock));
    }

    std::string event_;
};
MAP_TRACKER(Panel_hhlx, .sampleMap = "m80901", .sampleCommand = "gmevents");
