/*
 * Draws sale cells from plain values. showFlashGift() lets GoodsCell fill the common parts, then
 * adds the step's title, the item's name and the badge of a gift without a discount.
 */
#include "app/ui/sales/sale_cells.h"

#include <algorithm>
#include <cmath>

#include "app/const/Const.h"
#include "app/const/LangConst.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/items/item_face.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/widgets/goods_cell.h"

namespace SaleCells {

// Keeps two decimals: 0.8333 becomes 833 / 100 = 8.33.
double tenthsOf(const Value& rate) { return std::round(rate.num() * 1000) / 100; }

void showPresentPrice(Node cell, double price) {
    // Built in a callback because the colour depends on the diamonds owned at that moment.
    followWords(CostLine(cell.get("txt_price")), [price] {
        return LangConst("txt_qdhd_hyzp8", metColor(hasDiamonds(price)), price) + " <img src='zuanshi.png' w='22' h='22'/>";
    });
}

static void showStepTitle(Text title, int step) {
    constexpr int kFirstQuality = 3, kLastQuality = 5, kLastTitle = 3;
    Value titles = LangConst["txt_qdhd_xsqg_name"];
    // Step 0 takes title 1 and quality 3, step 1 title 2 and quality 4. From step 2 on the quality
    // stays 5, and a step without a title of its own takes title 3.
    title.set(titles[step + 1] ? titles[step + 1] : titles[kLastTitle]);
    title.setColor(Const::color_quality_4b[std::min(step + kFirstQuality, kLastQuality)]);
}

void showFlashGift(Node cell, const Value& gift, bool soldOut, std::function<void()> buy) {
    CostLine::Item goods = CostLine::of(gift["buyId"]);
    double discount = tenthsOf(gift["zhekou"]);
    GoodsCell(cell).show(
        {.id = goods.id,
         .count = goods.need,
         .price = {gift["price"]},
         .oldPrice = discount > 0 ? gift["shopPrice"] : Value(),
         .discount = discount,
         .soldOut = soldOut,
         .buy = std::move(buy)});
    showStepTitle(cell.get<Text>("txt_name"), gift["id"].i());
    showItemName(cell.get("txt_slogan"), goods.id);

    Node unique = cell.get("img_unique").setVisible(discount <= 0);
    showWordedArt(unique, "imgscene/feimaipin.png", "非卖品", "button.primary");
}

}  // namespace SaleCells
