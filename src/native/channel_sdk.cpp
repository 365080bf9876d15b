/*
 * Records calls to the SDK on a phone and gives back prepared answers. A general call finds its
 * message by func and passes it through send to the scheduler, so the listener hears it later; a
 * plain call returns its prepared value at once. Off the phone, neither is recorded or answered.
 */
#include "native/channel_sdk.h"

#include <map>

#include "core/json.h"
#include "engine/scheduler.h"
#include "native/device.h"

namespace {

constexpr size_t kKept = 200;

struct State {
    ChannelSdk::Listener listener;
    std::map<std::string, std::string> replies;
    std::map<std::string, Value, std::less<>> results;
    std::vector<ChannelSdk::Call> calls;
};
State state;

void keep(ChannelSdk::Call call) {
    if (state.calls.size() == kKept) state.calls.erase(state.calls.begin());
    state.calls.push_back(std::move(call));
}

void answer(const std::string& func) {
    auto reply = state.replies.find(func);
    if (reply != state.replies.end()) ChannelSdk::send(reply->second);
}

}  // namespace

namespace ChannelSdk {

void callPlatformFunc(const Value& request) {
    if (!Device::isPhone()) return;
    std::string func = request["func"].str();
    keep({"callPlatformFunc", Device::isAndroid() ? Value(toJson(request)) : request, func});
    answer(func);
}

Value callMethod(std::string_view method, const Value& argument) {
    if (!Device::isPhone()) return {};
    keep({std::string(method), argument, ""});
    auto result = state.results.find(method);
    return result == state.results.end() ? Value() : result->second;
}

// Its reply, unlike those of callPlatformFunc, does not depend on the platform.
void setPlatfromListener(Listener listener) {
    state.listener = std::move(listener);
    answer("setPlatfromListener");
}

void send(std::string message) {
    Scheduler::post([message = std::move(message)] {
        // The listener is looked up on delivery, so one set after send still gets the message. The
        // copy lets it replace itself while it runs.
        if (Listener listener = state.listener) listener(message);
    });
}

void reply(std::string func, std::string message) { state.replies[std::move(func)] = std::move(message); }
void setResult(std::string method, Value result) { state.results[std::move(method)] = std::move(result); }
std::vector<Call>& calls() { return state.calls; }
void reset() { state = {}; }

}  // namespace ChannelSdk
