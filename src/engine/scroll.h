// Areas that scroll, and lists in them. List positions count from 1, as in the data; percents go from 0, the top or
// the left end, to 100. Children are tapped as ever; a finger that moves along the view scrolls it.
#pragma once
#include "engine/widgets.h"

class ScrollView : public Node {
public:
    WIDGET(ScrollView, Node)
    static ScrollView create(Size size, bool horizontal = false);
    Node inner() const;                                             // what scrolls; add() on the view adds here
    const ScrollView& setInnerSize(Size size) const;
    Size innerSize() const;
    bool horizontal() const;
    const ScrollView& setHorizontal(bool on) const;
    const ScrollView& setScrollable(bool on) const;
    const ScrollView& jumpToPercent(float percent) const;
    const ScrollView& scrollToPercent(float percent, double seconds) const;
    const ScrollView& jumpTo(Node item, Vec2 viewAnchor = {0.5f, 0.5f}, Vec2 itemAnchor = {0.5f, 0.5f}) const;
    float percent() const;
    float offset() const;                                           // points from the top or the left end
    const ScrollView& setOffset(float points) const;
    bool atStart() const;
    bool atEnd() const;
    const ScrollView& onScroll(std::function<void()> handler) const;
    const ScrollView& setGround(std::string_view picture) const;    // lies behind what scrolls
    const ScrollView& setScrollbar(bool on) const;                  // on unless said otherwise, shown when there is more to see
    Node model() const;                                             // the layout's first Item: hidden in the view, for copies
    const ScrollView& setModel(Node item) const;
};

class ListView : public ScrollView {                                // items in a row or column, laid out by themselves
public:
    WIDGET(ListView, ScrollView)
    static ListView create(Size size, bool horizontal = false);
    const ListView& setModel(Node item) const {
        ScrollView::setModel(item);
        return *this;
    }
    Node push(Node item) const;
    Node pushModel() const;                                         // a copy of the model, added at the end
    Node insert(Node item, int position) const;
    Node item(int position) const;
    int indexOf(Node item) const;                                   // 0 when it is none of the items
    std::vector<Node> items() const;
    void clear() const;
    const ListView& setSpacing(float points) const;
    float spacing() const;
    const ListView& setMargin(float points) const;                  // around all items
    float margin() const;
    const ListView& jumpToItem(int position) const;
    const ListView& doLayout() const;                               // at once; else it happens before the next frame
};

class PageView : public ScrollView {                                // one page at a time, side by side
public:
    WIDGET(PageView, ScrollView)
    static PageView create(Size size);
    Node addPage(Node page) const;
    Node page(int position) const;
    int pageCount() const;
    int current() const;
    const PageView& jumpToPage(int position) const;
    const PageView& onPage(std::function<void(int position)> handler) const;
    void clear() const;
};

// A long list of which only the visible rows exist.
class TableView : public ScrollView {
public:
    WIDGET(TableView, ScrollView)
    struct Source {
        std::function<int()> count;
        std::function<Size(int position)> size;
        std::function<Node()> make;                                 // a new row; rows are used again while scrolling
        std::function<void(Node row, int position)> fill;
    };
    static TableView create(Size size, bool horizontal = false);
    const TableView& setSource(Source source) const;
    const TableView& reload(bool keepOffset = false) const;
    const TableView& update(int position) const;
    Node row(int position) const;                                   // nothing when it is not visible
    std::vector<Node> rows() const;
};
