// Tiers of the diamonds recharged during the carnival. Those that are taken sink to the end.
#include "app/ui/events/goal_list_page.h"
#include "app/ui/window.h"

class Panel_xbkh_ljcz : public GoalListPage {
public:
    Panel_xbkh_ljcz() : GoalListPage({.layout = "UI_xbkh_ljcz.csb", .storesStatuses = false}, {.order = GoalOrder::TakenLast}) {}

private:
    // The server answers in the order of the tiers, and is asked by the id that it gave.
    Value goals() const override {
        Value tiers = byTarget(subRows()).copy();
        int position = 0;
        for (const Value& tier : tiers.items())
            if (Value entry = reply()["list"][++position]) tier.set("id", entry["id"]);
        return tiers;
    }

    void drawHead() override {
        widget.get<Text>("txt_charge_value").set(reply()["count"].i());
        Layout::arrange(widget.get("lay_sums"));
    }

    void describe(const Value& tier, ClaimRow::Goal& shown) override {
        shown.title = formatText("累计充值<font color='#FFDE78'>%s</font>钻石", {targetOf(tier)});
        shown.amount = reply()["count"].i();
        shown.need = targetOf(tier);
    }
};
PAGE(Panel_xbkh_ljcz);
