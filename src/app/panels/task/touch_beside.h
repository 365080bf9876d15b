// For pop-ups that go at any touch which none of their controls takes.
#pragma once
#include <algorithm>
#include <vector>

#include "app/myutil/place.h"

inline void onTouchBeside(Node popUp, std::vector<Node> controls, std::function<void()> call) {
    MyUtil::clickOtherPlace(popUp, [controls = std::move(controls), call = std::move(call)](const Touch& touch) {
        if (std::ranges::none_of(controls, [&](const Node& control) { return control.hit(touch.point); })) call();
    });
}
