// Goals on two tabs, and a grand reward for having claimed them all.
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/events/goal_list_page.h"
#include "app/ui/window.h"

class Panel_tyhd_lcdl : public GoalListPage {
public:
    Panel_tyhd_lcdl() : GoalListPage({.layout = "UI_tyhd_lcdl.csb"}) {}

private:
    // Areas 1 and 2 are the tabs; area 3 has no tab and holds the grand reward.
    static constexpr int kTabs = 2, kGrandArea = 3;

    void build() override {
        widget.get<UIRichText>("txt_content").setString(LangConst("txt_tyhd_txt5"));
        tabs_ = Com_tab(widget.get("lay_tabs"), [this](int tab) { return selectTab(tab); }, {.isNoBright = true});
    }

    bool selectTab(int tab) {
        tab_ = tab;
        // A tab chosen before the first reply is only remembered, and the first draw then uses it.
        if (reply()) redraw();
        return true;
    }

    Value getListData(int tab) const { return subRows(tab); }
    Value goals() const override { return getListData(tab_); }
    void onReply(const Value& reply) override { claimed_ = reply["count"].i(); }

    void describe(const Value& goal, ClaimRow::Goal& shown) override {
        shown.title = LangConst("txt_tyhd_txt4", targetOf(goal, 1), targetOf(goal, 2));
    }

    void claimGoal(const Value& goal) override {
        // The reply's count is raised here after a claim, so the progress is right without another
        // query.
        claim(goal["id"], {.store = [this] { ++claimed_; }});
    }

    void drawHead() override {
        // One of all the rows is the grand reward and not a goal: 11 rows make 10 goals. Claiming
        // it also raises claimed_ to 11, which std::min keeps at "10/10".
        int goalCount = static_cast<int>(subRows().size()) - 1;
        widget.get<Text>("txt_cost").set(formatText("%d/%d", {std::min(claimed_, goalCount), goalCount}));
        showGrandReward();
        updateTabRed();
    }

    void showGrandReward() {
        Value rows = subRows(kGrandArea);
        // Lists count from 1, so the size is the index of the last row. Without such a row the box
        // is hidden.
        Value grand = rows[rows.size()];
        Node box = widget.get("Image_5").setVisible(bool(grand));
        if (!grand) return;
        MyUtil::setItemInfo(box.get("icon_bg"), {.id = grand["rewardPar"][1][1], .count = grand["rewardPar"][1][2]});
        ClaimRow(box).show({.status = statusOf(grand["id"]), .claim = [this, grand] { claimGoal(grand); }});
    }

    void updateTabRed() const {
        // Every tab is checked, not just the open one, so a dot can point to a claimable goal on
        // the other.
        for (int tab = 1; tab <= kTabs; ++tab) {
            RedNodeManager::showRed(widget.get("tab_" + std::to_string(tab)), anyHasStatus(getListData(tab), Const::Active_CanGet));
        }
    }

    Com_tab tabs_;
    int tab_ = 1;
    int claimed_ = 0;
};
PAGE(Panel_tyhd_lcdl, .daily = true);
