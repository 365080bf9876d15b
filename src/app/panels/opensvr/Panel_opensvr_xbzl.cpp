// Goals of today's recharge, each with one reward.
#include <utility>

#include "app/ui/events/goal_list_page.h"
#include "app/ui/window.h"

// Supplies GoalListPage with the goals, their words and the look of their cells, and adds today's
// total and an arrow as a hint to scroll. A reply only raises a flag. The next draw takes it down,
// moves the list to its top and shows the arrow, so redraws without a new reply leave the player's
// place in the list alone.
class Panel_opensvr_xbzl : public GoalListPage {
public:
    Panel_opensvr_xbzl() : GoalListPage({.layout = "UI_opensvr_xbzl.csb", .storesStatuses = false}) {}

private:
    Value goals() const override { return byTarget(subRows()); }
    void onReply(const Value&) override { justAnswered_ = true; }

    void draw() override {
        GoalListPage::draw();
        widget.get<Text>("txt_cost").set(formatText("今日已充值：%d钻石", {reply()["count"].i()}));
        // Reads and clears the flag in one step; a flag left standing would send the list back to
        // its top on every redraw.
        if (!std::exchange(justAnswered_, false)) return;
        Node arrow = widget.get("img_arrow");      // tells that there is more below, until the player has scrolled
        goalList().jumpToTop().addScrollEndListener([](bool) {}, false, [arrow](bool atStart) {
            if (!atStart) arrow.setVisible(false);
        });
        arrow.setVisible(true);
    }

    void describe(const Value& goal, ClaimRow::Goal& shown) override {
        shown.title = formatText("今日充值<font color='#FFDE78'>%s</font>钻石", {targetOf(goal)});
        shown.claimTitle = LangConst("txt_qdhd_hyzp9");
        shown.goTitle = LangConst("txt_qdhd_hyzp3");
        shown.go = [this] {
            close();
            MyUtil::showRechargePanel();
        };
    }

    void drawCell(Node cell, const Value& goal) override {
        Image art = cell.get<Image>("img_charge").load("opensvr_" + targetOf(goal).str() + ".png");
        // Picture and worded title exclude each other, so a goal without art still has a name.
        art.setVisible(art.loaded());
        cell.get("txt_title").setVisible(!art.loaded());
        // Only the first entry of the reward is shown: its first field is the item, its second the
        // count.
        Value id = goal["rewardPar"][1][1], count = goal["rewardPar"][1][2];
        MyUtil::setItemInfo(cell.get("icon_bg"), {.id = id, .count = count, .is_bind = 1});
        cell.get<UIRichText>("txt_get").setString(formatText("<font color='%s'>%s</font><font color='#00FF00'>X%s</font>",
                                                             {MyUtil::getItemQualityColor(id), ItemConst::getItemName(id), count}));
    }

    bool justAnswered_ = false;
};
PAGE(Panel_opensvr_xbzl);
