// For what comes or goes by itself: a touch that was on its way meant what stood there before.
#pragma once
#include "engine/view.h"
#include "engine/widgets.h"

// Takes all touches of the screen below z in that place, for as long as a hand needs to notice.
inline void takeEarlyTouches(const Node& place, int z) {
    constexpr double kOnTheWay = 0.6;              // s
    const Size screen = View::visible();
    const Vec2 middle = View::origin() + Vec2{screen.w, screen.h} * 0.5f;
    ColorLayer guard = ColorLayer::create(Color::hex(0), {screen.w * 2, screen.h * 2});
    guard.setOpacity(0).setAnchor({0.5f, 0.5f}).setPosition(place.toLocal(middle)).setTouchable(true);
    guard.after(kOnTheWay, [guard] { guard.remove(); });
    place.add(guard, z);
}
