// The two looks of a guide's pointer, an arrow and a speech bubble, and where each stands beside its target. "dir" of its row of
// GameGuideArrow is the side: of an arrow 0 left, 1 right, 2 below, 3 above; of a bubble 0 and 2 below, 1 and 3 above, the first
// two reaching to the right.
#pragma once
#include "engine/widgets.h"

struct Pointing {
    Value row;
    Node target, holder;                           // the holder gets the pointer, so that it goes with the target's panel
};

Node createArrow(Node model, const Pointing& pointing);
Node createBubble(Node model, const Pointing& pointing);
Node createLight(Node model, Node target);
void showGuideAction(Node frame, const Pointing& pointing);    // the frame closes in on the target, then hides
