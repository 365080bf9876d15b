// A light that runs around a ring of slots, three rounds and then on to the one that was drawn. It starts where it last stopped.
//
//     light_.build(widget.get("panel_item"), 12);             // its children "item_0" ..., each with the frame "img_select"
//     light_.startRoll(answer["intValue"].i() + 1, [this] { endAsking(); });
//
// It stays where it is, for as long as its ring lives. Slots count from 1.
#pragma once
#include <functional>

#include "engine/node.h"

class RunningLight {
public:
    void build(Node ring, int slots);
    Node slot(int number) const;

    bool startRoll(int target, std::function<void()> stopped); // false: there is no such slot, and nothing runs
    void stop();                                   // where it is, without a call
    bool isRunning() const { return movesLeft_ > 0; }

private:
    void move();

    Node ring_;
    int slots_ = 0;
    int index_ = 1;                                // the lit slot
    int movesLeft_ = 0;
    int timer_ = 0;
    std::function<void()> stopped_;
};
