// A button for what takes many equal steps: held down, it goes on by itself for as long as there is more to do.
//
//     goOnWhileHeld(widget.get("btn_level"), [this] { return hasMoney(price_); });
#pragma once
#include <functional>
#include <memory>
#include <utility>

#include "engine/input.h"
#include "engine/node.h"

inline void goOnWhileHeld(Node button, std::function<bool()> hasMore) {
    constexpr double kPause = 0.25;                // s
    auto timer = std::make_shared<int>(0);
    button.onTouch([button, timer, hasMore = std::move(hasMore)](const Touch& touch) {
        if (touch.phase == Touch::Moved) return;
        button.stopTimer(std::exchange(*timer, 0));
        if (touch.phase != Touch::Began) return;
        *timer = button.every(kPause, [button, touch, hasMore, held = false](double) mutable {
            if (!std::exchange(held, true)) return;            // it may still become a tap
            Input::takeAsGesture(touch);           // lifting the finger is no tap any more
            if (hasMore()) button.click();
        });
    });
}
