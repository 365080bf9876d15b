/*
 * Fills a list or grid with clones of a model cell and uses them again when the data change. The
 * constructor attaches a part to the node, measures how many cells fit side by side and sets the
 * first data; setData() then starts counting from zero and build() fills cells in order, either at
 * once or a few at each timer step. Elements count from 1, and the cell of element i is slots[i -
 * 1]. Callbacks may build the list anew, so the code asks whether its part is still the current
 * one before it goes on.
 */
#include "app/ui/widgets/Com_listView.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "app/manager/SoundManager.h"
#include "app/ui/widgets/Com_item.h"
#include "app/ui/widgets/empty_list.h"
#include "app/ui/widgets/looks.h"
#include "core/report.h"
#include "engine/actions.h"

namespace {

// With 50 cells wanted and 10 on the first screen, the other 40 take seven steps.
constexpr int kCellsAFrame = 6;

// Slots are kept when the data shrink and are only hidden, so that longer data later find them
// again.
struct Slot {
    Node cell, row;                                // the row is the cell itself when it stands alone
    bool filled = false;
    std::vector<std::pair<Node, bool>> blanked;    // children that are hidden while it has no data, and how they were
    std::optional<Color> litColor;                 // of a cell whose ground is dimmed while it has no data
};

// Records without fields are cells that wait for something.
bool holdsNothing(const Value& data) {
    if (data.isNumber()) return data.i() <= 0;
    // {} and {{}, {}} hold nothing, {{}, 5} holds something. The empty records still count as
    // elements and get their cells.
    for (const Value& item : data.items())
        if (!item.isRecord() || !item.empty()) return false;
    return true;
}

struct ListPart {
    Com_listView list;
    ListOptions options;
    CellCall render, selectCall, unselectCall;
    std::function<void()> finished;
    std::function<void(bool)> atEnd, atStart;
    Value data;
    Node model;
    bool ownsModel = false;
    std::vector<Slot> slots;
    int selected = -1, built = 0, perRow = 1, timer = 0;
    float spaceX = 0, spaceY = 0, room = 0;        // room: across the way it scrolls

    // A model that stands in no tree belongs to the list and goes with it; one from the layout
    // stays there.
    ~ListPart() {
        if (ownsModel) model.remove();
        if (!options.skillModel.parent()) options.skillModel.remove();
    }

    // False once another part has taken this one's place on the node.
    bool current() const { return list.part<ListPart>() == this; }
    int elements() const { return data.isNumber() ? data.i() : static_cast<int>(data.size()); }
    // A grid is filled up with blank cells: repeatX 5 and repeatY 4 with 7 elements give 20 cells,
    // 13 of them blank, while 23 elements give 23. A side left at 0 counts as 1.
    int wanted() const {
        bool grid = options.repeatX > 0 || options.repeatY > 0;
        return std::max(elements(), grid ? std::max(1, options.repeatX) * std::max(1, options.repeatY) : 0);
    }
    Slot* slotAt(int index) {
        return index >= 1 && index <= static_cast<int>(slots.size()) ? &slots[static_cast<size_t>(index - 1)] : nullptr;
    }
    // Builds delayed cells up to the index first. Beyond the wanted ones it can still return a
    // hidden cell left from longer data, so callers compare the index with elements().
    Node cellAt(int index) {
        build(index);
        Slot* slot = slotAt(index);
        return slot ? slot->cell : Node();
    }

    // Where only the first elements went, as in a log, the other cells move up with theirs.
    void moveUp(const Value& now) {
        constexpr int kMost = 20;
        // Only where each cell is its own row and has no select callback, because a tap handler
        // keeps the index it was bound with.
        if (perRow != 1 || options.offset != Vec2() || selectCall || now[1] == data[1]) return;
        // Old data a, b, c and new data b, c, d give gone = 1, since the old second element is the
        // new first. Without a match it falls to 0 and nothing moves.
        auto gone = std::min({kMost, elements(), static_cast<int>(slots.size())});
        while (gone > 0 && !(data[gone + 1] && data[gone + 1] == now[1])) --gone;
        // The first cells go to the end of the list, and the rotation brings the slots into the
        // same order.
        for (int i = 0; i < gone; ++i) list.push(slots[static_cast<size_t>(i)].cell);
        std::rotate(slots.begin(), slots.begin() + gone, slots.end());
    }

    void setData(const Value& now, bool refresh) {
        // Needs the old data to compare with, so it comes before they are replaced.
        if (refresh) moveUp(now);
        data = now;
        sayIfEmpty(list, holdsNothing(now));
        // Without a refresh the cells keep their looks, while taps already pass the new data.
        if (!refresh) return;
        list.stopTimer(std::exchange(timer, 0));
        built = 0;
        // build() returns at once when nothing is wanted, so the old cells are hidden here and the
        // finish callback does not run.
        if (wanted() == 0)
            for (Slot& slot : slots) hide(slot);
        build(options.delayRender ? screenful() : wanted());
        if (built < wanted() && current())
            timer = list.every(0, [this](double) {
                if (current()) build(built + kCellsAFrame);
            });
    }

    // Cells up to this one, filled or blank. What lies behind the last wanted one is put away once all are there.
    void build(int upTo) {
        if (built >= wanted()) return;
        while (built < std::min(upTo, wanted()) && current()) {
            // Counted before the cell is filled, so a render callback that asks for a later cell
            // goes on from the next one instead of filling this one again.
            int index = ++built;
            if (!slotAt(index)) addCell();
            if (index <= elements()) fill(index);
            else blank(slots[static_cast<size_t>(index - 1)]);
        }
        if (built < wanted() || !current()) return;
        // Stopped before the callbacks, because these may set new data and with them start a new
        // timer.
        list.stopTimer(std::exchange(timer, 0));
        for (size_t i = static_cast<size_t>(wanted()); i < slots.size(); ++i) hide(slots[i]);
        tellEnds();
        if (auto call = finished) guarded("list", call);
    }

    // Height 400 with cells of 90 and a gap of 10 gives 4 rows, plus 2 for those cut off at the
    // edges; at three cells a row that is 18. The lower limit of 1 keeps a model without size from
    // dividing by zero.
    int screenful() const {
        Size cell = model.size();
        float length = list.horizontal() ? list.width() : list.height();
        float step = (list.horizontal() ? cell.w : cell.h) + spaceY;
        return (static_cast<int>(length / std::max(1.f, step)) + 2) * perRow;
    }

    void measure() {
        list.setSpacing(spaceY);
        Size cell = model.size();
        bool across = list.horizontal();
        float one = across ? cell.h : cell.w;
        room = (across ? list.height() : list.width()) - 2 * list.margin();
        // The last cell needs no gap after it, so one gap is added to the room: 328 points with
        // cells of 79 and a gap of 4 give 332.5 / 83, which is 4 cells, where 328 / 83 would give
        // 3. The half point absorbs rounding.
        perRow = one > 0 ? std::max(1, static_cast<int>((room + spaceX + 0.5f) / (one + spaceX))) : 1;
    }

    void addCell() {
        Slot slot{model.clone().setVisible(true), {}};
        int index = static_cast<int>(slots.size()) + 1;
        if (perRow == 1 && options.offset == Vec2()) slot.row = list.push(slot.cell);
        else slot.row = putIntoRow(slot.cell, (index - 1) % perRow);
        if (!options.titleColor.empty() && scene::isKind(slot.cell, "Button"))
            Button(slot.cell.id()).titleText().setColor(Color::parse(options.titleColor));
        if (options.showItemBg) addGround(slot.cell, index);
        // Comes after putIntoRow(), which takes the row from the last slot, and before bind(),
        // which looks the new cell up by its index.
        slots.push_back(slot);
        if (selectCall || unselectCall) bind(index);
    }

    // The first place begins a row. The grid stands in the middle of the list.
    Node putIntoRow(const Node& cell, int place) const {
        const Size size = cell.size();
        const bool lies = list.horizontal();
        const Node row = place > 0 ? slots.back().row : list.push(Node::create().setSize(lies ? Size{size.w, room} : Size{room, size.h}));
        const float step = (lies ? size.h : size.w) + spaceX;
        const float used = step * static_cast<float>(perRow) - spaceX;
        // Four cells of 79 with gaps of 4 use 328 of a room of 340, so the first starts at 6 and
        // the third at 6 + 2 * 83 = 172. In a list that scrolls sideways the places count from the
        // top down.
        const float start = std::floor(std::max(0.f, room - used) / 2) + step * static_cast<float>(place);
        const Vec2 corner = lies ? Vec2{0, room - start - size.h} : Vec2{start, 0};
        const Vec2 anchor = cell.anchor();
        row.add(cell.setPosition(corner + Vec2{size.w * anchor.x, size.h * anchor.y} + options.offset));
        return row;
    }

    void addGround(const Node& cell, int index) const {
        // Alternates by row and not by cell: with three cells a row, 1 to 3 get the first picture
        // and 4 to 6 the other.
        const char* picture = (index - 1) / perRow % 2 ? "row.alternate" : "row";
        if (scene::isKind(cell, "Image")) return void(Image(cell.id()).load(picture).setSize(cell.size()));
        cell.add(Image::create(picture).setSize(cell.size()).setAnchor({0, 0}), -10);
    }

    void fill(int index) {
        Slot& slot = slots[static_cast<size_t>(index - 1)];
        slot.filled = true;
        // What blanking hid or dimmed is put back before the render callback, which then has the
        // last word on each child.
        for (auto& [child, visible] : std::exchange(slot.blanked, {})) child.setVisible(visible);
        if (slot.litColor) slot.cell.setColor(*std::exchange(slot.litColor, std::nullopt));
        slot.cell.setVisible(true);
        slot.row.setVisible(true);
        // A copy of the handle, because the callback may make this list add cells, and a growing
        // vector would leave the slot reference dangling.
        Node cell = slot.cell;
        guarded("list", [&] { render(Cell(cell), data[index], index); });
        if (current() && selected > 0) showSelected(cell, index == selected);
    }

    void hide(Slot& slot) {
        slot.filled = false;
        slot.cell.setVisible(false);
        auto shown = [&](const Slot& other) { return other.row == slot.row && other.cell.visible(); };
        // A row may hold several cells, so it disappears only with its last visible one.
        if (std::none_of(slots.begin(), slots.end(), shown)) slot.row.setVisible(false);
    }

    // A bright row with nothing on it would look as if it failed to load.
    static void dim(Slot& slot) {
        constexpr Color kDimmed{150, 150, 156};
        // Dimming twice would store the dimmed colour as the one to return to. Cells that are not
        // wider than high keep their colour.
        if (slot.litColor || slot.cell.width() <= slot.cell.height()) return;
        slot.litColor = slot.cell.color();
        slot.cell.setColor(kDimmed);
    }

    void blank(Slot& slot) {
        if (options.hideTailItem) hide(slot);
        else showEmpty(slot);
        if (options.hideFunc) guarded("list", [&] { options.hideFunc(Cell(slot.cell)); });
    }

    void showEmpty(Slot& slot) {
        slot.filled = false;
        slot.cell.setVisible(true);
        slot.row.setVisible(true);
        // A slot for an item has an empty look of its own, so its children are not hidden and it
        // is not dimmed.
        if (scene::isKind(slot.cell, "Com_item")) return void(Com_item(slot.cell.id()).set({}).setSelected(false));
        showSelected(slot.cell, false);
        if (!options.hideFunc) dim(slot);
        // Children already recorded are skipped, since a second pass would note them all as hidden
        // and fill() could not bring them back. With a hideFunc they are left to it, unless
        // isHideChild asks for both.
        if (!slot.blanked.empty() || (options.hideFunc && !options.isHideChild)) return;
        for (const Node& child : slot.cell.children()) {
            slot.blanked.emplace_back(child, child.visible());
            child.setVisible(false);
        }
    }

    // Selection
    void bind(int index) {
        Node cell = slots[static_cast<size_t>(index - 1)].cell;
        // Holds the view and the index and finds the part at the tap, so it works on the data of
        // that moment. Blank cells past the last element do not react.
        auto tap = [view = list, index] {
            auto* now = view.part<ListPart>();
            if (!now || index > now->elements()) return;
            if (now->options.clickSound) SoundManager::playClickSound();
            now->select(index, true);
        };
        // An item's own click handler stays in place this way, so its tip still opens besides the
        // selection.
        if (scene::isKind(cell, "Com_item")) Com_item(cell.id()).onPick(tap);
        else cell.onClick(tap);
    }

    void select(int index, bool tell) {
        // Set before the callbacks, so both see the new selection. Anything below 1 clears it.
        // Choosing the selected cell again tells first that it was left and then that it was
        // chosen.
        int before = std::exchange(selected, index > 0 ? index : -1);
        if (Slot* old = slotAt(before); old && old->filled) {
            Node cell = old->cell;
            showSelected(cell, false);
            if (tell) guarded("list", [&] { unselectCall(Cell(cell), data[before], before); });
        }
        if (selected < 1 || !current()) return;
        Node cell = cellAt(selected);
        // A choice beyond the data is remembered and shown by fill() once an element with that
        // index arrives.
        if (!cell || selected > elements() || !current()) return;
        showSelected(cell, true);
        if (tell) guarded("list", [&] { selectCall(Cell(cell), data[selected], selected); });
    }

    void tellEnds() {
        if (atEnd) guarded("list", [&] { atEnd(list.atEnd()); });
        if (atStart && current()) guarded("list", [&] { atStart(list.atStart()); });
    }
};

// Does nothing on a node that has no list. In the statement, "list" is the part.
#define LIST(statement)                  \
    if (auto* list = part<ListPart>()) { \
        statement;                       \
    }                                    \
    return *this

}  // namespace

Com_listView::Com_listView(Node node, const Value& data, ListOptions options, CellCall render, std::function<void()> finished) {
    ListView view = node.as<ListView>();
    if (!view) return;
    id_ = view.id();
    if (auto* old = part<ListPart>()) {
        // The old part's timer and cells have to go before a new part is attached, since the
        // timer's id is kept only there.
        stopTimer(old->timer);
        view.clear();
    }
    auto& list = attach<ListPart>();
    list.list = *this;
    list.model = options.itemModel ? options.itemModel : view.model();
    if (!list.model) reportError("list \"" + name() + "\" has no item to copy");
    if (!list.model) return;
    // Decided before the options are moved away; the destructor relies on it.
    list.ownsModel = options.itemModel && !options.itemModel.parent();
    if (!list.ownsModel) list.model.setVisible(false);
    options.skillModel.setVisible(false);
    list.spaceX = options.spaceX.value_or(view.spacing());
    list.spaceY = options.spaceY.value_or(view.spacing());
    list.options = std::move(options);
    list.render = std::move(render);
    list.finished = std::move(finished);
    // The direction comes before measure(), which takes its room from the height or the width
    // accordingly.
    if (list.options.isUpDown) view.setHorizontal(!*list.options.isUpDown);
    if (list.options.scrollbar) view.setScrollbar(*list.options.scrollbar);
    list.measure();
    list.setData(data, true);
    if (!list.current()) return;
    // Row 3 with four cells a row begins at (3 - 1) * 4 + 1 = 9.
    if (list.options.jumpToRow > 0) jumpToIndex((list.options.jumpToRow - 1) * list.perRow + 1);
    if (list.options.fadeIn && shown()) view.inner().setOpacity(60).run(act::fadeIn(0.15));
}

const Com_listView& Com_listView::setData(const Value& data) const { LIST(list->setData(data, true)); }
const Com_listView& Com_listView::setDataNoRefresh(const Value& data) const { LIST(list->setData(data, false)); }

Value Com_listView::getData() const {
    auto* list = part<ListPart>();
    return list ? list->data : Value();
}

const Com_listView& Com_listView::updateIndexData(const Value& item, int index) const {
    if (auto* list = part<ListPart>()) {
        list->data.set(index, item);
        // If the new entry makes the list longer, cellAt() builds the cells that are lacking.
        if (list->cellAt(index) && index <= list->elements()) list->fill(index);
    }
    return *this;
}

Node Com_listView::copySkillModel() const {
    auto* list = part<ListPart>();
    return list ? list->options.skillModel.clone().setVisible(true) : Node();
}

const Com_listView& Com_listView::addSelectListener(CellCall selected, CellCall unselected) const {
    auto* list = part<ListPart>();
    if (!list) return *this;
    list->selectCall = std::move(selected);
    list->unselectCall = std::move(unselected);
    // Binds the cells that exist; addCell() binds those that come later.
    for (int i = 1; i <= static_cast<int>(list->slots.size()); ++i) list->bind(i);
    return *this;
}
const Com_listView& Com_listView::setSelected(int index) const { LIST(list->select(index, true)); }
const Com_listView& Com_listView::markSelected(int index) const { LIST(list->select(index, false)); }
const Com_listView& Com_listView::checkSelected(Node cell, int index) const { LIST(showSelected(cell, index == list->selected)); }

int Com_listView::getSelected() const {
    auto* list = part<ListPart>();
    return list ? list->selected : -1;
}

std::vector<Node> Com_listView::getItems() const {
    std::vector<Node> cells;
    if (auto* list = part<ListPart>()) {
        // Finishes a delayed build at once, so the result covers all wanted cells, blank ones
        // included.
        list->build(list->wanted());
        for (const Slot& slot : list->slots)
            if (static_cast<int>(cells.size()) < list->wanted()) cells.push_back(slot.cell);
    }
    return cells;
}

Node Com_listView::getItemAtIndex(int index) const {
    auto* list = part<ListPart>();
    return list ? list->cellAt(index) : Node();
}

Node Com_listView::getRowWightByIndex(int index) const {
    auto* list = part<ListPart>();
    return list && list->cellAt(index) ? list->slotAt(index)->row : Node();
}

int Com_listView::getItemNums() const {
    auto* list = part<ListPart>();
    return list ? list->elements() : 0;
}

Size Com_listView::getItemSize() const {
    auto* list = part<ListPart>();
    return list ? list->model.size() : Size();
}

const Com_listView& Com_listView::setHideFunc(Callback<void(Cell)> blank) const {
    auto* list = part<ListPart>();
    if (!list) return *this;
    list->options.hideFunc = std::move(blank);
    // Handles blank cells that already stand: with 7 elements and 20 cells built, those are cells
    // 8 to 20. Later ones get the callback from blank().
    for (int i = list->elements(); i < std::min(list->built, static_cast<int>(list->slots.size())); ++i)
        list->blank(list->slots[static_cast<size_t>(i)]);
    return *this;
}
const Com_listView& Com_listView::setRendererFinish(std::function<void()> finished) const { LIST(list->finished = std::move(finished)); }

const Com_listView& Com_listView::addScrollEndListener(std::function<void(bool)> atEnd, bool, std::function<void(bool)> atStart) const {
    auto* list = part<ListPart>();
    if (!list) return *this;
    list->atEnd = std::move(atEnd);
    list->atStart = std::move(atStart);
    onScroll([view = *this] {
        if (auto* now = view.part<ListPart>()) now->tellEnds();
    });
    // Tells the present state at once, without waiting for the first scroll.
    list->tellEnds();
    return *this;
}

const Com_listView& Com_listView::jumpToIndex(int index) const {
    Node cell = getItemAtIndex(index);
    if (!cell) return *this;
    Rect view = worldBox(), box = cell.worldBox();
    // Scrolls only when part of the cell lies outside the view.
    if (box.cut(view) != box) jumpTo(cell);
    return *this;
}
const Com_listView& Com_listView::jumpToItem(int index, Vec2 viewAnchor, Vec2 itemAnchor) const {
    jumpTo(getItemAtIndex(index), viewAnchor, itemAnchor);
    return *this;
}
const Com_listView& Com_listView::jumpToPercent(float share) const {
    ListView::jumpToPercent(share * 100);
    return *this;
}
const Com_listView& Com_listView::moveListBy(float points, float, double seconds) const {
    // The range is how far the content exceeds the view: with 500, moving to 250 means 50 percent.
    // Content that fits has no range to divide by and is placed directly.
    float range = horizontal() ? innerSize().w - width() : innerSize().h - height();
    if (seconds <= 0 || range <= 0) setOffset(points);
    else scrollToPercent(points / range * 100, seconds);
    return *this;
}

void Com_listView::reset() const {
    auto* list = part<ListPart>();
    if (!list) return;
    stopTimer(list->timer);
    onScroll({});
    clear();
    // The fresh part has neither model nor render callback, so the list is to be constructed again
    // before it takes new data.
    attach<ListPart>().list = *this;
}
