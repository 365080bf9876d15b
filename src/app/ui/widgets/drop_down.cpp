/*
 * Shows a chosen value on its ground and unfolds a list of the others to pick from. The Options
 * are attached to the ground, so copies of a DropDown share them, and an Open beside them
 * remembers the unfolded list. A tap runs toggle, which removes an open list or builds a new one
 * in the window. A pick removes the list, stores the value through choose, and only then calls
 * "picked", so chosen() already answers the new value there.
 */
#include "app/ui/widgets/drop_down.h"

#include <algorithm>

#include "app/ui/widgets/Com_listView.h"
#include "app/ui/widgets/Com_prompt.h"
#include "app/ui/widgets/looks.h"
#include "core/format.h"
#include "engine/input.h"
#include "engine/layout.h"
#include "engine/view.h"

namespace {

constexpr int kOnTop = 1000;

struct Open {
    Node list;
};

void showChoice(const Node& text, const DropDown::Choice& choice) {
    text.setColor(choice.color);
    showWords(text, choice.label);
}

// Below the ground where there is room.
void place(const ListView& list, const Node& ground, size_t rows) {
    constexpr float kMostRows = 7.5f;              // half a row tells that there are more
    Rect box = ground.worldBox();
    float rowHeight = list.model().height() + list.spacing();
    // With rows of 30, a spacing of 2 and a margin of 4, three rows need 3 * 32 - 2 + 8 = 102.
    // Twenty rows stop at 7.5 * 32 - 2 + 8 = 246, and the rest is scrolled to.
    float height = std::min(kMostRows, static_cast<float>(rows)) * rowHeight - list.spacing() + 2 * list.margin();
    bool fits = box.y - height >= View::origin().y;
    list.setAnchor({0, 0}).setSize({list.width(), height}).setPosition(list.parent().toLocal({box.x, fits ? box.y - height : box.y + box.h}));
}

// At a touch elsewhere, which still does what it does, and when the ground goes out of sight.
void foldInLater(const Node& list, const Node& ground) {
    Input::listen(list, {.began = [=](const Touch& touch) {
        // The ground is left out because its own tap calls toggle: if the touch had already
        // removed the list, that tap would unfold it again.
        if (!list.hit(touch.point) && !ground.hit(touch.point)) list.remove();
        return false;
    }});
    // The list hangs in the window and not on the ground, so it doesn't vanish with it and has to
    // look for itself.
    list.every(0, [=](double) {
        if (!ground.shown()) list.remove();
    });
}

}  // namespace

DropDown::DropDown(Node ground, Options options) : Node(ground) {
    if (!ground) return;
    choose(attach<Options>(std::move(options)).chosen);
    onClick([self = *this] { self.toggle(); });
    for (const Node& arrow : children())
        if (scene::isKind(arrow, "Button")) arrow.onClick([self = *this] { self.toggle(); });
}

Value DropDown::chosen() const {
    auto* options = part<Options>();
    return options ? options->chosen : Value();
}

// The ground's first child must be the text. A value that matches no choice is stored all the
// same, and the text stays as it was.
const DropDown& DropDown::choose(const Value& value) const {
    auto* options = part<Options>();
    if (!options) return *this;
    options->chosen = value;
    for (const Choice& choice : options->choices)
        if (choice.value == value) showChoice(children().front(), choice);
    return *this;
}

const DropDown& DropDown::showText(std::string_view markup) const {
    if (*this) showWords(children().front(), markup);
    return *this;
}

const DropDown& DropDown::setChoices(std::vector<Choice> choices) const {
    if (auto* options = part<Options>()) options->choices = std::move(choices);
    return choose(chosen());
}

std::vector<DropDown::Choice> DropDown::numbered(const Value& labels, int first) {
    std::vector<Choice> choices;
    for (const Value& label : labels.items()) choices.push_back({first++, label.str()});
    return choices;
}

void DropDown::toggle() const {
    if (auto* open = part<Open>(); open && open->list) return open->list.remove();
    // A copy, because withoutChosen erases from it and the attached choices must stay whole for
    // the next time.
    Options options = *part<Options>();
    if (options.allowed && !options.allowed()) return;
    std::vector<Choice>& choices = options.choices;
    if (options.withoutChosen) std::erase_if(choices, [&](const Choice& choice) { return choice.value == options.chosen; });
    if (choices.empty()) return;

    ListView view = Layout::parse(formatText("<Choices w='%d'/>", {width()})).as<ListView>();
    attach<Open>(Open{windowOf(*this).add(view, kOnTop, options.list)});
    view.fields().set("overlay", true);
    place(view, *this, choices.size());
    Com_listView list(view, choices.size(), {.fadeIn = false}, [choices](Node cell, const Value&, int index) {
        // The list counts its rows from 1, the vector from 0.
        const Choice& choice = choices[static_cast<size_t>(index - 1)];
        showChoice(cell.get("txt_choice"), choice);
        cell.get("img_red").setVisible(choice.redDot);
    });
    // The chosen row is marked before the listener is added, so the marking can't be taken for a
    // pick by the player.
    for (int index = 1; const Choice& choice : choices) {
        if (choice.value == options.chosen) list.markSelected(index).jumpToIndex(index);
        ++index;
    }
    list.addSelectListener([self = *this, view, choices, picked = options.picked](Node, const Value&, int index) {
        // The value is copied out before the list goes, and "picked" is called last, as it may do
        // anything, even close the window.
        Value value = choices[static_cast<size_t>(index - 1)].value;
        view.remove();
        if (self.choose(value)) picked(value);
    });
    foldInLater(view, *this);
}
