/*
 * Cuts one list of values into pages, each an inner Com_listView, and translates between an index
 * in the whole list and a cell on a page. The constructor attaches a PagesPart with the options
 * and the render function before it calls setData(), which does nothing without that part. The
 * inner lists look the part up at each call, so a listener set later also works on pages that
 * stand already.
 */
#include "app/ui/widgets/Com_pageViewLarge.h"

#include <algorithm>

namespace {

// Each page is a list of its own.
struct PagesPart {
    ListOptions options;
    CellCall render, selected;
    Value data;
    int perPage() const { return std::max(1, options.repeatX) * std::max(1, options.repeatY); }
    // Indices count from 1: with 10 cells to a page, 10 gives 9 / 10 + 1 = 1 and 11 gives 2.
    int pageOf(int index) const { return (index - 1) / perPage() + 1; }
};

void select(const Com_pageViewLarge& view, int index) {
    auto* part = view.part<PagesPart>();
    // An index outside the data leaves the marks as they are and calls nobody.
    if (!part || index < 1 || index > static_cast<int>(part->data.size())) return;
    int page = part->pageOf(index);
    // Every page is visited, so that a mark on another page goes out. markSelected() runs no
    // listeners; otherwise a tap, whose listener leads here, would start over.
    for (int i = 1; i <= view.pageCount(); ++i)
        Com_listView(view.page(i).id()).markSelected(i == page ? (index - 1) % part->perPage() + 1 : -1);
    part->selected(Cell(Com_listView(view.page(page).id()).getItemAtIndex((index - 1) % part->perPage() + 1)), part->data[index], index);
}

}  // namespace

Com_pageViewLarge::Com_pageViewLarge(Node node, const Value& data, ListOptions options, CellCall render) {
    PageView view = node.as<PageView>();
    if (!view) return;
    id_ = view.id();
    if (options.itemModel && options.itemModel != model()) setModel(options.itemModel);
    // Each inner list stands on a node newly created in setData(), so it is handed the model to
    // copy.
    options.itemModel = model();
    attach<PagesPart>(PagesPart{std::move(options), std::move(render), {}, {}});
    setData(data);
}

const Com_pageViewLarge& Com_pageViewLarge::setData(const Value& data) const {
    auto* part = this->part<PagesPart>();
    if (!part) return *this;
    part->data = data;
    int count = static_cast<int>(data.size());
    int perPage = part->perPage();
    // Rounds up: 21 values at 10 a page give 30 / 10 = 3. Empty data still keeps one page.
    int pages = std::max(1, (count + perPage - 1) / perPage);
    int shown = current();
    // From the last page down, so that the numbers of those still to be removed stay right.
    for (int i = pageCount(); i > pages; --i) page(i).remove();
    for (int i = 1; i <= pages; ++i) {
        int first = (i - 1) * perPage;
        Value rows = Value::list();
        for (int row = first + 1; row <= std::min(count, first + perPage); ++row) rows.push(data[row]);
        if (Node old = page(i)) {
            // A page that exists keeps its list and listeners. The offset they captured still
            // holds, as perPage comes from options that stay fixed.
            Com_listView(old.id()).setData(rows);
            continue;
        }
        ListView list = ListView::create(size());
        list.setScrollable(false);
        addPage(list);
        // The inner index starts at 1 on each page; with first = 10, cell 3 is rendered as 13.
        Com_listView made(list, rows, part->options, [view = *this, first](Cell cell, const Value& item, int index) {
            if (auto* now = view.part<PagesPart>()) now->render(cell, item, first + index);
        });
        made.addSelectListener([view = *this, first](Cell, const Value&, int index) { select(view, first + index); });
    }
    if (shown > pages) jumpToPage(pages);
    return *this;
}

const Com_pageViewLarge& Com_pageViewLarge::addSelectListener(CellCall selected) const {
    if (auto* part = this->part<PagesPart>()) part->selected = std::move(selected);
    return *this;
}
const Com_pageViewLarge& Com_pageViewLarge::setSelected(int index) const {
    select(*this, index);
    return *this;
}
const Com_pageViewLarge& Com_pageViewLarge::addHideFunc(Callback<void(Cell)> blank) const {
    // Stored for pages made later; the loop below reaches those that exist.
    if (auto* part = this->part<PagesPart>()) part->options.hideFunc = blank;
    for (int i = 1; i <= pageCount(); ++i) Com_listView(page(i).id()).setHideFunc(blank);
    return *this;
}
