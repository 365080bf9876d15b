/*
 * Paints the backdrop and the loose pieces that go with it, all from shapes, noise and fixed
 * numbers. Each public function fills one picture through the Painter it is given and keeps
 * nothing between calls. The backdrop is built from back to front: sky, moon, then ranges of peaks
 * whose feet drown in haze, with buildings and pines set between them. Later layers cover earlier
 * ones, so the order of calls decides what stands in front.
 */
#include "native/art/vista.h"

#include <span>

#include "native/art/buildings.h"
#include "native/art/noise.h"

namespace art {

namespace {

// Shared by the glow in the sky, the disc and the light on the peaks, so these move together. The
// cloud across the disc has its own fixed heights in moon().
constexpr Vec2 kMoon{1165, 215};
constexpr float kMoonRadius = 88;
constexpr Color kInk = Color::hex(0x0b1226), kLamp = Color::hex(0xffcf7a), kMoonlight = Color::hex(0xfff3d8);

void wash(Painter& painter, float top, float bottom, Ramp colors) {
    painter.within({0, top, kVista.w, bottom - top});
    painter.paint(colors, [](float, float) { return 1.f; });
}

// Long clouds between two heights.
void streaks(Painter& painter, float top, float bottom, Ramp colors, float seed) {
    const Noise& n = noise();
    painter.within({0, top, kVista.w, bottom - top});
    painter.paint(colors, [&](float x, float y) {
        // Runs from 0 at both edges to 1 halfway: between 300 and 540, a y of 360 gives 60 / 240 *
        // 2 = 0.5. It thins the clouds out before the band ends, so no straight edge shows.
        const float inside = std::min(y - top, bottom - y) / (bottom - top) * 2;
        return ramp(0.48f, 0.85f, n.smooth(x * 0.11f + seed, y * 0.75f + seed)) * ramp(0, 0.8f, inside);
    });
}

// Each band begins with the colour in which the one above ends, so the seams at 260, 450 and 600
// do not show. The glows come after the bands, which would otherwise cover them.
void sky(Painter& painter) {
    painter.softly(2, [](Painter& soft) {
        wash(soft, 0, 260, {Color::hex(0x0c1438), Color::hex(0x23386e)});
        wash(soft, 260, 450, {Color::hex(0x23386e), Color::hex(0x6c6498)});
        wash(soft, 450, 600, {Color::hex(0x6c6498), Color::hex(0xf0ac90)});
        wash(soft, 600, kVista.h, Color::hex(0xf0ac90));
        Brush brush(soft, {});
        brush.glow(Limb{{640, 620}, {900, 620}, 20, 20}, 330, fade(Color::hex(0xffd9a0), 0.6f));
        brush.glow(Oval{kMoon, kMoonRadius, kMoonRadius}, 260, fade(Color::hex(0xbcd0ff), 0.42f));
        streaks(soft, 300, 540, {fade(Color::hex(0x9c94cc), 0.5f), fade(Color::hex(0xffd2b4), 0.75f)}, 40);
    });
    Brush brush(painter, {});
    for (int star = 0; star < 260; ++star) {
        const Vec2 at{chance(scramble(star, 1, 1)) * kVista.w, chance(scramble(star, 2, 1)) * 400};
        // Cubed below, so that large stars are rare: 0.5 adds only 0.44 to the 1.6, while 1 adds
        // 3.5. The fade leaves a star at height 400 about a twentieth of its strength.
        const float size = chance(scramble(star, 3, 1));
        brush.glow(Oval{at, 0.4f, 0.4f}, 1.6f + size * size * size * 3.5f, fade(kMoonlight, 1 - at.y / 420));
    }
}

void moon(Painter& painter) {
    const Oval disc{kMoon, kMoonRadius, kMoonRadius};
    const Noise& n = noise();
    Brush brush(painter, {});
    brush.glow(disc, 34, fade(kMoonlight, 0.5f));
    brush.flat(disc, kMoonlight);
    // The disc is negative inside, so its negation is the depth below the rim. The spots grow in
    // over the first 14 points and never spill into the sky.
    painter.paint(fade(Color::hex(0xc9bfc0), 0.5f),
                  [&](float x, float y) { return ramp(0.45f, 0.75f, n.smooth(x * 0.9f, y * 0.9f)) * ramp(0, 14, -disc(x, y)); });
    // The disc spans 127 to 303, so this cloud crosses its lower half and has to be painted after
    // it.
    streaks(painter, 215, 330, fade(Color::hex(0x6474ac), 0.75f), 171);
}

// "high" is measured upward from the foot of the range, and "wide" is the distance at which half
// of it is left: {300, 210, 50} stands 105 high at x = 350 and about 21 at x = 400.
struct Peak { float x, high, wide; };

// Steep peaks with round tops, which lose themselves in the haze at their foot. The moon lights the flanks that face it.
void range(Painter& painter, float foot, std::span<const Peak> peaks, Color rock, Color haze, float seed) {
    constexpr float kBelow = 110;                  // of the foot, where only haze is left
    const Noise& n = noise();
    // One height per column, and spare ones at the end because depth() also reads the column to
    // the right.
    std::vector<float> ridge(static_cast<size_t>(kVista.w) + 2);
    for (size_t column = 0; column < ridge.size(); ++column) {
        const auto x = static_cast<float>(column);
        float high = 0;
        for (const Peak& peak : peaks) high = std::max(high, peak.high / (1 + std::pow(std::fabs(x - peak.x) / peak.wide, 3.2f)));
        // The highest peak wins in each column; they do not add up. The roughness grows with the
        // height, from a factor of 16 on flat ground to 43 under a peak of 210.
        ridge[column] = foot - high - (n.smooth(x * 0.8f, seed) - 0.5f) * (16 + high * 0.13f);
    }
    auto depth = [&](float x, float y) {           // below the ridge, square to it
        const auto column = static_cast<size_t>(x);
        // Dividing by the slope turns the upright distance into one square to the ridge. Without
        // it the soft edge, one point wide, would look ragged on steep flanks.
        return (y - ridge[column]) / shape::length(1, ridge[column + 1] - ridge[column]);
    };
    const float top = std::ranges::min(ridge);
    painter.within({0, top, kVista.w, foot + kBelow - top});
    painter.paint({rock, mix(rock, haze, 0.3f)}, [&](float x, float y) { return std::clamp(depth(x, y) + 0.5f, 0.f, 1.f); });
    painter.paint(fade(mix(haze, kMoonlight, 0.25f), 0.3f), [&](float x, float y) {
        const float inside = depth(x, y);
        if (inside <= 0) return 0.f;
        // Looks up to 20 columns toward the moon: from x = 500 at column 520, from x = 1100 at
        // 1106.5. Near both borders the step leads inward, so it stays within the ridge.
        const float towardMoon = x + std::clamp((kMoon.x - x) * 0.1f, -20.f, 20.f);
        const float folds = n.smooth(x * 1.3f + y * 0.2f + seed, y * 0.3f);
        // Dark where the ridge on that side stands 60 or more above this point, fully lit where it
        // lies 14 below.
        const float lit = ramp(-60, 14, ridge[static_cast<size_t>(towardMoon)] - y);
        return std::min(1.f, inside) * (lit * (0.25f + folds) + ramp(0.55f, 0.8f, folds) * 0.3f);
    });
    // The noise shifts the haze by at most 50 either way, so it starts no higher than foot - 170
    // and is solid at foot + 110. The wash below can therefore go on in plain haze without a seam.
    painter.within({0, foot - 190, kVista.w, 190 + kBelow});
    painter.paint(haze,
                  [&](float x, float y) { return ramp(foot - 120, foot + 60, y + (n.smooth(x * 0.22f + seed, y * 0.6f) - 0.5f) * 100); });
    wash(painter, foot + kBelow, std::min(kVista.h, foot + kBelow + 130), haze);
}

// The brush is a copy, so climbing from storey to storey does not move the caller's. Glow, wall
// and windows go in this order: the wall hides the middle of the glow, and the windows lie on the
// wall.
void pavilion(Brush brush, float size, int storeys, Color wall) {
    for (int storey = 0; storey < storeys; ++storey) {
        const float half = size * (1 - static_cast<float>(storey) * 0.11f);
        const float high = size * 0.85f;
        brush.glow(Oval{{0, -high / 2}, half * 0.6f, high * 0.3f}, size * 1.5f, fade(kLamp, 0.3f));
        brush.flat(block(-half, -high, half, 2), wall);
        for (float window : {-0.55f, 0.f, 0.55f})
            brush.flat(block((window - 0.17f) * half, -high * 0.8f, (window + 0.17f) * half, -high * 0.15f), kLamp);
        const bool last = storey + 1 == storeys;
        brush.flat(roofShape(-high, half * 1.75f, last ? 1 : half * 0.8f, size * (last ? 1.05f : 0.5f)), wall);
        brush.move({0, -high - size * 0.45f});
    }
    brush.flat(Limb{{0, 0}, {0, -size * 1.5f}, size * 0.09f, 0.5f}, wall);
}

// Flat cushions of needles on a crooked trunk.
void pine(Brush brush, float size, float lean, Color color) {
    // A lean of -1 mirrors the tree; the origin is near the foot of the trunk, and y runs upward
    // in negative numbers.
    auto at = [&](float x, float y) { return Vec2{x * lean * size, y * size}; };
    const Vec2 trunk[] = {at(0, 0.1f), at(0.1f, -0.25f), at(0.32f, -0.45f), at(0.36f, -0.7f), at(0.5f, -0.92f)};
    for (size_t i = 1; i < std::size(trunk); ++i) {
        // Each piece ends as thick as the next begins: 0.05 to 0.04 of the size, then 0.04 to
        // 0.03, up to 0.01 at the top.
        const float thick = size * (0.06f - static_cast<float>(i) * 0.01f);
        brush.flat(Limb{trunk[i - 1], trunk[i], thick, thick - size * 0.01f}, color);
    }
    const std::pair<size_t, Vec2> boughs[] = {
        {2, at(0.85f, -0.48f)}, {2, at(-0.08f, -0.58f)}, {3, at(0.76f, -0.74f)}, {3, at(0.14f, -0.82f)}, {4, at(0.5f, -0.97f)}};
    // Counts on across all boughs, so that no two cushions get the same needles.
    int tuft = 0;
    for (const auto& [from, end] : boughs) {
        brush.flat(Limb{trunk[from], end, size * 0.018f, size * 0.008f}, color);
        for (int i = 0; i < 26; ++i, ++tuft) {
            const float across = chance(scramble(tuft, 1, 5)) * 2 - 1;
            // The bound is a parabola, 1 in the middle and 0 at the ends, which gives a flat
            // underside and a domed top. Higher needles take a paler colour.
            const float up = chance(scramble(tuft, 2, 5)) * (1 - across * across);
            brush.flat(Oval{end + Vec2{across * 0.2f, -up * 0.075f} * size, size * 0.055f, size * 0.016f},
                       mix(color, Color::hex(0x4a7488), up * 0.4f));
        }
    }
}

}  // namespace

void paintVista(Painter& painter) {
    constexpr Peak kFarthest[] = {{90, 170, 70}, {300, 210, 50},  {420, 140, 44},  {590, 110, 50},  {700, 62, 50},
                                  {930, 84, 44}, {1040, 150, 42}, {1150, 110, 60}, {1330, 200, 54}, {1520, 160, 70}};
    constexpr Peak kFar[] = {{20, 240, 60},   {190, 270, 48},  {500, 190, 42}, {575, 110, 40},
                             {1010, 100, 44}, {1120, 205, 44}, {1450, 290, 56}};
    constexpr Peak kNear[] = {{110, 260, 70}, {335, 290, 66}, {440, 150, 50}, {1215, 170, 46}, {1310, 240, 50}, {1570, 330, 70}};
    constexpr Peak kNearest[] = {{60, 230, 150}, {300, 110, 120}, {1400, 215, 130}, {1600, 290, 120}};
    sky(painter);
    moon(painter);
    range(painter, 610, kFarthest, Color::hex(0x66659c), Color::hex(0xdfa69c), 10);
    range(painter, 690, kFar, Color::hex(0x343f78), Color::hex(0x9582a8), 70);
    range(painter, 790, kNear, Color::hex(0x18234c), Color::hex(0x46507f), 130);
    // Buildings and pines stand at fixed points on the ridges: the peak at 335 has its summit near
    // 790 - 290 = 500, and this foot at 516 sinks into it. Whoever moves a peak must move these
    // too. The nearest range comes later and may cover them.
    pavilion(Brush(painter, {335, 516}), 23, 5, Color::hex(0x141c40));
    pavilion(Brush(painter, {1310, 556}), 14, 1, Color::hex(0x141c40));
    pine(Brush(painter, {290, 566}), 56, -1, Color::hex(0x141c40));
    range(painter, 960, kNearest, kInk, Color::hex(0x151d3c), 200);
    pine(Brush(painter, {1440, 765}), 250, -1, kInk);
    wash(painter, 700, kVista.h, {fade(kInk, 0), fade(kInk, 0.55f)});
}

void paintIsle(Painter& painter) {
    const Color rock = Color::hex(0x27335f);
    const Noise& n = noise();
    Brush brush(painter, {kIsle.w / 2, 130});
    brush.flat(Patch({{-88, 4}, {-70, 34}, {-54, 40}, {-40, 84}, {-24, 70}, {-4, 132}, {16, 78}, {30, 92}, {48, 44}, {68, 36}, {90, 2}}, 3),
               rock);
    brush.flat(Patch({{8, 8}, {-2, 126}, {16, 76}, {30, 88}, {47, 43}, {67, 34}, {88, 3}}, 1), mix(rock, Color::hex(0x9c94cc), 0.25f));
    brush.flat(Patch({{-52, 10}, {-40, 78}, {-28, 12}}, 1), darker(rock, 0.25f));
    // The top goes over the upper edges of the rock patches and hides them; pavilion and pine then
    // stand on it.
    brush.flat(Oval{{0, 2}, 94, 11}, Color::hex(0x35587a));
    pavilion(Brush(painter, {kIsle.w / 2 + 4, 130}), 21, 2, darker(rock, 0.3f));
    pine(Brush(painter, {kIsle.w / 2 - 50, 128}), 58, -1, darker(rock, 0.3f));
    const float fall = kIsle.w / 2 + 54;
    painter.within({fall - 20, 136, 40, kIsle.h - 136});
    painter.paint({Color::hex(0xdfeaff), fade(Color::hex(0xdfeaff), 0)}, [&](float x, float y) {
        // Half the fall's width grows from 6 at the top to 15.7 at the bottom, which the 20 on
        // either side can hold. Noise that is fine in x and slow in y draws upright strands.
        return ramp(0, 4, 6 + (y - 136) * 0.05f - std::fabs(x - fall)) * (0.25f + 0.75f * n.smooth(x * 9, y * 0.25f));
    });
}

void paintMist(Painter& painter, int variant) {
    const Noise& n = noise();
    const auto seed = static_cast<float>(variant * 83);
    painter.paint({Color::hex(0xffe4dc), Color::hex(0xa89cc8)}, [&](float x, float y) {
        // 1 in the middle and 0 on the ellipse that touches the picture's borders, so no cut edge
        // shows when the mist moves.
        const float inside = 1 - shape::length(x / kMist.w * 2 - 1, y / kMist.h * 2 - 1);
        return inside <= 0 ? 0 : ramp(0.15f, 0.9f, inside * (0.2f + 1.3f * n.smooth(x * 0.35f + seed, y * 0.9f + seed)));
    });
}

void paintCrane(Painter& painter, float moment) {
    const Color white = Color::hex(0xf4eef4), black = Color::hex(0x20223c);
    const float beat = std::sin(moment * kTurn);
    Brush brush(painter, {42, 36});
    // The black patch lies beneath and reaches further back than the coloured one, so only a dark
    // rear edge is seen. With beats from -1 to 1 the tip stays between 7 and 59 of the picture's
    // 64 rows.
    auto wing = [&](float ahead, Color color) {
        const Vec2 wrist{4 + ahead, -15 * beat - 2};
        const Vec2 tip{-8 + ahead, -26 * beat - 3};
        brush.flat(Patch({{-6, 0}, wrist + Vec2{-14, 0}, tip, wrist}, 0.6f), black);
        brush.flat(Patch({{-4, 0}, wrist + Vec2{-10, 0}, tip + Vec2{1, 0}, wrist, {7, 0}}, 0.6f), color);
    };
    // The far wing comes before the body, which covers its root, and the near wing last.
    wing(6, darker(white, 0.2f));
    brush.flat(Limb{{-10, 2}, {-34, 7}, 0.7f, 0.5f}, black);
    brush.flat(Oval{{-1, 1}, 12, 3.8f}, white);
    brush.flat(Limb{{8, 0}, {26, -4}, 2, 1.1f}, white);
    brush.flat(Limb{{27, -4.2f}, {36, -3.6f}, 1.2f, 0.3f}, Color::hex(0xe8c890));
    brush.flat(Oval{{27, -5}, 1.9f, 1.3f}, Color::hex(0xe0483c));
    wing(0, white);
}

void paintSkyLantern(Painter& painter) {
    Brush brush(painter, {kSkyLantern.w / 2, kSkyLantern.h / 2});
    brush.glow(Oval{{0, 1}, 3, 4}, 18, fade(Color::hex(0xff9a48), 0.6f));
    brush.flat(Patch({{-4, -6}, {4, -6}, {2.6f, 6}, {-2.6f, 6}}, 2), Color::hex(0xf08a44));
    // Painted after the paper, so that the flame shines over its lower end.
    brush.glow(Oval{{0, 4}, 2, 2}, 8, Color::hex(0xfff0b8));
}

}  // namespace art
