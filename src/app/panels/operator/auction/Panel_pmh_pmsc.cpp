// The auction's shop: "para" is the price in its score.
#include "app/panels/operator/auction/auction_page.h"

namespace {

class Panel_pmh_pmsc : public AuctionPage {
public:
    Panel_pmh_pmsc() : AuctionPage("UI_pmh_pmsc.csb", "拍卖商城", "用拍卖积分直接换购") {}

private:
    // Set outside draw(), since a change of score redraws the page and the time left doesn't
    // depend on the score.
    void onContent() override { showTimeLeft(ActiveLangConst("txt_pmh_4"), AppUtil::kClock); }

    void draw() override {
        drawScore();
        showRows("list", rows(), [this](Node cell, const EventPageRow& row) {
            // With 3 allowed and 1 bought, 2 are left; at 0 the number takes the colour of an
            // unmet condition.
            const int left = row["playersurpluscount"].i() - row["count"].i();
            GoodsCell::Goods goods = goodsOf(row);
            goods.price = {.amount = row["para"].num(),
                           .currency = CostLine::kPoints,
                           .held = score(),
                           .label = ActiveLangConst("txt_pmh_1"),
                           .unit = LangConst("common_score")};
            goods.limit = ActiveLangConst("txt_pmh_2") + colored(left, left >= 1);
            // The row is captured by value: the reference ends with the drawing of the cell, while
            // the button waits for a tap.
            goods.buy = [this, row] { claim(row, {.then = Then::SellsOut}); };
            GoodsCell(cell).show(goods);
        });
    }
};
PAGE(Panel_pmh_pmsc, .daily = true, .sample = sampleTab(82));

}  // namespace
