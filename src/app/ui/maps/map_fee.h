// The three lines of a tracker whose map is paid by the minute: the fee, the time spent there, and what it has cost so far.
//
//     <BandFee/>
//
//     MapFee(widget, "灵石").start(200, MapFee::Total::Counted);
#pragma once
#include <string>

#include "engine/node.h"

class MapFee {
public:
    enum class Total {
        Told,                                      // by the server, through showSpent()
        Counted,                                   // a minute that has begun is paid whole
    };

    MapFee(Node band, std::string currency) : band_(band), currency_(std::move(currency)) {}

    // Anew on each map, or when the server tells how long the player has been there. Without a fee the stay is free.
    void start(const Value& perMinute, Total total, int secondsThere = 0) const;
    void showFee(const Value& perMinute) const;
    void showSpent(const Value& amount) const;

private:
    Node band_;
    std::string currency_;
};
