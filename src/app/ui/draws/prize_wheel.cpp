/*
 * Lays spokes and prize nodes on a disc and turns it with a WheelControl, while the prizes stay
 * upright. The disc's own frame callback drives the turn. Wherever the rotation is set without
 * that callback, keepPrizesUpright() has to follow.
 */
#include "app/ui/draws/prize_wheel.h"

#include <cmath>
#include <numbers>

#include "app/manager/layers/LayerManager.h"
#include "engine/widgets.h"

namespace {

constexpr float kPrizeSide = 72;
constexpr float kPrizeOrbit = 0.36f, kSpokeLength = 0.48f;     // of the disc's width

void keepPrizesUpright(Node disc) {
    // Turning a prize back by the disc's angle cancels it out. The name's start tells prizes from
    // spokes, which must turn along.
    for (const Node& child : disc.children())
        if (child.name().starts_with("node_")) child.setRotation(-disc.rotation());
}

}  // namespace

PrizeWheel::PrizeWheel(Node disc, int places) : disc_(disc), spinner_(std::make_shared<WheelControl>(disc, places)) {
    const Vec2 middle{disc.width() / 2, disc.height() / 2};
    const float sector = 360.f / static_cast<float>(places);
    const float orbit = disc.width() * kPrizeOrbit;
    for (int place = 1; place <= places; ++place) {
        float degrees = sector * static_cast<float>(place - 1);
        float angle = degrees * std::numbers::pi_v<float> / 180;
        Node spoke = disc.add(ColorLayer::create(Color::hex(0xBE8F55), {2, disc.width() * kSpokeLength}));
        // Half a sector further than the prize, so the spoke marks the border between two places.
        spoke.setAnchor({0.5f, 0}).setPosition(middle).setRotation(degrees + sector / 2).setOpacity(120);
        Node prize = disc.add(Node::create("node_" + std::to_string(place)));
        prize.setSize({kPrizeSide, kPrizeSide}).setAnchor({0.5f, 0.5f});
        // Sine for x and cosine for y count clockwise from the top: place 3 of 8, at 90 degrees,
        // lies right of the middle.
        prize.setPosition(middle + Vec2{std::sin(angle) * orbit, std::cos(angle) * orbit});
    }
    // The callback shares the spinner, which therefore lives on with it even when this object is
    // replaced.
    disc.every(0, [disc, spinner = spinner_](double seconds) {
        // Tested before the update, so the frame in which the wheel comes to rest still sets the
        // prizes upright.
        if (spinner->state == WheelControl::kRest) return;
        spinner->updateWheel(seconds);
        keepPrizesUpright(disc);
    });
}

void PrizeWheel::showPrize(int place, const MyUtil::ItemInfo& prize) const { MyUtil::setItemInfo(placeNode(place), prize).setGray(false); }

void PrizeWheel::markDrawn(int place) const { MyUtil::getItemIcon(placeNode(place)).setGray(true); }

void PrizeWheel::turnTo(int place, bool animated, std::function<void()> stopped) const {
    auto stop = [stopped = std::move(stopped)] {
        stopped();
        LayerManager::cameUnderTheFinger();        // the next draw's price, often after a free one
    };
    // "stop" runs later, from the frame that ends the turn; without animation it runs before this
    // method returns.
    if (animated) return spinner_->rollWheel(place, stop);
    spinner_->rollTarget(place);
    keepPrizesUpright(disc_);
    stop();
}

void PrizeWheel::rest() const {
    // Breaks off a turn without calling its "stopped", which the next animated turn replaces.
    spinner_->state = WheelControl::kRest;
    keepPrizesUpright(disc_.setRotation(0));
}
