// The offers under the map strip: the red packets, and one place that today's recommendation and an item of limited time share.
#pragma once
#include <set>

#include "engine/widgets.h"

class OfferCorner {
public:
    void init(Node strip);                         // listens for as long as the strip lives

private:
    void updateTuijianState(const Value& id);
    void openRecommended();
    void updateXianShiItem(const Value& item);

    Button recommendation_;
    Image bubble_;
    Node itemButton_;
    Value tuijian_id_, item_info_;                  // the id of its row, and the item's record
    std::set<std::string> effect_state_;           // recommendations that glow no more
};
