// The offer for diamonds, to those who have recharged enough today. The traditional-Chinese editions sell it for real money.
#include "app/editions.h"
#include "app/myutil/costs.h"
#include "app/panels/offers/offer_window.h"
#include "app/ui/answers.h"
#include "app/ui/widgets/looks.h"
#include "app/ui/window.h"
#include "app/util.h"

// Adapts the shared offer window to two ways of paying. In the edition where isTW() holds, the
// price is that of the recharge goods and a tap takes the inherited road of claiming or buying.
// Elsewhere the price is in diamonds and a tap claims the package directly. The inherited draw()
// calls showPrice(), which also runs when one of the watched attributes changes, so price and hint
// follow the player without a new question to the server.
class Panel_hd_ssay : public OfferWindow {
public:
    Panel_hd_ssay() : OfferWindow({.layout = "UI_hd_ssay.csb", .button = "btn_get", .clock = OfferClock::WhileUnbought}) {}

private:
    void build() override {
        OfferWindow::build();
        widget.get("txt_recharge").onClick([] { MyUtil::showRechargePanel(); });
        on(EVENT_ATTRIBUTE_CHANGE,
           ifChanged({Const::attr_todayrecharge_gold, Const::attr_gold, Const::attr_bind_gold}, [this] { showPrice(); }));
    }

    // The inherited class looks up the end of the offer under this id, and hides the HUD entry of
    // the same id after a claim.
    Value entryId() const override { return Const::Activity_cwfj; }

    void showPrice() override {
        // The price has its own texts here, so the button carries a title only while there is
        // something to claim.
        showTitle(widget.get<Button>("btn_get"), isClaimable() ? LangConst("txt_hd_zrfl4") : "");
        Node prices = widget.get("panel_txt");
        std::string price = game::isTW() ? LangConst("txt_hd_sclb4", rechargeGoods()["rmb"]) : diamondPrice();
        prices.get<UIRichText>("txt_xianjia").setString(LangConst("txt_qdhd_7_wxhl_1") + price);
        prices.get<Text>("txt_yuanjia").set(game::isTW() ? "原  價：$39.99" : "原  价：无字天书x40");
        showRechargeHint();
    }

    std::string diamondPrice() const {
        return CostLine::priceText({.amount = package()["completeConditionPar"][2],
                                    .currency = CostLine::kPoints,
                                    .held = net().getDiamond(),
                                    .unit = LangConst("common_diamond")});
    }

    void showRechargeHint() {
        // With a threshold of 100 and 30 recharged today, need is 70 and the hint shows; at 100 it
        // is 0 and the hint hides. Where isTW() holds, rechargeGoods() reads this same parameter
        // as the id of goods, so no hint can be made from it there.
        double need = package()["completeConditionPar"][1].num() - playerValue(Const::attr_todayrecharge_real_rmb);
        bool shows = need > 0 && !game::isTW();
        std::string hint = LangConst("txt_hd_sqzl1", need);
        util::replaceAll(hint, "钻石", "元");      // this threshold is money
        widget.get<UIRichText>("txt_desc").setString(hint).setVisible(shows);
        widget.get<UIRichText>("txt_recharge").setString(LangConst("txt_hd_sqzl2")).setVisible(shows);
    }

    void tapButton() override {
        // Only this road can end in a recharge. The other sends the claim without looking at the
        // status first.
        if (game::isTW()) OfferWindow::tapButton();
        else claimPackage();
    }
};
PANEL(Panel_hd_ssay, .sample = [] { return Const::Activity_cwfj; });
