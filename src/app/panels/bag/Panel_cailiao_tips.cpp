// Where materials can still be gathered today; a tap leads to that page of the boss window.
#include "app/const/system_ids.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/commands.h"
#include "app/ui/window.h"

class Panel_cailiao_tips : public Panel {
public:
    Node init(const Value&) override {
        constexpr float kWidth = 161, kRow = 46, kGap = 15, kAbove = 24, kBelow = 10;
        widget = LayerManager::LoadWidget("UI_cailiao_tag.csb");
        Value sources = openSources();
        auto count = static_cast<float>(sources.size());
        // The gaps lie only between rows. For 3 sources the height is 24 + 46 * 3 + 15 * 2 + 10 =
        // 202. count is a float, so count - 1 can go below zero when there is no source.
        widget.get("img_tishengbg").setSize({kWidth, kAbove + kRow * count + kGap * (count - 1) + kBelow});
        Com_listView list(widget.get("listview"), sources, [this](Node row, const Value& source) {
            row.get<Text>("txt_name").set(LangConst["task_cailiao_txt1"][source]);
            row.onClick([this, source] {
                MyUtil::OpenPanel("Panel_jzboss_base", {{"cailiao_tab", source}, {"group_id", 1}});
                close();
            });
        });
        list.setNoMove(true);
        return widget;
    }

private:
    static Value openSources() {
        constexpr int kTimesADay = 3, kTreasures = 4;
        const char* tasks[]{Const::TASK_CAILIAO_1, Const::TASK_CAILIAO_2, Const::TASK_CAILIAO_3, Const::TASK_CAILIAO_4};
        List sources;
        // source moves on even when a task is skipped, because it picks the text of the row and is
        // passed on as cailiao_tab: with only the first and third left the result is {1, 3}. The
        // fourth also needs its feature to be open.
        for (int source = 1; const char* task : tasks) {
            bool isOpen = source != kTreasures || FunManager::isOpenById(SystemId::kMagicTreasure);
            if (isOpen && TaskControl::getDailyTaskCount(task) < kTimesADay) sources.push(source);
            ++source;
        }
        return sources;
    }
};
PANEL(Panel_cailiao_tips, .layerLv = 3, .shade = 1, .bgOpacity = 0);
