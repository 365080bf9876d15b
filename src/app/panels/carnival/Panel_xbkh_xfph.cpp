// Who has spent the most during the carnival, and what the three places win.
#include "app/ui/events/activity_page.h"
#include "app/ui/sales/spend_ranking.h"
#include "app/ui/window.h"

// Ranks the reward rows by the spending each one asks for, highest first, and fills each place
// with the player found at the same position in the reply's list. Sorting comes first because
// position is the sole link between a row and its player. The player's own spending comes from the
// same reply and is handed to the ranking too.
class Panel_xbkh_xfph : public ActivityPage {
public:
    Panel_xbkh_xfph() : ActivityPage({.layout = "UI_qdhd_xfph.csb", .storesStatuses = false}) {}

private:
    void build() override { ownSpending_ = widget.get<Text>("txt_cost"); }

    void draw() override {
        Value rows = subRows();
        rows.sort([](const Value& a, const Value& b) { return needOf(a) > needOf(b); });
        std::vector<SpendPlace> places;
        for (const Value& row : rows.items()) {
            // The list counts from 1 and places grows with each push, so the first row takes entry
            // 1 and the second entry 2.
            Value entry = reply()["list"][places.size() + 1];
            places.push_back(
                {needOf(row), formatText("消费%d钻石入榜", {needOf(row)}), entry["str"].str(), entry["count"].i(), row["rewardPar"]});
        }
        ownSpending_.set(reply()["count"].i());
        Layout::arrange(widget.get("lay_sums"));
        showSpendRanking(widget.get("list"), places, reply()["count"].num());
    }

    static double needOf(const Value& row) { return row["completeConditionPar"][1].num(); }

    Text ownSpending_;
};
PAGE(Panel_xbkh_xfph);
