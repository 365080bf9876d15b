// A page with a board of covered cards, which the player turns one by one or all at once. A card is a row whose "timeStamp" is
// -1 while it lies face down, and what the server drew for it afterwards. When the last card is turned, a new board is asked for
// after a while.
// The buttons "btn_1" and "btn_10" turn one card, chosen by chance, and all.
#pragma once
#include "app/panels/operator/operator_page.h"

struct FlipBoardOptions {                          // in this order
    static constexpr int kAllRows = 0;
    int cards = 8;                                 // the first rows
    std::string list = "list_left";
    std::string setting = {};                      // of the box "check_ani", which skips the animation; without one it always plays
    double waitAnimated = 3;                       // seconds before the new board
    double waitSkipped = 1;
    bool isCounted = false;                        // the first row's "count" are the flips spent
};

class FlipBoard : public OperatorPage {
public:
    FlipBoard(OperatorOptions page, FlipBoardOptions options) : OperatorPage(std::move(page)), options_(std::move(options)) {}

protected:
    virtual void drawCard(Node cell, const Value& card) = 0;   // either side
    virtual void drawCounts() = 0;                 // what follows the flips left
    virtual bool isOutcome(const Value& /*drawn*/) const { return true; }      // false: no card can show it

    void build() override;
    void onContent() override { isComplete_ = false; }
    void draw() override;

    Value cards() const { return options_.cards == FlipBoardOptions::kAllRows ? rows() : rows(1, options_.cards); }
    Node cellOf(const EventPageRow& card) const { return board_.getItemAtIndex(card["slot"].i() + 1); }
    static bool isCovered(const Value& card) { return card["timeStamp"] == -1; }

private:
    Value anyCoveredCard() const;                  // nothing when all are turned
    void flip(const Value& card, int count);
    void turn(const Value& card, const Value& drawn);
    void afterFlip();
    bool isAnimated() const;

    const FlipBoardOptions options_;
    Com_listView board_;
    bool isComplete_ = false;                      // until the new board comes
};
