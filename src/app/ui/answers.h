// For listeners of a server message that act only when the server said yes:
//
//     on(S_1121_IntIdMsg, ifGranted([this](const Value& body) { showFragments(body["intValue"]); }));
#pragma once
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
