// Rewards for what is done during an event; the go-to buttons lead to its other tabs.
#include "app/panels/operator/task_tiles_page.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/widgets/looks.h"

namespace {

class Panel_bfjj_hytz : public OperatorPage {
public:
    Panel_bfjj_hytz() : OperatorPage({.layout = "UI_zsjj_sglj.csb", .title = "活跃挑战"}) {}

private:
    void build() override {
        constexpr int kTargetTab = 4;
        // The part is read at the press, not when the page is built, so the jump follows the
        // content held at that moment.
        widget.get("lay_go").get<Button>("btn_go").onClick([this] { goToTab(descPart(kTargetTab)); });
    }

    // A task that is claimed stays where it is until the next content.
    void onContent() override { tasks_ = takenLast(rows()); }

    void draw() override {
        // Draws from tasks_ and not from rows(), because ordering the rows again on a redraw would
        // move a task that was just claimed.
        showRows("list", tasks_, [this](Node cell, const Value& task) {
            ClaimRow::Goal goal = goalOf(task);
            goal.title = task["conditoDesc"].str();
            goal.amount = task["counter"];
            // Parts count from 1, so a "para" of "20,3" gives a need of 20.
            goal.need = paraOf(task, ",")[1].num();
            ClaimRow(cell).show(goal);
        });
    }

    Value tasks_;
};
PAGE(Panel_bfjj_hytz, .sample = sampleTab(55));

class Panel_bfzs_bfzs : public TaskTilesPage {
public:
    Panel_bfzs_bfzs() : TaskTilesPage({.layout = "UI_bfzs_task.csb", .title = "百服战神"}, "txt_free") {}

private:
    void build() override {
        // This override hides the base's build(), which must still run for the base's own setup.
        TaskTilesPage::build();
        showWords(widget.get("txt_free"), LangConst("txt_bfzs_1"));
    }

    void drawTile(Node tile, const Task& task, int number) override {
        // Reaching the target is enough: 5 of 5 is done, 4 of 5 is not.
        const bool done = task.progress >= task.target;
        showWords(tile.get("txt"), task.words);
        MyUtil::loadTextureToVirutalSize(tile.get("img_task"), formatText("bfzs_task_%d.png", {number}), true);
        tile.get("img_get").setVisible(done);
        Button go = tile.get<Button>("btn_get");
        showWordedArt(go.get("img_words"), task.buttonPicture, "前往");
        // A task without a tab has nowhere to lead, so its button is hidden. The handler keeps
        // just the tab and not the task.
        go.onClick([this, tab = task.tab] { goToTab(tab); }).setVisible(bool(task.tab));
    }
};
PAGE(Panel_bfzs_bfzs, .sample = sampleTab(54));

}  // namespace
