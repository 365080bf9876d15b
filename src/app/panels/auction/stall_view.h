// The player's stall at the auction, beside the bag items that can be put up for sale.
#pragma once
#include "app/ui/Com_listView.h"
#include "app/ui/bag_picker.h"

class StallView {
public:
    void build(Node view);
    void showListings(const Value& listings);
    void showBag() const;

private:
    Value expiredListings() const;
    void relistAll() const;

    Node view_;
    BagPicker bag_;
    Com_listView listings_;
};
