// A wheel with an item in each sector, which turns to the one that was drawn. In the layout: <PrizeWheel name="img_bg"/>, with
// the disc "img_role", the pointer "img_arrow" and the button "btn_start". Places count from 1, clockwise from the top.
//
//     wheel_ = PrizeWheel(widget.get("img_role"), 8);
//     wheel_.showPrize(1, {.id = "I5300001", .count = 5});
//     ask(C_3033_NULl, {}, {.draw = [this](const Value& answer) { wheel_.turnTo(placeOf(answer), true, [this] { endAsking(); }); },
//                           .holds = true});
#pragma once
#include <functional>
#include <memory>

#include "app/myutil/items.h"
#include "app/ui/draws/WheelControl.h"

class PrizeWheel {
public:
    PrizeWheel() = default;
    PrizeWheel(Node disc, int places);             // puts the nodes "node_1" ... on the disc

    void showPrize(int place, const MyUtil::ItemInfo& prize) const;
    void markDrawn(int place) const;               // it turns grey
    void turnTo(int place, bool animated, std::function<void()> stopped) const;
    void rest() const;                             // back to its start, at once and without a call
    bool isTurning() const { return spinner_ && spinner_->state != WheelControl::kRest; }

private:
    Node placeNode(int place) const { return disc_.child("node_" + std::to_string(place)); }

    Node disc_;
    std::shared_ptr<WheelControl> spinner_;
};
