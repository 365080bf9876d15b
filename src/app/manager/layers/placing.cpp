// Where panels stand on the screen and how they come in, their own backdrops, and the ring that a tap leaves.
#include "app/manager/LayoutManager.h"
#include "app/manager/layers/state.h"
#include "app/net/NetClient.h"
#include "core/format.h"
#include "engine/actions.h"
#include "engine/view.h"

namespace LayerManager::parts {

// Gives a panel its resting place first and lets it come in from there: place writes the position,
// animate reads it, so place has to run before. notchOffset is kept apart, because a panel that is
// still opening gets that shift only at its last step. A panel's own backdrop hangs in its widget
// and is therefore placed against the panel's corner. refreshAdaptPanel repeats the placing for
// the open panels when the measures of the screen have changed.
void fillScreen(Node node) { node.setSize(View::visible()).setAnchor({0.5f, 0.5f}).setPosition(View::centre()); }

void place(const PanelRow& row, Node widget, const Value& wanted) {
    PanelAlign align = row.def.align.value_or(PanelAlign());
    Vec2 at = align.position();
    // What the caller wants replaces the row's alignment as a whole: with only x = 100 the panel
    // stands at x 100, at the centre's height and anchored by its middle.
    if (wanted) {
        Value anchor = wanted["anchor"];
        align.anchor = anchor ? Vec2{static_cast<float>(anchor["x"].num()), static_cast<float>(anchor["y"].num())} : Vec2{0.5f, 0.5f};
        at = {wanted["x"] ? static_cast<float>(wanted["x"].num()) : View::centre().x,
              wanted["y"] ? static_cast<float>(wanted["y"].num()) : View::centre().y};
    }
    widget.setName(row.name).setAnchor(align.anchor).setPosition(at).setVisible(true);
}

void animate(const PanelRow& row, Node widget, std::function<void()> firstStep) {
    Action begin = act::call(std::move(firstStep));
    if (row.def.openAnimation == "Scale") {
        double time = row.def.animateTime.value_or(0.35);
        widget.setScale(0).setOpacity(50);
        // By default it grows to 1.06 in 0.25 s and settles at 1 in another 0.1 s, while it fades
        // in. firstStep starts along with this, not after it.
        widget.run(act::together({begin, act::fadeIn(time), act::sequence({act::scaleTo(time - 0.1, 1.06f), act::scaleTo(0.1, 1)})}));
    } else {
        double time = row.def.animateTime.value_or(0.45);
        // Starts one width to the right of its place and moves back by the same width.
        widget.setX(widget.x() + widget.width());
        widget.run(act::together({begin, act::moveBy(time, {-widget.width(), 0})}));
    }
}

Vec2 notchOffset(const PanelRow& row) {
    int digits = row.def.needAdapt;                // from the last one: left, right, top, bottom
    Vec2 move;
    // 101 moves the panel right by G_Adapt_Left and down by G_Adapt_Top. Digits other than 1 move
    // nothing.
    if (digits % 10 == 1) move.x += static_cast<float>(G_Adapt_Left);
    if (digits / 10 % 10 == 1) move.x -= static_cast<float>(G_Adapt_Right);
    if (digits / 100 % 10 == 1) move.y -= static_cast<float>(G_Adapt_Top);
    if (digits / 1000 % 10 == 1) move.y += static_cast<float>(G_Adapt_Bottom);
    return move;
}

// A panel's own backdrop covers the screen once the panel stands at its place, wherever an animation has it now.
static void spreadOwnShade(Node widget, Vec2 place) {
    // A child's position counts from its parent's lower left corner. A panel of 400 x 300,
    // anchored by its middle at a centre of (640, 360), has its corner at (440, 210), so the shade
    // goes to (200, 150).
    Vec2 corner = place - Vec2{widget.anchor().x * widget.width(), widget.anchor().y * widget.height()};
    widget.child("panel_shade").setSize(View::visible()).setPosition(View::centre() - corner);
}

// It belongs to one panel and takes every touch beside its controls.
void addOwnShade(const PanelRow& row, Node widget, Vec2 place, const Value& args) {
    constexpr int kBehindItsFrame = -101;
    Value opacity = args["bgOpacity"];
    ColorLayer shade = ColorLayer::create(Color::hex(0), View::visible());
    shade.setOpacity(opacity ? opacity.i() : row.def.bgOpacity).setAnchor({0.5f, 0.5f}).setTouchable(true);
    // The name is copied because the click comes after this call has ended. With another value the
    // shade takes touches and closes nothing. It is read unchecked, so the row must have one.
    if (*row.def.shade == 1) shade.onClick([name = row.name] { close(name); });
    widget.add(shade, kBehindItsFrame, "panel_shade");
    // Finds the shade by its name, so it must have been added before.
    spreadOwnShade(widget, place);
}

void refreshAdaptPanel() {
    if (!state) return;
    fillScreen(state->shade);
    state->baseLayers[kWindowLevel].setSize(View::visible());
    for (const auto& [name, panel] : state->panel_list) {
        PanelRow* row = getComponentByName(name);
        // A page inside its host moves along with it.
        if (!row || isInside(*panel)) continue;
        Vec2 at = row->def.align.value_or(PanelAlign()).position();
        // With the offsets added here as well, the panel would end up shifted twice.
        if (row->opening) row->opening = at;       // its last step adds the offsets
        else at = at + notchOffset(*row);
        panel->widget.setPosition(at);
        spreadOwnShade(panel->widget, at);
    }
    // Comes last, so that listeners find the panels at their new places.
    net().dispatchEvent(EVENT_WINDOW_RESIZED);
}

void addClickAnim(Vec2 point) {
    constexpr size_t kMostRings = 3;
    constexpr int kFrames = 11, kOverAll = 1000;
    if (!state) return;
    // Handles of rings that are gone are dropped before counting, so they don't cost a live ring
    // its place. Only a fourth ring while three still run removes the oldest.
    std::erase_if(state->clickAnim, [](Node node) { return !node; });
    if (state->clickAnim.size() >= kMostRings) {
        state->clickAnim.front().remove();
        state->clickAnim.erase(state->clickAnim.begin());
    }
    std::vector<std::string> frames;
    for (int i = 1; i <= kFrames; ++i) frames.push_back(formatText("click_%02d.png", {i}));
    Image ring = Image::create(frames[0]);
    ring.setAdditive(true).setPosition(point);
    ring.run(act::forever(act::animate(frames, 0.05)));
    ring.after(0.5, [ring] { ring.remove(); });
    state->baseLayers[kTipsLevel].add(ring, kOverAll);
    state->clickAnim.push_back(ring);
}

}  // namespace LayerManager::parts
