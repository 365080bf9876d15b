// The lucky purchase: two offers, each bought once.
#include "app/ui/events/activity_page.h"
#include "app/ui/items/item_face.h"
#include "app/ui/window.h"

// Whether an offer is bought is read from its stored status at every draw, so the page keeps no
// state of its own.
class Panel_tyhd_xygm : public ActivityPage {
public:
    Panel_tyhd_xygm() : ActivityPage({.layout = "UI_tyhd_xygm.csb"}) {}

private:
    static constexpr int kOffers = 2;

    void draw() override {
        // Rows and cells are both numbered from 1: the second row goes to "item_2". A missing row
        // leaves its cell untouched.
        for (int number = 1; number <= kOffers; ++number)
            if (Value offer = subRows()[number]) showOffer(widget.get("item_" + std::to_string(number)), offer);
    }

    void showOffer(Node cell, const Value& offer) {
        Value item = offer["rewardPar"][1];
        bool bought = statusOf(offer["id"]) == Const::Active_HasGet;
        cell.get<UIRichText>("txt").setString(LangConst("txt_tyhd_txt6", offer["completeConditionPar"][1]));
        MyUtil::setItemInfo(cell.get("icon_bg"), {.id = item[1], .count = item[2]});
        showItemName(cell.get("txt_name"), item[1]);
        Button button = cell.get<Button>("btn_buy").setTitle(bought ? "已购买" : "购买");
        button.onClick([this, offer] { claim(offer["id"]); });
        // The handler is bound in either case; disabling the button is what keeps a bought offer
        // from being claimed again.
        MyUtil::setButtonEnable(button, !bought);
    }
};
PAGE(Panel_tyhd_xygm);
