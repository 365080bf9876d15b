/*
 * Keeps a list of the requests under way, so that an equal one is not sent while the first still
 * waits. sendOnce() records a request after sending it, takeOver() swaps its callback, and each
 * lookup first drops the entries that are over. SlowPayment has a deadline of its own and does not
 * use the list.
 */
#include "app/net/once.h"

#include <algorithm>
#include <vector>

#include "core/clock.h"

namespace {

struct Waiting {
    int uuid, id;
    Value body;
    double blocksUntil, endsAt;                    // ms; the same is not sent again before, and no answer is waited for after
};
std::vector<Waiting> waiting;

// The answer has come, or went with the line.
bool isOver(const Waiting& one) { return !net().callBackMsg.contains(one.uuid) || Clock::now() >= one.endsAt; }

// The same request, if it still waits.
const Waiting* find(int id, const Value& body) {
    std::erase_if(waiting, isOver);
    auto isSame = [&](const Waiting& one) { return one.id == id && Clock::now() < one.blocksUntil && one.body.same(body); };
    auto same = std::ranges::find_if(waiting, isSame);
    return same == waiting.end() ? nullptr : &*same;
}

}  // namespace

bool sendOnce(int id, const Value& body, std::function<void(const ServerAnswer&)> take, bool answerDue) {
    if (find(id, body)) return false;
    net().sendAndTake(id, body, std::move(take));
    const double now = Clock::now();
    // msgUUid is read after the sending, so that it is the number of this request. The copy keeps
    // later changes to the caller's body out of the comparison. With no answer due, a request sent
    // at 1000 blocks until 1500 but stays listed until 36000.
    waiting.push_back({net().msgUUid, id, body.copy(), now + longestWait(answerDue), now + longestWait(true)});
    return true;
}

bool takeOver(int id, const Value& body, const std::function<void(const ServerAnswer&)>& take) {
    const Waiting* same = find(id, body);
    if (!same) return false;
    net().callBackMsg[same->uuid] = take;
    return true;
}

int awaitedNumber(int id) {
    std::erase_if(waiting, isOver);
    const auto oldest = std::ranges::find(waiting, id, &Waiting::id);
    return oldest == waiting.end() ? 0 : oldest->uuid;
}

void SlowPayment::pay(const std::function<bool()>& send) {
    constexpr double kPatience = 5000;             // ms
    // If nothing was sent the deadline goes back to 0, and the next tap may try at once.
    if (Clock::now() >= endsAt_) endsAt_ = send() ? Clock::now() + kPatience : 0;
}

void sendUnlessDoubleTapped(int id, const Value& body, MessageState::Callback done) {
    auto take = [done = std::move(done)](const ServerAnswer& answer) {
        if (done) done(answer.body, answer.result);
        else net().passOn(answer);
    };
    sendOnce(id, body, std::move(take), false);
}
