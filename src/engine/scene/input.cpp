/*
 * Turns touches, wheel notches, keys and typed text into calls on the nodes of the scene. A touch
 * that begins is tested from the top node down and leaves claims with its finger; its moves and
 * its end go to those claims, not to what lies under the point by then. A move may hand the touch
 * to a node that drags, and an end without drag or gesture clicks the widgets still under it.
 * Handlers may change the scene and the touches meanwhile, so the lists they could alter are
 * copied or read by index.
 */
#include "engine/input.h"

#include <algorithm>
#include <map>
#include <memory>
#include <set>

#include "core/clock.h"
#include "core/report.h"
#include "engine/rects.h"
#include "engine/scene/edit_box.h"
#include "engine/view.h"

namespace {

struct Claim {                                     // who has a touch: a widget, or a listener of its node
    Node node;
    std::shared_ptr<Input::Listener> listener = nullptr;
};

struct Finger {
    Touch touch;
    std::vector<Claim> claims;
    Node dragged;                                  // what took the touch over
    bool isGesture = false;
};

std::map<int, std::shared_ptr<Finger>> fingers;    // shared: a handler may begin or end touches
std::set<int> keysOfText;                          // went down while a text was typed: their release is nobody's either

struct Reached { Node node; bool hit; };           // not hit: only its listeners see the touch
enum class Aim { Exact, WithSlack };

bool covers(const NodeData& node, Vec2 local, Aim aim) {
    const float slack = aim == Aim::WithSlack ? node.slack : 0;
    return Rect{-slack, -slack, node.size.w + 2 * slack, node.size.h + 2 * slack}.contains(local);
}

// Nodes on top first. "open": visible, and the point lies within all clipping parents.
void reach(NodeData& node, const Transform& outer, Vec2 point, Aim aim, bool open, std::vector<Reached>& found) {
    node.settle();
    Transform at = scene::localTransform(node).then(outer);
    open = open && node.visible;
    // Clipping goes by the upright box around the node, so a rotated one lets through points near
    // its corners.
    bool inside = open && (!node.clip || at.bounds(node.size).contains(point));
    // Backwards, as later children lie on top, and before the node itself, which lies beneath
    // them.
    for (size_t i = node.children.size(); i-- > 0;) reach(*node.children[i], at, point, aim, inside, found);
    bool hit = open && node.touchable && covers(node, at.inverse().apply(point), aim);
    if (hit || !node.listeners.empty()) found.push_back({node.handle(), hit});
}

std::vector<Reached> reach(Vec2 point, Aim aim = Aim::Exact) {
    std::vector<Reached> found;
    reach(*scene::root().data(), {}, point, aim, true, found);
    return found;
}

bool isButton(const Reached& reached) { return reached.hit && (reached.node.data()->onClick || reached.node.data()->onTouch); }

// What a finger means: what it touches, else what has slack there.
std::vector<Reached> reachByFinger(Vec2 point) {
    std::vector<Reached> found = reach(point);
    // The first hit is the topmost. When the finger is exactly on a button, the slack of its
    // neighbours must not win; only otherwise is the search repeated with slack.
    const auto top = std::ranges::find(found, true, &Reached::hit);
    const bool touchesButton = top != found.end() && isButton(*top);
    return touchesButton ? found : reach(point, Aim::WithSlack);
}

bool over(Node node, Vec2 point) {
    if (!node.shown() || !covers(*node.data(), node.toLocal(point), Aim::WithSlack)) return false;
    for (Node up = node.parent(); up; up = up.parent())
        if (up.data()->clip && !up.worldBox().contains(point)) return false;
    return true;
}

// A listener gets the one handler for the phase: cancelled, unless the touch moved or ended. A
// widget gets the true phase in touched(), while its onTouch sees an end away from the node as
// cancelled.
void send(const Claim& claim, Touch touch) {
    NodeData* node = claim.node.data();
    if (!node) return;
    if (claim.listener) {
        const auto* handler = &claim.listener->cancelled;
        if (touch.phase == Touch::Moved) handler = &claim.listener->moved;
        if (touch.phase == Touch::Ended) handler = &claim.listener->ended;
        if (*handler) guarded("touch", [&] { (*handler)(touch); });
        return;
    }
    guarded("touch", [&] { node->touched(touch); });
    if (touch.phase == Touch::Ended && !over(claim.node, touch.point)) touch.phase = Touch::Cancelled;
    // A copy, as the handler may replace onTouch while it runs.
    auto handler = node->onTouch;
    if (handler && !node->dead) guarded("touch", [&] { handler(touch); });
}

// The node, or a parent of it, that makes a drag of this touch.
NodeData* taker(const Node& node, const Touch& touch) {
    for (NodeData* up = node.data(); up; up = up->parent)
        if (up->touchable && guarded("touch", [&] { return up->takeOver(touch); })) return up;
    return nullptr;
}

// A node is not below itself, which lets offer() keep a claim of the dragging node.
bool isBelow(const Node& node, const Node& parent) {
    for (Node up = node.parent(); up; up = up.parent())
        if (up == parent) return true;
    return false;
}

int answering = 0;                                 // touches and keys, one within the other
// Counts instead of setting a flag, since a handler may send a touch of its own; the destructor
// counts down on each way out.
struct Answering {
    Answering() { ++answering; }
    ~Answering() { --answering; }
};

Touch lastOne;                                     // of the taps that pressed something

// Hands a moving touch to a node that drags it. With a finger on a button in a list, the list
// takes over: the button's claim is cancelled, and the list gets a claim and a Began, unless it
// had a claim already. Listeners keep their claims.
void offer(Finger& finger) {
    for (size_t i = 0; i < finger.claims.size() && !finger.dragged; ++i) {
        if (finger.claims[i].listener) continue;
        NodeData* drag = taker(finger.claims[i].node, finger.touch);
        if (!drag) continue;
        finger.dragged = drag->handle();
        Touch touch = finger.touch;
        bool had = false;
        std::vector<Claim> lost;
        std::erase_if(finger.claims, [&](const Claim& claim) {
            had = had || (!claim.listener && claim.node == finger.dragged);
            bool loses = !claim.listener && isBelow(claim.node, finger.dragged);
            if (loses) lost.push_back(claim);
            return loses;
        });
        touch.phase = Touch::Cancelled;
        // Sent only after the claims are sorted out, as a handler may end this touch and so walk
        // through them.
        for (const Claim& claim : lost) send(claim, touch);
        if (had) return;
        touch.phase = Touch::Began;
        finger.claims.push_back({finger.dragged});
        send({finger.dragged}, touch);
    }
}

void begin(const Touch& touch) {
    // A second Began with the same id ends the old touch first, so its claims still get their
    // Cancelled.
    if (fingers.contains(touch.id)) Input::touch(Touch::Cancelled, touch.point, touch.id);
    if (EditBoxData* box = EditBoxData::editing(); box && !over(box->handle(), touch.point)) box->end();
    // In the map before a handler runs, so that takeAsGesture() and cancelTouches() find it; the
    // pointer held here keeps it alive if a handler ends the touch.
    auto finger = fingers[touch.id] = std::make_shared<Finger>(Finger{touch, {}, {}});
    for (const Reached& reached : reachByFinger(touch.point)) {
        NodeData* node = reached.node.data();      // a handler above may have removed it
        if (!node) continue;
        bool swallowed = false;
        if (reached.hit) {
            NodeData* drag = taker(reached.node, touch);       // a list that still moves stops, and its rows get nothing
            if (drag) finger->dragged = drag->handle();
            finger->claims.push_back({drag ? drag->handle() : reached.node});
            send(finger->claims.back(), touch);
            swallowed = node->swallow || drag;
        }
        // The node's listeners are still asked when its widget swallowed the touch; only nodes
        // further down miss it. A listener whose began() returns false gets no claim.
        for (const Input::Listener& listener : std::vector(node->listeners)) {
            if (node->dead) break;
            if (listener.began && !guarded("touch", [&] { return listener.began(touch); })) continue;
            finger->claims.push_back({reached.node, std::make_shared<Input::Listener>(listener)});
            swallowed = swallowed || listener.swallow;
        }
        if (swallowed) return;
    }
}

void move(Finger& finger) {
    if (!finger.dragged) offer(finger);
    // By index and with a copy, since a handler may add or remove claims.
    for (size_t i = 0; i < finger.claims.size(); ++i) send(Claim(finger.claims[i]), finger.touch);
}

void end(Finger& finger) {
    const Vec2 point = finger.touch.point;
    for (const Claim& claim : std::vector(finger.claims)) {
        // Hidden or moved by its own handler it was tapped all the same.
        bool tapped = !claim.listener && finger.touch.phase == Touch::Ended && !finger.dragged && !finger.isGesture &&
                      over(claim.node, point);
        send(claim, finger.touch);
        if (!tapped) continue;
        // Set before the click, whose handler may ask for lastTap().
        lastOne = finger.touch;
        claim.node.click();
    }
}

}  // namespace

namespace Input {

void listen(Node owner, Listener listener) {
    if (NodeData* node = owner.data()) node->listeners.push_back(std::move(listener));
}
void onKey(Node owner, std::function<void(int, bool)> handler) {
    if (NodeData* node = owner.data()) node->keyListeners.push_back(std::move(handler));
}

void takeAsGesture(const Touch& touch) {
    if (auto found = fingers.find(touch.id); found != fingers.end()) found->second->isGesture = true;
}

const Touch& lastTap() { return lastOne; }

bool isActing() { return answering > 0; }

void touch(Touch::Phase phase, Vec2 point, int id) {
    const Answering player;
    double now = Clock::now();
    if (phase == Touch::Began) return begin({phase, id, point, point, now});
    auto found = fingers.find(id);
    if (found == fingers.end()) return;
    std::shared_ptr<Finger> finger = found->second;
    finger->touch.phase = phase;
    finger->touch.point = point;
    finger->touch.time = now;
    if (phase == Touch::Moved) return move(*finger);
    // Out of the map before the handlers run: they may begin a touch with this id, and
    // cancelTouches() comes to an end because its entries go.
    fingers.erase(found);
    end(*finger);
}

void tap(Vec2 point) {
    touch(Touch::Began, point);
    touch(Touch::Ended, point);
}

void cancelTouches() {
    while (!fingers.empty()) {
        const Touch last = fingers.begin()->second->touch;
        touch(Touch::Cancelled, last.point, last.id);
    }
}

// Each hit node is tried with its parents before the next one beneath; a swallowing node ends the
// search even if none of them took the notches.
void wheel(Vec2 point, float notches) {
    for (const Reached& reached : reach(point)) {
        if (!reached.hit) continue;
        for (NodeData* up = reached.node.data(); up; up = up->parent)
            if (guarded("wheel", [&] { return up->wheel(notches); })) return;
        if (NodeData* node = reached.node.data(); node && node->swallow) return;
    }
}

void key(int code, bool down) {
    const Answering player;
    if (EditBoxData* box = EditBoxData::editing(); box && down) {
        const bool leaves = code == kEscape && box->text.empty();  // with nothing typed it is meant for the window, too
        if (code == kEscape) box->end();
        if (!leaves) {
            keysOfText.insert(code);
            return;
        }
    }
    // The release of a key that was pressed during typing is dropped once, even if the box has
    // closed since.
    if (!down && keysOfText.erase(code)) return;
    // Gathered first, as a handler may change the tree that walk() goes through.
    std::vector<std::pair<Node, std::function<void(int, bool)>>> handlers;
    scene::walk([&](NodeData& node) {
        for (const auto& handler : node.keyListeners) handlers.emplace_back(node.handle(), handler);
    });
    for (const auto& [node, handler] : handlers)
        if (node) guarded("key", [&] { handler(code, down); });
}

void text(std::string_view typed) {
    if (auto* box = EditBoxData::editing()) box->type(typed);
}
void compose(std::string_view typing) {
    if (auto* box = EditBoxData::editing()) box->composing = typing;
}
void erase(bool next) {
    if (auto* box = EditBoxData::editing()) box->erase(next);
}
void enter() {
    if (auto* box = EditBoxData::editing(); box && box->multiline) return box->type("\n");
    // The handler of this event may end the editing, so the box is asked for again.
    if (auto* box = EditBoxData::editing()) box->onEvent("enter");
    if (auto* box = EditBoxData::editing(); box && !box->keepsFocus) box->end();
}
void moveCursor(int characters, bool select) {
    if (auto* box = EditBoxData::editing()) box->moveCursor(characters, select);
}
void moveCursorByLines(int lines) {
    if (auto* box = EditBoxData::editing()) box->moveCursorByLines(lines);
}
void selectAll() {
    if (auto* box = EditBoxData::editing()) box->selectAll();
}
// A password is not copied. Without a selection the whole text is copied, and a cut then removes
// nothing.
void copy(bool cut) {
    auto* box = EditBoxData::editing();
    if (!box || box->password) return;
    const std::string selected = box->selected();
    View::setClipboard(selected.empty() ? box->text : selected);
    if (cut && !selected.empty()) box->erase(true);
}
void paste() { text(View::clipboard()); }

}  // namespace Input
