// Goals of recharging several days in a row, behind three tabs.
#include "app/const/system_ids.h"
#include "app/ui/events/goal_list_page.h"
#include "app/ui/window.h"

// area_ is the one state here: a tab sets it, goals() picks the rows by it, and each drawing
// refreshes the tabs as well.
class Panel_jpxb_lxcz : public GoalListPage {
public:
    Panel_jpxb_lxcz() : GoalListPage({.layout = "UI_jpxb_lxcz.csb"}) {}

private:
    void build() override {
        auto drawTab = [this](Node tab, const Value& name, int area) {
            tab.get<Text>("title").set(name);
            // A tab has its dot as soon as one goal of its area can be taken, even while another
            // tab is open.
            tab.get("img_red").setVisible(anyHasStatus(subRows(area), Const::Active_CanGet));
        };
        tabs_ = Com_listView(widget.get("tab_list"), LangConst["jpxb_lxcz_names"], {.fadeIn = false}, drawTab);
        // The tab is selected before the listener is added, so that selectTab() serves later
        // choices.
        tabs_.setSelected(area_).addSelectListener([this](Node, const Value&, int area) { selectTab(area); });
    }

    void selectTab(int area) {
        // Must come before redraw(), because goals() reads it.
        area_ = area;
        redraw();
        goalList().jumpToTop();
    }

    // The button of the premium treasure hunt judges its dot anew.
    void onReply(const Value&) override { net().dispatchEvent(EVENT_ACTIVE_LOCAL_STATUS_REFRESH, {{"id", SystemId::kFineHunt}}); }

    Value goals() const override { return subRows(area_); }
    void drawHead() override { tabs_.refresh(); }
    void describe(const Value& goal, ClaimRow::Goal& shown) override {
        shown.title = LangConst("txt_tyhd_txt4", targetOf(goal), targetOf(goal, 2));
    }

    Com_listView tabs_;
    int area_ = 1;
};
PAGE(Panel_jpxb_lxcz, .daily = true);
