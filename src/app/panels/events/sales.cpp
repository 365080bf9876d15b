// The two sales for diamonds that stand in a list.
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/invest.h"
#include "app/ui/events/activity_page.h"
#include "app/ui/sales/sale_cells.h"
#include "app/ui/widgets/scroll_hint.h"
#include "app/ui/window.h"

// The flash sale: each slot is a chain of gifts, and buying one brings the next.
class Panel_tyhd_xsqg : public ActivityPage {
public:
    Panel_tyhd_xsqg() : ActivityPage({.layout = "UI_qdhd_xsqg.csb", .storesStatuses = false}) {}

private:
    void draw() override {
        Com_listView list(widget.get("list"), slots(), {.fadeIn = false}, [this](Node cell, const Value& slot) {
            SaleCells::showFlashGift(cell, slot["gift"], slot["soldOut"] == true, [this, number = slot["gift"]["index"]] {
                claim(number, {.marksTaken = false, .asksAgain = true});
            });
        });
        showDailyScrollHint(list, widget.get("img_arrow"), "tyhd_xsqg_" + activityId().str());
    }

    // An entry's "count" is its slot and its "id" the step. The highest slot comes first.
    Value slots() const {
        bool merged = activityId() == "kf_hfth" || activityId() == "kf_czth2";
        auto giftOf = merged ? GameConfigManager::getGameHfthGift : GameConfigManager::getGameXsqgGift;
        Value slots = List{};
        for (const Value& entry : reply()["list"].items()) {
            Value gift = giftOf(entry["count"].i(), entry["id"].i(), activityId());
            if (gift) slots.push({{"gift", gift}, {"soldOut", entry["status"] == Const::Active_HasGet}});
        }
        slots.sort([](const Value& a, const Value& b) { return a["gift"]["index"].num() > b["gift"]["index"].num(); });
        return slots;
    }
};
PAGE(Panel_tyhd_xsqg, .daily = true);

// The discount shop: goods at a fixed price, each so many times.
class Panel_tyhd_xszk : public ActivityPage {
public:
    Panel_tyhd_xszk() : ActivityPage({.layout = "UI_tyhd_xszk.csb"}) {}

private:
    enum Terms { kPrice = 1, kOldPrice, kRate };   // of a row's "completeConditionPar"

    void draw() override {
        Com_listView list(widget.get("list"), goods(), {.fadeIn = false}, [this](Node cell, const Value& row) { showGoods(cell, row); });
        showDailyScrollHint(list, widget.get("img_arrow"), "tyhd_xszk_" + activityId().str());
    }

    void showGoods(Node cell, const Value& row) {
        Value terms = row["completeConditionPar"];
        GoodsCell(cell).show(
            {.id = row["rewardPar"][1][1],
             .count = row["rewardPar"][1][2],
             .oldPrice = LangConst("txt_tyhd_txt2", terms[kOldPrice]),
             .discount = SaleCells::tenthsOf(terms[kRate]),
             .limit = GoodsCell::left(leftOf(row)),
             .soldOut = leftOf(row) == 0,
             .buy = [this, row] { buy(row); }});
        SaleCells::showPresentPrice(cell, terms[kPrice].num());
    }

    void buy(const Value& row) {
        claim(row["id"], {.marksTaken = false, .store = [this, row] {
            Value entry = keptEntry(row["id"]);
            entry.set("count", entry["count"].i() + 1);
            for (const Value& each : goods().items())
                if (leftOf(each) == 0) ActiveManager::updateSubActiveStatus(activityId(), each["id"], Const::Active_HasGet, true);
        }});
    }

    int leftOf(const Value& row) const { return std::max(row["receiveCount"].i() - entryOf(row["id"])["count"].i(), 0); }

    // A row that repeats an id takes the place of the earlier one.
    Value goods() const {
        Value byId = Record{};
        for (const Value& row : subRows().items()) byId.set(row["id"], row);
        Value rows = List{};
        for (const auto& [id, row] : byId.fields()) rows.push(row);
        return rows;
    }
};
PAGE(Panel_tyhd_xszk, .daily = true);
