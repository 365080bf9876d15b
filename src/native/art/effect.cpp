/*
 * Paints glowing effects and small map marks from ovals, limbs and patches, with y growing
 * downwards. lightOf and lightColor turn an effect's number into a kind and a colour, and
 * paintLight passes these to the painter of that kind. No state is kept between frames: the
 * picture follows from the arguments, moment being how far the effect has run, from 0 to 1. What
 * looks random comes from scramble with repeatable arguments, so a splinter or ray keeps its
 * course from one frame to the next.
 */
#include "native/art/effect.h"

#include <array>

#include "engine/skin.h"
#include "native/art/noise.h"

namespace art {

namespace {

// The distance to the oval's outline, taken without its sign and less thick, is below 0 within
// thick on either side of the line. The bounds must therefore reach thick beyond both radii, or
// the line would be cut off at its outermost points.
struct Band {                                      // a ring lying on the ground
    Vec2 centre;
    float rx, ry, thick;
    float operator()(float x, float y) const { return std::fabs(Oval{centre, rx, ry}(x, y)) - thick; }
    Rect bounds() const { return {centre.x - rx - thick, centre.y - ry - thick, 2 * (rx + thick), 2 * (ry + thick)}; }
};

// Sparks that rise from a ring, each at its own time.
void sparks(Brush& brush, Color color, float moment, float wide, float high) {
    for (int i = 0; i < 9; ++i) {
        // The steps of 0.381966 here and 2.39996 radians below come from the golden section and
        // spread the sparks evenly in time and around the ring. fmod sends a spark from the top
        // back to the ring: spark 3 at moment 0.5 has 1.646, so own is 0.646 and with high 46 it
        // is about 30 up.
        float own = std::fmod(moment + static_cast<float>(i) * 0.381966f, 1.f);
        float angle = static_cast<float>(i) * 2.39996f;
        Vec2 at{std::cos(angle) * wide, std::sin(angle) * wide * 0.35f - own * high};
        // Half a wave is 0 at own 0 and 1, which hides the jump from the top back to the ring.
        float much = std::sin(own * kTurn / 2);
        brush.glow(Oval{at, 0.8f, 1.2f}, 3.5f, fade(lighter(color, 0.5f), much));
    }
}

Color coreOf(Color color) { return lighter(color, 0.75f); }
float swellAt(float moment) { return std::sin(std::clamp(moment, 0.f, 1.f) * kTurn / 2); }  // from 0 to 1 and back

void ring(Brush& brush, Color color, float moment) {
    brush.glow(Oval{{0, 0}, 30, 12}, 14, fade(color, 0.25f));
    for (int i = 0; i < 12; ++i) {         // beads that run around
        // Over one run the beads move on by two places, not one: bright and dim ones alternate, so
        // an even number is needed for the end to match the start.
        float angle = (static_cast<float>(i) + moment * 2) * kTurn / 12;
        brush.glow(Oval{{std::cos(angle) * 38, std::sin(angle) * 16}, 1.5f, 1.2f}, 4, fade(coreOf(color), i % 2 ? 0.9f : 0.55f));
    }
    brush.glow(Band{{0, 0}, 38, 16, 0.6f}, 5, fade(color, 0.8f));
    sparks(brush, color, moment, 34, 46);
}

// A flash, a ring that runs outwards, and splinters.
void burst(Brush& brush, Color color, float moment) {
    // Flash, ring and rays are over at two thirds of the time, while the splinters last to the
    // end. The root makes far quick at first: at moment 0.25 gone is 0.375 but far already 0.61,
    // which gives the ring an rx of 26.
    const float gone = std::min(1.f, moment * 1.5f);
    const float left = 1 - gone;
    const float far = std::sqrt(gone);
    const Color white = lighter(color, 0.85f);
    brush.glow(Oval{{0, 0}, 2, 2}, 30, fade(color, 0.8f * left * left));
    brush.glow(Band{{0, 0}, 8 + far * 30, 8 + far * 26, 0.1f}, 1 + 4 * left, fade(color, 0.7f * left));
    for (float angle : {0.6f, 2.17f, 3.74f, 5.31f}) {
        const Vec2 way{std::cos(angle), std::sin(angle)};
        brush.glow(Limb{{0, 0}, way * (20 + 26 * far), 3.4f * left * left, 0}, 2.5f, fade(white, left * left));
    }
    for (int i = 0; i < 9; ++i) {
        const float angle = static_cast<float>(i) * 2.39996f;
        const float flown = (24 + chance(scramble(i, 0, 1)) * 24) * std::sqrt(moment);
        const Vec2 way{std::cos(angle), std::sin(angle)};
        const Vec2 at = way * flown + Vec2{0, moment * moment * 10};
        brush.glow(Limb{at, at - way * (2 + 7 * left), 1.1f, 0.2f}, 2.2f, fade(mix(white, color, moment), 1 - moment * moment));
    }
}

void pillar(Brush& brush, Color color, float moment) {
    brush.glow(Oval{{0, 18}, 26, 9}, 8, fade(color, 0.5f));
    brush.glow(Limb{{0, 16}, {0, -44}, 9, 5}, 13, fade(color, 0.55f));
    brush.glow(Limb{{0, 16}, {0, -50}, 2.5f, 1}, 6, fade(coreOf(color), 0.75f));
    // The sparks circle around the origin, so it first goes down to the foot of the pillar.
    // Whatever this brush paints afterwards is shifted too, so the sparks must come last.
    brush.move({0, 14});
    sparks(brush, color, moment, 17, 62);
}

// A sickle of light that sweeps around and thins out.
void slash(Brush& brush, Color color, float moment) {
    constexpr int kSteps = 10;
    const float lead = -2.6f + std::sqrt(moment) * 6.2f;
    const float left = 1 - ramp(0.45f, 1, moment);
    auto sickle = [&](float thick) {
        std::vector<Vec2> points;
        // The outline runs from the tail along the outer edge to the leading point at step 0, then
        // back along the inner edge. Step 10 is left out because it would repeat the tail, where
        // both edges meet.
        for (int step = -kSteps; step < kSteps; ++step) {
            const float behind = static_cast<float>(std::abs(step)) / kSteps;
            const float angle = lead - behind * 3;
            // The sine is 0 at both ends, so the sickle closes to a point there, and it is
            // thickest at a quarter of its length. With thick 22 and left 1, step 3 has behind 0.3
            // and a sine of 0.99, so the inner edge lies at about 30 against 52 outside.
            const float far = 52 - (step < 0 ? 0 : std::sin(std::sqrt(behind) * kTurn / 2) * thick * left);
            points.push_back({std::cos(angle) * far, std::sin(angle) * far * 0.58f - std::cos(angle) * 9});
        }
        return Patch(std::move(points), 0.2f);
    };
    brush.glow(sickle(22), 8, fade(color, 0.75f * left));
    brush.glow(sickle(8), 2, fade(lighter(color, 0.85f), left));
}

// Tongues from the outside in, each hotter than the one around it.
void flame(Brush& brush, Color color, float moment) {
    brush.glow(Oval{{0, 14}, 20, 8}, 20, fade(color, 0.45f));
    for (float heat : {0.f, 0.45f, 0.85f})
        for (int i = 0; i < 5; ++i) {
            const float own = std::fmod(moment + static_cast<float>(i) * 0.37f, 1.f);
            const float x = (static_cast<float>(i) - 2) * 10;
            // Tongues pulse between 30 and 60 points and get lower towards the sides. At x -20 the
            // side factor is 0.47, so a full 60 becomes 28, and for heat 0.85 the last factor of
            // 0.45 leaves 13.
            const float high = (30 + 30 * std::sin(own * kTurn / 2)) * (1 - std::fabs(x) / 38) * (1 - heat * 0.65f);
            const Vec2 bend{x + std::sin(own * kTurn) * 4, 10 - high * 0.45f};
            const Vec2 tip{x * 0.7f - std::sin(own * kTurn) * 4, 10 - high};
            const float wide = 7.5f * (1 - heat * 0.6f);
            brush.glow(Joined{Limb{{x * 0.8f, 11}, bend, wide, wide * 0.7f}, Limb{bend, tip, wide * 0.7f, 0.1f}}, 3,
                       fade(mix(color, Color::hex(0xfff4b0), heat), 0.7f));
        }
    sparks(brush, color, moment, 22, 70);
}

void bolt(Brush& brush, Color color, float moment) {
    const float left = 1 - ramp(0.4f, 1, moment);
    const int stroke = static_cast<int>(moment * 5);           // it strikes anew, each time by another way
    brush.glow(Oval{{0, 14}, 16, 6}, 24, fade(color, 0.7f * left));
    brush.glow(Band{{0, 14}, 14 + moment * 40, 6 + moment * 16, 0.3f}, 4, fade(lighter(color, 0.5f), left));
    Vec2 from{0, 14};
    for (int i = 1; i <= 7; ++i) {
        // Joints climb by 16.5 and lie 2 to 14 points to the right and left in turn, so the path
        // zigzags whatever chance gives.
        const Vec2 to{(chance(scramble(i, stroke, 2)) * 12 + 2) * (i % 2 ? 1.f : -1.f), 14 - static_cast<float>(i) * 16.5f};
        const float much = left * (i == 7 ? 0.4f : 1);
        brush.glow(Limb{from, to, 2, 2}, 11, fade(color, 0.6f * much));
        brush.glow(Limb{from, to, 1.7f, 1.5f}, 2, fade(Color(), much));
        if (i % 3 == 0) brush.glow(Limb{to, to + Vec2{to.x * 2, 20}, 0.9f, 0.1f}, 3, fade(lighter(color, 0.6f), much));
        from = to;
    }
}

// Rings and rays that rise around who has grown.
void ascent(Brush& brush, Color color, float moment) {
    const float much = swellAt(moment);
    brush.glow(Oval{{0, 0}, 26, 10}, 22, fade(color, 0.6f * much));
    for (int ray = 0; ray < 9; ++ray) {
        const float x = (static_cast<float>(ray) - 4) * 7.5f;
        const float high = (55 + chance(scramble(ray, 0, 3)) * 50) * std::sqrt(moment);
        brush.glow(Limb{{x, -high * moment * 0.6f}, {x, -high}, 1.2f, 0.1f}, 5, fade(lighter(color, 0.4f), 0.55f * much));
    }
    for (float lag : {0.f, 0.25f}) {
        // The second ring waits for its lag and then runs faster, so both arrive together: at
        // moment 0.4 they are at 0.4 and 0.2. While own is 0 the sine below keeps the waiting ring
        // invisible.
        const float own = std::max(0.f, moment - lag) / (1 - lag);
        brush.glow(Band{{0, -own * 78}, 42 - own * 14, 15 - own * 6, 0.7f}, 5, fade(lighter(color, 0.6f), std::sin(own * kTurn / 2)));
    }
    sparks(brush, color, moment, 36, 100);
}

void ice(Brush& brush, Color color, float moment) {
    brush.glow(Oval{{0, 14}, 30, 10}, 10, fade(color, 0.35f * swellAt(moment)));
    for (int i = 0; i < 7; ++i) {
        float x = (static_cast<float>(i) - 3) * 11;
        // Growth starts in the middle and reaches the outermost crystals, at x 33, from moment
        // 0.275. In the last quarter the second factor falls from 1 to 0 and sinks them again; it
        // starts at exactly 1, so there is no jump.
        float rise = std::clamp(moment * 3 - std::fabs(x) / 40, 0.f, 1.f) * (moment > 0.75f ? (1 - moment) * 4 : 1);
        float high = (42 - std::fabs(x) * 0.6f) * rise;
        float foot = 14 + (i % 2 ? 5.f : -3.f);
        if (high < 2) continue;
        brush.part(Patch({{x - 4.5f, foot}, {x * 1.15f, foot - high}, {x + 4.5f, foot}}, 0.6f), mix(color, coreOf(color), 0.45f), 0.6f,
                   0.35f);
        brush.flat(Limb{{x - 1.5f, foot - 2}, {x * 1.12f - 0.4f, foot - high * 0.85f}, 0.8f, 0.3f}, fade(Color::hex(0xffffff), 0.7f));
    }
}

// Effects whose meaning is known; the number of any other chooses its look.
struct Known { int number; Light kind; uint32_t color; };
constexpr Known kKnown[] = {
    {470057, Light::Ascent, 0xffc84a},             // a new level
    {405014, Light::Bolt, 0xb090ff},   {405008, Light::Bolt, 0x70c0ff},   {470012, Light::Pillar, 0x60e070},             // over drops
    {470013, Light::Pillar, 0x50a8ff}, {470011, Light::Pillar, 0xc070ff}, {470010, Light::Pillar, 0xffd040},
    {470261, Light::Pillar, 0xff9030}, {470244, Light::Pillar, 0xff5040}, {470245, Light::Pillar, 0xff70d0},
    {470332, Light::Pillar, 0xfff0c0}, {409040, Light::Ring, 0x6ff09a},               // where a safe zone ends
    {409010, Light::Ring, 0xa080ff},               // a boss's lair
};

const Known* known(int number) {
    const Known* found = std::ranges::find(kKnown, number, &Known::number);
    return found == std::end(kKnown) ? nullptr : found;
}

}  // namespace

Light lightOf(int number) {
    // The remainder picks one of the first six kinds, so the order in Light matters; Bolt and
    // Ascent come from the table alone. The unsigned cast keeps the remainder from being negative:
    // -1 gives 3, a Slash.
    constexpr unsigned kByNumber = 6;              // Ring up to Ice
    return known(number) ? known(number)->kind : Light(static_cast<unsigned>(number) % kByNumber);
}

Color lightColor(int number) {
    constexpr uint32_t kColors[] = {0xffc04a, 0x5fc8ff, 0xff6a4a, 0xb980ff, 0x6ff09a, 0xfff0a0, 0xff80c0, 0x80f0f0};
    // Multiplying scatters neighbouring numbers, and the top three bits choose one of the eight
    // colours, so the table's size and the shift belong together. The product wraps at 32 bits:
    // number 1 gives index 4, number 2 gives index 1.
    return Color::hex(known(number) ? known(number)->color : kColors[static_cast<unsigned>(number) * 2654435761u >> 29]);
}

void paintLight(Brush brush, Light kind, Color color, float moment) {
    switch (kind) {
        case Light::Ring: return ring(brush, color, moment);
        case Light::Burst: return burst(brush, color, moment);
        case Light::Pillar: return pillar(brush, color, moment);
        case Light::Slash: return slash(brush, color, moment);
        case Light::Flame: return flame(brush, color, moment);
        case Light::Ice: return ice(brush, color, moment);
        case Light::Bolt: return bolt(brush, color, moment);
        case Light::Ascent: return ascent(brush, color, moment);
    }
}

void paintLoot(Brush brush, int quality, bool money) {
    if (money) {
        Color gold = Color::hex(0xf5c242);
        for (Vec2 at : {Vec2{-10, 4}, {8, 5}, {-2, 0}, {4, -5}, {-7, -5}}) {
            brush.part(Oval{at, 7.5f, 5}, gold, 0.9f);
            brush.flat(Oval{at + Vec2{0, -0.6f}, 4.6f, 2.8f}, lighter(gold, 0.5f));
            brush.flat(Patch({at + Vec2{-1, -1.4f}, at + Vec2{1, -1.4f}, at + Vec2{1, 0.2f}, at + Vec2{-1, 0.2f}}, 0.3f), darker(gold, 0.5f));
        }
        return;
    }
    Color silk = mix(Skin::quality(quality), Color::hex(0x7a5a48), quality ? 0.12f : 0.45f);
    Color cord = Color::hex(0xf0cf7a);
    if (quality >= 2) brush.glow(Oval{{0, 2}, 11, 9}, 12, fade(Skin::quality(quality), 0.5f));
    brush.part(Patch({{-10, 8}, {-12, 1}, {-5, -6}, {5, -6}, {12, 1}, {10, 8}}, 3.5f), silk);
    brush.part(Patch({{-5, -9}, {-7.5f, -15}, {0, -12.5f}, {7.5f, -15}, {5, -9}}, 1), lighter(silk, 0.12f), 0.9f);
    brush.part(Limb{{-5.5f, -8}, {5.5f, -8}, 1.8f, 1.8f}, cord, 0.7f);
    brush.part(Oval{{0, 2}, 4.2f, 4.2f}, cord, 0.7f);
    brush.flat(Oval{{0, 2}, 2, 2}, silk);
}

void paintGate(Brush brush, float moment) {
    Color light = Color::hex(0x6fc8ff);
    brush.glow(Oval{{0, 0}, 40, 17}, 12, fade(light, 0.3f));
    for (int band = 0; band < 3; ++band) {
        // The bands are a third of the way apart: at moment 0.5 they stand at 0.5, 0.83 and 0.17.
        // One has faded to nothing at the top when fmod puts it back on the ground.
        float own = std::fmod(moment + static_cast<float>(band) / 3, 1.f);
        brush.glow(Band{{0, -own * 44}, 40 - own * 10, 17 - own * 4, 0.5f}, 3.5f, fade(lighter(light, 0.3f), (1 - own) * 0.9f));
    }
    sparks(brush, light, moment, 34, 70);
}

void paintCloud(Brush brush) {
    Color white = Color::hex(0xeaf4ff);
    brush.glow(Oval{{0, 0}, 34, 10}, 10, fade(white, 0.45f));
    for (auto [x, y, r] : std::initializer_list<std::array<float, 3>>{{-24, 2, 9}, {24, 2, 9}, {-11, -3, 12}, {12, -3, 12}, {0, 3, 14}})
        brush.part(Oval{{x, y}, r, r * 0.62f}, white, 0.5f, 0.3f);
}

void paintOrb(Brush brush, Color color) {
    brush.glow(Oval{{0, 0}, 9, 9}, 12, fade(color, 0.6f));
    brush.part(Oval{{0, 0}, 9.5f, 9.5f}, color, 0.9f);
    brush.flat(Oval{{-2.8f, -3.4f}, 2.8f, 2.2f}, fade(Color::hex(0xffffff), 0.85f));
    brush.part(Limb{{-6, 10}, {6, 10}, 1.8f, 1.8f}, Color::hex(0xe8b850), 0.7f);
    for (float x : {-2.5f, 2.5f}) brush.flat(Limb{{x, 12}, {x * 1.4f, 22}, 0.9f, 0.4f}, Color::hex(0xe0584a));
}

void paintShadow(Brush brush, float width) {
    // Body and soft edge add up to the given width on each side: for width 20 the oval reaches
    // 12.4 and the edge another 7.6.
    brush.glow(Oval{{0, 0}, width * 0.62f, width * 0.26f}, width * 0.38f, Color{16, 22, 30, 120});
}

void paintSelection(Brush brush, Color color) {
    brush.glow(Band{{0, 0}, 36, 16.5f, 0.9f}, 3.5f, fade(color, 0.85f));
    brush.glow(Band{{0, 0}, 29, 13, 0.3f}, 2, fade(lighter(color, 0.4f), 0.6f));
    for (int i = 0; i < 4; ++i) {
        float angle = (static_cast<float>(i) + 0.5f) * kTurn / 4;
        Vec2 at{std::cos(angle) * 36, std::sin(angle) * 16.5f};
        brush.part(Limb{at, at * 1.22f, 2.6f, 0.6f}, lighter(color, 0.3f), 0.8f, 0.2f);
    }
}

}  // namespace art
