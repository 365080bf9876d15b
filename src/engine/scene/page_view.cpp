// Page views: scroll views that come to rest on one whole page.
#include <cmath>

#include "engine/scene/scroll.h"

namespace {

// Sets the pages side by side, each in a stretch as wide as the view; settle lays them out, rest
// picks the page to stop at, and frame reports a change of page.
struct PageData : ScrollData {
    WIDGET_DATA(PageData, PageView, ScrollData)
    PageData() { scrollbar = false; }
    // A copy starts without the page handler and with told_ at 1.
    PageData(const PageData& other) : ScrollData(other) {}

    void settle() override {
        if (!inner) return;
        for (size_t i = 0; i < inner->children.size(); ++i) {
            NodeData& page = *inner->children[i];
            page.settle();
            Rect box = scene::localTransform(page).bounds(page.size);
            float x = static_cast<float>(i) * size.w + std::round((size.w - box.w) / 2);
            float y = std::round((size.h - box.h) / 2);
            // Moves the page by the gap between its box and the goal, which works for any anchor,
            // scale or rotation. In a view of 400 by 300, a third page with a box of 360 by 280
            // goes to 820, 10.
            page.position = page.position + Vec2{x - box.x, y - box.y};
        }
        Size wanted{static_cast<float>(inner->children.size()) * size.w, size.h};
        if (wanted != innerWanted) setInner(wanted);
        ScrollData::settle();
    }

    Rest rest(float wanted, double thrown) override {
        float page = size.w > 0 ? offset / size.w : 0;
        // With a width of 400 and an offset of 520, page is 1.3: a flick forward goes to 2, one
        // back to 1. A slow release with wanted at 1300 rounds to 3, but is held to 2, one page
        // from the nearest.
        float near = std::round(page);
        if (std::fabs(thrown) > 250) near = thrown > 0 ? std::floor(page) + 1 : std::ceil(page) - 1;     // a short flick turns the page
        else near = std::clamp(std::round(wanted / std::max(1.f, size.w)), near - 1, near + 1);
        return {std::clamp(near * size.w, 0.f, range()), 0.45};
    }

    void frame(double seconds) override {
        ScrollData::frame(seconds);
        int now = current();
        if (now == told_) return;
        told_ = now;
        onPage(now);
    }

    int current() const { return inner && !inner->children.empty() && size.w > 0 ? static_cast<int>(std::lround(offset / size.w)) + 1 : 0; }

    Handler<int> onPage;
    int told_ = 1;
};

PageData* dataOf(const PageView& view) {
    auto* data = scene::dataAs<PageData>(view);
    // Pages may have been added since the last layout, and callers need a range that counts them.
    if (data) data->settle();
    return data;
}

}  // namespace

PageView PageView::create(Size size) { return scene::makeScroll<PageView>(std::make_unique<PageData>(), size, true); }

Node PageView::addPage(Node page) const { return add(page); }
Node PageView::page(int position) const {
    auto pages = children();
    return position >= 1 && position <= static_cast<int>(pages.size()) ? pages[static_cast<size_t>(position - 1)] : Node();
}
int PageView::pageCount() const { return static_cast<int>(childCount()); }

int PageView::current() const {
    auto* data = dataOf(*this);
    return data ? data->current() : 0;
}

const PageView& PageView::jumpToPage(int position) const {
    if (auto* data = dataOf(*this)) {
        data->stop();
        data->moveTo(std::clamp(static_cast<float>(position - 1) * data->size.w, 0.f, data->range()));
    }
    return *this;
}
const PageView& PageView::onPage(std::function<void(int)> handler) const {
    if (auto* data = dataOf(*this)) data->onPage = std::move(handler);
    return *this;
}
void PageView::clear() const { removeChildren(); }
