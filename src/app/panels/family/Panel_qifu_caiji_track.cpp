// On the guild map, while the beast can still be fed today: whether to gather or to feed next, and the way there.
#include <algorithm>

#include "app/control/task/TaskControl.h"
#include "app/myutil/colored.h"
#include "app/myutil/commands.h"
#include "app/panels/family/guild.h"
#include "app/ui/maps/map_tracker.h"

// Leads the player either to the fodder or to the beast, depending on whether the bag holds
// fodder. Changes of items and the end of the server's initial data redraw the text and the
// button; leaving the guild map or having no daily task left closes the bar. The tab is shared
// with the bars in kPlays, so it is taken only while none of them is open, and tried for again
// when one of them closes.
class Panel_qifu_caiji_track : public MapTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("UI_qifu_caiji_track.csb"));
        setTitle("神兽祈福");
        widget.get("btn_option").onClick([this] {
            // The button checks the map as well and closes the bar instead of starting a walk from
            // elsewhere.
            if (net().mCurMapId != Guild::kMap) return close();
            MyUtil::clickTaskAction(List{"npc", hasFodder() ? Guild::kBeastNpc : Guild::kFodderNpc});
        });
        on({EVENT_ITEM_CHANGE, EVENT_SERVER_INIT_OVER}, [this] { refresh(); });
        on(EVENT_MAP_ENTER, [this] {
            if (net().mCurMapId != Guild::kMap) close();
        });
        on(EVENT_TASK_CHANGE, [this] {
            if (TaskControl::getDailyTaskCount(Const::TASK_weiyang) <= 0) close();
        });
        on(EVENT_PANEL_CLOSED, [this](const Value& event) {
            // Put off with after(0), so that takeFreeTab asks which panels are open after this
            // event has been handled, not in the midst of it.
            if (std::ranges::count(kPlays, event["pName"].str()) > 0) widget.after(0, [this] { takeFreeTab(); });
        });
        return widget;
    }

    void onUpdate(const Value&) override {
        takeFreeTab();
        refresh();
    }

private:
    // The side bars of the guild's plays go first.
    static constexpr const char* kPlays[]{"Panel_family_play_boss_cebianlan", "Panel_family_play_qifu_cebianlan", "Panel_gouhuo_track"};

    void takeFreeTab() const {
        if (std::ranges::none_of(kPlays, LayerManager::isPanelOpened)) takeTab();
        else band.setVisible(false);
    }

    static bool hasFodder() {
        constexpr int kFodder = 3401;
        return net().getItemCountByType2(kFodder) > 0;
    }

    void refresh() const {
        // One piece of fodder is enough. The counts in the texts are fixed, so a bag with five
        // still reads 1/1.
        bool feeds = hasFodder();
        band.get<Button>("btn_option").setTitle(feeds ? "前往喂养" : "前往采集");
        band.get<UIRichText>("txt_desc")
            .setString(feeds ? colored("前往喂养神兽（1/1）", kMetColor) : colored("采集祈福仙草（0/1）", kNotMetColor));
        fitBand();
    }
};
MAP_TRACKER(Panel_qifu_caiji_track, .sampleMap = "m80201");
