// For what comes or goes by itself: a touch that was on its way meant what stood there before.
#pragma once
#include "app/manager/layers/LayerManager.h"
#include "engine/view.h"
#include "engine/widgets.h"

inline constexpr double kHandOnTheWay = 0.6;       // s

// Takes the touches of that area of the place below z, for as long as a hand needs to notice.
inline void takeEarlyTouches(const Node& place, int z, const Rect& area, double seconds = kHandOnTheWay) {
    ColorLayer guard = ColorLayer::create(Color::hex(0), {area.w, area.h});
    guard.setOpacity(0).setAnchor({0, 0}).setPosition(area.x, area.y).setTouchable(true);
    guard.after(seconds, [guard] { guard.remove(); });
    place.add(guard, z);
}

// Those of the whole screen.
inline void takeEarlyTouches(const Node& place, int z) {
    const Size screen = View::visible();
    const Vec2 middle = place.toLocal(View::centre());
    takeEarlyTouches(place, z, {middle.x - screen.w, middle.y - screen.h, screen.w * 2, screen.h * 2});
}

// For a window that closes by itself: who was about to tap it must not touch the map.
inline void takeLateTouches() {
    constexpr int kOverWindows = 1000;
    takeEarlyTouches(LayerManager::getLayerByName("top_layer").layer, kOverWindows);
}
