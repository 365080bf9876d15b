/*
 * Turns vertical finger travel over a node into one page step when the touch ends, through a
 * listening layer laid one step above that node.
 */
#include "app/ui/items/swipe.h"

#include <cmath>

#include "engine/input.h"

static bool isSwipe(const Touch& touch) {
    constexpr float kLeastTravel = 20;
    return std::abs(touch.point.y - touch.start.y) >= kLeastTravel;
}

void onPageSwipe(Node area, std::function<void(int)> turn) {
    Node layer = area.parent().add(Node::create("swipe"), area.z() + 1);       // over the cells, which keep their touches
    auto moved = [](const Touch& touch) {
        if (isSwipe(touch)) Input::takeAsGesture(touch);
    };
    // Asks again whether the area shows, because it may have been hidden since the touch began.
    auto ended = [area, turn = std::move(turn)](const Touch& touch) {
        if (area.shown() && isSwipe(touch)) turn(touch.point.y > touch.start.y ? 1 : -1);
    };
    Input::listen(layer,
                  {.began = [area](const Touch& touch) { return area.shown() && area.hit(touch.point); }, .moved = moved, .ended = ended});
}
