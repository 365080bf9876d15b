// For listeners that act only when the server said yes, or only when certain of the player's values or items have changed:
//
//     on(S_1121_IntIdMsg, ifGranted([this](const Value& body) { showFragments(body["intValue"]); }));
//     on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_gold, Const::attr_bind_gold}, [this] { showPrice(); }));
//     on(EVENT_BAG_CHANGE, ifItemsChanged(isGem, [this] { showGems(); }));
#pragma once
#include <algorithm>
#include <vector>

#include "app/net/dispatcher.h"
#include "core/callback.h"

using BodyListener = Callback<void(const Value& body)>;

// On result 0. A message without a body reads as one without fields.
inline Dispatcher::Listener ifGranted(BodyListener listener) {
    return [listener = std::move(listener)](const Value& event) {
        if (event["result"] == 0) listener(event["msg"]);
    };
}

// On result 0 with a body.
inline Dispatcher::Listener ifTold(BodyListener listener) {
    return [listener = std::move(listener)](const Value& event) {
        if (event["result"] == 0 && event["msg"]) listener(event["msg"]);
    };
}

// For EVENT_ATTRIBUTE_CHANGE: when one of these is among the changes.
inline Dispatcher::Listener ifChanged(std::vector<int> attributes, std::function<void()> listener) {
    return [attributes = std::move(attributes), listener = std::move(listener)](const Value& event) {
        if (std::ranges::any_of(attributes, [&](int attribute) { return event["msg"].has(attribute); })) listener();
    };
}

// For EVENT_BAG_CHANGE: when one of its changes, {itemId, posX = container}, passes.
inline Dispatcher::Listener ifItemsChanged(std::function<bool(const Value& change)> passes, std::function<void()> listener) {
    return [passes = std::move(passes), listener = std::move(listener)](const Value& event) {
        for (const auto& [id, change] : event["msg"].fields())
            if (passes(change)) return listener();
    };
}
