// Draws the scene tree: in which order, how faded, and within which clip.
#include <algorithm>
#include <cmath>

#include "engine/scene/canvas.h"
#include "engine/scene/data.h"

namespace scene {

namespace {

struct Postponed {
    NodeData* node;
    Transform outer;
    float fade;
    bool gray;
};
std::vector<Postponed> postponed;                  // until the ancestor that they are drawn over has drawn its children

void drawNode(NodeData& node, Canvas& canvas, const Transform& outer, float fade, bool gray);

// A node's own picture stands among its children at this z, so that the shade of a dialog does not darken its frame.
constexpr int kOwnPictureZ = -100;

size_t childrenBehind(const NodeData& node) {
    size_t count = 0;
    while (!node.clip && count < node.children.size() && node.children[count]->z < kOwnPictureZ) ++count;
    return count;
}

// Only the node's own picture is mirrored, not its children.
Transform withFlips(const NodeData& node, const Transform& at) {
    if (!node.flipX && !node.flipY) return at;
    Transform flip;
    if (node.flipX) {
        flip.a = -1;
        flip.tx = node.size.w;
    }
    if (node.flipY) {
        flip.d = -1;
        flip.ty = node.size.h;
    }
    return flip.then(at);
}

void drawChildren(NodeData& node, size_t from, size_t to, Canvas& canvas, const Transform& at, float fade, bool gray) {
    for (size_t i = from; i < std::min(to, node.children.size()); ++i) {
        NodeData& child = *node.children[i];
        if (child.drawnOver == NodeId()) drawNode(child, canvas, at, fade, gray);
        else postponed.push_back({&child, at, fade, gray});
    }
}

// By their own z, whatever they stand in.
void drawPostponed(NodeData& node, size_t first, Canvas& canvas) {
    std::stable_sort(postponed.begin() + static_cast<std::ptrdiff_t>(first), postponed.end(),
                     [](const Postponed& a, const Postponed& b) { return a.node->z < b.node->z; });
    size_t kept = first;
    for (size_t i = first; i < postponed.size(); ++i) {
        Postponed late = postponed[i];
        if (late.node->drawnOver == node.id || !node.parent) drawNode(*late.node, canvas, late.outer, late.fade, late.gray);
        else postponed[kept++] = late;
    }
    postponed.resize(kept);
}

void drawNode(NodeData& node, Canvas& canvas, const Transform& outer, float fade, bool gray) {
    if (!node.visible || node.dead) return;
    node.settle();
    Transform at = localTransform(node).then(outer);
    float own = fade * static_cast<float>(node.opacity) / 255;
    gray = gray || node.gray;
    const bool childrenShow = !node.children.empty() && (own > 0 || !node.cascadeOpacity);
    const float childFade = node.cascadeOpacity ? own : fade;
    const size_t firstPostponed = postponed.size();
    const size_t behind = childrenShow ? childrenBehind(node) : 0;
    drawChildren(node, 0, behind, canvas, at, childFade, gray);
    canvas.setState({gray, node.additive, node.shading.get()});
    Color tint = node.color;
    tint.a = static_cast<uint8_t>(std::lround(own * 255));
    if (tint.a && canvas.visible(at, node.size)) node.draw(canvas, withFlips(node, at), tint);
    if (childrenShow) {
        if (node.clip) canvas.pushClip(at.bounds(node.size));
        drawChildren(node, behind, SIZE_MAX, canvas, at, childFade, gray);
        drawPostponed(node, firstPostponed, canvas);
        if (node.clip) canvas.popClip();
    }
    canvas.setState({gray, node.additive, node.shading.get()});
    if (tint.a) node.drawOver(canvas, at, tint);
}

}  // namespace

void draw(Canvas& canvas) { drawNode(*root().data(), canvas, {}, 1, false); }

}  // namespace scene
