/*
 * Builds the login view as one painted picture with moving children. Pictures are painted at run
 * time on first use and found by name afterwards. Each child works out its whole state from the
 * clock on every tick and accumulates nothing, so a view built anew continues where the last one
 * was. Rounds are expressed as a share from 0 to 1, and the paths are laid out so that the jump
 * from 1 back to 0 stays unseen.
 */
#include "app/scenes/living_vista.h"

#include <cmath>

#include "core/clock.h"
#include "engine/textures.h"
#include "engine/widgets.h"
#include "native/art/noise.h"
#include "native/art/vista.h"

namespace {

// The name alone decides whether to paint, so two different pictures must not share one: the
// second would show the first's texture.
Image painted(const std::string& name, Size size, std::function<void(Painter&)> paint) {
    if (!Textures::exists(name)) Textures::paint(name, static_cast<int>(size.w), static_cast<int>(size.h), std::move(paint));
    return Image::create(name);
}

// Everything moves by the clock, so that the view goes on undisturbed from one scene to the next.
void live(const Node& node, std::function<void(double seconds)> show) {
    // Shown once at once, so that the node has its place before the first tick.
    show(Clock::now() / 1000);
    node.every(0, [show = std::move(show)](double) { show(Clock::now() / 1000); });
}

// How far something is through its round, 0 to 1.
float lap(double seconds, double lasts, double ahead) { return static_cast<float>(std::fmod(seconds / lasts + ahead, 1)); }
float swing(double seconds, double lasts, double ahead = 0) { return std::sin(lap(seconds, lasts, ahead) * art::kTurn); }

void addIsle(const Node& view) {
    const Node isle = view.add(painted("art.isle", art::kIsle, art::paintIsle));
    // Bobs 7 either side of 480: 2.25 s into the nine-second round the lap is 0.25, the sine 1,
    // and y is 487.
    live(isle, [isle](double seconds) { isle.setPosition(1075, 480 + swing(seconds, 9) * 7); });
}

void addMist(const Node& view) {
    struct Bank { float y; double crossing, ahead; int opacity; };
    // A longer crossing, in seconds, means a slower bank; "ahead" is the share of the round by
    // which each one leads, which keeps them apart.
    constexpr Bank kBanks[] = {{330, 150, 0.25, 130}, {250, 110, 0.7, 110}, {170, 85, 0.45, 70}};
    for (int variant = 0; const Bank& bank : kBanks) {
        // Captures the number by value before the next line raises it, so "art.mist.0" is painted
        // as variant 0.
        auto paint = [variant](Painter& painter) { art::paintMist(painter, variant); };
        const Node mist = view.add(painted("art.mist." + std::to_string(variant++), art::kMist, paint)).setOpacity(bank.opacity);
        live(mist, [mist, bank](double seconds) {
            // Runs from half a bank left of the view to half a bank right of it, so a bank is
            // outside when it starts over.
            mist.setPosition(lap(seconds, bank.crossing, bank.ahead) * (art::kVista.w + art::kMist.w) - art::kMist.w / 2, bank.y);
        });
    }
}

void addCranes(const Node& view) {
    constexpr int kFrames = 12;
    constexpr double kCrossing = 46, kBeat = 1.3;  // s
    constexpr char kPicture[] = "art.crane";
    if (!Textures::exists(kPicture))
        Textures::paintFrames(kPicture, kFrames, static_cast<int>(art::kCrane.w), static_cast<int>(art::kCrane.h),
                              [](Painter& painter, int frame) { art::paintCrane(painter, static_cast<float>(frame) / kFrames); });
    // Offsets behind the leader, which also set size and wing beat: 126 gives a scale of about
    // 0.75 and a beat 0.63 of a round ahead, so the three do not flap in step.
    for (Vec2 behind : {Vec2{0, 0}, {78, 26}, {126, -22}}) {
        const Image crane = view.add(Image::create(kPicture)).setScale(1 - behind.x / 500).as<Image>();
        live(crane, [crane, behind](double seconds) {
            const float way = lap(seconds, kCrossing, 0.28);
            // The frames lie side by side in one texture. Halfway through a beat, 0.5 * 12 picks
            // frame 6, whose left edge is six crane widths in.
            crane.setRegion({std::floor(lap(seconds, kBeat, behind.x / 200) * kFrames) * art::kCrane.w, 0, art::kCrane.w, art::kCrane.h});
            crane.setPosition(Vec2{way * (art::kVista.w + 300) - 60, 430 + way * 290} - behind);
        });
    }
}

void addLanterns(const Node& view) {
    constexpr int kCount = 16;
    for (int i = 0; i < kCount; ++i) {
        // Taken from the lantern's index, with another middle number for each property, so that a
        // rebuilt view can have the same lanterns in the same places.
        const float near = art::chance(art::scramble(i, 1, 7));
        const float ahead = art::chance(art::scramble(i, 2, 7));
        const float x = (static_cast<float>(i) + 0.5f) / kCount * art::kVista.w;
        const Node lantern = view.add(painted("art.sky_lantern", art::kSkyLantern, art::paintSkyLantern));
        live(lantern, [=](double seconds) {
            // The nearer a lantern, the faster it rises: 50 s for a "near" of 0, 30 s for 1.
            // Below, nearness also makes it larger, and every lantern shrinks to half its size on
            // the way up.
            const float risen = lap(seconds, 50 - near * 20, ahead);
            lantern.setPosition(x + risen * 70 + swing(seconds, 8, ahead) * 9, 110 + risen * 560)
                .setScale((0.6f + near * 0.6f) * (1 - risen * 0.5f));
            // Fades in over the first tenth and out over the last four tenths, so it is invisible
            // when it drops back to the bottom.
            lantern.setOpacity(static_cast<int>(255 * art::ramp(0, 0.1f, risen) * art::ramp(0, 0.4f, 1 - risen)));
        });
    }
}

}  // namespace

// The painting itself is the parent, so all positions above are in its own coordinates and move
// with it.
Node createVista() {
    const Node view = painted("art.vista", art::kVista, art::paintVista).setName("vista");
    addIsle(view);
    addMist(view);
    addCranes(view);
    addLanterns(view);
    return view;
}
