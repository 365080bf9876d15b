// What nodes do over time: their timers and actions, and the frames of widgets that move by themselves.
#include <algorithm>
#include <cmath>
#include <utility>

#include "core/report.h"
#include "engine/scene/data.h"

namespace {

constexpr double kTolerance = 1e-6;                // thirty frames of 1/60 s are half a second

struct State {
    std::vector<NodeId> busy;
    int lastId = 0;                                // of a timer or action
    int lastBefore = 0;                            // the last one made before this frame
    Node stepping;                                 // whose action takes a step now
    int action = 0;
} state;

void beBusy(NodeData& node) {
    if (!std::exchange(node.busy, true)) state.busy.push_back(node.id);
}

template <class T> T* find(std::vector<T>& entries, int id) {
    auto entry = std::find_if(entries.begin(), entries.end(), [id](const T& e) { return e.id == id; });
    return entry == entries.end() ? nullptr : &*entry;
}

// The next entry whose turn it is in this frame. Entries stand in the order of their ids; calls may add and remove some.
template <class T> T* following(std::vector<T>& entries, int id) {
    auto entry = std::find_if(entries.begin(), entries.end(), [id](const T& e) { return e.id > id; });
    return entry == entries.end() || entry->id > state.lastBefore ? nullptr : &*entry;
}

template <class T, class Visit> void eachDue(const NodeData& node, std::vector<T>& entries, Visit visit) {
    for (int id = 0; !node.dead;) {
        T* entry = following(entries, id);
        if (!entry) return;
        id = entry->id;
        visit(*entry);
    }
}

template <class T> void drop(std::vector<T>& entries, int id) {
    std::erase_if(entries, [id](const T& e) { return e.id == id; });
}

void tick(NodeData& node, NodeData::Timer& timer, double seconds) {
    timer.waited += seconds;
    timer.sinceCall += seconds;
    if (timer.waited + kTolerance < timer.interval) return;
    int id = timer.id;
    double elapsed = std::exchange(timer.sinceCall, 0);
    timer.waited = timer.interval > kTolerance ? timer.waited - timer.interval * std::floor((timer.waited + kTolerance) / timer.interval) : 0;
    auto call = std::move(timer.call);
    if (timer.once) drop(node.timers, id);
    guarded("timer", [&] { call(elapsed); });
    if (NodeData::Timer* still = find(node.timers, id)) still->call = std::move(call);
}

void step(NodeData& node, NodeData::Running& running, double seconds) {
    int id = running.id;
    state.stepping = node.handle();
    state.action = id;
    double duration = running.action.seconds();
    if (running.started) running.elapsed += seconds;
    bool ended = running.elapsed + kTolerance >= duration;
    double at = ended ? duration : running.elapsed;
    auto next = std::move(running.step);
    guarded("action", [&] {
        if (!std::exchange(running.started, true)) {
            Action action = running.action;        // the call may stop it
            next = action.start(node.handle());
        }
        if (next && !scene::actionStopped()) next(at);
    });
    if (ended) drop(node.actions, id);
    else if (NodeData::Running* still = find(node.actions, id)) still->step = std::move(next);
    state.action = 0;
}

}  // namespace

namespace scene {

void wantFrames(NodeData& node, bool on) {
    node.wantsFrames = on;
    if (on) beBusy(node);
}

bool actionStopped() { return state.action && !state.stepping.running(state.action); }

void beginFrame() { state.lastBefore = state.lastId; }

void update(double seconds) {
    for (size_t i = 0, count = state.busy.size(); i < count; ++i) {
        NodeData* node = dataOf(state.busy[i]);
        if (!node || !node->onScene) continue;
        if (node->wantsFrames) guarded("frame", [&] { node->frame(seconds); });
        eachDue(*node, node->timers, [&](NodeData::Timer& timer) { tick(*node, timer, seconds); });
        eachDue(*node, node->actions, [&](NodeData::Running& running) { step(*node, running, seconds); });
    }
    std::erase_if(state.busy, [](NodeId id) {
        NodeData* node = dataOf(id);
        if (node) node->busy = node->wantsFrames || !node->timers.empty() || !node->actions.empty();
        return !node || !node->busy;
    });
}

}  // namespace scene

int Node::every(double seconds, std::function<void(double)> handler) const {
    NodeData* node = data();
    if (!node) return 0;
    node->timers.push_back({++state.lastId, seconds, 0, 0, false, std::move(handler)});
    beBusy(*node);
    return state.lastId;
}

int Node::after(double seconds, std::function<void()> handler) const {
    NodeData* node = data();
    if (!node) return 0;
    node->timers.push_back({++state.lastId, seconds, 0, 0, true, [handler = std::move(handler)](double) { handler(); }});
    beBusy(*node);
    return state.lastId;
}

void Node::stopTimer(int timer) const {
    if (NodeData* node = data()) drop(node->timers, timer);
}

int Node::run(const Action& action) const {
    NodeData* node = data();
    if (!node) return 0;
    node->actions.push_back({++state.lastId, action, nullptr, 0, false});
    beBusy(*node);
    return state.lastId;
}

void Node::stopAction(int action) const {
    if (NodeData* node = data()) drop(node->actions, action);
}
void Node::stopAllActions() const {
    if (data()) data()->actions.clear();
}
bool Node::running(int action) const { return data() && ::find(data()->actions, action); }
