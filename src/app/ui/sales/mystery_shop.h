// The mystery shop on a page of "UI_qdhd_smsc.csb", whatever messages feed it: discounted goods that are bought once each, and are
// drawn anew when their time is up, when the player pays for it, and when all are bought.
#pragma once
#include <functional>
#include <vector>

#include "app/ui/widgets/Com_listView.h"

class MysteryShop {
public:
    struct Offer {
        Value id;                                  // of a row of GameSmshop
        double rate = 1;                           // of its old price
        bool bought = false;
        int position = 0;                          // in the server's list, from 1; take() sets it
    };
    struct Stock {
        double timeLeft = 0;                       // ms; below 0 the server has not drawn it yet
        int refreshes = 0;                         // made so far
        std::vector<Offer> offers;
    };
    struct Requests {                              // in this order
        std::function<void()> query;               // its answer goes to take()
        std::function<void(const Value& id, int position)> buy;    // when granted: markBought(), then draw()
        std::function<bool()> refresh;             // false: it could not be sent now
    };

    // It stays where it is, for as long as the page's widget lives.
    void build(Node page, Requests requests);
    void take(Stock stock);
    void markBought(int position);
    void draw();

private:
    // Does it, unless the server has drawn new goods by now and the page is about to ask for them.
    void unlessOutdated(const std::function<void()>& deed) const;
    void showOffer(Node cell, const Offer& offer) const;
    bool isSoldOut() const;
    void checkRefresh();

    Node page_;
    Requests requests_;
    Stock stock_;
    double endsAt_ = 0;                            // server ms
    bool ready_ = false;
    bool justBought_ = false;                      // and not yet looked whether that was the last offer
    int retry_ = 0;                                // timer
};
