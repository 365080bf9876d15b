/*
 * Places widgets in rows, swaps and fades them, and hangs helper nodes on them. The row functions
 * work on positions and sizes as they are at the call, so a widget that changes its size or
 * visibility later needs another call. What clickOtherPlace and setAlreadyGot add becomes a child
 * of the widget.
 */
#include "app/myutil/place.h"

#include <ranges>

#include "app/myutil/textures.h"
#include "engine/actions.h"
#include "engine/input.h"

namespace MyUtil {

static std::vector<Node> visibleOnes(const std::vector<Node>& widgets) {
    std::vector<Node> shown;
    for (const Node& widget : widgets)
        if (widget.visible()) shown.push_back(widget);
    return shown;
}

// Each widget is placed from the one before and takes its height, so the first sets the line for
// all. Three of width 50 with a gap of 10 from 0 stand at 0, 60 and 130.
void arrangeInRow(const std::vector<Node>& widgets, float gap, RowOptions options) {
    Node before;
    float number = 0;                              // of the widget in the row
    for (const Node& widget : visibleOnes(widgets)) {
        widget.setAnchor({0, 0.5f});
        if (before) widget.setPosition(before.x() + before.width() + gap * number, before.y());
        else if (options.startX) widget.setX(*options.startX);
        before = widget;
        ++number;
    }
}

// Anchors aren't changed here: the sum takes x as the right edge, so the widgets must be anchored
// on the right. The gap stays the same along the row.
void arrangeInRowRight(const std::vector<Node>& widgets, float gap, RowOptions options) {
    Node right;
    for (const Node& widget : std::views::reverse(visibleOnes(widgets))) {
        if (right) widget.setX(right.x() - right.width() - gap);
        else if (options.startX) widget.setX(*options.startX);
        right = widget;
    }
}

RowOfClones createOneRow(Node model, int count, float gap, float offset) {
    float step = model.width() + gap;
    // No gap after the last cell: three of width 50 with a gap of 10 make 170. The offset moves
    // the cells but doesn't widen the row.
    RowOfClones made{Node::create().setSize({step * static_cast<float>(count) - gap, model.height()}), {}};
    for (int i = 0; i < count; ++i) {
        Node cell = made.row.add(model.clone());
        made.cells.push_back(cell.setVisible(true).setAnchor({0, 0}).setPosition(step * static_cast<float>(i) + offset, 0));
    }
    return made;
}

Node replaceNodeByNode(Node fresh, Node old) {
    Node parent = old.parent();
    if (!fresh || !parent) return {};
    parent.add(fresh, old.z(), old.name()).setAnchor(old.anchor()).setPosition(old.position());
    // Goes last, since the place, order and name are read from the old node.
    old.remove();
    return fresh;
}

Node FadeIn(Node widget, double seconds, int startOpacity) {
    // Cascading lets the children fade together with the widget.
    widget.setCascadeOpacity(true).setOpacity(startOpacity).run(act::fadeIn(seconds));
    return widget;
}

// Touches on the widget itself are reported too, so the callback has to check the place. Each call
// adds one more listener.
void clickOtherPlace(Node widget, Callback<void(const Touch&)> call, int z) {
    Node layer = widget.add(Node::create("click_other_place"), z);
    Input::listen(layer, {.ended = [call = std::move(call)](const Touch& touch) { call(touch); }});
}

void setAlreadyGot(Node widget, bool got, std::string_view picture) {
    constexpr std::string_view kName = "_img_already_got_";
    if (!got) return widget.removeChild(kName);
    // Found again by its name, so repeated calls change the picture of one mark instead of piling
    // up several.
    Node mark = widget.child(kName);
    if (!mark) mark = widget.add(Image::create(), 10, kName);
    loadTextureToVirutalSize(mark, picture).setAnchor({0.5f, 0.5f}).setPosition(widget.width() / 2, widget.height() / 2);
}

}  // namespace MyUtil
