// The auction, a page of the bag window: the market to buy from, and the player's own stall.
#include "app/panels/auction/market_view.h"
#include "app/panels/auction/stall_view.h"
#include "app/ui/answers.h"
#include "app/ui/window.h"

// Joins the market and the stall on one page and hands each server event to the view it concerns.
// Picking a tab shows one view, hides the other and has its data requested; the rows come later
// with the search or own-listings event. Both views are built before the handlers and tabs exist,
// because those call into them.
class Panel_bag_auction : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_bag_maket.csb");
        market_.build(widget.get("lay_buy"));
        stall_.build(widget.get("lay_sell"));
        MyUtil::regisTouchTipsListener(widget.get("img_bg06"), {{"title", LangConst["common_diamond"]}, {"bType", kDiamondsTip}});
        showDiamonds();

        on(EVENT_ATTRIBUTE_CHANGE, [this] { showDiamonds(); });
        on(EVENT_AUCTION_SEARCH, ifGranted([this](const Value& body) { market_.showListings(body); }));
        // Asks for the same page with the same filters, so the buyer stays in place and the list
        // catches up with the purchase.
        on(EVENT_AUCTION_BUY_RESP, [this] { market_.search(); });
        on(EVENT_AUCTION_MYLIST, [this](const Value& event) { stall_.showListings(event["msg"]["list"]); });
        on(EVENT_ITEM_CHANGE, [this] { stall_.showBag(); });

        views_ = Com_tab({widget.get("img_tab_goumai"), widget.get("img_tab_chushou")}, [this](int view) { showView(view); });
        return widget;
    }

    void onOpen(const Value& params) override {
        // Without a "par" of 1 or 2, the tab that is already selected stays.
        if (int view = params["par"].i(); view == Buy || view == Sell) views_.setSelected(view);
    }

private:
    enum View : int { Buy = 1, Sell };
    static constexpr int kDiamondsTip = 2, kOwnListings = 1;

    void showView(int view) {
        widget.get("lay_buy").setVisible(view == Buy);
        widget.get("lay_sell").setVisible(view == Sell);
        // Coming back to the market starts over at its first category.
        if (view == Buy) market_.openCategory(1);
        else net().sendAucionIntIdMsg(kOwnListings);
    }

    void showDiamonds() { widget.get<Text>("txt_diamond").set(net().mGold); }      // bound ones buy nothing here

    MarketView market_;
    StallView stall_;
    Com_tab views_;
};
PAGE(Panel_bag_auction);
