// What follows the closing of a window.
#pragma once
#include <functional>
#include <string>

#include "app/manager/layers/LayerManager.h"
#include "engine/scheduler.h"

inline bool isClosing(const std::string& panel) { return LayerManager::getPanelState(panel) == LayerManager::Closing; }

// A panel refuses to open from its close() until the next frame has taken its widget away. This waits for that: at once when it is
// not closing, never after a logout.
inline void afterClosing(const std::string& panel, std::function<void()> then) {
    if (isClosing(panel)) Scheduler::once(0, [panel, then] { afterClosing(panel, then); });
    else then();
}
