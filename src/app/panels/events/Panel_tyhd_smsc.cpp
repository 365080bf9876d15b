// The mystery shop of the general events.
#include "app/ui/events/activity_page.h"
#include "app/ui/sales/mystery_shop.h"
#include "app/ui/window.h"

// The shop does the drawing, while this page supplies its three requests and turns each reply into
// a new stock.
class Panel_tyhd_smsc : public ActivityPage {
public:
    Panel_tyhd_smsc() : ActivityPage({.layout = "UI_qdhd_smsc.csb", .storesStatuses = false}) {}

private:
    static constexpr int kRefresh = -1;            // in place of the goods' id
    static constexpr int kBought = 1;

    void build() override {
        auto buyOffer = [this](const Value& id, int position) { buy(id, position); };
        // Renewing goes the same way as buying, but no goods are taken by it, so nothing is
        // marked.
        auto renew = [this] { return claim(kRefresh, {.marksTaken = false, .asksAgain = true}); };
        shop_.build(widget, {.query = [this] { query(); }, .buy = buyOffer, .refresh = renew});
    }

    void onReply(const Value& reply) override {
        MysteryShop::Stock stock{reply["time"].num(), reply["count"].i(), {}};
        for (const Value& entry : reply["list"].items())
            stock.offers.push_back({entry["id"], entry["str"].num(), entry["status"] == kBought});
        // The stock is handed over whole and must not be used after this.
        shop_.take(std::move(stock));
    }

    void draw() override { shop_.draw(); }

    void buy(const Value& id, int position) {
        // The shop marks goods by their position in the list, so that is kept along with the id.
        claim(id, {.marksTaken = false, .store = [this, position] { shop_.markBought(position); }});
    }

    MysteryShop shop_;
};
PAGE(Panel_tyhd_smsc);
