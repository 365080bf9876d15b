// Lists: scroll views that put their items in a row or column, and keep them so when items change.
#include <algorithm>
#include <cmath>

#include "engine/scene/scroll.h"

namespace {

struct ListData : ScrollData {
    WIDGET_DATA(ListData, ListView, ScrollData)
    ListData() = default;
    // What was laid out is not copied, so a copy that has items lays them out at its first
    // settle().
    ListData(const ListData& other) : ScrollData(other), spacing(other.spacing), margin(other.margin) {}

    // Items change their size and come and go by themselves, so each look at the list compares them with what
    // was laid out; only a difference moves them.
    void settle() override {
        if (!inner) return;
        bool same = laid.size() == inner->children.size() && laidIn == size && laidSpacing == spacing && laidMargin == margin;
        for (size_t i = 0; i < inner->children.size(); ++i) {
            NodeData* item = inner->children[i];
            // Settles before its size is read, so that a change made there counts in the same
            // pass.
            item->settle();
            Laid now{item->id, item->size, item->scale, item->visible};
            if (i >= laid.size()) laid.push_back(now);
            else if (laid[i] != now) laid[i] = now;
            else continue;
            same = false;
        }
        if (!same) layOut();
        ScrollData::settle();
    }

    void layOut() {
        // settle() appends and replaces records; those of items that have gone are cut off here.
        laid.resize(inner->children.size());
        laidIn = size;
        laidSpacing = spacing;
        laidMargin = margin;
        float used = 0;
        for (NodeData* item : inner->children) {
            if (!item->visible) continue;          // hidden items take no room
            Rect box = scene::localTransform(*item).bounds(item->size);
            used += (used > 0 ? spacing : 0) + (horizontal ? box.w : box.h);
        }
        // Three items of 40 with spacing 5 and margin 10 take 130 + 20 = 150.
        used += 2 * margin;
        setInner(horizontal ? Size{used, size.h} : Size{size.w, used});
        // A column starts at the top, and y grows upwards. With an inner height of 150, the items
        // of that example get their lower edges at 100, 55 and 10, the last one being the margin.
        float at = horizontal ? margin : inner->size.h - margin;
        for (NodeData* item : inner->children) {
            if (!item->visible) continue;
            Rect box = scene::localTransform(*item).bounds(item->size);
            Vec2 corner = horizontal ? Vec2{at, std::round((size.h - box.h) / 2)} : Vec2{margin, at - box.h};
            // Moves the item by the distance from its present corner to the wanted one, so it does
            // not matter which point of the item its position stands for.
            item->position = item->position + corner - Vec2{box.x, box.y};
            at = horizontal ? at + box.w + spacing : at - box.h - spacing;
        }
    }

    // The position is not part of it: moving an item does not by itself bring on a new layout.
    struct Laid {
        NodeId item;
        Size size;
        Vec2 scale;
        bool visible;
        bool operator==(const Laid&) const = default;
    };
    std::vector<Laid> laid;
    Size laidIn;
    float spacing = 0, margin = 0, laidSpacing = 0, laidMargin = 0;
};

// Ends in a return, so it has to be the last statement of a setter. On a node without list data
// the statement is skipped.
#define LIST(statement)                                \
    if (auto* data = scene::dataAs<ListData>(*this)) { \
        statement;                                     \
    }                                                  \
    return *this

}  // namespace

ListView ListView::create(Size size, bool horizontal) {
    return scene::makeScroll<ListView>(std::make_unique<ListData>(), size, horizontal);
}

Node ListView::push(Node item) const { return add(item); }
Node ListView::pushModel() const { return push(model().clone().setVisible(true)); }

// Positions count from 1. The item is added at the end and then rotated into place: X put at 2
// into A B C gives A X B C. A position below 1 means the front, one past the end leaves it last.
Node ListView::insert(Node item, int position) const {
    auto* data = scene::dataAs<ListData>(*this);
    add(item);
    if (!data || !data->inner || !item) return item;
    auto& items = data->inner->children;
    auto last = std::find(items.begin(), items.end(), item.data());
    auto wanted = items.begin() + std::clamp<std::ptrdiff_t>(position - 1, 0, last - items.begin());
    std::rotate(wanted, last, last + 1);
    return item;
}

Node ListView::item(int position) const {
    auto* data = scene::dataAs<ListData>(*this);
    if (!data || !data->inner || position < 1 || position > static_cast<int>(data->inner->children.size())) return {};
    return data->inner->children[static_cast<size_t>(position - 1)]->handle();
}

// 0 when the item is not in the list, a position for which item() gives an empty node.
int ListView::indexOf(Node item) const {
    auto all = items();
    auto found = std::find(all.begin(), all.end(), item);
    return found == all.end() ? 0 : static_cast<int>(found - all.begin()) + 1;
}

std::vector<Node> ListView::items() const { return children(); }
void ListView::clear() const { removeChildren(); }
// Just stores the value; the next settle() finds that it differs from laidSpacing and moves the
// items.
const ListView& ListView::setSpacing(float points) const { LIST(data->spacing = points); }

float ListView::spacing() const {
    auto* data = scene::dataAs<ListData>(*this);
    return data ? data->spacing : 0;
}

float ListView::margin() const {
    auto* data = scene::dataAs<ListData>(*this);
    return data ? data->margin : 0;
}

const ListView& ListView::setMargin(float points) const { LIST(data->margin = points); }
const ListView& ListView::doLayout() const { LIST(data->settle()); }
const ListView& ListView::jumpToItem(int position) const {
    auto* data = scene::dataAs<ListData>(*this);
    if (!data) return *this;
    // A row starts at its left end, a column at its top.
    Vec2 start = data->horizontal ? Vec2{0, 0} : Vec2{0, 1};
    jumpTo(item(position), start, start);
    return *this;
}
