#include "engine/scene/flow.h"

#include <algorithm>
#include <cmath>

#include "core/report.h"

namespace flow {

namespace {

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
    if (part.columns > 0) return part.columns;
    return width > 0 && cell > 0 ? std::max(1, static_cast<int>((width + part.gap.x + 0.5f) / (cell + part.gap.x))) : 4;
}

// What the children take together.
Size contentOf(Part& part, float width) {
    auto children = flowing(part);
    Size cell = cellOf(children);
    if (children.empty() || part.way == Way::Stack || part.way == Way::Own) return cell;
    auto count = static_cast<float>(children.size());
    if (part.way == Way::Grid) {
        auto columns = static_cast<float>(columnsOf(part, width, cell.w)), rows = std::ceil(count / columns);
        return {std::min(columns, count) * (cell.w + part.gap.x) - part.gap.x, rows * (cell.h + part.gap.y) - part.gap.y};
    }
    Size sum{part.gap.x * (count - 1), part.gap.y * (count - 1)};
    for (const Part* child : children) sum = {sum.w + child->size.w, sum.h + child->size.h};
    return part.way == Way::Row ? Size{sum.w, cell.h} : Size{cell.w, sum.h};
}

float shift(Side side, float room) { return side == Side::Middle ? std::round(room / 2) : side == Side::End ? room : 0; }
float resolve(const Length& length, float room, float natural) {
    return length.share >= 0 ? length.share * room : length.points >= 0 ? length.points : natural;
}

// Puts the part where its lower left corner has this place in the parent.
void stand(Part& part, Vec2 corner, Side side) {
    if (part.lean) part.lean(part.node, side);
    Vec2 anchor = part.node.anchor();
    part.node.setPosition(corner.x + anchor.x * part.size.w, corner.y + anchor.y * part.size.h);
}

void placeApart(Part& child, const Part& parent, Size whole) {
    Rect room{0, 0, whole.w, whole.h};
    if (child.where == Part::Edge && !child.outside)
        room = {parent.left, parent.bottom, whole.w - parent.left - parent.right, whole.h - parent.top - parent.bottom};
    place(child, {resolve(child.w, room.w, child.size.w), resolve(child.h, room.h, child.size.h)});
    if (child.where == Part::Edge) {
        float x = room.x + shift(child.edgeX, room.w - child.size.w),
              y = room.y + room.h - child.size.h - shift(child.edgeY, room.h - child.size.h);
        stand(child, Vec2{x, y} + child.offset, child.edgeX);
    } else if (child.anchored) child.node.setPosition(child.offset);
    else stand(child, child.offset, Side::Start);
}

void placeStack(Part& part, const std::vector<Part*>& children, const Rect& room) {
    for (Part* child : children) {
        bool fills = child->stretches, lists = part.way == Way::Own;
        bool wide = fills && !(lists && part.horizontal), high = fills && !(lists && !part.horizontal);
        child->listWide = lists && wide;
        child->listHigh = lists && high;
        place(*child, {resolve(child->w, room.w, wide ? room.w : child->size.w), resolve(child->h, room.h, high ? room.h : child->size.h)});
        stand(*child,
              {room.x + shift(part.alignX, room.w - child->size.w),
               room.y + room.h - child->size.h - shift(part.alignY, room.h - child->size.h)},
              part.alignX);
    }
}

void placeGrid(Part& part, const std::vector<Part*>& children, const Rect& room) {
    Size cell = cellOf(children), content = contentOf(part, room.w);
    auto columns = static_cast<size_t>(columnsOf(part, room.w, cell.w));
    float left = room.x + shift(part.alignX, room.w - content.w),
          top = room.y + room.h - shift(part.alignY, std::max(0.f, room.h - content.h));
    for (size_t i = 0; i < children.size(); ++i) {
        Part& child = *children[i];
        place(child, child.size);
        float x = left + static_cast<float>(i % columns) * (cell.w + part.gap.x),
              y = top - static_cast<float>(i / columns) * (cell.h + part.gap.y) - cell.h;
        stand(child, {x + std::round((cell.w - child.size.w) / 2), y + std::round((cell.h - child.size.h) / 2)}, Side::Middle);
    }
}

// Rows and columns are one algorithm: "along" is the flow's own direction, "across" the other one.
void placeLine(Part& part, const std::vector<Part*>& children, const Rect& room) {
    bool row = part.way == Way::Row;
    float length = row ? room.w : room.h, depth = row ? room.h : room.w, gap = row ? part.gap.x : part.gap.y;
    Side packing = row ? part.alignX : part.alignY, aligning = row ? part.alignY : part.alignX;
    auto alongOf = [&](const Part& child) -> const Length& { return row ? child.w : child.h; };
    auto acrossOf = [&](const Part& child) -> const Length& { return row ? child.h : child.w; };

    auto fillOf = [&](const Part& child) { return alongOf(child).given() ? Part::No : row ? child.fillX : child.fillY; };

    float growing = 0;
    Part::Fill filling = Part::No;
    for (Part* child : children) {
        growing += child->grow;
        filling = std::max(filling, fillOf(*child));
    }
    auto shareOf = [&](const Part& child) {
        if (growing > 0) return child.grow;
        return filling != Part::No && fillOf(child) == filling ? 1.f : 0.f;
    };
    for (Part* child : children)                   // the code will fill it, and the next one stand on it
        if (row && part.source && child != children.back() && child->line > 0 && child->size.w <= 0 && !child->w.given() &&
            shareOf(*child) == 0)
            reportError(child->source() + ": an empty text in a row needs a width");
    std::vector<float> lengths;
    float used = gap * static_cast<float>(children.size() - 1), shares = 0;
    for (Part* child : children) {
        bool elastic = child->scrolls && shareOf(*child) > 0;  // it can do with any room
        lengths.push_back(elastic ? 0 : resolve(alongOf(*child), length, row ? child->size.w : child->size.h));
        used += lengths.back();
        shares += shareOf(*child);
    }
    float left = length - used;
    if (left < -1.5f) {
        reportError((part.source ? part.source() : part.node.name()) + ": the children need " + std::to_string(std::lround(used)) +
                    " points of " + std::to_string(std::lround(length)));
        packing = Side::Start;
    }
    if (left > 0 && shares > 0) {
        for (size_t i = 0; i < children.size(); ++i) lengths[i] += left * shareOf(*children[i]) / shares;
        left = 0;
    }
    float at = packing == Side::Spread ? 0 : shift(packing, std::max(0.f, left));
    if (packing == Side::Spread && children.size() > 1) gap += std::max(0.f, left) / static_cast<float>(children.size() - 1);

    for (size_t i = 0; i < children.size(); ++i) {
        Part& child = *children[i];
        float width = acrossOf(child).given() || !child.stretches ? resolve(acrossOf(child), depth, row ? child.size.h : child.size.w)
                                                                  : depth;
        place(child, row ? Size{lengths[i], width} : Size{width, lengths[i]});
        float side = shift(aligning, depth - width);
        if (row) stand(child, {room.x + at, room.y + room.h - width - side}, Side::Start);
        else stand(child, {room.x + side, room.y + room.h - at - lengths[i]}, aligning);
        at += lengths[i] + gap;
    }
}

}  // namespace

void measure(Part& part, float width) {
    if (part.w.points >= 0) width = part.w.points;
    else if (part.w.share >= 0 && width >= 0) width *= part.w.share;
    if (part.wrap && width > 0) part.wrap(part.node, width);
    float room = width < 0 ? -1 : std::max(0.f, width - part.left - part.right);
    for (Part& child : part.children) measure(child, part.way == Way::Row || part.way == Way::Grid || part.horizontal ? -1 : room);
    Size natural = part.node.size();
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
        size = part.horizontal ? Size{std::max(size.w, needed.w), size.h} : Size{size.w, std::max(size.h, needed.h)};
        part.inner(part.node, size);
    }
    for (Part& child : part.children)
        if (child.where != Part::Flow) placeApart(child, part, size);
    if (children.empty()) return;
    Rect room{part.left, part.bottom, size.w - part.left - part.right, size.h - part.top - part.bottom};
    if (part.way == Way::Column || part.way == Way::Stack)
        for (Part* child : children)
            if (child->wrap && child->size.w > room.w) measure(*child, room.w);
    if (part.way == Way::Grid) return placeGrid(part, children, room);
    if (part.way == Way::Row || part.way == Way::Column) return placeLine(part, children, room);
    placeStack(part, children, room);
}

static void findHidden(Part& part) {
    for (Part& child : part.children) {
        child.hidden = !child.node.visible();
        findHidden(child);
    }
}

static bool arrange(Part& part, const Part* parent, const Node& node) {
    if (part.node != node)
        return std::any_of(part.children.begin(), part.children.end(), [&](Part& child) { return arrange(child, &part, node); });
    Size before = parent ? part.size : node.size();            // the root may have been given another size
    findHidden(part);
    measure(part, part.w.share > 0 ? before.w / part.w.share : before.w);
    if (parent && part.where != Part::Flow) placeApart(part, *parent, parent->size);
    else if (parent) place(part, before);
    else
        place(part,
              {part.w.share >= 0 || part.listWide ? before.w : part.size.w, part.h.share >= 0 || part.listHigh ? before.h : part.size.h});
    return true;
}

bool arrange(Part& root, const Node& node) { return arrange(root, nullptr, node); }

}  // namespace flow
