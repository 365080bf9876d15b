#include "app/net/once.h"

#include <algorithm>
#include <vector>

#include "core/clock.h"

namespace {

struct Waiting {
    int uuid, id;
    Value body;
    double until;                                  // ms
};
std::vector<Waiting> waiting;

// The answer has come, or went with the line.
bool isOver(const Waiting& one) { return !net().callBackMsg.contains(one.uuid) || Clock::now() >= one.until; }

}  // namespace

bool sendOnce(int id, const Value& body, std::function<void(const ServerAnswer&)> take, bool answerDue) {
    constexpr double kPatience = 10'000, kDoubleTap = 500;         // ms
    std::erase_if(waiting, isOver);
    for (const Waiting& one : waiting)
        if (one.id == id && one.body.same(body)) return false;
    net().sendAndTake(id, body, std::move(take));
    waiting.push_back({net().msgUUid, id, body.copy(), Clock::now() + (answerDue ? kPatience : kDoubleTap)});
    return true;
}

bool takeOver(int id, const Value& body, const std::function<void(const ServerAnswer&)>& take) {
    std::erase_if(waiting, isOver);
    auto same = std::ranges::find_if(waiting, [&](const Waiting& one) { return one.id == id && one.body.same(body); });
    if (same == waiting.end()) return false;
    net().callBackMsg[same->uuid] = take;
    return true;
}

void sendUnlessDoubleTapped(int id, const Value& body, MessageState::Callback done) {
    if (done) {
        auto take = [done = std::move(done)](const ServerAnswer& answer) { done(answer.body, answer.result); };
        sendOnce(id, body, std::move(take), false);
        return;
    }
    constexpr double kDoubleTap = 500;             // ms
    static struct { int id; Value body; double until; } last{0, {}, 0};
    if (last.id == id && last.body.same(body) && Clock::now() < last.until) return;
    last = {id, body.copy(), Clock::now() + kDoubleTap};
    net().sendPbMsg(id, body);
}
