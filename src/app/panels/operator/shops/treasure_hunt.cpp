// The pages that lead to the treasure hunt: its prizes, and a reward for today's draws.
#include "app/panels/operator/hunt_showcase.h"
#include "app/ui/widgets/looks.h"

namespace {

class Panel_qdhd_xsxb : public HuntShowcasePage {
public:
    Panel_qdhd_xsxb() : HuntShowcasePage({.layout = "UI_qdhd_xsxb.csb", .title = "限时寻宝"}) {}
};
PAGE(Panel_qdhd_xsxb, .sample = sampleTab(5));

// The button is live before enough draws too: the server refuses then.
class Panel_qdhd_xbfl : public OperatorPage {
public:
    Panel_qdhd_xbfl() : OperatorPage({.layout = "UI_qdhd_xbfl.csb", .title = "寻宝福利"}) {}

private:
    void build() override {
        // The tap looks up row 1 itself, so it claims the row as it stands then and not as it
        // stood when the page was built.
        widget.get<Button>("btn_get").onClick([this] { claim(row(1), {.dot = TabDot::GoesOut}); });
        widget.get("txt_go").onClick([this] { leaveFor("Panel_xunbao_base"); });
    }

    void draw() override {
        const EventPageRow goal = row(1);
        const Value reward = goal["rewards"][1];
        const bool taken = goal["status"] == Const::Active_HasGet;
        if (reward) showReward(widget.get("node_reward"), reward);
        // Without a row both the button and the "img_get" mark stay hidden, and the words are
        // empty.
        widget.get("btn_get").setVisible(goal && !taken);
        widget.get("img_get").setVisible(taken);
        showWords(widget.get("txt_rich"), goal ? stateOf(goal) : "");
    }

    static std::string stateOf(const EventPageRow& goal) {
        // Draws still to make today: "para" 50 with "counter" 38 leaves 12. At or past the goal it
        // is zero or less.
        const int needed = goal["para"].i() - goal["counter"].i();
        // Tested first, because a claimed row usually has its count full as well and would
        // otherwise read as claimable. After that, either a full count or the server's status is
        // enough.
        if (goal["status"] == Const::Active_HasGet) return "<font color = '#FF0000'>已领取</font>";
        if (needed <= 0 || goal["status"] == Const::Active_CanGet) return "<font color = '#00FF00'>可领取</font>";
        return formatText("今日再寻宝<font color = '#00FF00'>%d次</font>即可领取", {needed});
    }
};
PAGE(Panel_qdhd_xbfl, .sample = sampleTab(8));

}  // namespace
