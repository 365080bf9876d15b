// Rewards for a running count: of purchases, and of treasure hunts.
#include "app/panels/operator/operator_page.h"
#include "app/ui/widgets/looks.h"
#include "app/ui/widgets/scroll_hint.h"

using Const::Active_CanGet;
using Const::Active_HasGet;

namespace {

// Goods, whose "para" is their price, and milestones, whose "para" is "purchases needed:x".
class Panel_qjcj_hlg : public OperatorPage {
public:
    Panel_qjcj_hlg() : OperatorPage({.layout = "UI_qjcj_hlg.csb", .title = "欢乐购"}) {}

private:
    // The number of colon-separated parts in "para" tells the two kinds of row apart: "30" is
    // goods with a price, "10:1" is a milestone.
    static bool isMilestone(const EventPageRow& row) { return paraOf(row).size() > 1; }
    // Parts count from 1, so "10:1" gives 10. On goods the same part would be the price, so call
    // this just for rows that pass isMilestone().
    static double needOf(const EventPageRow& milestone) { return paraOf(milestone)[1].num(); }
    Value goods() const { return rowsWhere(std::not_fn(isMilestone)); }

    void draw() override {
        const Com_listView& list = showRows("left_list", goods(), [this](Node cell, const EventPageRow& row) {
            GoodsCell::Goods shown = goodsOf(row);
            shown.price = {row["para"].num()};
            shown.oldPrice = row["conditoDesc"].str();
            shown.limit = limitOf(row, LangConst("txt_tyhd_txt7") + "：");
            // Overrides what goodsOf() filled in. A used-up row keeps its price on show, and
            // instead gets a disabled button that bears the same words as the limit.
            shown.soldOut = false;
            shown.enabled = !isUsedUp(row);
            shown.buyTitle = isUsedUp(row) ? LangConst("txt_tyhd_txt7") : "";
            shown.buy = [this, row] { claim(row, {.then = Then::CountsUp, .store = [this] { countPurchase(); }}); };
            GoodsCell(cell).show(shown);
        });
        // The key holds the tab's id, so two tabs with this page do not share one hint.
        showDailyScrollHint(list, widget.get("img_arrow"), "qjcj_hlg_" + tabId());
        showRows("right_list", rowsWhere(isMilestone), [this](Node cell, const EventPageRow& row) { drawMilestone(cell, row); });
    }

    void drawMilestone(Node cell, const EventPageRow& milestone) {
        // Whether a milestone counts as reached comes from the counter, and "status" tells merely
        // if it was claimed. With a need of 10, a counter of 10 is enough. The red dot below goes
        // by "status" alone, which is why countPurchase() has to update both fields.
        const bool reached = milestone["counter"].num() >= needOf(milestone);
        ClaimRow::Goal goal = goalOf(milestone);
        goal.status = ClaimRow::statusOf(reached, milestone["status"] == Active_HasGet);
        goal.title = colored(milestone["conditoDesc"], reached);
        goal.amount = milestone["counter"];
        goal.need = needOf(milestone);
        goal.redDot = milestone["status"] == Active_CanGet;
        goal.claim = [this, milestone] { claim(milestone, {.store = [this] { rollUp(); }}); };
        ClaimRow(cell).show(goal);
    }

    // The status of goods means nothing here.
    void rollUp() const {
        // The tab's dot stays while another milestone can still be claimed.
        if (!anyClaimable(rowsWhere(isMilestone))) clearTabDot();
    }

    // Brings the milestones up to date after a purchase without waiting for new content. Each
    // counter grows by one, while the unlocking compares the need with the sum of the goods'
    // "count". Just a milestone that is still Active_NotGet can open, so one already claimed does
    // not become claimable again.
    void countPurchase() const {
        double bought = 0;
        for (const EventPageRow& row : goods().items()) bought += row["count"].num();
        for (const EventPageRow& milestone : rowsWhere(isMilestone).items()) {
            milestone.set("counter", milestone["counter"].num() + 1);
            if (milestone["status"].i() == Const::Active_NotGet && needOf(milestone) <= bought) milestone.set("status", Active_CanGet);
        }
    }
};
PAGE(Panel_qjcj_hlg, .daily = true, .sample = sampleTab(66));

class Panel_qdhd_ddxb : public OperatorPage {
public:
    Panel_qdhd_ddxb() : OperatorPage({.layout = "UI_qdhd_ddxb.csb", .title = "多多寻宝", .belongs = Belongs::ById}) {}

private:
    void draw() override {
        constexpr size_t kInSight = 3;
        // The total is read from the last row, whose "counter" stands for the whole page.
        showWords(widget.get("txt_num"), ActiveLangConst("txt_ddxb_3", lastRow()["counter"].num()));
        const Com_listView& list = showRows("listview", rows(), [this](Node cell, const EventPageRow& row) {
            ClaimRow::Goal goal = goalOf(row);
            goal.title = ActiveLangConst("txt_ddxb_1", row["para"].num());
            goal.claim = [this, row] { claim(row, {.count = 0}); };
            ClaimRow(cell).show(goal);
            showWords(cell.get("txt_progress"), ActiveLangConst("txt_ddxb_2"));
            cell.get("txt_progress").setTouchable(true).onClick([this] { leaveFor("Panel_xunbao_base"); });
        });
        // Three rows fit, so the hint for scrolling starts with the fourth.
        if (rows().size() > kInSight) showDailyScrollHint(list, widget.get("img_arrow"), "qdhd_ddxb");
    }
};
PAGE(Panel_qdhd_ddxb, .daily = true, .sample = sampleTab(95));

}  // namespace
