// Divine cards for diamonds, in six slots: each offers a card of the first tier, and once that is bought one of the second.
//
// The offers are rows of GameOpenSvrSubActive: "showArea" is the slot, and "showCondition" names the offer that comes before.
// The page has the title "bg_title" and a list "listview" of <CardOffer/>.
#pragma once
#include <functional>

#include "engine/node.h"

struct CardOffers {                                // in this order
    Value rows;
    std::function<bool(const Value& id)> isBought;
    std::function<void(const Value& row)> buy;
    int pricePlace = 1;                            // in an offer's "completeConditionPar"

    int getSkLevel() const;                        // 2 when every card of the first tier is bought, else 1
    Value getSkData(int slot) const;               // what the slot offers; where nothing follows, the card that was bought
    void show(Node page) const;

private:
    void showOffer(Node cell, const Value& offer) const;
};
