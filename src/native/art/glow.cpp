/*
 * Shows a soft light where an effect would play. playGlow first looks at the parent of place: with
 * 0 loops, a long button or touchable text gets a pulsing edge, and other long text gets nothing.
 * Otherwise addLight makes a round or flattened light, which swell pulses a set number of times
 * before it calls ended, or breathe runs for ever without calling it.
 */
#include "native/art/glow.h"

#include <algorithm>

#include "engine/actions.h"
#include "engine/textures.h"
#include "engine/widgets.h"
#include "native/art/brush.h"

static constexpr double kLoop = 0.8;               // s

static bool isLong(Size size) { return size.w > size.h * 1.7f; }

// A light in the middle would hide the owner's words. The effect's place and scale are those of its art, and are undone.
static void lightEdge(const Node& place, const Node& owner, Size size) {
    const Vec2 scale = place.scale();
    // The owner's middle is turned into the units of place by subtracting its position and
    // dividing by its scale. At 20 in an owner 200 wide, with scale 0.5, the distance of 80
    // becomes 160.
    const Vec2 middle = Vec2{owner.width() / 2, owner.height() / 2} - place.position();
    const Node light = place.add(Image::create("highlight"), 0, "glow").setSize(size).setScale({1 / scale.x, 1 / scale.y});
    light.setPosition(place.width() / 2 + middle.x / scale.x, place.height() / 2 + middle.y / scale.y);
    light.run(act::forever(act::sequence({act::fadeTo(kLoop, 70), act::fadeTo(kLoop, 255)})));
}

// As large as the nearest node around that has a size; an effect's own node has none.
static Node addLight(const Node& place) {
    constexpr char kPicture[] = "art.glow";
    if (!Textures::exists(kPicture))
        Textures::paint(kPicture, 64, 64, [](Painter& painter) {
            art::Brush(painter, {32, 32}).glow(art::Oval{{0, 0}, 0.5f, 0.5f}, 31, Color::hex(0xffd68c));
        });
    Size room;
    for (Node up = place; up && room.w < 1; up = up.parent()) room = up.size();
    const float side = std::clamp(std::max(room.w, room.h) * 1.3f, 40.f, 220.f);
    // A long room flattens the light: 200 by 40 gives 260, cut to 220, by 64. With height 0 it
    // stays square.
    const Size size{side, isLong(room) && room.h > 0 ? std::min(side, room.h * 1.6f) : side};
    const Node light = place.add(Image::create(kPicture), 0, "glow");
    return light.setSize(size).setPosition(place.width() / 2, place.height() / 2).setAdditive(true);
}

static void swell(const Node& light, int loops, std::function<void()> ended) {
    // Each round ends at scale 1, so the next must begin by shrinking, which opacity 0 hides.
    const Action shrink = act::callWith([](Node node) { node.setScale(0.5f); });
    const Action flash = act::sequence({act::fadeTo(kLoop / 2, 255), act::fadeTo(kLoop / 2, 0)});
    const Action once = act::sequence({shrink, act::together({act::scaleTo(kLoop, 1), flash})});
    light.setOpacity(0).setScale(0.5f);
    light.run(act::sequence({act::repeat(once, loops), act::call(std::move(ended))}));
}

static void breathe(const Node& light) {
    auto to = [](float scale, int opacity) { return act::together({act::scaleTo(kLoop, scale), act::fadeTo(kLoop, opacity)}); };
    // The cycle ends in this same state, so it repeats without a jump.
    light.setOpacity(64).setScale(0.85f);
    light.run(act::forever(act::sequence({to(1, 128), to(0.85f, 64)})));
}

void playGlow(const Node& place, int loops, std::function<void()> ended) {
    if (const Node owner = place.parent(); loops == 0 && isLong(owner.size())) {
        if (owner.kind() == "Button") return lightEdge(place, owner, owner.size());
        if (owner.kind() == "Text" && owner.touchable()) return lightEdge(place, owner, {owner.width() + 24, owner.height() + 8});
        if (owner.kind() == "Text" || owner.kind() == "RichText") return;
    }
    if (loops > 0) swell(addLight(place), loops, std::move(ended));
    else breathe(addLight(place));
}
