// The avatar tier, whose experience comes from pills.
#include "app/control/task/TaskControl.h"
#include "app/panels/transformation/transformation_page.h"
#include "app/ui/window.h"

class Panel_huashen : public TransformationPage {
public:
    Panel_huashen() : TransformationPage(kHuaShen) {}

    void onOpen(const Value& args) override {
        widget.get<UIRichText>("txt_tips")
            .setString("<font color='#00FF00'>两件套、全身套</font>属性，以及超稀有的<font color='#379AFF'>倍攻、百分比生命加成</font>"
                       "全部生效<font color='#FF0000'>(飞升攻防除外)</font>");
        TransformationPage::onOpen(args);
    }

private:
    void getExp() override { LayerManager::open("Panel_huashen_dh"); }

    void handleActiveSys() override {
        TransformationPage::handleActiveSys();
        // A full tier has no more use for its daily task, so the task goes as soon as the last
        // level is reached.
        if (checkIsFullLevel() && TaskControl::getDailyTask("huashentask")) TaskControl::removeTaskByType("huashentask");
    }

    void refreshStarShowInfo(const Value& row) override {
        TransformationPage::refreshStarShowInfo(row);
        // Here resId is a list with one figure per job. Its entries count from 1 while mJob counts
        // from 0, so job 0 takes entry 1.
        showFigure(row["resId"][net().mJob + 1], "emblem:pink person -");
    }
};
PANEL(Panel_huashen);
