// Smelts element equipment into materials.
#include "app/net/state/disposal.h"
#include "app/panels/forge/smelt_page.h"
#include "app/ui/items/item_face.h"

// Sets up the shared smelting page for pieces that smeltsAsElement accepts, adds three buttons
// that fill the furnace by element level, and sums what the picks yield. The base calls showYield
// at the end of each redraw, so the totals start from nothing every time.
class Panel_casting_yuansuronglian : public SmeltPage {
public:
    Panel_casting_yuansuronglian() : SmeltPage({"UI_yuansu_ronglian.csb", "yuansu_ronglian", smeltsAsElement, C_3119_Recycle}) {}

    Node init(const Value& args) override {
        SmeltPage::init(args);
        for (int limit : {50, 60, 70}) {           // element levels
            // A row without ysneedLv passes no limit; one with 50 passes all three.
            auto isLowEnough = [limit](const Value& row) { return row["ysneedLv"] && row["ysneedLv"].i() <= limit; };
            widget.get("txt_put_" + std::to_string(limit)).onClick([this, isLowEnough] { putAll(isLowEnough); });
        }
        return widget;
    }

private:
    // One entry for each item, in the order in which they come up.
    void showYield(const ItemPicks& picks) override {
        List totals;
        Record byId;
        for (const MyUtil::ItemInfo& item : MyUtil::itemsOf(picks.yields("E_RecycleItem"))) {
            if (!byId[item.id]) {
                byId.set(item.id, Record{{"id", item.id}});
                totals.push(byId[item.id]);
            }
            // byId finds the entry and totals keeps the order, both through the same record.
            // Yields of 3 and 5 of one item become a single entry of 8.
            Value total = byId[item.id];
            total.set("count", total["count"].num() + item.count.num());
        }
        Com_listView(widget.get("list_reward"), totals, [](Node cell, const Value& total) {
            MyUtil::setItemInfo(cell.get("node_item"), {.id = total["id"], .count = total["count"], .is_bind = 0, .min_count = 1});
            showItemName(cell.get("txt_item"), total["id"]);
        });
        widget.get("txt_empty").setVisible(totals.size() == 0);
    }
};
PAGE(Panel_casting_yuansuronglian);
