// Tables: lists of any length that have nodes only for the rows in sight, and use them again.
#include <algorithm>

#include "core/report.h"
#include "engine/scene/scroll.h"

namespace {

// Rows count from 1. Row i reaches from starts[i - 1] to starts[i], so starts has one entry more
// than there are rows: heights of 40, 40 and 60 give 0, 40, 80, 140.
struct TableData : ScrollData {
    WIDGET_DATA(TableData, TableView, ScrollData)
    TableData() = default;
    TableData(const TableData& other) : ScrollData(other) {}   // a copy begins without rows: its source is set anew

    int count() const { return static_cast<int>(starts.size()) - 1; }

    Size rowSize(int index) const {
        if (source.size) return guarded("table", [&] { return source.size(index); });
        return model ? model->size : Size();
    }

    void reload(bool keepOffset) {
        int rows = source.count ? guarded("table", source.count) : 0;
        starts.assign(1, 0);
        for (int i = 1; i <= rows; ++i) {
            Size row = rowSize(i);
            // A negative size counts as 0, because the binary search in settle() needs starts in
            // ascending order.
            starts.push_back(starts.back() + std::max(0.f, horizontal ? row.w : row.h));
        }
        setInner(horizontal ? Size{starts.back(), size.h} : Size{size.w, starts.back()});
        if (!keepOffset) {
            stop();
            offset = 0;
        }
        // All rows go back to the spare ones, so the next settle() fills each visible row anew,
        // even one whose index stays the same.
        for (Row& row : shown) put(row);
        shown.clear();
        ScrollData::settle();
        scene::wantFrames(*this, true);
    }

    void settle() override {
        ScrollData::settle();
        if (busy || !inner || count() < 1) return;
        busy = true;                               // a row may ask for the table while it is filled
        // The first start beyond the point has the index of the row that holds the point: with 0,
        // 40, 80, 140 a point at 50 gives row 2.
        auto rowAt = [&](float points) { return static_cast<int>(std::upper_bound(starts.begin(), starts.end(), points) - starts.begin()); };
        int first = std::clamp(rowAt(offset), 1, count());
        // Half a point less, so that a row which only begins at the far edge is not made: an
        // offset of 0 and a length of 80 end with row 2, not 3.
        int last = std::clamp(rowAt(offset + length() - 0.5f), first, count());
        // Rows out of sight are given back before new ones are taken, so that scrolling reuses
        // their nodes.
        std::erase_if(shown, [&](Row& row) {
            if (row.index >= first && row.index <= last && row.node) return false;
            put(row);
            return true;
        });
        for (int i = first; i <= last; ++i) {
            if (std::any_of(shown.begin(), shown.end(), [&](const Row& row) { return row.index == i; })) continue;
            Row row{i, take()};
            if (!row.node) break;
            // Entered before it is filled, so that a source asking for this row meanwhile finds
            // it, though settle() returns at once while busy.
            shown.push_back(row);
            fill(row);
        }
        std::sort(shown.begin(), shown.end(), [](const Row& a, const Row& b) { return a.index < b.index; });
        for (const Row& row : shown) place(row);
        busy = false;
    }

    struct Row { int index; Node node; };

    // Prefers a spare node, passing over handles whose node is gone, then the source's own maker,
    // then a copy of the model. Without any of them the result is empty and settle() stops adding
    // rows.
    Node take() {
        while (!spare.empty()) {
            Node node = spare.back();
            spare.pop_back();
            if (node) return node.setVisible(true);
        }
        if (source.make) return handle().add(guarded("table", source.make));
        return model ? handle().add(model->handle().clone().setVisible(true)) : Node();
    }
    void put(const Row& row) {
        if (row.node) spare.push_back(row.node.setVisible(false));
    }

    void fill(const Row& row) {
        if (source.fill) guarded("table", [&] { source.fill(row.node, row.index); });
    }
    void place(const Row& row) {
        NodeData* node = row.node.data();
        if (!node || row.index > count()) return;
        node->settle();
        Rect box = scene::localTransform(*node).bounds(node->size);
        float start = starts[static_cast<size_t>(row.index - 1)];
        // In the vertical case y grows upwards while rows count from the top: with an inner height
        // of 140, a row of 40 that starts at 40 gets its lower edge at 60.
        Vec2 corner = horizontal ? Vec2{start, 0} : Vec2{0, inner->size.h - start - box.h};
        // Moves by the difference between the wanted corner and the present one, so anchor and
        // scale need no handling of their own.
        node->position = node->position + corner - Vec2{box.x, box.y};
    }

    TableView::Source source;
    std::vector<float> starts{0};                  // of each row, and the end of the last one
    std::vector<Row> shown;
    std::vector<Node> spare;
    bool busy = false;
};

TableData* dataOf(const TableView& view) { return scene::dataAs<TableData>(view); }

}  // namespace

TableView TableView::create(Size size, bool horizontal) {
    return scene::makeScroll<TableView>(std::make_unique<TableData>(), size, horizontal);
}

const TableView& TableView::setSource(Source source) const {
    auto* data = dataOf(*this);
    if (!data) return *this;
    // Old rows were made for the former source. They have to leave both lists before reload(),
    // which would otherwise keep them as spare ones.
    for (const Node& row : children()) row.remove();
    data->shown.clear();
    data->spare.clear();
    data->source = std::move(source);
    data->reload(false);
    return *this;
}
const TableView& TableView::reload(bool keepOffset) const {
    if (auto* data = dataOf(*this)) data->reload(keepOffset);
    return *this;
}
const TableView& TableView::update(int position) const {
    auto* data = dataOf(*this);
    if (!data) return *this;
    data->settle();
    // Loops over a copy, because filling a row may reload the table and so empty the list.
    for (const auto& row : std::vector(data->shown))
        if (row.index == position) data->fill(row);
    return *this;
}
// Empty for a row out of sight, as only visible ones have nodes.
Node TableView::row(int position) const {
    if (auto* data = dataOf(*this)) {
        data->settle();
        for (const auto& row : data->shown)
            if (row.index == position) return row.node;
    }
    return {};
}
std::vector<Node> TableView::rows() const {
    std::vector<Node> result;
    if (auto* data = dataOf(*this)) {
        data->settle();
        for (const auto& row : data->shown) result.push_back(row.node);
    }
    return result;
}
