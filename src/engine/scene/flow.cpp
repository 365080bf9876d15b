/*
 * Lays out a tree of parts and moves and sizes the nodes behind them. `measure` runs from the
 * leaves up and finds what each part would like to take; `place` runs from the top down, hands out
 * the real sizes and sets positions. The two share `size` in each part, wish first and result
 * later, so measuring has to come first. `arrange` finds the part of a given node, notes which
 * children are hidden, and runs both passes on that branch alone. Heights count upwards, while
 * rows and columns fill from the top.
 */
#include "engine/scene/flow.h"

#include <algorithm>
#include <cmath>

#include "core/report.h"

namespace flow {

namespace {

// The result points into `part.children`, so that list must not grow or shrink while the pointers
// are in use.
std::vector<Part*> flowing(Part& part) {
    std::vector<Part*> result;
    for (Part& child : part.children)
        if (child.where == Part::Flow && !child.hidden) result.push_back(&child);
    return result;
}

Size cellOf(const std::vector<Part*>& children) {
    Size cell;
    for (const Part* child : children) cell = {std::max(cell.w, child->size.w), std::max(cell.h, child->size.h)};
    return cell;
}

int columnsOf(const Part& part, float width, float cell) {
    constexpr int kUsual = 4;                      // while the width is not known
    if (part.columns > 0) return part.columns;
    // The last column needs no gap after it, so one gap is added to the width: 320 with cells of
    // 100 and gaps of 10 gives 330.5 / 110, three columns. The half point forgives rounding, and a
    // cell wider than the room still gets one column.
    return width > 0 && cell > 0 ? std::max(1, static_cast<int>((width + part.gap.x + 0.5f) / (cell + part.gap.x))) : kUsual;
}

// What the children take together.
Size contentOf(Part& part, float width) {
    auto children = flowing(part);
    Size cell = cellOf(children);
    // These children lie over one another or are set out by the node itself, so the largest width
    // and height are enough.
    if (children.empty() || part.way == Way::Stack || part.way == Way::Own) return cell;
    auto count = static_cast<float>(children.size());
    if (part.way == Way::Grid) {
        auto columns = static_cast<float>(columnsOf(part, width, cell.w));
        auto rows = std::ceil(count / columns);
        // Every cell brings a gap and the last one is taken off. Seven cells of 100 by 40 in three
        // columns with gaps of 10 take 320 by 140. A single unfilled row is only as wide as its
        // children.
        return {std::min(columns, count) * (cell.w + part.gap.x) - part.gap.x, rows * (cell.h + part.gap.y) - part.gap.y};
    }
    Size sum{part.gap.x * (count - 1), part.gap.y * (count - 1)};
    for (const Part* child : children) sum = {sum.w + child->size.w, sum.h + child->size.h};
    return part.way == Way::Row ? Size{sum.w, cell.h} : Size{cell.w, sum.h};
}

// How much of the spare room lies before what keeps to this side.
float shift(Side side, float room) {
    if (side == Side::Middle) return std::round(room / 2);
    // Spread counts as the start here; `divide` handles it by widening the gaps.
    return side == Side::End ? room : 0;
}

float resolve(const Length& length, float room, float natural) {
    // A negative number means not given. A share goes before points, and the natural size is the
    // last resort.
    if (length.share >= 0) return length.share * room;
    return length.points >= 0 ? length.points : natural;
}

// The lower left corner of what keeps to these sides of the room.
Vec2 cornerIn(const Rect& room, Size size, Side x, Side y) {
    // The y side is counted from the top: 40 high in a room of 100 stands at 60 for Start, 30 for
    // Middle and 0 for End.
    return {room.x + shift(x, room.w - size.w), room.y + room.h - size.h - shift(y, room.h - size.h)};
}

// Puts the part where its lower left corner has this place in the parent.
void stand(Part& part, Vec2 corner, Side side) {
    // Runs before the anchor is read, so that an anchor it changes is already counted below.
    if (part.lean) part.lean(part.node, side);
    Vec2 anchor = part.node.anchor();
    // Uses the part's size, so `place` must have run: a corner at 10, a width of 100 and an anchor
    // of 0.5 give 60.
    part.node.setPosition(corner.x + anchor.x * part.size.w, corner.y + anchor.y * part.size.h);
}

void placeApart(Part& child, const Part& parent, Size whole) {
    Rect room{0, 0, whole.w, whole.h};
    // Edge parts keep inside the parent's padding unless marked as outside; all others measure
    // against the whole parent.
    if (child.where == Part::Edge && !child.outside)
        room = {parent.left, parent.bottom, whole.w - parent.left - parent.right, whole.h - parent.top - parent.bottom};
    place(child, {resolve(child.w, room.w, child.size.w), resolve(child.h, room.h, child.size.h)});
    if (child.where == Part::Edge) stand(child, cornerIn(room, child.size, child.edgeX, child.edgeY) + child.offset, child.edgeX);
    else if (child.anchored) child.node.setPosition(child.offset);
    else stand(child, child.offset, Side::Start);
}

void placeStack(Part& part, const std::vector<Part*>& children, const Rect& room) {
    for (Part* child : children) {
        bool fills = child->stretches;
        bool lists = part.way == Way::Own;
        // A list decides the length along its own direction, so a stretching child fills only
        // across it: in a horizontal list the full height, but its own width.
        bool wide = fills && !(lists && part.horizontal);
        bool high = fills && !(lists && !part.horizontal);
        // Kept for `arrange`, where such a child, laid out later as a root, must hold on to the
        // side the list gave it.
        child->listWide = lists && wide;
        child->listHigh = lists && high;
        place(*child, {resolve(child->w, room.w, wide ? room.w : child->size.w), resolve(child->h, room.h, high ? room.h : child->size.h)});
        stand(*child, cornerIn(room, child->size, part.alignX, part.alignY), part.alignX);
    }
}

void placeGrid(Part& part, const std::vector<Part*>& children, const Rect& room) {
    Size cell = cellOf(children);
    // Has to get the same width as `columnsOf` below, or the block would be aligned for another
    // number of columns.
    Size content = contentOf(part, room.w);
    auto columns = static_cast<size_t>(columnsOf(part, room.w, cell.w));
    const float left = room.x + shift(part.alignX, room.w - content.w);
    // Content higher than the room is not shifted, so the first row stays at the top and the rest
    // runs out below.
    const float top = room.y + room.h - shift(part.alignY, std::max(0.f, room.h - content.h));
    for (size_t i = 0; i < children.size(); ++i) {
        Part& child = *children[i];
        place(child, child.size);
        // With three columns, child 4 lands in column 1 of row 1, both counted from zero. Rows go
        // down, so their height is subtracted.
        const float x = left + static_cast<float>(i % columns) * (cell.w + part.gap.x);
        const float y = top - static_cast<float>(i / columns) * (cell.h + part.gap.y) - cell.h;
        stand(child, {x + std::round((cell.w - child.size.w) / 2), y + std::round((cell.h - child.size.h) / 2)}, Side::Middle);
    }
}

// Rows and columns are one algorithm: "along" is the flow's own direction, "across" the other one.
struct Axis {
    bool row;

    float along(Size size) const { return row ? size.w : size.h; }
    float across(Size size) const { return row ? size.h : size.w; }
    const Length& along(const Part& child) const { return row ? child.w : child.h; }
    const Length& across(const Part& child) const { return row ? child.h : child.w; }
    Part::Fill fill(const Part& child) const {
        // A length that was given is final, so such a child never fills in this direction.
        if (along(child).given()) return Part::No;
        return row ? child.fillX : child.fillY;
    }
};

// Each child's share of the room that is left over: by "grow", else those that fill most eagerly share it evenly.
std::vector<float> sharesOf(const std::vector<Part*>& children, Axis axis) {
    float growing = 0;
    Part::Fill filling = Part::No;
    for (const Part* child : children) {
        growing += child->grow;
        // Compares the values of Part::Fill, so their order in the enum is their rank.
        filling = std::max(filling, axis.fill(*child));
    }
    std::vector<float> shares;
    shares.reserve(children.size());
    for (const Part* child : children) {
        const bool fills = filling != Part::No && axis.fill(*child) == filling;
        // One child with "grow" is enough to switch off filling for the whole line; the others
        // then get nothing unless they grow too.
        shares.push_back(growing > 0 ? child->grow : static_cast<float>(fills));
    }
    return shares;
}

// The code will fill such a text, and the next child would stand on it.
void reportEmptyTexts(const std::vector<Part*>& row, const std::vector<float>& shares) {
    // The last child is left out, as nothing follows that could stand on it.
    for (size_t i = 0; i + 1 < row.size(); ++i) {
        const Part& child = *row[i];
        if (child.line > 0 && child.size.w <= 0 && !child.w.given() && shares[i] == 0)
            reportError(child.source() + ": an empty text in a row needs a width");
    }
}

// Where the children of a row or column lie along it.
struct Stretches {
    std::vector<float> lengths;
    float start = 0, gap = 0;
};

Stretches divide(const Part& part, const std::vector<Part*>& children, Axis axis, float length) {
    constexpr float kTolerated = 1.5f;             // points too many, from rounding
    const std::vector<float> shares = sharesOf(children, axis);
    if (axis.row && part.source) reportEmptyTexts(children, shares);

    Stretches result{.gap = axis.row ? part.gap.x : part.gap.y};
    // Needs at least one child, since the unsigned count would wrap at zero; `place` returns early
    // when there are none.
    const auto gaps = static_cast<float>(children.size() - 1);
    float used = result.gap * gaps;
    float allShares = 0;
    for (size_t i = 0; i < children.size(); ++i) {
        const Part& child = *children[i];
        const bool elastic = child.scrolls && shares[i] > 0;  // it can do with any room
        // An elastic child counts as zero here and gets its length from the spare room alone, so
        // long content in it does not raise the error below.
        result.lengths.push_back(elastic ? 0 : resolve(axis.along(child), length, axis.along(child.size)));
        used += result.lengths.back();
        allShares += shares[i];
    }

    const float spare = length - used;
    if (spare < -kTolerated)
        reportError((part.source ? part.source() : part.node.name()) + ": the children need " + std::to_string(std::lround(used)) +
                    " points of " + std::to_string(std::lround(length)));
    // Without spare room the children keep their lengths from the start on, and run past the end
    // if they are too long.
    if (spare <= 0) return result;
    const Side packing = axis.row ? part.alignX : part.alignY;
    if (allShares > 0) {
        // Shares use up all the spare room, so packing matters only without them. In 300, children
        // of 80 and 40 with a gap of 10 leave 170; shares of 1 and 0 make them 250 and 40.
        for (size_t i = 0; i < children.size(); ++i) result.lengths[i] += spare * shares[i] / allShares;
    } else if (packing != Side::Spread) {
        result.start = shift(packing, spare);
    } else if (gaps > 0) {
        // A single child has no gap to widen and stays at the start.
        result.gap += spare / gaps;
    }
    return result;
}

void placeLine(Part& part, const std::vector<Part*>& children, const Rect& room) {
    const Axis axis{part.way == Way::Row};
    const float depth = axis.across(Size{room.w, room.h});
    const Side aligning = axis.row ? part.alignY : part.alignX;
    const Stretches stretches = divide(part, children, axis, axis.along(Size{room.w, room.h}));
    float at = stretches.start;
    for (size_t i = 0; i < children.size(); ++i) {
        Part& child = *children[i];
        const float length = stretches.lengths[i];
        const float width = resolve(axis.across(child), depth, child.stretches ? depth : axis.across(child.size));
        const float side = shift(aligning, depth - width);
        place(child, axis.row ? Size{length, width} : Size{width, length});
        // Both `at` and `side` count from the left or the top, so going down is turned into a
        // lower left corner by also taking off the child's own height.
        if (axis.row) stand(child, {room.x + at, room.y + room.h - width - side}, Side::Start);
        else stand(child, {room.x + side, room.y + room.h - at - length}, aligning);
        at += length + stretches.gap;
    }
}

}  // namespace

// Finds the size a part would like in this width, where a negative width means not known yet. A
// share of the height or width is not settled in `size` here, as that is up to the parent in
// `place`.
void measure(Part& part, float width) {
    if (part.w.points >= 0) width = part.w.points;
    else if (part.w.share >= 0 && width >= 0) width *= part.w.share;
    // Comes before the node's size is read, because the wrapping decides the height.
    if (part.wrap && width > 0) part.wrap(part.node, width);
    float room = width < 0 ? -1 : std::max(0.f, width - part.left - part.right);
    // In a row, a grid or a horizontal list no child can tell yet how much width it will get, so
    // it is measured without one.
    for (Part& child : part.children) measure(child, part.way == Way::Row || part.way == Way::Grid || part.horizontal ? -1 : room);
    Size natural = part.node.size();
    // After `place` the node has the size it was given, not the one it wants. If that is
    // unchanged, the remembered wish is used; a different size means that the node got new content
    // or was resized, and counts as the new wish.
    if (part.placed && natural == part.size) natural = part.natural;
    part.natural = natural = {natural.w, std::max(natural.h, part.line)};
    if (part.hugs && !part.children.empty()) {
        for (const Part* child : flowing(part)) {  // what holds a list wants room for it
            if (child->fillX == Part::First && !child->w.given()) part.fillX = Part::First;
            if (child->fillY == Part::First && !child->h.given()) part.fillY = Part::First;
        }
        Size content = contentOf(part, room);
        natural = {content.w + part.left + part.right, content.h + part.top + part.bottom};
    }
    part.size = {part.w.points >= 0 ? part.w.points : natural.w, part.h.points >= 0 ? part.h.points : natural.h};
}

void place(Part& part, Size size) {
    part.size = size;
    part.placed = true;
    if (part.node.size() != size) part.node.setSize(size);
    auto children = flowing(part);
    if (part.inner) {
        Size content = contentOf(part, size.w - part.left - part.right);
        Size needed{content.w + part.left + part.right, content.h + part.top + part.bottom};
        // What scrolls grows in its scrolling direction only: 200 by 300 with content 500 high
        // becomes 200 by 500. The children below are then placed in this larger area.
        size = part.horizontal ? Size{std::max(size.w, needed.w), size.h} : Size{size.w, std::max(size.h, needed.h)};
        part.inner(part.node, size);
    }
    // Done before the return for an empty flow, so that a part with nothing but such children
    // still gets them placed.
    for (Part& child : part.children)
        if (child.where != Part::Flow) placeApart(child, part, size);
    if (children.empty()) return;
    Rect room{part.left, part.bottom, size.w - part.left - part.right, size.h - part.top - part.bottom};
    // A text measured wider than the room has to wrap again now, so that its new height is known
    // before the lengths are added up.
    if (part.way == Way::Column || part.way == Way::Stack)
        for (Part* child : children)
            if (child->wrap && child->size.w > room.w) measure(*child, room.w);
    if (part.way == Way::Grid) return placeGrid(part, children, room);
    if (part.way == Way::Row || part.way == Way::Column) return placeLine(part, children, room);
    placeStack(part, children, room);
}

static void findHidden(Part& part) {
    for (Part& child : part.children) {
        // Noted once for the whole branch, because `flowing` is asked several times and all
        // answers must agree.
        child.hidden = !child.node.visible();
        findHidden(child);
    }
}

static bool arrange(Part& part, const Part* parent, const Node& node) {
    // Searches depth first and stops at the first match; false means that the node is not in this
    // tree.
    if (part.node != node)
        return std::any_of(part.children.begin(), part.children.end(), [&](Part& child) { return arrange(child, &part, node); });
    // Read before `measure` overwrites it.
    Size before = parent ? part.size : node.size();            // the root may have been given another size
    findHidden(part);
    // `measure` applies the share again, so it is divided out first: 150 at a share of 0.5 is
    // passed as 300 and comes back as 150.
    measure(part, part.w.share > 0 ? before.w / part.w.share : before.w);
    if (!parent) {
        // A root keeps a side that something above it decided, and takes the newly measured size
        // on the other.
        const bool keepsWidth = part.w.share >= 0 || part.listWide;
        const bool keepsHeight = part.h.share >= 0 || part.listHigh;
        place(part, {keepsWidth ? before.w : part.size.w, keepsHeight ? before.h : part.size.h});
    } else if (part.where == Part::Flow) {
        // The neighbours are not laid out again, so a child of the flow stays within the size it
        // had.
        place(part, before);
    } else {
        placeApart(part, *parent, parent->size);
    }
    return true;
}

bool arrange(Part& root, const Node& node) { return arrange(root, nullptr, node); }

}  // namespace flow
