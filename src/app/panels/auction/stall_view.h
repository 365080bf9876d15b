// The player's stall at the auction, beside the bag items that can be put up for sale.
#pragma once
#include "app/ui/items/bag_picker.h"
#include "app/ui/widgets/Com_listView.h"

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
