// Two packs for recharging day after day, and the number of days so far.
#include "app/manager/activity/ActiveManager.h"
#include "app/ui/draws/prizes.h"
#include "app/ui/events/activity_page.h"
#include "app/ui/window.h"

// Shows two packs side by side, the first two sub-rows of the activity. build() sets what the
// configuration knows: days needed, rewards and the claim on each button. draw() adds what only
// the reply knows: the day count and the state of each pack.
class Panel_opensvr_chargeout : public ActivityPage {
public:
    Panel_opensvr_chargeout() : ActivityPage({.layout = "UI_opensvr_chargeout.csb", .asks = Asks::Once}) {}

private:
    static constexpr int kPacks = 2;

    void build() override {
        for (int pack = 1; pack <= kPacks; ++pack) {
            Value goal = subRows()[pack];
            nodeOf("txt_need", pack).as<Text>().set(formatText("连续充值%d天", {goal["completeConditionPar"][1].i()}));
            showPrizes(nodeOf("panel_drop", pack), goal["rewardPar"]);
            // The goal is captured by value, because the tap comes long after this loop has ended.
            nodeOf("btn_getgift", pack).onClick([this, goal] { claim(goal["id"], {.refused = [] { net().showError("e_02030"); }}); });
        }
    }

    std::string timeText() const override { return LangConst("txt_kfhd_zbfl1", ActiveManager::getAcitveShowTime(row(), AppUtil::kDate)); }

    void draw() override {
        // Before the answer there is neither a count nor a status to show.
        if (!reply()) return;
        widget.get<Text>("fnt_day").set(reply()["count"].i());
        for (int pack = 1; pack <= kPacks; ++pack) {
            const int status = statusOf(subRows()[pack]["id"]);
            nodeOf("img_get", pack).setVisible(status == Const::Active_HasGet);
            const Node claims = nodeOf("btn_getgift", pack).setVisible(status != Const::Active_HasGet);
            claims.get("img_red").setVisible(status == Const::Active_CanGet);
            claims.setGray(status != Const::Active_CanGet);        // a tap still says why
        }
    }

    // Joins name and number, so "btn_getgift" and 2 give "btn_getgift2". Packs count from 1, in
    // the layout as in subRows().
    Node nodeOf(const char* name, int pack) const { return widget.get(name + std::to_string(pack)); }
};
PAGE(Panel_opensvr_chargeout);
