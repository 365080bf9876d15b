#include "app/manager/layers/late_taps.h"

#include <algorithm>
#include <vector>

#include "app/manager/free_hands.h"
#include "app/server_days.h"
#include "engine/input.h"
#include "engine/inspect.h"
#include "engine/view.h"
#include "engine/widgets.h"

namespace LateTaps {

namespace {

constexpr double kDoubleTap = 350, kHandOnTheWay = 800, kToNotice = 2500;      // ms

// A place that takes the taps on it from what lies below that.
enum class Below { All, Windows, Hud, Nothing };   // Nothing: but from the backdrop itself
struct Place { Rect box; Below below; double until; };
std::vector<Place> places;

void keep(const Rect& box, Below below, double ms) { places.push_back({box, below, game::getTime() + ms}); }

bool isLate(Vec2 point, Below below) {
    std::erase_if(places, [now = game::getTime()](const Place& place) { return place.until <= now; });
    return std::ranges::any_of(places, [&](const Place& place) { return place.below == below && place.box.contains(point); });
}

// Whoever taps elsewhere has seen the screen as it is.
void forgetUnlessMeant(Vec2 point) {
    if (std::ranges::none_of(places, [&](const Place& place) { return place.box.contains(point); })) forget();
}

Rect screen() { return {View::origin().x, View::origin().y, View::visible().w, View::visible().h}; }

Rect underTheFinger() {
    constexpr float kStrays = 40;
    const Vec2 tap = Input::lastTap();
    return {tap.x - kStrays, tap.y - kStrays, 2 * kStrays, 2 * kStrays};
}

void keepButtons(const Node& panel, Below below) {
    for (const Node& button : Inspect::buttons(panel))
        if (scene::isKind(button, Button::kKind)) keep(button.worldBox(), below, kToNotice);
}

// Also while a window hides it.
void pressOn(const Node& hud, Vec2 point) {
    const bool isShown = hud.visible();
    hud.setVisible(true);
    const Node button = Inspect::touched(hud, point);
    hud.setVisible(isShown);
    button.click();
}

void listen(const Node& parent, int z, Below below, TouchHandler ended = {}) {
    auto began = [below](const Touch& touch) {
        if (below == Below::All) forgetUnlessMeant(touch.point);
        return isLate(touch.point, below);
    };
    Input::listen(parent.add(Node::create("late_taps"), z), {.began = began, .ended = std::move(ended), .swallow = true});
}

}  // namespace

void watch(const Node& interface, const Node& windows, const Node& hud, TouchHandler ended) {
    constexpr int kOverAll = 1000, kOverTheBackdrop = 0;
    forget();
    listen(interface, kOverAll, Below::All, std::move(ended));
    listen(windows, kOverTheBackdrop, Below::Windows);
    listen(windows, kOverTheBackdrop, Below::Nothing, [hud](const Touch& touch) { pressOn(hud, touch.start); });
}

void forget() { places.clear(); }

void windowOpened() { keep(underTheFinger(), Below::All, kDoubleTap); }

void windowClosed(const Node& window) {
    if (Input::isActing()) {
        keep(underTheFinger(), Below::All, kDoubleTap);
        keep(underTheFinger(), Below::Hud, kToNotice);         // surplus taps on the button that has closed it
        return;
    }
    const bool isAnswer = !FreeHands::haveRested(kToNotice);   // to a tap: its player is ready for the next one
    if (!isAnswer) keep(screen(), Below::All, kHandOnTheWay);
    keepButtons(window, Below::Windows);
}

void hudPartClosed(const Node& part) {
    if (Input::isActing()) keep(underTheFinger(), Below::Hud, kToNotice);
    else keepButtons(part, Below::Hud);
}

void backdropCame() {
    if (!Input::isActing()) keep(screen(), Below::Nothing, kHandOnTheWay);
}

void priceChanged() { keep(underTheFinger(), Below::All, kDoubleTap); }
void buttonFolded(const Node& button) { keep(button.worldBox(), Below::Hud, kToNotice); }
void viewChanged() { keep(screen(), Below::All, kHandOnTheWay); }

bool mayMoveHero(Vec2 point) { return !isLate(point, Below::Hud); }

}  // namespace LateTaps
