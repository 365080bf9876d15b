/*
 * Shows a stock of offers that runs out at a set time and is then asked for again. The owner
 * passes each stock to take and calls draw to show it; markBought notes a purchase, and the next
 * draw may then order a new stock by itself. Requests go out through the three functions given to
 * build, which has to be called first.
 */
#include "app/ui/sales/mystery_shop.h"

#include <algorithm>
#include <cmath>

#include "app/const/LangConst.h"
#include "app/manager/config/invest.h"
#include "app/myutil/numbers.h"
#include "app/net/NetClient.h"
#include "app/ui/events/event_lines.h"
#include "app/ui/sales/sale_cells.h"
#include "app/ui/widgets/goods_cell.h"

void MysteryShop::build(Node page, Requests requests) {
    page_ = page;
    requests_ = std::move(requests);
    page_.get("btn_buy").onClick([this] {
        if (ready_) unlessOutdated([this] { requests_.refresh(); });           // else its price is not known
    });
}

void MysteryShop::unlessOutdated(const std::function<void()>& deed) const {
    // A stock with no time left counts as one without an end. Times are in milliseconds: with
    // 60000 left on arrival, a tap from a minute later on asks for the new stock instead of buying
    // or refreshing.
    const bool isOutdated = stock_.timeLeft > 0 && net().getServerTime() >= endsAt_;
    if (isOutdated) requests_.query();
    else deed();
}

void MysteryShop::take(Stock stock) {
    constexpr double kRetrySeconds = 5;
    // A retry still waiting from an earlier answer would otherwise ask again although a stock has
    // now come.
    page_.stopTimer(retry_);
    // A negative time means that there is no stock yet: the old one is kept, draw does nothing,
    // and the question is repeated after the pause.
    ready_ = stock.timeLeft >= 0;
    if (!ready_) {
        retry_ = page_.after(kRetrySeconds, requests_.query);
        return;
    }
    stock_ = std::move(stock);
    endsAt_ = net().getServerTime() + stock_.timeLeft;
    int position = 0;
    // Positions are given before unknown goods are dropped, so they remain those of the list
    // received. If the second of three is dropped, the third is drawn second but is still bought
    // and marked as 3.
    for (Offer& offer : stock_.offers) offer.position = ++position;
    std::erase_if(stock_.offers, [](const Offer& offer) { return !GameConfigManager::getGameSmshop(offer.id); });

    auto timeText = EventLines::labelled(LangConst("txt_qdhd_hyzp6"));
    const double seconds = std::max(1.0, std::ceil(stock_.timeLeft / 1000));   // a count of nothing would never ask
    MyUtil::showCountDown(page_.get("txt_time_refresh"), seconds, timeText, requests_.query);
}

void MysteryShop::markBought(int position) {
    for (Offer& offer : stock_.offers)
        if (offer.position == position) offer.bought = true;
    justBought_ = true;
}

void MysteryShop::draw() {
    if (!ready_) return;
    Value price = GameConfigManager::getGameSmshopConst(stock_.refreshes);
    const CostLine cost(page_.get("txt_cost"));
    if (price) cost.showPrice({.amount = price, .label = "刷新 "});
    else cost.showText("刷新");

    int count = static_cast<int>(stock_.offers.size());
    // The list counts its cells from 1, the vector from 0.
    Com_listView(page_.get("list"), count, {.hideTailItem = true, .fadeIn = false},
                 [this](Node cell, const Value&, int index) { showOffer(cell, stock_.offers[static_cast<size_t>(index) - 1]); });
    checkRefresh();
}

void MysteryShop::showOffer(Node cell, const Offer& offer) const {
    Value goods = GameConfigManager::getGameSmshop(offer.id);
    double discount = SaleCells::tenthsOf(offer.rate);
    // The button keeps its own copy of the offer, since take may replace the stock while the cell
    // stands.
    GoodsCell(cell).show(
        {.id = goods["itemId"],
         .count = goods["itemCount"],
         .oldPrice = LangConst("txt_qdhd_hyzp7", goods["oldPrice"]),
         .discount = discount,
         .soldOut = offer.bought,
         .buy = [this, offer] { unlessOutdated([&] { requests_.buy(offer.id, offer.position); }); }});
    // The discount is in tenths of the old price: 200 at 8 comes to 160.
    SaleCells::showPresentPrice(cell, goods["oldPrice"].num() * discount / 10);
}

// all_of is true for an empty list, which must not pass for sold out.
bool MysteryShop::isSoldOut() const { return !stock_.offers.empty() && std::ranges::all_of(stock_.offers, &Offer::bought); }

// Only a purchase may lead to it: it costs, and a refused one would be tried again at each opening.
void MysteryShop::checkRefresh() {
    // A purchase that leaves other offers open clears the mark, so it cannot cause a refresh
    // later. When the last offer goes, the mark stays set if refresh returns false, and the next
    // draw tries again.
    if (!isSoldOut()) justBought_ = false;
    else if (justBought_) justBought_ = !requests_.refresh();
}
