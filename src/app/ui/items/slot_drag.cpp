/*
 * Lets the player drag entries from a list into numbered slots, between slots, and out of them.
 * One Drag serves a whole page: begin() finds what lies under the finger, move() carries a picture
 * of it, and drop() or a cancelled touch ends it through release(). The slots' contents stay with
 * the caller and are read and written through the hooks; here only the dragged value and the slot
 * it came from are kept.
 */
#include "app/ui/items/slot_drag.h"

#include <memory>
#include <optional>
#include <utility>

#include "engine/input.h"

namespace SlotDrag {

namespace {

constexpr int kOverThePage = 1000;
constexpr int kFloatingOpacity = 210;

class Drag {
public:
    Drag(Node layer, Hooks hooks) : layer_(layer), hooks_(std::move(hooks)) {}

    bool begin(Vec2 point) {
        // A second finger is refused while something is being dragged, and so is any touch while
        // the layer is hidden.
        if (dragData_ || !layer_.shown()) return false;
        // Slots go before the list. A slot that is empty or may not be lifted starts no drag, and
        // the list beneath is not tried.
        dragIndex_ = slotAt(point);
        if (!dragIndex_) dragData_ = listedAt(point);
        else if (!hooks_.canLift || hooks_.canLift(*dragIndex_)) dragData_ = hooks_.read(*dragIndex_);
        if (dragData_) hooks_.list.setScrollable(false);
        return bool(dragData_);
    }

    void move(Vec2 point) {
        // Made at the first move, so a mere tap shows no floating picture.
        if (!floating_)
            floating_ = layer_.add(hooks_.floating(dragData_), 0, "tuodongImg").setAnchor({0.5f, 0.5f}).setOpacity(kFloatingOpacity);
        floating_.setPosition(layer_.toLocal(point));
    }

    void drop(Vec2 point) {
        // Released first, so the picture goes and the list scrolls again even if the layer was
        // hidden meanwhile. dragIndex_ outlives this, and the lines below need it.
        Value id = release();
        if (!layer_.shown()) return;
        if (std::optional<int> target = slotAt(point)) put(id, *target);
        else if (dragIndex_) hooks_.write(*dragIndex_, {});
        hooks_.dropped();
    }

    Value release() {
        floating_.remove();
        floating_ = {};
        hooks_.list.setScrollable(true);
        return std::exchange(dragData_, {});
    }

private:
    void put(const Value& id, int target) const {
        std::optional<int> home = dragIndex_ ? dragIndex_ : slotOf(id);
        if (home == target) return;
        // With A in slot 1 and B in slot 2, dragging A onto 2 writes B to 1 and then A to 2; the
        // target must be read before it is overwritten. If A came from the list instead, slot 1 is
        // emptied unless listedSwaps is set, so A never stands in both.
        if (home) hooks_.write(*home, dragIndex_ || hooks_.listedSwaps ? hooks_.read(target) : Value());
        hooks_.write(target, id);
    }

    std::optional<int> slotOf(const Value& id) const {
        for (int slot = hooks_.first; slot <= hooks_.last; ++slot)
            if (hooks_.read(slot).str() == id.str()) return slot;
        return {};
    }

    std::optional<int> slotAt(Vec2 point) const {
        for (const Slot& slot : hooks_.slots())
            if (slot.image.hit(point)) return slot.number;
        return {};
    }

    Value listedAt(Vec2 point) const {
        if (hooks_.list && !hooks_.list.hit(point)) return {};     // cells that are scrolled out of sight
        for (const Source& source : hooks_.sources())
            if (source.grip.hit(point)) return source.id;
        return {};
    }

    Node layer_, floating_;
    Hooks hooks_;
    Value dragData_;
    std::optional<int> dragIndex_;                 // none: from the list
};

}  // namespace

Node install(Node page, Hooks hooks) {
    Node layer = page.add(Node::create("layerBlock"), kOverThePage);
    // Shared by the four callbacks, which keep it alive after install() has returned.
    auto drag = std::make_shared<Drag>(layer, std::move(hooks));
    auto onBegan = [drag](const Touch& touch) { return drag->begin(touch.point); };
    auto onMoved = [drag](const Touch& touch) { drag->move(touch.point); };
    auto onEnded = [drag](const Touch& touch) { drag->drop(touch.point); };
    // Ends the drag without writing a slot or calling dropped().
    auto onCancelled = [drag](const Touch&) { drag->release(); };
    Input::listen(layer, {.began = onBegan, .moved = onMoved, .ended = onEnded, .cancelled = onCancelled});
    return layer;
}

std::vector<Source> cellsOf(const std::vector<Node>& cells, const Value& ids, std::string_view grip) {
    std::vector<Source> sources;
    // The size before the push, plus 1, is the cell's number: the first cell takes ids[1].
    for (const Node& cell : cells) sources.push_back({grip.empty() ? cell : cell.get(grip), ids[sources.size() + 1]});
    return sources;
}

std::vector<Slot> numbered(Node holder, const std::string& stem, int count, int first) {
    std::vector<Slot> slots;
    // Images count from 1, slots from `first`: with a count of 3 and a first of 5, image 1 is slot
    // 5 and image 3 is slot 7.
    for (int image = 1; image <= count; ++image) slots.push_back({holder.get(stem + std::to_string(image)), first + image - 1});
    return slots;
}

}  // namespace SlotDrag
