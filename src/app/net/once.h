// How what costs or claims something is sent: it never goes out twice.
#pragma once
#include <functional>

#include "app/net/NetClient.h"

// How long a request keeps the next one back while the line holds, in ms. One that falls silent counts as lost after half a minute.
// Where no answer is due it is the half second in which a double tap falls.
constexpr double longestWait(bool answerDue) { return answerDue ? 35'000 : 500; }

// While the same request waits for its answer nothing is sent, and this answers false, whatever was closed, opened or chosen
// meanwhile. It is free again after the answer, a lost connection and longestWait(). Panels use ask(), which is built on it.
bool sendOnce(int id, const Value& body, std::function<void(const ServerAnswer&)> take, bool answerDue = true);

// The answer that the same request waits for goes to "take" from now on, in place of whoever asked before: a window that was closed
// and opened anew. False when none waits; then nothing happens.
bool takeOver(int id, const Value& body, const std::function<void(const ServerAnswer&)>& take);

// Some answers come like news, without the number of their request. This is the number of the oldest request with that id that
// sendOnce() has under way; 0 when there is none.
int awaitedNumber(int id);

// What may well be done again at once, but not by a double tap. Without "done" the answer goes to whoever listens for it.
void sendUnlessDoubleTapped(int id, const Value& body, MessageState::Callback done = {});

// For what each tap pays anew, where perhaps no answer comes and only changed values tell what it gave: who sees nothing happen
// taps again.
//
//     exchange_.pay([this] { return ask(C_3100_IntIdMsg, {{"intValue", 1}}); });
//     on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_duihuan_ys}, [this] { exchange_.told(); }));     // and on an answer
class SlowPayment {
public:
    void pay(const std::function<bool()>& send);   // does nothing until the last one was told of, or for five seconds
    void told() { endsAt_ = 0; }

private:
    double endsAt_ = 0;                            // ms
};
