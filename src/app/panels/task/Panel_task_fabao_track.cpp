// On the maps of the artefact chests: how many were explored today, and the way to the next.
#include "app/const/Const.h"
#include "app/control/MapControl.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/config/welfare.h"
#include "app/myutil/commands.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/window.h"

class Panel_task_fabao_track : public MapTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("UI_qifu_caiji_track.csb"));
        widget.get("btn_option").onClick([] {
            constexpr int kChestsX = 49, kChestsY = 40;
            MyUtil::clickTaskAction(List{"goto", net().mCurMapId, kChestsX, kChestsY});
        });
        on(EVENT_TASK_CHANGE, [this] { refresh(); });
        on(EVENT_MAP_ENTER, [this] {
            if (!MapControl::mapIsFabao()) close();
        });
        return widget;
    }

    void onUpdate(const Value&) override {         // at each entry into one of its maps
        takeTab();
        refresh();
    }

private:
    void refresh() const {
        Value entry = TaskControl::getDailyTask(Const::TASK_fabaomap);
        if (TaskControl::getDailyTaskCount(Const::TASK_fabaomap) <= 0 || !entry || entry["count"].i() >= entry["maxCount"].i())
            return close();
        setTitle(entry["model"]["name"]);
        band.get<UIRichText>("txt_desc")
            .setString(TaskControl::getTaskText(entry["model"], entry["status"].i(), entry["count"], entry["maxCount"]));
        fitBand();
    }
};

// The design table offers the exploration at no level that can be reached, so no server's message brings the entry about.
static Value sample() {
    net().offerDailyTask(GameConfigManager::everyDayDo[Const::TASK_fabaomap]);
    return {};
}
MAP_TRACKER(Panel_task_fabao_track, .sample = sample);
