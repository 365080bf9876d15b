// The pages of the auction, which all price in its score. Part 2 of "desc" is their help.
#pragma once
#include "app/myutil/costs.h"
#include "app/panels/operator/operator_page.h"

class AuctionPage : public OperatorPage {
public:
    AuctionPage(const char* layout, const char* title, const char* slogan);

protected:
    static constexpr int kLots = 4;                // at a time
    static constexpr int kDays = 4;

    enum class Bidding { NotYet, Open, Over };
    struct Lot {
        Value item;                                // {id, count}
        Value terms;                               // as text; the fourth field is the starting price
        double price = 0;                          // 0 before the first bid
        Value bidder;                              // a tag, "_" and the name
        EventPageRow row;                          // that a bid names
        Value position = {};                       // and within it, where a row has several lots
    };

    void build() override;
    static double score() { return playerValue(Const::attr_pmh_score); }
    void drawScore() const;
    void drawLot(Node card, const Lot& lot, Bidding bidding);  // in an <AuctionLots/>
};
