// The daily auction: four rows a day, of which today's have status 0. "count" is a row's price so far, "spare2" its top bidder.
#include "app/AppUtil.h"
#include "app/panels/operator/auction/auction_page.h"
#include "app/panels/operator/closing_time.h"
#include "app/ui/widgets/looks.h"

namespace {

class Panel_pmh_pmh : public AuctionPage {
public:
    Panel_pmh_pmh() : AuctionPage("UI_pmh_pmh.csb", "每日拍卖", "每日22点落槌，价高者得") {}

private:
    void onContent() override {
        // Lots with this status are today's; an empty result means no auction, and today_ then
        // becomes 0.
        const Value todays = withStatus(Const::Active_NotGet);
        today_ = todays.empty() ? 0 : todays[todays.size()]["slot"].i() / kLots + 1;
        day_ = today_;
    }

    void draw() override {
        drawClock();
        drawScore();
        auto drawDay = [](Node cell, const Value&, int day) { cell.get<Text>("title").set(formatText("第%d天", {day})); };
        showInnerTabs("list_day", kDays, day_, drawDay, today_);

        // Today's lots go by their status and those of another day by their position: day 2 takes
        // rows 5 to 8.
        const Value lots = day_ == today_ ? withStatus(Const::Active_NotGet) : rows((day_ - 1) * kLots + 1, day_ * kLots);
        showRows("list", lots, [this](Node card, const EventPageRow& row) {
            const Lot lot{.item = row["rewards"][1], .terms = row["para"], .price = row["count"].num(), .bidder = row["spare2"], .row = row};
            // Bids are open only on today's tab and before closing; from 22:00 the same cards show
            // as Over.
            drawLot(card, lot, day_ == today_ && secondsToClose() > 0 ? Bidding::Open : Bidding::Over);
        });
    }

    void drawClock() {
        Node label = widget.get("txt_time");
        // At 21:00 this is 10,800 - 7,200 = 3,600 seconds, and from 22:00 it is 0 or less. A
        // countdown that still ran would write over the closing words, so it is stopped first.
        if (secondsToClose() <= 0) {
            MyUtil::stopCountDown(label);
            return showWords(label, ActiveLangConst("txt_pmh_12"));
        }
        auto text = [](double seconds) { return ActiveLangConst("txt_pmh_11") + AppUtil::formatTimer(seconds, AppUtil::kClock); };
        // The redraw at zero leads back here into the branch above, and closes the cards in the
        // same pass.
        MyUtil::showCountDown(label, secondsToClose(), text, [this] { redraw(); });
    }

    int today_ = 0;                                // 0: nothing is up for auction
    int day_ = 0;                                  // that shows
};
PAGE(Panel_pmh_pmh, .daily = true, .sample = sampleTab(81));

}  // namespace
