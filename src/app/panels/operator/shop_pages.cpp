/*
 * Turns the rows of an activity into shop cells, and the taps on them into claims. A draw() runs
 * through the rows with showRows, fills a GoodsCell or ClaimRow for each, and gives it a lambda
 * that has captured the row. The lambda ends in claim(), where the Then value says how the page
 * follows up and a store callback does what else the sale needs. The paid offers and the bundle
 * are helpers that a page calls for a single cell.
 */
#include "app/panels/operator/shop_pages.h"

#include "app/ui/sales/paid_offer.h"
#include "app/ui/widgets/looks.h"
#include "app/ui/widgets/scroll_hint.h"

// In batches -----------------------------------------------------------------------------------------------------

void BatchShopPage::draw() {
    const Com_listView& list = showRows("list", rows(), [this](Node cell, const Value& row) {
        GoodsCell::Goods goods = goodsOf(row);
        goods.price = {.amount = row["para"].num(), .label = LangConst("txt_qdhd_7_wxhl_1")};
        // Runs after the price is set and before show(), so an override may still change the
        // goods. The version here adds the old price and the buy action; an override that leaves
        // it out has to set goods.buy itself.
        describe(row, goods);
        GoodsCell(cell).show(goods);
    });
    showScrollHint(list, widget.get("img_bottom"));
}

void BatchShopPage::describe(const Value& row, GoodsCell::Goods& goods) {
    goods.oldPrice = LangConst("txt_qdhd_7_wxhl_2") + row["conditoDesc"].str();
    goods.buy = [this, row] { buy(row); };
}

void BatchShopPage::buy(const Value& row) {
    constexpr int kMostAtOnce = 999;
    constexpr int kDiamonds = 2;
    const Value item = row["rewards"][1]["id"];
    // The dialog is about one item, the first of the rewards, so a row without it opens nothing.
    if (!item) return;
    // What is left of the limit, capped below for the dialog: a limit of 50 with 12 bought offers
    // 38, a limit of 5000 with none bought offers 999.
    const int left = row["playersurpluscount"].i() - row["count"].i();
    // The dialog receives this as onYunYingFun. The number it passes becomes the count of the
    // claim, while the row stays the one that was tapped.
    auto send = whileOpen([this, row](const Value& count) { claim(row, {.then = Then::AsksAgain, .count = count}); });
    LayerManager::open(
        "Panel_buy_batch",
        {{"itemId", item},
         {"pieces", row["rewards"][1]["count"]},
         {"price", row["para"].num()},
         {"maxBuyCount", std::min(left, kMostAtOnce)},
         {"moneyType", kDiamonds},
         {"onYunYingFun", send}});
}

// For points -----------------------------------------------------------------------------------------------------

void PointsExchangePage::draw() {
    widget.get<Text>("txt_cost").set(points());
    showRows("list", rows(), [this](Node cell, const Value& row) {
        const int limit = row["playersurpluscount"].i();
        // Kept at zero when the count has passed the limit, so 6 bought of 5 reads 0/5 and not
        // -1/5.
        const int left = std::max(0, limit - row["count"].i());
        GoodsCell::Goods goods = goodsOf(row);
        goods.price = {.amount = priceOf(row), .currency = CostLine::kPoints, .held = points(), .unit = "积分"};
        goods.limit = "剩余：" + colored(formatText("%d/%d", {left, limit}), left > 0);
        goods.buyTitle = "兑换";
        goods.buy = [this, row] { claim(row, {.then = Then::AsksAgain}); };
        cell.find("txt_title_2").as<Text>().set(row["conditoDesc"].str());
        // Comes after the defaults and before show(), so an override may replace the price, the
        // limit or the buy action. It gets the cell too, for texts that are not part of the goods.
        describe(cell, row, goods);
        GoodsCell(cell).show(goods);
    });
}

// For items ------------------------------------------------------------------------------------------------------

Node ItemExchangePage::init(const Value& args) {
    OperatorPage::init(args);
    onWhileShown(EVENT_BAG_CHANGE, [this] { redraw(); });      // the cost may leave the bag only after the answer
    return widget;
}

void ItemExchangePage::draw() {
    const Value shown = lastWhere(rows(), isUsedUp);
    // Used-up rows have been moved behind the others, so the header takes its item from the first
    // row still open, if there is one. It names that item alone, while drawRow() checks each row
    // against its own.
    const Value costItem = paraOf(shown[1], ",")[1];
    widget.get("lay_score").setVisible(bool(costItem));
    widget.get<Text>("txt_score_name").set("拥有" + ItemConst::getItemName(costItem) + "：");
    widget.get<Text>("txt_score").set(inBag(costItem));
    showRows("list", shown, [this](Node cell, const Value& row) { drawRow(cell, row); });
}

void ItemExchangePage::drawRow(Node cell, const Value& row) {
    const Value cost = paraOf(row, ",");
    // With "I2214001,5" and 4 in the bag this is false, which turns the colour in the title red
    // and goes into the status of the row.
    const bool affordable = inBag(cost[1]) >= cost[2].num();
    const bool soldOut = isUsedUp(row);
    const std::string title = ActiveLangConst("txt_flps_2", ItemConst::getItemName(cost[1]), affordable ? "00ff00" : "ff0000", cost[2]);
    auto makeWay = [row] {
        // Looked up when the claim is stored, not when the row was drawn. Only a row that has
        // reached its limit moves to the end of the list, and only then does another one slide
        // into its place.
        if (isUsedUp(row)) LayerManager::cameUnderTheFinger();         // the next row, and its price
    };
    auto exchangeRow = [this, row, makeWay] { claim(row, {.then = Then::CountsUp, .store = makeWay}); };
    ClaimRow(cell).show(
        {.status = ClaimRow::statusOf(affordable, soldOut),
         .title = title,
         .rewards = row["rewards"],
         .claim = exchangeRow,
         .claimTitle = "兑换",
         .redDot = false});
    showWords(cell.get("txt_progress"), soldOut ? "" : limitOf(row, ActiveLangConst("txt_flps_3")));
}

// With a first-purchase price ------------------------------------------------------------------------------------

void DiscountShopPage::draw() {
    const Com_listView& list = showRows("list", rows(), [this](Node cell, const Value& row) { drawRow(cell, row); });
    showDailyScrollHint(list, widget.get("img_arrow"), hintKey_);
}

void DiscountShopPage::drawRow(Node cell, const Value& row) {
    // "100:60" gives 100 as the price of the goods and 60 for the line about the first purchase.
    const Value prices = paraOf(row);
    auto renewTabs = [] { net().dispatchEvent(EVENT_FLPS_UPDATE_ACTIVE); };
    GoodsCell::Goods goods = goodsOf(row);
    goods.price = {.amount = prices[1].num(), .label = LangConst("txt_qdhd_7_wxhl_1")};
    goods.oldPrice = LangConst("txt_qdhd_7_wxhl_2") + row["conditoDesc"].str();
    goods.limit = limitOf(row, LangConst("txt_qdhd_7_xsbg_1"));
    goods.buy = [this, row, renewTabs] { claim(row, {.then = Then::SellsOut, .store = renewTabs}); };
    GoodsCell(cell).show(goods);

    // While nothing has been bought the first price is coloured as valid. From the first purchase
    // on the colour changes and img_huajiaxian_sgs appears over it.
    const bool isFirst = row["count"].i() == 0;
    showWords(cell.find("txt_shougou"), LangConst("txt_qdhd_7_wxhl_3") + colored(prices[2].num(), isFirst));
    cell.find("img_huajiaxian_sgs").setVisible(!isFirst);
}

// For real money -------------------------------------------------------------------------------------------------

void PaidOffersPage::showOffer(Node cell, const EventPageRow& offer, std::string_view limitNode) {
    const int status = offer["status"].i();
    // Active_HasGet alone doesn't mean sold out: the limit must be used up as well, otherwise the
    // offer only rests.
    const bool soldOut = status == Const::Active_HasGet && isUsedUp(offer);
    const bool rests = status == Const::Active_HasGet && !soldOut;         // the server has closed it below its limit
    // A purchase that waits to be claimed is not in "count" yet, so it is added here: with 1
    // claimed and 1 waiting, the limit text counts 2.
    const int bought = offer["count"].i() + (status == Const::Active_CanGet ? 1 : 0);
    const Value counts = Record{{"count", bought}, {"playersurpluscount", offer["playersurpluscount"]}};
    showWords(cell.get(limitNode), soldOut ? "" : limitOf(counts, LangConst("txt_qdhd_xbfzg1")));

    // Runs when the claim is stored. The event carries offers(), which a subclass may narrow, and
    // the dot on the tab goes only when none of those can be claimed any more.
    auto tell = [this] {
        net().dispatchEvent(EVENT_YUNYING_XBFZG_STATE, {{"data", offers()}});
        if (!anyClaimable(offers())) clearTabDot();
    };
    // A resting offer is passed on as not bought, so that it keeps the look of an offer and not of
    // a finished one.
    PaidOffer(cell).show({.goodId = offer["para"], .status = rests ? Const::Active_NotGet : status, .claim = [this, offer, tell] {
        claim(offer, {.then = Then::ClaimsPurchase, .store = tell});
    }, .claimTitle = LangConst("txt_qdhd_hyzp4"), .soldUntil = endTime()});
    // Stays after show(), so that the state set here is the last one the button gets.
    MyUtil::setButtonEnable(cell.get("btn_buy"), !rests);
}

// Bundles --------------------------------------------------------------------------------------------------------

void showBundle(Node cell, const EventPageRow& row, const GoodsCell::Goods& goods) {
    GoodsCell(cell).show(goods);
    MyUtil::showItems(cell.get("list_reward"), row["rewards"]);
}
