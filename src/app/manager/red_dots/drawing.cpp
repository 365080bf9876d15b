// Where the dot of each key sits, and how a dot is put on a node.
//
// A node may bring a picture of its own for the dot, as its field "imgred", which is then shown and hidden. Any other node gets a
// child for as long as it is red.
#include "app/const/GlobalDef.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/red_dots/places.h"
#include "app/util.h"
#include "engine/widgets.h"

namespace RedNodeManager {

namespace {

constexpr char kDot[] = "__RedPoint__";

Node preparedDot(const Node& node) { return Node(node.fields()["imgred"]); }

void addDot(const Node& node, Vec2 offset, float scale) {
    constexpr int kOverItsSiblings = 100;
    if (Node prepared = preparedDot(node)) {
        prepared.setVisible(true);
        return;
    }
    if (!node || node.child(kDot)) return;
    Node dot = node.add(Image::create("rednode.png"), kOverItsSiblings, kDot);
    dot.setAnchor({1, 1}).setPosition(Vec2{node.width(), node.height()} + offset).setScale(scale);
}

}  // namespace

std::map<std::string, RedNodeRow, std::less<>>& RedNodeData() {
    static std::map<std::string, RedNodeRow, std::less<>> rows;
    return rows;
}

Node nodeOf(const RedNodeRow* row) {
    if (!row) return {};
    bool moved = WINDOWS_APP && !row->style.panel1.empty();
    return LayerManager::getTargetNode(moved ? row->style.panel1 : row->panel, util::splitList(moved ? row->style.node1 : row->node, "/"));
}

RedNodes::RedNodes(std::initializer_list<RedNodeRow> rows) {
    for (const RedNodeRow& row : rows) RedNodeData().insert_or_assign(row.key, row);
}

RedNodeRow* getRedNodeData(std::string_view key) {
    auto found = RedNodeData().find(key);
    return found == RedNodeData().end() ? nullptr : &found->second;
}

bool checkAddOrRemove(std::string_view key, bool show) {
    if (show) createRedPoint(key);
    else removeRedPoint(key);
    return show;
}

void showRed(Node node, bool show, Vec2 offset) {
    if (show) createRedPoint(node, offset);
    else removeRedPoint(node);
}

void createRedPoint(std::string_view key) {
    if (const RedNodeRow* row = getRedNodeData(key)) addDot(nodeOf(row), row->style.offset, row->style.scale);
}

void createRedPoint(Node node, Vec2 offset) { addDot(node, offset, 1); }

void removeRedPoint(std::string_view key) { removeRedPoint(nodeOf(getRedNodeData(key))); }

void removeRedPoint(Node node) {
    if (Node prepared = preparedDot(node)) prepared.setVisible(false);
    else node.removeChild(kDot);
}

bool checkIsShowRed(std::string_view key) { return checkIsShowRed(nodeOf(getRedNodeData(key))); }

bool checkIsShowRed(Node node) {
    Node prepared = preparedDot(node);
    return (prepared ? prepared : node.child(kDot)).visible();
}

}  // namespace RedNodeManager
