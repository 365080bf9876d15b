// How what costs or claims something is sent: it never goes out twice.
#pragma once
#include <functional>

#include "app/net/NetClient.h"

// While the same request waits for its answer nothing is sent, and this answers false, whatever was closed, opened or chosen
// meanwhile. It is free again after the answer, a lost connection and ten seconds of silence; where no answer is due, after the half
// second in which a double tap falls. Panels use ask(), which is built on it.
bool sendOnce(int id, const Value& body, std::function<void(const ServerAnswer&)> take, bool answerDue = true);

// What may well be done again at once, like using one more of the same, but not by a double tap.
inline void sendUnlessDoubleTapped(int id, const Value& body, MessageState::Callback done = {}) {
    auto take = [done = std::move(done)](const ServerAnswer& answer) {
        if (done) done(answer.body, answer.result);
    };
    sendOnce(id, body, std::move(take), false);
}
