// Goods for the points of the premium treasure hunt, each up to its limit.
#include "app/ui/events/activity_page.h"
#include "app/ui/window.h"

// The answer brings the points and the counts bought, and drawing turns them into price, limit and
// button. After a purchase, buy() adjusts both in place.
class Panel_jpxb_jfdh : public ActivityPage {
public:
    Panel_jpxb_jfdh() : ActivityPage({.layout = "UI_jpxb_jfdh.csb", .storesStatuses = false}) {}

private:
    void onReply(const Value& reply) override { points_ = reply["count"].num(); }

    void draw() override {
        widget.get<Text>("txt_cost").set(points_);
        // The list is built at the first drawing only. Its cells read points_ and the entries
        // through the page, so a refresh is enough later.
        if (grid_) grid_.refresh();
        else grid_ = Com_listView(widget.get("list"), subRows(), [this](Node cell, const Value& goods) { showGoods(cell, goods); });
    }

    void showGoods(Node cell, const Value& goods) {
        Value item = goods["rewardPar"][1];
        // Goods without a limit show no limit text and stay enabled.
        Value limit = goods["receiveCount"];
        int bought = entryOf(goods["id"])["count"].i();
        GoodsCell(cell).show(
            {.id = item[1],
             .count = item[2],
             .price = {.amount = priceOf(goods), .currency = CostLine::kPoints, .held = points_, .label = "积分："},
             .limit = limit ? GoodsCell::bought(bought, limit) : "",
             .enabled = !limit || bought < limit.i(),
             .buy = [this, goods] { buy(goods); }});
    }

    void buy(const Value& goods) {
        claim(goods["id"], {.marksTaken = false, .store = [this, goods] {
            Value entry = keptEntry(goods["id"]);
            // Count and points must move together: buying at 20 with 50 points and a count of 2
            // leaves 30 points and a count of 3.
            entry.set("count", entry["count"].i() + 1);
            points_ -= priceOf(goods);
        }});
    }

    static double priceOf(const Value& goods) { return goods["completeConditionPar"][1].num(); }

    Com_listView grid_;
    double points_ = 0;
};
PAGE(Panel_jpxb_jfdh);
