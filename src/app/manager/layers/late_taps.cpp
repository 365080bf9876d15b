#include "app/manager/layers/late_taps.h"

#include <algorithm>
#include <vector>

#include "app/manager/free_hands.h"
#include "core/clock.h"
#include "engine/input.h"
#include "engine/inspect.h"
#include "engine/view.h"
#include "engine/widgets.h"

namespace LateTaps {

namespace {

constexpr double kDoubleTap = 350, kHandOnTheWay = 800, kToNotice = 2500;      // ms

// A place whose taps don't reach what lies below all, below the windows or below the HUD; nor the windows' backdrop.
enum class Below { All, Windows, Hud, Backdrop };
struct Place { Rect box; Below below; double until; };

struct State {
    Node interface, hud;
    std::vector<Place> places;
    double touchedAt = 0, backdropAt = 0;          // ms: the last touch began, the backdrop came by itself
};
State state;                                       // anew for each game

void keep(const Rect& box, Below below, double ms) { state.places.push_back({box, below, Clock::now() + ms}); }

bool isLate(Vec2 point, Below below) {
    std::erase_if(state.places, [now = Clock::now()](const Place& place) { return place.until <= now; });
    return std::ranges::any_of(state.places, [&](const Place& place) { return place.below == below && place.box.contains(point); });
}

Rect around(Vec2 tap) {                            // as far as the next one strays
    constexpr float kStrays = 40;
    return {tap.x - kStrays, tap.y - kStrays, 2 * kStrays, 2 * kStrays};
}

// Nowhere when the last tap was long ago.
Rect underTheFinger() {
    const double age = Clock::now() - Input::lastTap().time;
    return 0 <= age && age < kToNotice ? around(Input::lastTap().point) : Rect();
}

// False when something else covers it.
bool isInReach(const Node& panel) {
    return std::ranges::any_of(Inspect::buttons(panel), [](const Node& button) {
        return Inspect::touched(state.interface, button.worldBox().centre()) == button;
    });
}

void keepButtons(const Node& panel, Below below) {
    for (const Node& button : Inspect::buttons(panel))
        if (scene::isKind(button, Button::kKind)) keep(button.worldBox(), below, kToNotice);
}

// Whoever taps elsewhere has seen the screen as it is.
void judge(Vec2 point) {
    if (std::ranges::none_of(state.places, [&](const Place& place) { return place.box.contains(point); })) forget();
}

// Looks at the HUD as it was before a window hid it.
void inspectHud(const std::function<void()>& look) {
    const bool isShown = state.hud.visible();
    state.hud.setVisible(true);
    look();
    state.hud.setVisible(isShown);
}

void pressOnHud(const Touch& touch) {
    Node button;
    if (around(touch.start).contains(touch.point)) inspectHud([&] { button = Inspect::touched(state.hud, touch.start); });
    button.click();
}

void listen(const Node& parent, int z, Below below, TouchHandler ended = {}) {
    auto began = [below](const Touch& touch) {
        const bool late = isLate(touch.point, below);
        if (below == Below::All) judge(touch.point);
        state.touchedAt = Clock::now();
        return late;
    };
    Input::listen(parent.add(Node::create("late_taps"), z), {.began = began, .ended = std::move(ended), .swallow = true});
}

}  // namespace

void watch(const Node& interface, const Node& windows, const Node& bottom, TouchHandler ended) {
    constexpr int kOverAll = 1000, kOverTheBackdrop = 0;
    state = {.interface = interface, .hud = bottom};
    listen(interface, kOverAll, Below::All, std::move(ended));
    listen(windows, kOverTheBackdrop, Below::Windows);
    listen(windows, kOverTheBackdrop, Below::Backdrop, pressOnHud);
}

void touchEnded(const Touch& touch) {
    if (state.touchedAt < state.backdropAt && !state.hud.visible()) pressOnHud(touch);
}

void forget() { state.places.clear(); }

void cameUnderTheFinger() { keep(underTheFinger(), Below::All, kDoubleTap); }

void closed(const Node& panel, bool isWindow) {
    if (Input::isActing()) {                       // by the hand: what follows are surplus taps
        keep(underTheFinger(), Below::Hud, kToNotice);
        if (isWindow) cameUnderTheFinger();        // what lay behind it
        return;
    }
    if (!isInReach(panel)) return;                 // nobody aims at it
    const bool isAnswer = !FreeHands::haveRested(kToNotice);   // to a tap: its player is ready for the next one
    if (isWindow && !isAnswer) keep(View::screen(), Below::All, kHandOnTheWay);
    keepButtons(panel, isWindow ? Below::Windows : Below::Hud);
}

void backdropCame() {
    if (Input::isActing()) return;
    state.backdropAt = Clock::now();
    keep(View::screen(), Below::Backdrop, kHandOnTheWay);
    inspectHud([] { keepButtons(state.hud, Below::Backdrop); });
}

void buttonFolded(const Node& button) { keep(button.worldBox(), Below::Hud, kToNotice); }

// Whoever taps now has seen it; but surplus taps on the button that led there go on.
void mapChanged() {
    std::erase_if(state.places, [](const Place& place) { return place.below != Below::Hud; });
}

void viewChanged() { keep(View::screen(), Below::All, kHandOnTheWay); }

bool mayMoveHero(Vec2 point) { return !isLate(point, Below::Hud); }

}  // namespace LateTaps
