// The scene tree through handles.
//
// A Node is a small handle, copied freely; the tree owns what it names. A handle whose node is gone, or was
// never found, does nothing and answers nothing, and "does it still exist" is if (node). A node that is in no
// tree yet lives until it is removed. Removed nodes die at the end of the frame, with their timers, actions,
// listeners and parts, so a node may remove itself in its own callback.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "core/value.h"
#include "engine/types.h"

struct NodeData;
class Action;

struct Touch {
    enum Phase { Began, Moved, Ended, Cancelled };
    Phase phase = Began;
    int id = 0;                                    // finger; 0 is the first one and the mouse
    Vec2 point, start;                             // on the screen, in design units
    double time = 0;                               // ms
};

class Node {
public:
    Node() = default;
    explicit Node(NodeId id) : id_(id) {}
    explicit Node(const Value& value) : id_(value.node()) {}
    static Node create(std::string_view name = {});
    operator Value() const { return *this ? Value(id_) : Value(); }
    explicit operator bool() const;                // it exists
    NodeId id() const { return id_; }
    friend bool operator==(const Node& a, const Node& b) { return a.id_ == b.id_; }

    // What it is: "Node", "Image", "Text", "Button" ... or the kind a shared widget gave itself ("Com_item").
    std::string_view kind() const;
    void setKind(std::string_view kind) const;
    template <class T> T as() const;               // a handle of a widget kind; empty, with a report, when it is another kind

    // Tree. Children stand by z, then by the order in which they came.
    Node parent() const;
    std::vector<Node> children() const;
    size_t childCount() const;
    Node add(Node child, int z = 0) const;         // moves it here when it has a parent; answers the child
    Node add(Node child, int z, std::string_view name) const;
    void remove() const;                           // takes it out; it dies at the end of the frame
    Node detach() const;                           // takes it out and keeps it
    void removeChildren() const;
    void removeChild(std::string_view name) const;
    Node child(std::string_view name) const;       // a direct child
    Node find(std::string_view name) const;        // anywhere below, nearest level first
    template <class T = Node> T get(std::string_view name) const;   // find() for a child that must be there: a missing one is reported
    bool has(std::string_view name) const { return bool(find(name)); }
    bool onScene() const;                          // below the running scene
    Node clone() const;                            // deep, without listeners, timers and actions

    std::string name() const;
    const Node& setName(std::string_view name) const;
    int tag() const;
    const Node& setTag(int tag) const;
    int z() const;
    const Node& setZ(int z) const;

    // Place and looks. The anchor is the share of its size at which a node stands on its position and turns.
    Vec2 position() const;
    const Node& setPosition(Vec2 position) const;
    const Node& setPosition(float x, float y) const { return setPosition({x, y}); }
    float x() const { return position().x; }
    float y() const { return position().y; }
    const Node& setX(float x) const { return setPosition({x, y()}); }
    const Node& setY(float y) const { return setPosition({x(), y}); }
    Size size() const;
    const Node& setSize(Size size) const;
    float width() const { return size().w; }
    float height() const { return size().h; }
    Vec2 anchor() const;
    const Node& setAnchor(Vec2 anchor) const;
    Vec2 scale() const;
    const Node& setScale(Vec2 scale) const;
    const Node& setScale(float scale) const { return setScale({scale, scale}); }
    float rotation() const;                        // degrees, clockwise
    const Node& setRotation(float degrees) const;
    Vec2 skew() const;
    const Node& setSkew(Vec2 degrees) const;
    const Node& setFlip(bool x, bool y) const;
    bool visible() const;
    const Node& setVisible(bool visible) const;
    bool shown() const;                            // visible with all its parents, and on the scene
    int opacity() const;                           // 0-255
    const Node& setOpacity(int opacity) const;
    const Node& setCascadeOpacity(bool on) const;  // children fade with it; on unless said otherwise
    Color color() const;
    const Node& setColor(Color color) const;
    const Node& setGray(bool gray) const;          // drawn without colour, with everything below
    bool gray() const;
    const Node& setAdditive(bool on) const;        // its own picture is added to what lies below
    const Node& setDrawnOver(Node ancestor) const; // after all else that the ancestor holds, as name plates over the map
    const Node& setClip(bool on) const;            // children are cut off at its edges

    Rect box() const;                              // in its parent's space
    Rect worldBox() const;                         // on the screen
    Vec2 toWorld(Vec2 point) const;                // from its own space, whose origin is its lower left corner
    Vec2 toLocal(Vec2 worldPoint) const;
    bool hit(Vec2 worldPoint) const;

    // Free fields, copied with the node.
    Value fields() const;

    // Taps and touches. A touch goes to the top-most touchable node; parents that take no touches may have
    // children that do. Setting a handler replaces the one before and makes the node touchable.
    const Node& onClick(std::function<void()> handler) const;
    void click() const;                            // as if the player had tapped it
    bool hasClick() const;
    // Began, moved, and ended when the finger is lifted over the node; lifted elsewhere or taken away: cancelled.
    const Node& onTouch(std::function<void(const Touch&)> handler) const;
    const Node& setTouchable(bool on) const;
    bool touchable() const;
    const Node& setSwallow(bool on) const;         // on: what lies below gets nothing of the touch

    // Life. "Enter" and "exit" tell that it came to or left the running scene.
    void onEnter(std::function<void()> handler) const;     // any number of each
    void onExit(std::function<void()> handler) const;
    void onRemoved(std::function<void()> handler) const;   // once, when it dies

    // Time. All of it ends with the node and stands still for nobody: invisible nodes go on.
    int every(double seconds, std::function<void(double elapsed)> handler) const;   // elapsed: true time since the last call
    int after(double seconds, std::function<void()> handler) const;                 // 0: next frame
    void stopTimer(int timer) const;
    int run(const Action& action) const;
    void stopAction(int action) const;
    void stopAllActions() const;
    bool running(int action) const;

    // An object that lives as long as the node: what a shared widget keeps for itself. Another one of its type takes its
    // place. A clone gets none, unless the type has "void cloneTo(Node clone) const", which attaches what the clone needs.
    template <class T, class... Args> T& attach(Args&&... args) const;
    template <class T> T* part() const;

    NodeData* data() const;                        // for the engine's own widgets; null when it is gone

protected:
    NodeId id_;

private:
    using PartCloner = void (*)(const void* part, Node clone);
    void keepPart(std::type_index type, std::shared_ptr<void> part, PartCloner cloner) const;
    void* findPart(std::type_index type) const;
};

namespace scene {
Node root();                                       // of the running scene; its space is the screen in design units
Node replaceRoot(std::string_view name);           // an empty new one; the old scene dies with all below it
size_t nodeCount();                                // alive, in any tree or none
bool isKind(const Node& node, std::string_view wanted);   // the node's kind is this one or built on it
void reportWrongKind(const Node& node, std::string_view wanted);
void reportMissing(const Node& node, std::string_view name);
}  // namespace scene

template <class T> T Node::as() const {
    if constexpr (std::same_as<T, Node>) return *this;
    else {
        if (!*this) return T();
        if (scene::isKind(*this, T::kKind)) return T(id_);
        scene::reportWrongKind(*this, T::kKind);
        return T();
    }
}

template <class T> T Node::get(std::string_view name) const {
    Node found = find(name);
    if (!found && *this) scene::reportMissing(*this, name);
    return found.as<T>();
}

template <class T, class... Args> T& Node::attach(Args&&... args) const {
    auto part = std::make_shared<T>(std::forward<Args>(args)...);
    PartCloner cloner = nullptr;
    if constexpr (requires(const T& kept, Node clone) { kept.cloneTo(clone); })
        cloner = [](const void* kept, Node clone) { static_cast<const T*>(kept)->cloneTo(clone); };
    keepPart(typeid(T), part, cloner);
    return *part;
}

template <class T> T* Node::part() const { return static_cast<T*>(findPart(typeid(T))); }
