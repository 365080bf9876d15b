// For pages that tell of the player's deeds: he goes from them to the recharge, a shop or a hunt, and comes back to them.
//
//     onWhileShown(EVENT_PANEL_CLOSED, ifWindow([this] { query(); }));
#pragma once
#include <functional>

#include "app/manager/layers/LayerManager.h"
#include "app/net/dispatcher.h"

inline Dispatcher::Listener ifWindow(std::function<void()> listener) {
    constexpr int kWindowLevel = 2;                // not a tip or a question
    return [listener = std::move(listener)](const Value& event) {
        if (LayerManager::getPanelLv(event["pName"].str()) == kWindowLevel) listener();
    };
}
