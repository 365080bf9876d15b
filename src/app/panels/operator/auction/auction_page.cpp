/*
 * Sets up the pages that deal in the auction's score and draws the card of a single lot. The score
 * is read from the player's attribute at each draw, and build() redraws the page when that
 * attribute changes while it is shown. drawLot() turns a Lot and its Bidding state into prices,
 * bidder, badge and bid buttons; whether bidding is open is for the caller to decide. A tap claims
 * the lot's row with the step as its count, so no price is worked out here.
 */
#include "app/panels/operator/auction/auction_page.h"

#include "app/myutil/full_name.h"
#include "app/ui/answers.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/widgets/looks.h"
#include "app/util.h"

AuctionPage::AuctionPage(const char* layout, const char* title, const char* slogan)
    : OperatorPage({.layout = layout, .title = title, .header = Header::Own, .hasHelp = true, .helpPart = 2, .slogan = slogan}) {}

// The score may change only after the answer.
void AuctionPage::build() {
    onWhileShown(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_pmh_score}, [this] { redraw(); }));
}

void AuctionPage::drawScore() const { showWords(widget.get("txt_score"), ActiveLangConst("txt_pmh_3") + colored(score(), score() >= 1)); }

void AuctionPage::drawLot(Node card, const Lot& lot, Bidding bidding) {
    constexpr int kBidButtons = 3;
    constexpr Color kClosedTitle{250, 233, 196};
    const double start = util::splitList(lot.terms, ",")[4].num();
    auto inScore = [](double price) { return numberText(price) + LangConst("common_score"); };
    showReward(card.get("icon"), lot.item);

    // A closed card is grey, and red would turn too dark to read.
    const bool isOpen = bidding == Bidding::Open;
    Text title = card.get<Text>("txt_title").set(ItemConst::getItemName(lot.item["id"]));
    title.setColor(isOpen ? MyUtil::getItemQualityColor4b(lot.item["id"]) : kClosedTitle);
    // With a starting price of 100 and a score of 50, an open card shows the price as unmet and a
    // closed one doesn't.
    showWords(card.get("txt_price"), ActiveLangConst("txt_pmh_5") + colored(inScore(start), !isOpen || score() >= start));
    // Before the first bid the price is 0, so the starting price is shown in its place.
    showWords(card.get("txt_cur_price"), ActiveLangConst("txt_pmh_6") + colored(inScore(lot.price > 0 ? lot.price : start), true));
    // The name is a player's own text, so it is escaped to keep it from being read as markup.
    showWords(card.get("txt_player"), ActiveLangConst("txt_pmh_7") + escapeMarkup(nameAfterTag(lot.bidder, '_')));

    card.get("lay_lot").setGray(!isOpen);
    Node badge = card.get("img_jb").setVisible(!isOpen);
    if (bidding == Bidding::NotYet) showWordedArt(badge, "pmh_jqqd.png", "敬请期待", "header");
    if (bidding == Bidding::Over) showWordedArt(badge, "pmh_jpjs.png", "竞拍结束", "button.danger");

    for (int step = 1; step <= kBidButtons; ++step) {
        Node button = card.get("btn_add_" + std::to_string(step));
        // lot and step are captured by value, as both are gone by the time of a tap.
        button.onClick([this, lot, step] {
            auto keepFromOutbiddingHimself = &LayerManager::cameUnderTheFinger;
            claim(lot.row, {.then = Then::AsksAgain, .count = step, .store = keepFromOutbiddingHimself, .strValue2 = lot.position});
        });
        // A card without an item keeps its buttons disabled even while bidding is open.
        MyUtil::setButtonEnable(button, isOpen && lot.item);
    }
}
