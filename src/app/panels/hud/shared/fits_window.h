// For a part of the HUD that reaches beyond its own corner: it is laid out now, and again when the window gets another size.
#pragma once
#include <functional>
#include <utility>

#include "app/net/NetClient.h"

inline void fitsWindow(Node part, std::function<void()> layOut) {
    layOut();
    EventProxy(part).addEventListener(EVENT_WINDOW_RESIZED, [layOut = std::move(layOut)](const Value&) { layOut(); });
}
