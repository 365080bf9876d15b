/*
 * Answers questions about a scene as it stands: which words can be read and where, which nodes can
 * be pressed, and which one a point would touch. Each search goes down from a given root, passes
 * over invisible and dead nodes, and settles a node before reading it. Where places matter it
 * starts with the world transform of the root's parent, so boxes and points are those of the whole
 * scene.
 */
#include "engine/inspect.h"

#include <cmath>

#include "engine/rich_text.h"
#include "engine/scene/text.h"

namespace Inspect {

namespace {

constexpr float kInkHeight = 0.9f;                 // share of the font size that a character covers

void addStrokes(const TextData& text, const Transform& at, Writing& writing) {
    Glyphs::Style shown = text.style;
    shown.size = std::round(shown.size * text.shrunk);
    float height = Glyphs::lineHeight(shown);
    float ink = shown.size * kInkHeight;
    // The block of lines is centred in the node and y grows upwards. With a height of 100, 60
    // measured and lines of 30, the first line's middle is at 65.
    float middle = (text.size.h + text.measured.h - height) / 2;
    for (const auto& [words, whole] : text.lines) {
        const std::string_view line = words;
        // A blank line gets no stroke but still moves the next one down.
        if (size_t first = line.find_first_not_of(' '); first != std::string_view::npos) {
            float left = lineStart(text.align, text.size.w - whole);
            left += Glyphs::width(line.substr(0, first), shown);
            float width = Glyphs::width(line.substr(first, line.find_last_not_of(' ') + 1 - first), shown);
            Rect stroke = Transform{1, 0, 0, 1, left, middle - ink / 2}.then(at).bounds({width, ink});
            // A new line counts only when the stroke's top is below the middle of the last one, so
            // runs side by side are one line.
            if (writing.strokes.empty() || stroke.y + stroke.h < writing.strokes.back().centre().y) ++writing.lines;
            writing.strokes.push_back(stroke);
        }
        middle -= height + text.lineSpacing;
    }
}

// Only a text of fixed size can be cramped. One unit too wide is tolerated, and several lines may
// exceed the height by 0.3 of the font size, which is 6 for size 20.
bool isCramped(const TextData& text) {
    if (!text.fixed) return false;
    bool wide = text.size.w > 0 && text.measured.w > text.size.w + 1;
    return wide || (text.size.h > 0 && text.lines.size() > 1 && text.measured.h > text.size.h + text.style.size * 0.3f);
}

void collect(NodeData& node, const Transform& outer, bool moving, std::vector<Writing>& found) {
    if (!node.visible || node.dead || (node.opacity == 0 && node.cascadeOpacity)) return;
    node.settle();
    Transform at = scene::localTransform(node).then(outer);
    moving = moving || !node.actions.empty() || !at.upright();
    Writing writing{.node = node.handle(), .moving = moving};
    bool rich = node.isA("RichText");
    if (node.isA("Text")) {
        const auto& text = static_cast<const TextData&>(node);
        addStrokes(text, at, writing);
        writing.words = text.text;
        writing.cramped = isCramped(text);
    } else if (rich) {
        // The runs are nodes of their own, joined here into one writing; the return below keeps
        // them from being reported again.
        for (NodeData* run : node.children) {
            if (!run->isA("Text")) continue;
            run->settle();
            addStrokes(static_cast<const TextData&>(*run), scene::localTransform(*run).then(at), writing);
            writing.words += static_cast<const TextData&>(*run).text;
        }
    }
    if (!writing.strokes.empty()) found.push_back(std::move(writing));
    if (rich) return;
    for (size_t i = 0; i < node.children.size(); ++i) collect(*node.children[i], at, moving, found);
}

void collect(NodeData& node, std::vector<Node>& found) {
    if (!node.visible || node.dead) return;
    node.settle();
    if (node.touchable && (node.onClick || node.onTouch || node.isA("CheckBox"))) found.push_back(node.handle());
    for (size_t i = 0; i < node.children.size(); ++i) collect(*node.children[i], found);
}

// Children are asked first, from the last to the first, and a clipping node hides them outside its
// box. A node that swallows counts without any handler; slack does not count.
Node touched(NodeData& node, const Transform& outer, Vec2 point) {
    if (!node.visible || node.dead) return {};
    node.settle();
    Transform at = scene::localTransform(node).then(outer);
    bool inside = Rect{0, 0, node.size.w, node.size.h}.contains(at.inverse().apply(point));
    if (inside || !node.clip)
        for (size_t i = node.children.size(); i-- > 0;)
            if (Node found = touched(*node.children[i], at, point)) return found;
    return inside && node.touchable && (node.swallow || node.onClick || node.onTouch) ? node.handle() : Node();
}

Transform around(const NodeData& node) { return node.parent ? scene::worldTransform(*node.parent) : Transform(); }

}  // namespace

std::vector<Writing> writings(Node root) {
    std::vector<Writing> found;
    if (root) collect(*root.data(), around(*root.data()), false, found);
    return found;
}

std::vector<Node> buttons(Node root) {
    std::vector<Node> found;
    if (root) collect(*root.data(), found);
    return found;
}

Node touched(Node root, Vec2 point) { return root ? touched(*root.data(), around(*root.data()), point) : Node(); }
bool clips(Node node) { return node && node.data()->clip; }

}  // namespace Inspect
