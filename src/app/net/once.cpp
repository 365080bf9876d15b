#include "app/net/once.h"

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
