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

// A place whose taps don't reach what lies below all, below the windows or below the HUD; nor the windows' backdrop.
enum class Below { All, Windows, Hud, Backdrop };
struct Place { Rect box; Below below; double until; };
std::vector<Place> places;

void keep(const Rect& box, Below below, double ms) { places.push_back({box, below, game::getTime() + ms}); }

bool isLate(Vec2 point, Below below) {
    std::erase_if(places, [now = game::getTime()](const Place& place) { return place.until <= now; });
    return std::ranges::any_of(places, [&](const Place& place) { return place.below == below && place.box.contains(point); });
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

// Whoever taps elsewhere has seen the screen as it is.
void judge(Vec2 point) {
    if (std::ranges::none_of(places, [&](const Place& place) { return place.box.contains(point); })) forget();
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
        const bool late = isLate(touch.point, below);
        if (below == Below::All) judge(touch.point);
        return late;
    };
    Input::listen(parent.add(Node::create("late_taps"), z), {.began = began, .ended = std::move(ended), .swallow = true});
}

}  // namespace

void watch(const Node& interface, const Node& windows, const Node& hud, TouchHandler ended) {
    constexpr int kOverAll = 1000, kOverTheBackdrop = 0;
    forget();
    listen(interface, kOverAll, Below::All, std::move(ended));
    listen(windows, kOverTheBackdrop, Below::Windows);
    listen(windows, kOverTheBackdrop, Below::Backdrop, [hud](const Touch& touch) { pressOn(hud, touch.start); });
}

void forget() { places.clear(); }

void windowOpened() { keep(underTheFinger(), Below::All, kDoubleTap); }

void closed(const Node& panel, bool isWindow) {
    if (Input::isActing()) {                       // by the hand: what follows are surplus taps
        keep(underTheFinger(), Below::Hud, kToNotice);
        if (isWindow) keep(underTheFinger(), Below::All, kDoubleTap);
        return;
    }
    const bool isAnswer = !FreeHands::haveRested(kToNotice);   // to a tap: its player is ready for the next one
    if (isWindow && !isAnswer) keep(screen(), Below::All, kHandOnTheWay);
    keepButtons(panel, isWindow ? Below::Windows : Below::Hud);
}

void backdropCame() {
    if (!Input::isActing()) keep(screen(), Below::Backdrop, kHandOnTheWay);
}

void priceChanged() { keep(underTheFinger(), Below::All, kDoubleTap); }
void buttonFolded(const Node& button) { keep(button.worldBox(), Below::Hud, kToNotice); }

// Whoever taps now has seen it; but surplus taps on the button that led there go on.
void mapChanged() {
    std::erase_if(places, [](const Place& place) { return place.below != Below::Hud; });
}

void viewChanged() { keep(screen(), Below::All, kHandOnTheWay); }

bool mayMoveHero(Vec2 point) { return !isLate(point, Below::Hud); }

}  // namespace LateTaps
