// A glowing ball for each kind of thing that waits for the player: mail, applications, gift boxes. They line up from the right.
#pragma once
#include <vector>

#include "engine/widgets.h"

class TipBalls {
public:
    // While the neighbour is hidden, the row moves into its room.
    TipBalls(Node layer, Node neighbour);
    void removeBtnTipsByName(std::string_view name);
    void adaptTipsBtn();

private:
    void addBtnTips(const Value& request);
    bool checkIsHaveBtnTips(std::string_view name) const;
    Vec2 placeOf(size_t index, float shift) const;

    struct Ball {
        Button button;
        int flight;                                // its action on the way in
    };
    Node layer_, model_, neighbour_;
    std::vector<Ball> tips_tab_;                   // the oldest first
};
