/*
 * Colours the ground of a map from its tiles, straight into RGBA bytes, and strews small things
 * over it. Building a Terrain reduces the map to a few kinds of ground and notes for each tile its
 * shadow, whether paving is near and which way a bridge leads. paint() then blends the kinds
 * around each pixel into shares and lays grass, earth, water and paving over one another by those
 * shares. scatter() comes after it on the same bytes, since shadows, grass blades and flowers are
 * mixed into the colours already there. Both take everything from map positions, so neighbouring
 * pictures fit together at their seams.
 */
#include "native/art/terrain.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "native/art/noise.h"
#include "native/art/scenery.h"
#include "native/world/map.h"

using art::chance;
using art::Noise;
using art::ramp;
using art::scramble;

namespace {

struct Rgb { float r, g, b; };
Rgb rgb(uint32_t hex) { return {static_cast<float>(hex >> 16), static_cast<float>(hex >> 8 & 255), static_cast<float>(hex & 255)}; }
// t is not held to 0..1, and scaled() may pass 255 as well. paint() clamps the parts before it
// writes them; Picture::dot() does not, so colours given to it must already lie in 0..255.
Rgb mix(Rgb a, Rgb b, float t) { return {a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t}; }
Rgb scaled(Rgb a, float k) { return {a.r * k, a.g * k, a.b * k}; }

struct Picture {                                   // what is painted onto
    int x, y, width, height;
    uint8_t* out;
    // Takes points of the map and drops what falls outside the picture, so callers may draw things
    // that stand partly or wholly beside it. "much" must not exceed 1, or the sum could leave the
    // range of a byte. The fourth byte stays as paint() left it.
    void dot(float px, float py, Rgb color, float much) const {
        int i = static_cast<int>(px) - x, j = static_cast<int>(py) - y;
        if (i < 0 || j < 0 || i >= width || j >= height || much <= 0) return;
        uint8_t* at = out + (static_cast<size_t>(j) * static_cast<size_t>(width) + static_cast<size_t>(i)) * 4;
        at[0] = static_cast<uint8_t>(at[0] + (color.r - at[0]) * much);
        at[1] = static_cast<uint8_t>(at[1] + (color.g - at[1]) * much);
        at[2] = static_cast<uint8_t>(at[2] + (color.b - at[2]) * much);
    }
    // "far" is 0 in the middle and 1 on the rim, and "edge" is the part of the radius over which
    // the colour fades. With an edge of 0.4 it has its full strength up to 0.6 of the way out,
    // then thins to nothing.
    void oval(float cx, float cy, float rx, float ry, Rgb color, float much, float edge) const {
        for (float j = std::floor(cy - ry); j <= cy + ry; ++j)
            for (float i = std::floor(cx - rx); i <= cx + rx; ++i) {
                float far = std::hypot((i - cx) / rx, (j - cy) / ry);
                if (far < 1) dot(i, j, color, much * std::min(1.f, (1 - far) / edge));
            }
    }
};

struct Palette {
    explicit Palette(const GroundLook& of)
        : grass(rgb(of.grass)),
          shade(rgb(of.shade)),
          light(rgb(of.light)),
          earth(rgb(of.earth)),
          stone(rgb(of.stone)),
          shallow(rgb(of.shallow)),
          deep(rgb(of.deep)),
          sand(rgb(of.sand)),
          flowers{rgb(of.flowers[0]), rgb(of.flowers[1]), rgb(of.flowers[2])} {}

    Rgb grass, shade, light, earth, stone, shallow, deep, sand;
    std::array<Rgb, 3> flowers;
};

// The kinds of ground, each painted over what lies below it, as far as its share of the pixel goes ------------------

// A pixel of the map, with its noise from coarse to fine.
struct Spot {
    // The fields below are computed from these three, in the order of declaration, so noise, x and
    // y must stay first. The larger factors for y make the patches wider than high, like ground
    // seen at a slant.
    const Noise& noise;
    float x, y;
    float patch = noise(x * 0.23f + 40, y * 0.31f);
    float rough = noise(x * 0.9f, y * 1.3f);
    float grain = noise(x * 2.3f + 11, y * 3.7f + 5);
};

// The patch noise chooses between the two variants without overlap: above 0.45 it turns towards
// the shade, below 0.45 towards the light, since 1 - patch then passes 0.55. The finer noises only
// vary the brightness by a few hundredths.
Rgb grassAt(const Spot& spot, const Palette& look, float tall) {
    Rgb color = mix(mix(look.grass, look.shade, ramp(0.45f, 0.8f, spot.patch)), look.light, ramp(0.55f, 0.9f, 1 - spot.patch) * 0.6f);
    color = scaled(color, 0.95f + (spot.grain - 0.5f) * 0.13f + (spot.rough - 0.5f) * 0.06f);
    return tall > 0.2f ? mix(color, look.shade, ramp(0.2f, 0.7f, tall) * 0.55f) : color;
}

// The share may be above 1, as paint() raises it beside paving. From 0.25 on what lies below
// darkens by up to 16 percent, and from 0.4 to 0.52 the soil covers it, which leaves a dark rim
// around the earth.
Rgb withEarth(Rgb below, const Spot& spot, const Palette& look, float share) {
    if (share <= 0.25f) return below;
    const Rgb soil = scaled(look.earth, 0.93f + (spot.grain - 0.5f) * 0.16f + (spot.patch - 0.5f) * 0.14f);
    return mix(scaled(below, 1 - 0.16f * ramp(0.25f, 0.42f, share)), soil, ramp(0.4f, 0.52f, share));
}

// Slabs laid corner to corner, so many points from one to the next across the picture.
Rgb paved(Rgb stone, float x, float y, float across, float wear) {
    // Stretches y so that the slabs are squares in the plane of the ground. On the picture each is
    // a diamond "across" wide; with across = kTileWidth it is as wide and as high as one tile.
    constexpr float kFlattened = static_cast<float>(kTileWidth) / kTileHeight;
    const float u = (x + y * kFlattened) / across;
    const float v = (y * kFlattened - x) / across;
    // Rounded down, not cut off: v is negative wherever x outweighs the stretched y, and cutting
    // would join the two slabs on either side of 0 into one.
    const float column = std::floor(u);
    const float row = std::floor(v);
    const float inU = (u - column) * across;
    const float inV = (v - row) * across;
    const uint32_t bits = scramble(static_cast<int>(column), static_cast<int>(row), 3);
    const float joint = std::min(std::min(inU, across - inU), std::min(inV, across - inV));
    const Rgb slab = mix(stone, {stone.r * 1.05f, stone.g, stone.b * 0.92f}, chance(bits >> 9));
    // The two upper edges of a slab catch the light for 5 points. The joint in the next line
    // darkens to 0.83 at the very edge and is gone 2.4 points from it.
    const float lit = std::min(inU, inV) < 5 ? 0.035f : 0;
    return scaled(slab, (0.94f + chance(bits) * 0.08f + wear * 0.11f + lit) * (0.83f + 0.17f * std::min(1.f, joint / 2.4f)));
}

// The inlay of a square: the two fishes within the eight trigrams. Points from its middle, as if seen from above.
constexpr float kSealRadius = 178;
// Each shape is given as a distance to its outline, negative within, and inside() turns that into
// a cover with a soft edge 1.4 points wide: 1 at -0.7, 0.5 on the outline, 0 at 0.7. Later shapes
// cover earlier ones.
Rgb sealed(Rgb ground, Rgb marble, float x, float y) {
    constexpr float kFishes = 62, kFirstLine = 94, kLineStep = 17, kEighth = art::kTurn / 8;
    const Rgb slate = mix(marble, rgb(0x4c6470), 0.72f);
    const Rgb brass = rgb(0xc8a25c);
    const float far = std::hypot(x, y);
    auto inside = [](float distance) { return std::clamp(0.5f - distance / 1.4f, 0.f, 1.f); };
    Rgb color = mix(ground, marble, inside(far - kSealRadius));
    color = mix(color, slate, inside(std::fabs(far - 162) - 11) * 0.75f);
    for (float ring : {kSealRadius - 3, 149.f, kFishes + 12}) color = mix(color, brass, inside(std::fabs(far - ring) - 2.2f));

    // The added turn keeps the number of the eighth positive, from 4 to 12, for the bits taken
    // from it below. 4 and 12 meet at the same direction and agree in their lowest three bits, so
    // no seam shows there.
    const float angle = std::atan2(y, x) + art::kTurn;
    const float eighth = std::round(angle / kEighth);
    const float out = far * std::cos(angle - eighth * kEighth);
    const float aside = std::fabs(far * std::sin(angle - eighth * kEighth));
    const float line = std::clamp(std::round((out - kFirstLine) / kLineStep), 0.f, 2.f);
    // Each of the three lines, counted from the middle outwards, reads one bit of the eighth's
    // number. Eighth 5 is 101 in binary: its first and third lines are broken by a gap of 10
    // points, its second is whole.
    const bool broken = static_cast<int>(eighth) >> static_cast<int>(line) & 1;
    // The largest of the distances is the overlap of the shapes: a bar 9 points thick and 50 long,
    // minus the gap. The -99 of an unbroken line never wins, so it leaves the bar as it is.
    const float bar = std::max({std::fabs(out - kFirstLine - line * kLineStep) - 4.5f, aside - 25, broken ? 5 - aside : -99.f});
    color = mix(color, slate, inside(bar) * 0.8f);

    const float left = std::hypot(x + kFishes / 2, y);
    const float right = std::hypot(x - kFishes / 2, y);
    // The upper half is dark, as y grows downwards. The half-size circle on the left is added to
    // it and the one on the right cut out, which bends the border into an S; the next line sets a
    // light eye in the left one and a dark eye in the right.
    float dark = std::min(std::max(inside(y), inside(left - kFishes / 2)), 1 - inside(right - kFishes / 2));
    dark = std::max(dark * (1 - inside(left - 9)), inside(right - 9));
    return mix(color, mix(scaled(marble, 1.08f), slate, dark), inside(far - kFishes));
}

// Within a kerb. Marble has larger slabs, a dark seam around it, and the seals.
Rgb withPaving(Rgb below, const Spot& spot, const Palette& look, float share, float ofMarble, const std::vector<Vec2>& seals) {
    if (share <= 0.2f) return below;
    const float wear = spot.grain + spot.patch - 1;
    const Rgb marble = scaled(look.stone, 1.17f);
    const Rgb kerb = scaled(marble, 0.97f + wear * 0.12f);
    Rgb slab = ofMarble > 0.5f ? paved(marble, spot.x, spot.y, 2 * kTileWidth, wear * 0.7f)
                               : paved(look.stone, spot.x, spot.y, kTileWidth, wear);
    // A dark seam where the marble's share is near a half, that is, between marble and stone.
    // Where marble meets grass the share passes a half too, but there the kerb laid below covers
    // the seam.
    slab = mix(slab, scaled(look.stone, 0.74f), 1 - ramp(0.07f, 0.1f, std::fabs(ofMarble - 0.5f)));
    for (Vec2 seal : seals) {
        // Undoes the flattening of the picture, so that the seal is a circle on the ground and an
        // ellipse on the picture. The extra point in the test leaves room for its soft rim.
        const Vec2 way{spot.x - seal.x, (spot.y - seal.y) * kTileWidth / kTileHeight};
        if (shape::length(way.x, way.y) < kSealRadius + 1) slab = sealed(slab, kerb, way.x, way.y);
    }
    // From the inside out, each step covers the outer part of the one before. A share of 0.8 shows
    // the slabs, 0.7 the dark groove, 0.6 the plain kerb; below 0.51 the kerb darkens to its outer
    // edge, and under 0.41 only its shadow on the ground is left.
    slab = mix(scaled(kerb, 0.72f), slab, ramp(0.7f, 0.76f, share));
    slab = mix(kerb, slab, ramp(0.66f, 0.7f, share));
    slab = scaled(slab, 0.66f + 0.34f * ramp(0.45f, 0.51f, share));
    return mix(scaled(below, 1 - 0.28f * ramp(0.2f, 0.44f, share)), slab, ramp(0.41f, 0.45f, share));
}

// Sand, a line of foam, then ever deeper water.
Rgb withWater(Rgb below, const Spot& spot, const Palette& look, float share) {
    // The bands follow the share: sand from 0.22, water from 0.4, the foam strongest about 0.45
    // and gone at 0.52, and the depth growing from 0.5 to 1. Shares above 1 come from the ponds in
    // paint().
    if (share <= 0.2f) return below;
    const Rgb sand = scaled(look.sand, 0.94f + (spot.grain - 0.5f) * 0.14f);
    const Rgb shore = mix(below, sand, ramp(0.22f, 0.36f, share));
    const float wave = spot.noise(spot.x * 0.8f + 17, spot.y * 2.6f);
    Rgb sea = mix(look.shallow, look.deep, ramp(0.5f, 1.f, share) * 0.85f + (spot.patch - 0.5f) * 0.12f);
    sea = mix(sea, {235, 250, 250}, ramp(0.68f, 0.8f, wave) * 0.22f);
    const float foam = ramp(0.4f, 0.45f, share) * (1 - ramp(0.46f, 0.52f, share));
    return mix(mix(shore, sea, ramp(0.4f, 0.46f, share)), {244, 252, 248}, foam * 0.65f);
}

struct BridgeTile { bool leadsUp, endsBefore, endsBehind; };    // up the picture or across it; which of its sides are open

// Planks across the way, with a beam and posts along each side that has no bank.
Rgb bridgeAt(const Spot& spot, const BridgeTile& tile) {
    constexpr int kPlank = 14, kBeam = 7, kPost = 35;
    // The remainders need points that are not negative, which holds within the map.
    const int inX = static_cast<int>(spot.x) % kTileWidth;
    const int inY = static_cast<int>(spot.y) % kTileHeight;
    // Along the way, across it, and how far the nearer open side is.
    const int along = static_cast<int>(tile.leadsUp ? spot.y : spot.x);
    // A side with a further bridge tile beside it counts as a full width away, so it gets neither
    // beam nor shadow and a bridge several tiles wide has beams at its outer sides only.
    const int width = tile.leadsUp ? kTileWidth : kTileHeight;
    const int across = tile.leadsUp ? inX : inY;
    const int toSide = std::min(tile.endsBefore ? across : width, tile.endsBehind ? width - 1 - across : width);
    const Rgb beam = rgb(0x7a4e30);
    if (toSide < kBeam) {
        const bool isPost = along % kPost < 8;
        return scaled(beam, (isPost ? 1.35f : 1.f) * (toSide < 2 || toSide == kBeam - 1 ? 0.62f : 1.f));
    }
    // "along" counts from the edge of the map, not of the tile, so planks and posts run on evenly
    // over the tiles. Their colour depends on the plank's number alone and holds over its whole
    // length.
    const Rgb wood = mix(rgb(0xb8875a), rgb(0x94663f), chance(scramble(along / kPlank, 1, 7)));
    const float seam = along % kPlank < 2 ? 0.55f : along % kPlank == 2 ? 1.12f : 1;
    const float shadow = toSide < kBeam + 5 ? 0.78f : 1;
    return scaled(wood, seam * shadow * (0.92f + (spot.grain - 0.5f) * 0.2f));
}

// What lies about on a tile ----------------------------------------------------------------------------------------

Vec2 cornerOf(Tile tile) { return {static_cast<float>(tile.x * kTileWidth), static_cast<float>(tile.y * kTileHeight)}; }

// The last number given to scramble() tells the things on a tile apart: blades take 0 to 15,
// stones 20 to 22, the lotus 50, flowers 99 to 104. A new kind of thing needs numbers of its own,
// or it will lie in step with another.
void pebbles(const Picture& picture, Tile tile) {
    for (int i = 0; i < 3; ++i) {
        const uint32_t bits = scramble(tile.x, tile.y, i + 20);
        if (bits % 3) continue;
        const Vec2 at = cornerOf(tile) + Vec2{chance(bits >> 3) * 66, chance(bits >> 11) * 44};
        picture.oval(at.x + 1, at.y + 1.5f, 4, 2.6f, {90, 66, 46}, 0.5f, 0.5f);
        picture.oval(at.x, at.y, 3.4f, 2.3f, {214, 202, 184}, 0.9f, 0.4f);
    }
}

void tufts(const Picture& picture, Tile tile, const Palette& look, bool tall, const auto& isPaved) {
    for (int i = 0; i < (tall ? 16 : 4); ++i) {
        const uint32_t bits = scramble(tile.x, tile.y, i);
        const Vec2 root = cornerOf(tile) + Vec2{chance(bits) * 70, chance(bits >> 13) * 48};
        // Tests the root alone; a blade may still lean or rise over the border of the paving.
        if (isPaved(root)) continue;
        const float high = tall ? 9 + chance(bits >> 7) * 7 : 4 + chance(bits >> 7) * 3;
        const Rgb blade = mix(look.shade, look.light, chance(bits >> 5));
        // Three stalks from one root, the outer two leaning away by 0.28 points for each point of
        // height, dark at the foot and brighter towards the tip.
        for (float stalk : {-1.f, 0.f, 1.f})
            for (float up = 0; up < high; ++up)
                picture.dot(root.x + stalk * (1.5f + up * 0.28f), root.y - up, scaled(blade, 0.72f + 0.42f * up / high), 0.75f);
    }
}

// A few together, on one tile of seven.
void flowers(const Picture& picture, Tile tile, const Palette& look) {
    const uint32_t choice = scramble(tile.x, tile.y, 99);
    if (choice % 7) return;
    // At this point the choice is a multiple of 7, so the colour is taken from the quotient: 35
    // gives 5, and 5 % 3 the third colour.
    const Rgb petal = look.flowers[choice / 7 % 3];
    for (int i = 0; i < 5; ++i) {
        const uint32_t bits = scramble(tile.x, tile.y, 100 + i);
        const Vec2 at = cornerOf(tile) + Vec2{18, 14} + Vec2{chance(bits) * 36, chance(bits >> 13) * 22};
        picture.oval(at.x + 0.8f, at.y + 2, 3, 2, {30, 60, 30}, 0.35f, 0.6f);
        picture.oval(at.x, at.y, 2.9f, 2.5f, petal, 1, 0.35f);
        picture.dot(at.x, at.y, {250, 200, 70}, 0.9f);
    }
}

// Leaves on a tile of a pond, and on every other one a flower.
void lotus(const Picture& picture, Vec2 corner, uint32_t bits) {
    const Vec2 at = corner + Vec2{26 + chance(bits) * 18, 19 + chance(bits >> 12) * 10};
    for (const auto& [aside, size] : {std::pair{Vec2{-11, -3}, 8.f}, {Vec2{12, 4}, 7.f}, {Vec2{0, 2}, 11.f}}) {
        picture.oval(at.x + aside.x + 1, at.y + aside.y + 2, size + 1, size * 0.6f + 1, rgb(0x1c4c54), 0.6f, 0.3f);
        picture.oval(at.x + aside.x, at.y + aside.y, size, size * 0.6f, rgb(0x5cab62), 1, 0.15f);
        picture.oval(at.x + aside.x, at.y + aside.y, size * 0.5f, size * 0.3f, rgb(0x92d080), 0.7f, 0.9f);
    }
    if (bits >> 20 & 1) return;
    // From the outside in, so that the tall pale petal in the middle covers the lower, pinker ones
    // at its sides.
    for (float petal : {-5.f, 5.f, -2.5f, 2.5f, 0.f})
        picture.oval(at.x + petal, at.y - 4 + std::fabs(petal) * 0.5f, 2.8f, 5.5f - std::fabs(petal) * 0.4f,
                     mix(rgb(0xffe4ee), rgb(0xf078a4), std::fabs(petal) / 5), 1, 0.3f);
}

}  // namespace

const GroundLook& groundLook(std::string_view name) {
    static constexpr GroundLook kLooks[]{
        {"meadow", 0x7fae55, 0x5d9148, 0x9cc468, 0xc9a878, 0xa8a294, 0x6fc4c8, 0x2f7f9e, 0xdcc896, 0x3e764a, {0xfff6e0, 0xf6a6c0, 0xffd85a}},
        {"bamboo", 0x5f9a5a, 0x3f7a4f, 0x86b870, 0xb09a76, 0xa2a8a2, 0x62b8b0, 0x286f7c, 0xc4bc92, 0x2f6642, {0xf0f4ff, 0xb8a0f0, 0xa8e0ff}},
        {"autumn", 0xa88e4e, 0x8a7039, 0xc2a55e, 0xb88e62, 0xa69a8e, 0x78b8b8, 0x386f88, 0xd8bc8a, 0xb85c34, {0xe8703a, 0xf2b03c, 0xd04a3a}},
        {"steppe", 0x9c9a60, 0x7c7f4c, 0xb4ac72, 0xb89468, 0xa69e90, 0x6fb0ac, 0x386f80, 0xcdb686, 0x4c6c46, {0xf4ecd0, 0xe0b860, 0xc89ad0}},
        {"snow", 0xa9bccb, 0x8ba3ba, 0xc2d0da, 0x8e8a88, 0x86909e, 0x84bcd4, 0x3c749e, 0xccd8e0, 0x41705e, {0xffffff, 0xe6f2ff, 0xf6c8d8}},
        {"dusk", 0x5c6478, 0x444a64, 0x707c88, 0x7c6c70, 0x7c7c8c, 0x5c6c9c, 0x2c305c, 0x78748a, 0x2c4a48, {0xc8a0ff, 0x90e0ff, 0xff8cb0}},
        {"cave", 0x5e5852, 0x48443f, 0x6e675e, 0x7c6a56, 0x7e7a76, 0x3c7c84, 0x1c3c50, 0x756c60, 0x2c4a48, {0x7ce0e8, 0xb89cff, 0xffc860}},
        {"palace", 0x5e8a58, 0x466e4a, 0x78a068, 0xa88c68, 0x8e8a90, 0x4c98a8, 0x22506e, 0x9a968e, 0xd888a8, {0xfff6e0, 0xf6a6c0, 0xffd85a}},
    };
    auto found = std::ranges::find(kLooks, name, &GroundLook::name);
    // An unknown name gets the first row, so the meadow must stay there. The table is static, so
    // the reference stays good.
    return found == std::end(kLooks) ? kLooks[0] : *found;
}

// Two passes, as the second asks for the kinds of tiles to the right and below, which must all be
// known by then. Every list is filled row by row and read at y * width_ + x.
Terrain::Terrain(const WorldMap& map) : look_(groundLook(map.file().look)), width_(map.LogicWidth()), height_(map.LogicHeight()) {
    for (int y = 0; y < height_; ++y)
        for (int x = 0; x < width_; ++x) {
            const Ground ground = map.ground({x, y});
            const std::optional<art::Scenery> thing = art::sceneryOn(ground);
            kinds_.push_back(kindUnder(map, x, y));
            shadows_.push_back(thing ? thing->shadow : Size());
            if (ground == Ground::Seal) seals_.push_back(cornerOf({x, y}) + Vec2{kTileWidth / 2, kTileHeight / 2});
        }
    for (int y = 0; y < height_; ++y)
        for (int x = 0; x < width_; ++x) {
            auto isPaved = [&](Tile step) { return kind(x + step.x, y + step.y) == Stone || kind(x + step.x, y + step.y) == Marble; };
            nearPaving_.push_back(isPaved({0, 0}) || std::ranges::any_of(kSteps, isPaved));
            auto bridged = [&](Tile step) {        // how far the bridge reaches from here
                // Needed for the loop to end: kind() repeats the outermost tile beyond the map, so
                // a bridge that touches the edge would go on for ever.
                constexpr int kLongest = 20;
                int far = 0;
                while (far < kLongest && kind(x + far * step.x, y + far * step.y) == Bridge) ++far;
                return far;
            };
            // Both counts include the tile itself. In the middle of a bridge three tiles high and
            // one wide it is 2 + 2 against 1 + 1, so it leads up; when they are equal it leads
            // across.
            leadsUp_.push_back(bridged({0, -1}) + bridged({0, 1}) > bridged({-1, 0}) + bridged({1, 0}));
        }
}

// What is built stands on paving where that lies to both sides of it.
Terrain::Kind Terrain::kindUnder(const WorldMap& map, int x, int y) {
    // Gives nothing for ground that does not tell what lies under it, and for that the nearest
    // telling tiles in the same row decide. Trees, bushes and rocks count as grass even amid
    // paving.
    auto lying = [&](int column) -> std::optional<Kind> {
        switch (map.ground(map.within({column, y}))) {
            case Ground::Tall: return Tall;
            case Ground::Earth: return Earth;
            case Ground::Stone: return Stone;
            case Ground::Marble:
            case Ground::Seal:
            case Ground::Arch: return Marble;
            case Ground::Water: return Water;
            case Ground::Bridge: return Bridge;
            case Ground::Open:
            case Ground::Tree:
            case Ground::Blossom:
            case Ground::Willow:
            case Ground::Bush:
            case Ground::Rock: return Grass;
            default: return {};
        }
    };
    if (const std::optional<Kind> own = lying(x)) return *own;
    auto beside = [&](int step) {
        constexpr int kWidest = 7;
        // Looks at most seven tiles to each side and takes grass if nothing is found. Marble on
        // both sides gives marble, marble and stone give stone, and paving on one side only gives
        // grass.
        for (int far = 1; far <= kWidest; ++far)
            if (const std::optional<Kind> found = lying(x + far * step)) return *found;
        return Grass;
    };
    const Kind left = beside(-1);
    const Kind right = beside(1);
    if (left == Marble && right == Marble) return Marble;
    return (left == Stone || left == Marble) && (right == Stone || right == Marble) ? Stone : Grass;
}

// Beyond the map its outermost tiles go on, so blending and looking at neighbours need no test at
// the edge. The map must have at least one tile.
Terrain::Kind Terrain::kind(int x, int y) const {
    x = std::clamp(x, 0, width_ - 1);
    y = std::clamp(y, 0, height_ - 1);
    return kinds_[static_cast<size_t>(y * width_ + x)];
}

// How much of each kind lies between the four tiles around. What is laid runs straight across a stair of tiles.
std::array<float, Terrain::kKinds> Terrain::sharesAt(float x, float y, bool laid) const {
    // Whole numbers are the middles of tiles here, hence the 0.5 that callers subtract: the middle
    // of tile 3 is 3.5 tiles from the edge and comes in as 3, wholly of that tile. Rounding down
    // also puts -0.5 between tiles -1 and 0.
    const int left = static_cast<int>(std::floor(x));
    const int top = static_cast<int>(std::floor(y));
    const Kind around[] = {kind(left, top), kind(left + 1, top), kind(left, top + 1), kind(left + 1, top + 1)};
    std::array<float, kKinds> shares{};
    if (around[0] == around[1] && around[0] == around[2] && around[0] == around[3]) {
        shares[around[0]] = 1;
        return shares;
    }
    auto eased = [laid](float share) { return laid ? share : ramp(0, 1, share); };
    const float right = eased(x - static_cast<float>(left));
    const float down = eased(y - static_cast<float>(top));
    shares[around[0]] += (1 - right) * (1 - down);
    shares[around[1]] += right * (1 - down);
    shares[around[2]] += (1 - right) * down;
    shares[around[3]] += right * down;
    // Steepens the change around a half, which itself stays: a sixth becomes 0 and five sixths 1.
    // The shares then need not add up to 1; four different kinds of a quarter each are left with
    // 0.125.
    if (laid)
        for (float& share : shares) share = std::clamp(share * 1.5f - 0.25f, 0.f, 1.f);
    return shares;
}

// Fills width * rows * 4 bytes at "out", opaque and without gaps between the rows. The area must
// lie within the map, as the lists of bridges and paving are read without clamping. Nothing is
// changed, so a picture may be painted in strips of rows.
void Terrain::paint(int left, int top, int width, int rows, uint8_t* out) const {
    const Noise& heights = art::noise();
    const Palette look(look_);
    const Vec2 mapEnd = cornerOf({width_, height_});
    for (int y = top; y < top + rows; ++y)
        for (int x = left; x < left + width; ++x) {
            const Spot spot{heights, static_cast<float>(x), static_cast<float>(y)};
            const Tile tile{x / kTileWidth, y / kTileHeight};
            Rgb color;
            if (kind(tile.x, tile.y) == Bridge) {
                const bool leadsUp = leadsUp_[static_cast<size_t>(tile.y * width_ + tile.x)];
                const Tile aside = leadsUp ? Tile{1, 0} : Tile{0, 1};
                color = bridgeAt(spot, {leadsUp, kind(tile.x - aside.x, tile.y - aside.y) != Bridge,
                                        kind(tile.x + aside.x, tile.y + aside.y) != Bridge});
            } else {
                // The borders of what has grown wander; those of the paving are straight, and a pond reaches them.
                const Vec2 aside{(spot.rough - 0.5f) * 46, (heights(spot.x * 0.9f + 131, spot.y * 1.3f + 77) - 0.5f) * 34};
                const auto shares = sharesAt((spot.x + aside.x) / kTileWidth - 0.5f, (spot.y + aside.y) / kTileHeight - 0.5f);
                std::array<float, kKinds> laid{};
                // Elsewhere "laid" stays zero, so that paving and pond come to 0 and withPaving()
                // returns the colour unchanged.
                if (nearPaving_[static_cast<size_t>(tile.y * width_ + tile.x)])
                    laid = sharesAt(spot.x / kTileWidth - 0.5f, spot.y / kTileHeight - 0.5f, true);
                const float paving = laid[Stone] + laid[Marble];
                // Raises the water beside paving so that it meets the kerb without a beach: with
                // 0.59 of water and 0.41 of paving it is about 0.88, far beyond the sand.
                const float pond = laid[Water] * 1.5f * ramp(0, 0.2f, paving);
                color = grassAt(spot, look, shares[Tall]);
                // Earth is strengthened towards paving for the same reason: 0.2 of earth beside
                // 0.8 of stone counts as 0.52, which is full soil, and no strip of grass remains
                // between path and kerb.
                color = withEarth(color, spot, look, shares[Earth] * (1 + 2 * (shares[Stone] + shares[Marble])));
                // A bridge counts as three quarters water, so the stream runs on to the planks
                // instead of ending in a bank beside them.
                color = withWater(color, spot, look, std::max(shares[Water] + shares[Bridge] * 0.75f, pond));
                color = withPaving(color, spot, look, paving, laid[Marble], seals_);
            }
            const float toRim = std::min({spot.x, mapEnd.x - spot.x, spot.y, mapEnd.y - spot.y});
            // Darkens the last 130 points towards the rim of the map. As the ramp starts at -20,
            // the rim itself is a little brighter than 0.45.
            color = scaled(color, 0.45f + 0.55f * ramp(-20, 130, toRim));
            // Clamped because the mixing above can leave 0..255, and turning such a float into a
            // byte is undefined.
            for (float part : {color.r, color.g, color.b, 255.f}) *out++ = static_cast<uint8_t>(std::clamp(part, 0.f, 255.f));
        }
}

void Terrain::scatter(int left, int top, int width, int height, uint8_t* out) const {
    constexpr Rgb kShadow{18, 34, 40};
    const Picture picture{left, top, width, height, out};
    const Palette look(look_);
    auto isPaved = [this](Vec2 point) {
        const auto shares = sharesAt(point.x / kTileWidth - 0.5f, point.y / kTileHeight - 0.5f);
        return shares[Stone] + shares[Marble] > 0.25f;
    };
    // Shadows reach into the picture from tiles beside it.
    const Tile first{std::max(0, left / kTileWidth - 4), std::max(0, top / kTileHeight - 2)};
    const Tile last{std::min(width_ - 1, (left + width) / kTileWidth + 4), std::min(height_ - 1, (top + height) / kTileHeight + 2)};
    for (int y = first.y; y <= last.y; ++y)
        for (int x = first.x; x <= last.x; ++x) {
            const Tile tile{x, y};
            const Vec2 corner = cornerOf(tile);
            const auto at = static_cast<size_t>(y * width_ + x);
            // The shadow comes before the tile's own blades and flowers, which therefore stand
            // bright in it, while it darkens those of tiles drawn earlier.
            if (const Size shadow = shadows_[at]; shadow.w > 0)
                picture.oval(corner.x + 42, corner.y + 28, shadow.w, shadow.h, kShadow, 0.42f, 0.6f);
            const Kind here = kind(x, y);
            // Only water close to paving bears lotus, so it grows in built ponds and not in open
            // rivers.
            if (here == Water && nearPaving_[at]) lotus(picture, corner, scramble(x, y, 50));
            if (here == Earth) pebbles(picture, tile);
            if (here != Grass && here != Tall) continue;
            tufts(picture, tile, look, here == Tall, isPaved);
            flowers(picture, tile, look);
        }
}
