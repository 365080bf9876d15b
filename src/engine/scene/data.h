// What a node is behind its handle. Only the engine's own widgets include this.
#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/report.h"
#include "engine/actions.h"
#include "engine/input.h"
#include "engine/node.h"

class Canvas;
struct Shading;

// What a widget tells its owner about, once it has been set. A clone does not take it over.
template <class... Args> class Handler {
public:
    Handler() = default;
    Handler(const Handler&) {}
    Handler& operator=(std::function<void(Args...)> f) {
        f_ = std::move(f);
        return *this;
    }
    explicit operator bool() const { return bool(f_); }
    void operator()(Args... args) const {
        auto f = f_;                               // it may be replaced meanwhile, or end with its node
        if (f) guarded("widget", [&] { f(args...); });
    }

private:
    std::function<void(Args...)> f_;
};

struct NodeBasics {                                // copied as it stands by clone()
    std::string name;
    int tag = 0, z = 0;
    Vec2 position, anchor, scale{1, 1}, skew;
    Size size;
    float rotation = 0;
    Color color;
    uint8_t opacity = 255;
    bool visible = true, cascadeOpacity = true, flipX = false, flipY = false;
    NodeId drawnOver;                              // of the ancestor
    bool gray = false, additive = false, clip = false, touchable = false, swallow = true;
    float slack = 0;                               // a touch this close beside it is meant for it, if for nothing else
    std::string kind;                              // what a shared widget calls itself, else empty
};

struct NodeData : NodeBasics {
    NodeData() = default;
    NodeData(const NodeData& other) : NodeBasics(other), fields(other.fields.copy()) {}
    NodeData& operator=(const NodeData&) = delete;
    virtual ~NodeData() = default;

    // What a widget kind adds. copy() is "return new ItsData(*this)": members that must not be shared between
    // a node and its clone reset themselves in the copy constructor.
    virtual NodeData* copy() const { return new NodeData(*this); }
    virtual bool isA(std::string_view wanted) const { return wanted == "Node"; }
    virtual std::string_view baseKind() const { return "Node"; }
    virtual void draw(Canvas&, const Transform&, Color /*tint*/) {}       // below the children, in its own space
    virtual void drawOver(Canvas&, const Transform&, Color /*tint*/) {}   // above the children
    virtual void settle() {}                       // before drawing and measuring: lay out what changed
    virtual void resized() {}
    virtual void childAdded(NodeData&) {}
    virtual void childGone(NodeData&) {}
    virtual NodeData& addTarget() { return *this; }            // where add() puts children (a scroll view: inside)
    // A widget's own behaviour, before the handlers. Here a finger that is lifted elsewhere has "ended" too.
    virtual void touched(const Touch&) {}
    // Asked when a touch begins and at each of its moves, of the touched node first and then of its parents: true
    // makes a drag of it. Then this node has the touch alone, beginning with "began", and its children are cancelled.
    virtual bool takeOver(const Touch&) { return false; }
    virtual bool wheel(float /*notches*/) { return false; }    // up is positive; false: it goes to the parent
    virtual void clicked() {}                      // a tap, before the click handler
    virtual void frame(double /*seconds*/) {}      // once a frame while wantsFrames
    Node handle() const { return Node(id); }

    NodeId id;
    NodeData* parent = nullptr;
    std::vector<NodeData*> children;               // by z, then by arrival
    std::shared_ptr<Shading> shading;              // a clone is drawn as ever
    bool dead = false, onScene = false;
    bool wantsFrames = false;                      // set through scene::wantFrames

    Value fields;                                  // a record once it is asked for
    std::function<void()> onClick;
    std::function<void(const Touch&)> onTouch;
    std::vector<Input::Listener> listeners;
    std::vector<std::function<void(int, bool)>> keyListeners;
    std::vector<std::function<void()>> onEnter, onExit, onRemoved;
    struct Part { std::type_index type; std::shared_ptr<void> kept; void (*cloner)(const void* part, Node clone); };
    std::vector<Part> parts;

    struct Timer { int id; double interval, waited, sinceCall; bool once; std::function<void(double)> call; };
    struct Running { int id; Action action; std::function<void(double)> step; double elapsed; bool started; };
    std::vector<Timer> timers;
    std::vector<Running> actions;
    bool busy = false;                             // has any of these, or wants frames
};

// A widget kind in one line: WIDGET_DATA(TextData, Text, NodeData)
#define WIDGET_DATA(DataType, Kind, Base)                                                             \
    NodeData* copy() const override { return new DataType(*this); }                                   \
    bool isA(std::string_view wanted) const override { return wanted == #Kind || Base::isA(wanted); } \
    std::string_view baseKind() const override { return #Kind; }

namespace scene {

Node adopt(std::unique_ptr<NodeData> data);        // gives it a handle
NodeData* dataOf(NodeId id);                       // null when it is gone
template <class D> D* dataAs(const Node& node) { return dynamic_cast<D*>(node.data()); }

Transform localTransform(const NodeData& node);    // from its own space into its parent's
Transform worldTransform(const NodeData& node);
void wantFrames(NodeData& node, bool on);
void beginFrame();                                 // timers and actions made from here on begin in the next frame
void update(double seconds);                       // timers, actions and frames of all nodes
bool actionStopped();                              // the action whose step runs now has been stopped, or its node removed
void draw(Canvas& canvas);
void buryDead();                                   // frees what was removed in this frame
void clear();                                      // everything, at the end of the program

// All nodes of the scene in drawing order, also the invisible ones.
void walk(const std::function<void(NodeData&)>& visit);

}  // namespace scene
