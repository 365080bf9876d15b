/*
 * Keeps the nodes of the scene in one table of slots and carries out what their handles ask for. A
 * handle finds its data by id at the time of use, so one whose node is gone answers with fallbacks
 * and changes nothing. Adding, detaching and removing keep three things in step: the parent's
 * sorted child list, the child's parent pointer, and the on-scene flag with its handlers. Removal
 * only marks a node dead; buryDead must run later to free the memory and give the slot back.
 */
#include "engine/node.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

#include "core/report.h"
#include "engine/scene/data.h"

namespace {

// An id fits only while its generation equals the slot's. Once the node with id {5, 1} is buried,
// slot 5 counts 2 and the next node there gets {5, 2}, so old handles do not reach it.
struct Slot { uint32_t generation = 1; std::unique_ptr<NodeData> data; };

struct Tree {
    std::vector<Slot> slots = std::vector<Slot>(1);        // slot 0 stays empty, so that no node has the id 0
    std::vector<uint32_t> unused;
    std::vector<uint32_t> dead;                    // freed at the end of the frame
    std::vector<std::shared_ptr<void>> replaced;   // parts that gave way to others; they may be at work until then, too
    NodeId root;
    size_t alive = 0;
};
Tree& tree = *new Tree;                            // never freed: what nodes hold may remove others to the very end

void callAll(const char* where, const std::vector<std::function<void()>>& handlers) {
    if (handlers.empty()) return;
    auto copy = handlers;                          // a handler may add others or remove the node
    for (auto& handler : copy) guarded(where, handler);
}

// Tells the node before its children. Handlers may move or remove children meanwhile, so the loop
// runs over a copy and skips those that died or changed parent. A subtree whose flag already
// matches is left out whole.
void setOnScene(NodeData& node, bool on) {
    if (node.onScene == on) return;
    node.onScene = on;
    callAll(on ? "enter" : "exit", on ? node.onEnter : node.onExit);
    auto children = node.children;
    for (NodeData* child : children)
        if (!child->dead && child->parent == &node) setOnScene(*child, on);
}

void takeOut(NodeData& node) {
    NodeData* parent = node.parent;
    if (!parent) return;
    std::erase(parent->children, &node);
    node.parent = nullptr;
    parent->childGone(node);
}

// Needs children sorted by z and keeps them so; a node goes after those of equal z. With z of 0, 0
// and 5 in the list, a new 0 lands at index 2.
void putIn(NodeData& parent, NodeData& child) {
    auto after = std::upper_bound(parent.children.begin(), parent.children.end(), child.z, [](int z, const NodeData* other) {
        return z < other->z;
    });
    parent.children.insert(after, &child);
    child.parent = &parent;
}

// The removed handlers run before dead is set, because dataOf answers null afterwards and they
// could no longer read the node. Children keep their parent pointer here; buryDead unties it.
void kill(NodeData& node) {
    if (node.dead) return;
    callAll("removed", node.onRemoved);
    node.dead = true;
    --tree.alive;
    // Only the index is queued. The data stays allocated until buryDead, so that callers still
    // holding a raw pointer, such as click, can go on and check dead.
    tree.dead.push_back(node.id.index);
    auto children = node.children;
    for (NodeData* child : children) kill(*child);
}

}  // namespace

namespace scene {

Node adopt(std::unique_ptr<NodeData> data) {
    uint32_t index;
    if (tree.unused.empty()) {
        index = static_cast<uint32_t>(tree.slots.size());
        tree.slots.emplace_back();
    } else {
        index = tree.unused.back();
        tree.unused.pop_back();
    }
    // Taken only now, since emplace_back may move the slots and leave an earlier reference
    // dangling.
    Slot& slot = tree.slots[index];
    data->id = {index, slot.generation};
    slot.data = std::move(data);
    ++tree.alive;
    return Node(slot.data->id);
}

// Answers null for the index 0, an index past the table, a slot used anew since, and a node that
// is dead but not yet buried.
NodeData* dataOf(NodeId id) {
    if (!id.index || id.index >= tree.slots.size()) return nullptr;
    const Slot& slot = tree.slots[id.index];
    return slot.generation == id.generation && slot.data && !slot.data->dead ? slot.data.get() : nullptr;
}

Node root() {
    if (!dataOf(tree.root)) replaceRoot("scene");
    return Node(tree.root);
}

Node replaceRoot(std::string_view name) {
    Node old(tree.root);
    Node fresh = Node::create(name);
    if (old) {
        fresh.setSize(old.size()).setPosition(old.position());
        old.remove();
    }
    tree.root = fresh.id();
    // The root has no parent to take the flag from, so it is set here; nodes added below it then
    // get it in add.
    setOnScene(*fresh.data(), true);
    return fresh;
}

size_t nodeCount() { return tree.alive; }

bool isKind(const Node& node, std::string_view wanted) {
    NodeData* data = node.data();
    return data && (data->isA(wanted) || data->kind == wanted);
}

void reportWrongKind(const Node& node, std::string_view wanted) {
    reportError("node \"" + node.name() + "\" is a " + std::string(node.kind()) + ", not a " + std::string(wanted));
}

void reportMissing(const Node& node, std::string_view name) {
    reportError("node \"" + node.name() + "\" has no child \"" + std::string(name) + "\"");
}

// Scales, skews and rotates around the origin, then shifts so that the anchor point lands on
// position. The anchor is a fraction of the size: with size 100 by 50, anchor 0.5, 0.5, scale 2
// and position 300, 200, the pivot is 100, 50 and the shift 200, 150.
Transform localTransform(const NodeData& node) {
    constexpr float kDegree = std::numbers::pi_v<float> / 180;
    Transform t;
    t.a = node.scale.x;
    t.d = node.scale.y;
    if (node.skew.x != 0 || node.skew.y != 0) {
        Transform skew{1, std::tan(node.skew.y * kDegree), std::tan(node.skew.x * kDegree), 1, 0, 0};
        t = t.then(skew);
    }
    if (node.rotation != 0) {
        float sine = std::sin(-node.rotation * kDegree);
        float cosine = std::cos(node.rotation * kDegree);
        t = t.then({cosine, sine, -sine, cosine, 0, 0});
    }
    Vec2 pivot = t.apply({node.anchor.x * node.size.w, node.anchor.y * node.size.h});
    t.tx = node.position.x - pivot.x;
    t.ty = node.position.y - pivot.y;
    return t;
}

Transform worldTransform(const NodeData& node) {
    Transform t = localTransform(node);
    for (const NodeData* up = node.parent; up; up = up->parent) t = t.then(localTransform(*up));
    return t;
}

// Goes over the live child lists, parents before children, so visit must not add or take out nodes
// in a list being walked.
static void walkNode(NodeData& node, const std::function<void(NodeData&)>& visit) {
    visit(node);
    for (NodeData* child : node.children) walkNode(*child, visit);
}

void walk(const std::function<void(NodeData&)>& visit) { walkNode(*root().data(), visit); }

void buryDead() {
    while (!tree.dead.empty() || !tree.replaced.empty()) {     // what dies may hold handles whose end removes others
        std::vector<std::shared_ptr<void>> replaced;
        replaced.swap(tree.replaced);
        std::vector<uint32_t> dead;
        dead.swap(tree.dead);
        for (uint32_t index : dead) {
            Slot& slot = tree.slots[index];
            std::unique_ptr<NodeData> data = std::move(slot.data);
            if (data->parent) takeOut(*data);
            // Children buried later would otherwise call takeOut with a pointer to this freed
            // parent.
            for (NodeData* child : data->children) child->parent = nullptr;
            // The data is freed at the end of this pass, when its id no longer resolves and the
            // index can serve nodes made by a destructor. The slot must not be used after that, as
            // the table may have grown.
            ++slot.generation;
            tree.unused.push_back(index);
        }
    }
}

void clear() {
    // Starts only from nodes without a parent, the root and detached ones among them, as their
    // descendants die with them. Handlers may add slots meanwhile, hence the index instead of an
    // iterator.
    for (size_t i = 1; i < tree.slots.size(); ++i)
        if (NodeData* data = tree.slots[i].data.get(); data && !data->dead && !data->parent) Node(data->id).remove();
    buryDead();
}

}  // namespace scene

Node Node::create(std::string_view name) {
    auto data = std::make_unique<NodeData>();
    data->name = name;
    return scene::adopt(std::move(data));
}

NodeData* Node::data() const { return scene::dataOf(id_); }
Node::operator bool() const { return data() != nullptr; }

// Reads a member of the node, or answers the fallback when it is gone.
#define READ(member, fallback) (data() ? data()->member : fallback)
// Changes the node when it is there; answers the handle.
#define WRITE(statement)           \
    if (NodeData* node = data()) { \
        statement;                 \
    }                              \
    return *this

std::string_view Node::kind() const {
    NodeData* node = data();
    if (!node) return "";
    return node->kind.empty() ? node->baseKind() : std::string_view(node->kind);
}
void Node::setKind(std::string_view kind) const {
    if (NodeData* node = data()) node->kind = kind;
}

Node Node::parent() const {
    NodeData* node = data();
    return node && node->parent ? node->parent->handle() : Node();
}

std::vector<Node> Node::children() const {
    std::vector<Node> result;
    if (NodeData* node = data()) {
        node->settle();
        // What is listed are the children of addTarget, which need not be this node. Handles are
        // copied out, so callers such as removeChildren may remove nodes while they go over the
        // result.
        const auto& children = node->addTarget().children;
        result.reserve(children.size());
        for (NodeData* child : children) result.push_back(child->handle());
    }
    return result;
}

size_t Node::childCount() const {
    if (!data()) return 0;
    data()->settle();
    return data()->addTarget().children.size();
}

Node Node::add(Node child, int z) const {
    NodeData *node = data(), *added = child.data();
    if (!node || !added) return child;
    NodeData& target = node->addTarget();
    // The search starts at the target itself and goes up to the top, as a node put below itself
    // would make a ring that loops over the parents never leave.
    for (NodeData* up = &target; up; up = up->parent)
        if (up == added) {
            reportError("node \"" + added->name + "\" can't be put into itself");
            return child;
        }
    takeOut(*added);
    added->z = z;
    putIn(target, *added);
    target.childAdded(*added);
    // A node moved between two parents that are both on the scene gets neither exit nor enter.
    if (added->onScene != target.onScene) setOnScene(*added, target.onScene);
    return child;
}

Node Node::add(Node child, int z, std::string_view name) const { return add(child.setName(name), z); }

void Node::remove() const {
    NodeData* node = data();
    if (!node) return;
    takeOut(*node);
    setOnScene(*node, false);
    if (!node->dead) kill(*node);
}

// The node stays alive with no parent; it must be added again or removed, or it lasts until clear.
Node Node::detach() const {
    if (NodeData* node = data()) {
        takeOut(*node);
        setOnScene(*node, false);
    }
    return *this;
}

void Node::removeChildren() const {
    for (const Node& child : children()) child.remove();
}
void Node::removeChild(std::string_view name) const { child(name).remove(); }

Node Node::child(std::string_view name) const {
    if (NodeData* node = data())
        for (NodeData* child : node->addTarget().children)
            if (child->name == name) return child->handle();
    return {};
}

// Searches level by level, so the nearest match wins and, within a level, the one first in order.
// It goes through the direct children, not addTarget, and does not test the node itself.
Node Node::find(std::string_view name) const {
    NodeData* node = data();
    if (!node) return {};
    std::vector<NodeData*> level{node};
    std::vector<NodeData*> next;
    while (!level.empty()) {
        for (NodeData* parent : level)
            for (NodeData* child : parent->children) {
                if (child->name == name) return child->handle();
                if (!child->children.empty()) next.push_back(child);
            }
        level.swap(next);
        next.clear();
    }
    return {};
}

bool Node::onScene() const { return READ(onScene, false); }

Node Node::clone() const {
    NodeData* node = data();
    if (!node) return {};
    Node copy = scene::adopt(std::unique_ptr<NodeData>(node->copy()));
    // Children are cloned with theirs and put in directly: add would go through addTarget and
    // could run enter handlers.
    for (NodeData* child : std::vector(node->children)) {
        NodeData* added = child->handle().clone().data();
        putIn(*copy.data(), *added);
        copy.data()->childAdded(*added);
    }
    for (const NodeData::Part& part : std::vector(node->parts))
        if (part.cloner) part.cloner(part.kept.get(), copy);
    return copy;
}

std::string Node::name() const { return READ(name, std::string()); }
const Node& Node::setName(std::string_view name) const { WRITE(node->name = name); }
int Node::tag() const { return READ(tag, 0); }
const Node& Node::setTag(int tag) const { WRITE(node->tag = tag); }
int Node::z() const { return READ(z, 0); }
const Node& Node::setZ(int z) const {
    NodeData* node = data();
    if (!node || node->z == z) return *this;
    node->z = z;
    if (NodeData* parent = node->parent) {
        // The list must stay sorted when z changes. The node goes last among its new equals: with
        // A and B at 0 and C at 1, setting A to 1 gives B, C, A.
        std::erase(parent->children, node);
        putIn(*parent, *node);
    }
    return *this;
}

Vec2 Node::position() const { return READ(position, Vec2()); }
const Node& Node::setPosition(Vec2 position) const { WRITE(node->position = position); }
Size Node::size() const {
    NodeData* node = data();
    if (!node) return {};
    node->settle();
    return node->size;
}
const Node& Node::setSize(Size size) const {
    if (NodeData* node = data(); node && node->size != size) {
        node->size = size;
        node->resized();
    }
    return *this;
}
Vec2 Node::anchor() const { return READ(anchor, Vec2()); }
const Node& Node::setAnchor(Vec2 anchor) const { WRITE(node->anchor = anchor); }
Vec2 Node::scale() const { return READ(scale, Vec2()); }
const Node& Node::setScale(Vec2 scale) const { WRITE(node->scale = scale); }
float Node::rotation() const { return READ(rotation, 0); }
const Node& Node::setRotation(float degrees) const { WRITE(node->rotation = degrees); }
Vec2 Node::skew() const { return READ(skew, Vec2()); }
const Node& Node::setSkew(Vec2 degrees) const { WRITE(node->skew = degrees); }

const Node& Node::setFlip(bool x, bool y) const {
    if (NodeData* node = data()) {
        node->flipX = x;
        node->flipY = y;
    }
    return *this;
}

bool Node::visible() const { return READ(visible, false); }
const Node& Node::setVisible(bool visible) const { WRITE(node->visible = visible); }
bool Node::shown() const {
    NodeData* node = data();
    if (!node || !node->onScene) return false;
    for (; node; node = node->parent)
        if (!node->visible) return false;
    return true;
}
int Node::opacity() const { return READ(opacity, 0); }
// Clamped before the cast, which would turn 300 into 44.
const Node& Node::setOpacity(int opacity) const { WRITE(node->opacity = static_cast<uint8_t>(std::clamp(opacity, 0, 255))); }
const Node& Node::setCascadeOpacity(bool on) const { WRITE(node->cascadeOpacity = on); }
Color Node::color() const { return READ(color, Color()); }
const Node& Node::setColor(Color color) const { WRITE(node->color = color); }
const Node& Node::setGray(bool gray) const { WRITE(node->gray = gray); }
bool Node::gray() const { return READ(gray, false); }
const Node& Node::setAdditive(bool on) const { WRITE(node->additive = on); }
const Node& Node::setDrawnOver(Node ancestor) const { WRITE(node->drawnOver = ancestor.id()); }
const Node& Node::setClip(bool on) const { WRITE(node->clip = on); }

// The node after all above it have laid out what is in them; null when it is gone.
static NodeData* placed(NodeData* node) {
    if (!node) return nullptr;
    // From the top down, since settling a parent may move its children, as page views do.
    placed(node->parent);
    node->settle();
    return node;
}

Rect Node::box() const {
    NodeData* node = placed(data());
    return node ? scene::localTransform(*node).bounds(node->size) : Rect();
}
Rect Node::worldBox() const {
    NodeData* node = placed(data());
    return node ? scene::worldTransform(*node).bounds(node->size) : Rect();
}
Vec2 Node::toWorld(Vec2 point) const {
    NodeData* node = placed(data());
    return node ? scene::worldTransform(*node).apply(point) : Vec2();
}
Vec2 Node::toLocal(Vec2 point) const {
    NodeData* node = placed(data());
    return node ? scene::worldTransform(*node).inverse().apply(point) : Vec2();
}
// Tests in the node's own space, so a rotated node is hit by its true shape and not by the upright
// box around it.
bool Node::hit(Vec2 worldPoint) const {
    Size size = this->size();
    return data() && Rect{0, 0, size.w, size.h}.contains(toLocal(worldPoint));
}

Value Node::fields() const {
    NodeData* node = data();
    if (!node) return Record{};                    // writing to it goes nowhere
    if (!node->fields) node->fields = Record{};
    return node->fields;
}

const Node& Node::onClick(std::function<void()> handler) const {
    if (NodeData* node = data()) {
        node->onClick = std::move(handler);
        // A handler switches touch on, but an empty one does not switch it off again.
        node->touchable = node->touchable || node->onClick;
    }
    return *this;
}

void Node::click() const {
    NodeData* node = data();
    if (!node) return;
    guarded("click", [&] { node->clicked(); });
    // Copied after clicked, which may have set another handler, and so that a handler replacing
    // itself does not destroy the function being run.
    auto handler = node->onClick;
    if (handler && !node->dead) guarded("click", handler);
}
bool Node::hasClick() const { return data() && data()->onClick; }

const Node& Node::onTouch(std::function<void(const Touch&)> handler) const {
    if (NodeData* node = data()) {
        node->onTouch = std::move(handler);
        node->touchable = node->touchable || node->onTouch;
    }
    return *this;
}

const Node& Node::setTouchable(bool on) const { WRITE(node->touchable = on); }
bool Node::touchable() const { return READ(touchable, false); }
const Node& Node::setSwallow(bool on) const { WRITE(node->swallow = on); }

void Node::onEnter(std::function<void()> handler) const {
    if (data()) data()->onEnter.push_back(std::move(handler));
}
void Node::onExit(std::function<void()> handler) const {
    if (data()) data()->onExit.push_back(std::move(handler));
}
void Node::onRemoved(std::function<void()> handler) const {
    if (data()) data()->onRemoved.push_back(std::move(handler));
}

// Holds one part for each type. A part that is replaced, or comes for a node that is gone, waits
// in tree.replaced until buryDead, so pointers from findPart outlast the replacement until then.
void Node::keepPart(std::type_index type, std::shared_ptr<void> part, PartCloner cloner) const {
    NodeData* node = data();
    if (!node) return tree.replaced.push_back(std::move(part));      // whoever made it may still write to it
    for (NodeData::Part& old : node->parts)
        if (old.type == type) return tree.replaced.push_back(std::exchange(old.kept, std::move(part)));
    node->parts.push_back({type, std::move(part), cloner});
}
void* Node::findPart(std::type_index type) const {
    if (NodeData* node = data())
        for (const NodeData::Part& part : node->parts)
            if (part.type == type) return part.kept.get();
    return nullptr;
}
