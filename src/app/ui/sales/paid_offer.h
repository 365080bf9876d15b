// The button of a pack that is first bought for real money and then claimed: its price, "领取" with a dot, or the stamp.
//
//     <PaidOffer/>                PaidOffer(widget).show({.goodId = row["para"], .status = row["status"], .claim = [this] { ... }});
//
// A cell of your own has "btn_buy" with its text "txt_cost", and "img_get".
#pragma once
#include <functional>
#include <string>

#include "engine/node.h"

// Starts the payment for a row of GameRecharge, unless its event has ended (server ms; 0: it has no end). An order names only the
// goods: it would be paid, and nobody could claim the event's reward.
void buyUntil(double end, const Value& goodsId);

class PaidOffer : public Node {
public:
    struct Offer {                                 // in this order
        Value goodId;                              // of GameRecharge; without its row nothing is for sale
        Value status;                              // Const::Active_NotGet buys, Active_CanGet claims
        std::function<void()> claim = {};
        std::string claimTitle = {};               // else "txt_hd_zrfl4"
        std::string pricePattern = {};             // else "txt_hd_sclb4"
        double soldUntil = 0;                      // see buyUntil()
        bool soldOnce = false;                     // asks before what may be paid is paid again
    };

    explicit PaidOffer(Node place) : Node(place) {}
    const PaidOffer& show(const Offer& offer) const;
};
