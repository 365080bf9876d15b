/*
 * Paints buildings and street furniture from the front, out of blocks, limbs and ovals around x =
 * 0. The ground is y = 0 and heights are negative, while terraces and stairs reach below it. Small
 * helpers paint parts such as roofs, doors and lanterns, and each paint function layers them from
 * back to front, since later shapes cover earlier ones. The helpers share the caller's brush by
 * reference, but the paint functions take theirs by value, so moving it inside one does not shift
 * what the caller paints next. The variant picks colours or an arrangement, and functions that
 * ignore it leave it unnamed.
 */
#include "native/art/buildings.h"

namespace art {

namespace {

constexpr Color kTimber = Color::hex(0x8a4a34), kLacquer = Color::hex(0xb8382e), kPlaster = Color::hex(0xf0e4cc);
constexpr Color kStone = Color::hex(0xb8b4ac), kGold = Color::hex(0xe8b850), kPaper = Color::hex(0xffe2a0), kJade = Color::hex(0x3f8a84);

// eaves is the y of the lower edge and high how far the roof rises from there, so its top lies at
// eaves - high. Callers use that sum to set a ridge, a spire or the next storey on it.
void roof(Brush& brush, float eaves, float halfWidth, float halfRidge, float high, Color tiles) {
    const float top = eaves - high;
    const float halfEaves = halfWidth * 0.84f;
    // A shadow on the wall below the eaves. It comes before the tiles, so only the part under them
    // stays in sight.
    brush.flat(block(-halfWidth * 0.74f, eaves, halfWidth * 0.74f, eaves + 7), fade(Color::hex(0x1a1420), 0.4f));
    brush.part(roofShape(eaves, halfWidth, halfRidge, high), tiles, 1.1f, 0.3f);
    // Ribs stand about 10 points apart at the eaves. A half width of 42 gives 35.3, so rows is 3
    // and there are 7 ribs. halfWidth has to be at least 12 or so, because rows is the divisor
    // below and must not be 0.
    const int rows = static_cast<int>(halfEaves / 10);
    for (int row = -rows; row <= rows; ++row) {
        const float share = static_cast<float>(row) / static_cast<float>(rows);
        const Vec2 low{share * halfEaves, eaves - 1};
        // Each rib has two straight pieces that meet here, nearer to the ridge than to the eaves,
        // to follow the hollow curve of the flanks. share runs from -1 to 1, so the ribs fan out
        // from the ridge.
        const Vec2 bend{share * std::lerp(halfRidge, halfEaves, 0.32f), eaves - high * 0.45f};
        brush.flat(Limb{low, bend, 1.6f, 1.3f}, fade(lighter(tiles, 0.4f), 0.5f));
        brush.flat(Limb{bend, {share * halfRidge, top + 2}, 1.3f, 0.8f}, fade(lighter(tiles, 0.4f), 0.4f));
        // A round tile end covers the foot of the rib.
        brush.flat(Oval{low, 2.7f, 2.5f}, lighter(tiles, 0.3f));
    }
}

void ridge(Brush& brush, float y, float half, Color tiles) {
    brush.part(Limb{{-half, y}, {half, y}, 3.6f, 3.6f}, darker(tiles, 0.25f));
    for (float side : {-1.f, 1.f}) brush.part(Limb{{side * half, y}, {side * (half + 9), y - 10}, 3.6f, 1.4f}, kGold, 0.9f);
    brush.part(Oval{{0, y - 7}, 4.4f, 5.4f}, kGold, 0.9f);
}

void spire(Brush& brush, float y) {
    brush.part(Limb{{0, y}, {0, y - 24}, 2.4f, 0.6f}, kGold, 0.8f);
    brush.part(Oval{{0, y - 3}, 5.5f, 5}, kGold, 0.9f);
    brush.part(Oval{{0, y - 12}, 3.8f, 3.4f}, kGold, 0.9f);
}

// Hangs from hook and reaches 29 points below it. The cord is painted first at its full length;
// the body then hides the middle, and what sticks out below is the tassel.
void redLantern(Brush& brush, Vec2 hook) {
    const Vec2 at = hook + Vec2{0, 13};
    brush.flat(Limb{hook, at + Vec2{0, 16}, 0.6f, 1}, kGold);
    // This glow lies behind the body as a halo, the one after the body shines on it.
    brush.glow(Oval{at, 5, 6}, 12, fade(Color::hex(0xff8040), 0.5f));
    brush.part(Oval{at, 7, 7.4f}, Color::hex(0xe8483a), 0.8f, 0.3f);
    brush.glow(Oval{at, 1.5f, 3}, 4, fade(kPaper, 0.8f));
    for (float end : {-7.f, 7.f}) brush.flat(Limb{at + Vec2{-3, end}, at + Vec2{3, end}, 1, 1}, kGold);
}

// With light behind its lattice.
void window(Brush& brush, float x, float half, float top, float bottom) {
    brush.part(block(x - half - 2.5f, top - 2.5f, x + half + 2.5f, bottom + 2.5f), kTimber, 0.8f);
    brush.flat(block(x - half, top, x + half, bottom), kPaper);
    // Three upright bars and two crossbars divide the paper into twelve panes.
    for (float bar : {-0.5f, 0.f, 0.5f}) brush.flat(Limb{{x + bar * half, top}, {x + bar * half, bottom}, 0.7f, 0.7f}, kTimber);
    for (float bar : {0.33f, 0.66f}) {
        const float y = std::lerp(top, bottom, bar);
        brush.flat(Limb{{x - half, y}, {x + half, y}, 0.7f, 0.7f}, kTimber);
    }
}

// Stands on y = 0, as pillar() does. To put either at another height the brush has to be moved.
void door(Brush& brush, float half, float high, Color wood) {
    brush.part(block(-half - 2, -high - 3, half + 2, 3), darker(wood, 0.35f));
    for (float side : {-1.f, 1.f}) {
        // The wings stop short of the middle, which leaves a dark seam between them.
        brush.part(block(side * 1.5f, -high, side * half, 2), wood, 0.8f, 0.3f);
        brush.flat(Oval{{side * 5, -high * 0.45f}, 2.2f, 2.2f}, kGold);
    }
}

void pillar(Brush& brush, float x, float high, Color color) {
    brush.part(block(x - 4.5f, -high, x + 4.5f, 0), color, 0.9f);
    brush.part(block(x - 6.5f, -4, x + 6.5f, 2), kStone, 0.9f);
}

// Painted in green and gold, as under all great roofs.
void beam(Brush& brush, float half, float top) {
    brush.part(block(-half, top, half, top + 10), kJade, 0.9f, 0.3f);
    // The first dot sits 8 points in and the rest follow every 16. For a half of 160 they run from
    // -152 to 152.
    for (float x = -half + 8; x < half - 4; x += 16) brush.flat(Oval{{x, top + 5}, 3.4f, 1.8f}, kGold);
}

void plaque(Brush& brush, float y) {
    brush.part(block(-25, y - 10, 25, y + 10), kGold, 0.9f);
    brush.flat(block(-22, y - 7, 22, y + 7), Color::hex(0x23305a));
    for (float x : {-13.f, 0.f, 13.f}) brush.flat(Patch({{x - 3.5f, y}, {x, y - 4}, {x + 3.5f, y}, {x, y + 4}}, 0.3f), kGold);
}

// Reaches down from y = 0, so what stands on it keeps its foot at 0.
void terrace(Brush& brush, float half, float high, float halfStairs) {
    brush.part(block(-half, 0, half, high), darker(kStone, 0.1f), 1.1f, 0.3f);
    brush.flat(block(-half, 0, half, 3), lighter(kStone, 0.35f));
    // Each step is wider than the one above. A height of 14 and half stairs of 24 give steps at y
    // = 1, 6 and 11, with half widths of 24.5, 27 and 29.5.
    for (float y = 1; y < high; y += 5)
        brush.part(block(-halfStairs - y * 0.5f, y, halfStairs + y * 0.5f, y + 4), lighter(kStone, 0.2f), 0.7f, 0.2f);
}

// foot is the middle of the jar's underside. With its lid the jar is about 2.2 times size high.
void jar(Brush& brush, Vec2 foot, float size, Color glaze) {
    brush.part(Oval{foot + Vec2{0, -size}, size * 0.92f, size}, glaze);
    brush.part(Oval{foot + Vec2{0, -size * 1.95f}, size * 0.55f, size * 0.26f}, kLacquer, 0.8f);
    brush.flat(Oval{foot + Vec2{-size * 0.35f, -size * 1.3f}, size * 0.16f, size * 0.28f}, fade(Color(), 0.4f));
}

}  // namespace

// Builds the right side from the ridge down to the eaves, then its mirror image back up, which
// gives one closed outline of 14 points.
Patch roofShape(float eaves, float halfWidth, float halfRidge, float high) {
    constexpr Vec2 kFlank[] = {{0, 1}, {0.16f, 0.66f}, {0.42f, 0.38f}, {0.72f, 0.24f}};        // shares outwards and up
    // How far the tips of the eaves turn up, at most 17 points, a limit that takes hold from a
    // height of 50. The last flank point lies at 0.24 of the height, so on a roof of 20 the tip
    // rises to 6.8 against 4.8 there, and the edge swings upwards.
    const float curl = std::min(high * 0.34f, 17.f);
    std::vector<Vec2> points;
    for (Vec2 share : kFlank) points.push_back({std::lerp(halfRidge, halfWidth, share.x), eaves - high * share.y});
    points.push_back({halfWidth, eaves - curl});
    points.push_back({halfWidth * 0.93f, eaves - curl * 0.25f});
    points.push_back({halfWidth * 0.82f, eaves});
    // The size is read once, before anything is added, so this walks over the 7 points of the
    // right side only. Going backwards keeps the outline in order around the roof.
    for (size_t i = points.size(); i-- > 0;) points.push_back({-points[i].x, points[i].y});
    // The rounding also thickens the shape, so low roofs get less: 0.6 for a height of 12, and the
    // full 1.5 from 30 on.
    return Patch(std::move(points), std::min(1.5f, high / 20));
}

void paintHouse(Brush brush, int variant) {
    // oneOf wraps around, so variant 4 takes the second colour of the three.
    const Color tiles = oneOf({0x4a6478, 0x3f7468, 0x7a4a44}, variant);
    terrace(brush, 99, 14, 24);
    brush.part(block(-90, -66, 90, 1), kPlaster, 1.1f, 0.3f);
    for (float x : {-88.f, -34.f, 34.f, 88.f}) pillar(brush, x, 66, kTimber);
    door(brush, 20, 46, kTimber);
    for (float x : {-61.f, 61.f}) window(brush, x, 14, -43, -17);
    // The eaves at -62 overlap the wall's top at -66 and hide where they meet. The roof ends at
    // -62 - 66 = -128, and the ridge goes right on it.
    roof(brush, -62, 124, 62, 66, tiles);
    ridge(brush, -129, 64, tiles);
    for (float x : {-34.f, 34.f}) redLantern(brush, {x, -59});
}

void paintHall(Brush brush, int) {
    const Color tiles = Color::hex(0xd49a38);
    terrace(brush, 176, 22, 40);
    brush.part(block(-156, -92, 156, 0), darker(kLacquer, 0.25f), 1.1f, 0.3f);
    for (float x : {-126.f, -72.f, 72.f, 126.f}) window(brush, x, 16, -66, -20);
    door(brush, 34, 66, kLacquer);
    for (float x : {-153.f, -99.f, -45.f, 45.f, 99.f, 153.f}) pillar(brush, x, 92, kLacquer);
    beam(brush, 160, -88);
    // The lower roof ends at -90 - 46 = -136, just where the upper storey's wall begins. Changing
    // either height means moving everything above it.
    roof(brush, -90, 204, 116, 46, tiles);
    brush.part(block(-112, -172, 112, -136), kLacquer, 1.1f, 0.3f);
    for (float x : {-88.f, -52.f, 52.f, 88.f}) window(brush, x, 11, -157, -143);
    roof(brush, -168, 164, 78, 66, tiles);
    ridge(brush, -235, 80, tiles);
    plaque(brush, -150);
    for (float x : {-153.f, -45.f, 45.f, 153.f}) redLantern(brush, {x, -80});
}

void paintPagoda(Brush brush, int) {
    const Color tiles = Color::hex(0x44607c);
    terrace(brush, 62, 14, 16);
    // Each storey is painted as if it stood on the ground, and then the brush moves up for the
    // next one.
    for (int storey = 0; storey < 4; ++storey) {
        const float half = 46 - static_cast<float>(storey) * 6.5f;
        const float high = storey ? 30.f : 52.f;
        brush.part(block(-half, -high, half, 0), kPlaster, 1.1f, 0.4f);
        for (float side : {-1.f, 1.f}) brush.part(block(side * half, -high, side * (half - 6), 0), kLacquer, 0.8f);
        if (storey) window(brush, 0, 8, -19, -5);
        else door(brush, 14, 36, kLacquer);
        // The ridge is half a point narrower on each side than the next storey, 39 against 39.5 at
        // the bottom, so the wall above covers it. The topmost roof is higher and closes almost to
        // a point.
        roof(brush, -high, half + 32, storey == 3 ? 2 : half - 7, storey == 3 ? 36.f : 20.f, tiles);
        // The lower roofs are 20 high, so the next floor starts at their top.
        brush.move({0, -high - 20});
    }
    // The last move went up 50, but the top roof ends 30 + 36 = 66 above its floor, which leaves
    // the spire 16 higher still.
    spire(brush, -16);
}

void paintPavilion(Brush brush, int) {
    brush.part(block(-74, -26, 74, 2), lighter(kStone, 0.2f), 1.1f, 0.2f);
    terrace(brush, 74, 12, 22);
    // The rear pillars stand farther back, so their feet are 22 points higher. At 66 high they
    // reach -88, the same eaves as the front ones at 88. The brush has to go back before the rest
    // is painted.
    brush.move({0, -22});
    for (float x : {-44.f, 44.f}) pillar(brush, x, 66, darker(kLacquer, 0.25f));
    brush.move({0, 22});
    brush.part(block(-5, -24, 5, -10), kStone);
    brush.part(Oval{{0, -27}, 17, 6}, kStone);
    for (float side : {-1.f, 1.f}) {
        for (float y : {-20.f, -9.f}) brush.part(Limb{{side * 60, y}, {side * 28, y}, 1.8f, 1.8f}, kLacquer, 0.8f);
        brush.part(Limb{{side * 28, -23}, {side * 28, -1}, 2.4f, 2.4f}, kLacquer, 0.8f);
        // The front pillar comes after the railing and covers its outer end.
        pillar(brush, side * 60, 88, kLacquer);
    }
    beam(brush, 66, -86);
    roof(brush, -88, 102, 3, 66, Color::hex(0x3f7468));
    spire(brush, -154);
}

void paintArch(Brush brush, int) {
    const Color tiles = Color::hex(0x3f7468);
    for (float side : {-1.f, 1.f}) {
        pillar(brush, side * 140, 140, kLacquer);
        brush.part(block(side * 129, -22, side * 151, 6), kStone);
        // A three-cornered brace in the angle between pillar and beam.
        brush.part(Patch({{side * 135, -116}, {side * 104, -116}, {side * 135, -96}}, 1), kGold, 0.8f);
    }
    beam(brush, 156, -126);
    brush.part(block(-146, -142, 146, -128), kLacquer, 0.9f, 0.3f);
    roof(brush, -142, 184, 140, 24, tiles);
    // Painted after the lower roof, whose upper part it covers, so the middle section seems to
    // rise out of it.
    brush.part(block(-58, -186, 58, -150), kLacquer, 0.9f, 0.3f);
    roof(brush, -184, 94, 52, 28, tiles);
    ridge(brush, -213, 52, tiles);
    plaque(brush, -165);
    // -116 is the underside of the beam, which starts at -126 and is 10 high.
    for (float x : {-84.f, 84.f}) redLantern(brush, {x, -116});
}

void paintStall(Brush brush, int variant) {
    const Color cloth = oneOf({0xc8483c, 0x3f7fb0, 0x4a9a68, 0xd8923a}, variant);
    for (float x : {-66.f, 66.f}) brush.part(Limb{{x, 4}, {x, -84}, 2.8f, 2.4f}, kTimber, 0.9f);
    brush.part(block(-62, -38, 62, -24), lighter(kTimber, 0.35f), 1.1f, 0.2f);
    brush.part(block(-62, -24, 62, 4), kTimber, 1.1f, 0.3f);
    brush.part(block(-40, -24, 40, -4), cloth, 0.7f, 0.3f);
    brush.flat(Patch({{-7, -14}, {0, -20}, {7, -14}, {0, -8}}, 0.5f), kGold);
    for (int place = 0; place < 4; ++place) {
        const Vec2 at{-45 + static_cast<float>(place) * 30, -29};
        const Color ware = oneOf({0xf0923a, 0x8ac860, 0x7ab8d8, 0xe8607a, 0xf0dca0}, variant + place);
        // Jars and trays take turns by variant: with 0 the first and last places hold jars, with 1
        // only the third does.
        if ((variant + place) % 3 == 0) {
            jar(brush, at + Vec2{0, 2}, 8.5f, ware);
            continue;
        }
        brush.part(Oval{at, 12.5f, 5}, Color::hex(0xc8a060), 0.8f);
        // The fruit at the back comes first, and the lower ones in front overlap it.
        for (Vec2 fruit : {Vec2{0, -9}, {-6, -4}, {6, -4}, {0, -2}}) brush.part(Oval{at + fruit, 4, 3.8f}, ware, 0.6f);
    }
    for (int stripe = -4; stripe < 4; ++stripe) {
        const auto left = static_cast<float>(stripe);
        const auto right = left + 1;
        // Odd stripes, negative ones too, take the cloth's colour.
        const Color color = stripe % 2 ? cloth : kPlaster;
        // The rounded hem goes first, so that the panel covers its upper half and only the scallop
        // hangs out below.
        brush.part(Oval{{(left + 0.5f) * 19.5f, -72}, 9.4f, 8}, darker(color, 0.14f), 0.7f, 0.2f);
        // Panels are 16 wide at the top and 19.5 at the bottom, so the awning spreads from 64 to
        // 78 points on each side. It also hides the tops of the posts.
        brush.part(Patch({{left * 19.5f, -73}, {left * 16, -104}, {right * 16, -104}, {right * 19.5f, -73}}, 0.3f), color, 0.6f, 0.15f);
    }
    brush.part(Limb{{-68, -105}, {68, -105}, 2.2f, 2.2f}, kTimber, 0.8f);
    jar(brush, {-84, 8}, 12, Color::hex(0x8a6448));
    redLantern(brush, {80, -70});
}

void paintWell(Brush brush, int) {
    brush.part(Patch({{-21, -14}, {21, -14}, {20, 2}, {0, 7}, {-20, 2}}, 4), kStone);
    brush.part(Oval{{0, -17}, 25, 11}, lighter(kStone, 0.25f));
    // Smaller than the rim around it, so a ring of stone is left, 7 points wide at the sides and 4
    // in front.
    brush.flat(Oval{{0, -17}, 18, 7}, Color::hex(0x24485c));
    for (float x : {-25.f, 25.f}) brush.part(Limb{{x, -8}, {x, -62}, 2.6f, 2.4f}, kTimber, 0.9f);
    brush.part(Limb{{-25, -48}, {25, -48}, 2.6f, 2.6f}, lighter(kTimber, 0.2f), 0.8f);
    brush.flat(Limb{{0, -48}, {0, -36}, 0.8f, 0.8f}, kPaper);
    brush.part(Patch({{-6, -36}, {6, -36}, {4.5f, -26}, {-4.5f, -26}}, 0.8f), kTimber, 0.8f);
    // Comes last to cover the tops of the posts, which end 2 points above the eaves.
    roof(brush, -60, 42, 20, 20, Color::hex(0x4a6478));
}

void paintCenser(Brush brush, int) {
    const Color bronze = Color::hex(0x6f8a6c);
    brush.part(Oval{{0, 2}, 33, 13}, kStone);
    for (float side : {-1.f, 1.f}) {
        brush.part(Limb{{side * 14, -22}, {side * 19, -1}, 5, 3}, bronze);
        brush.part(Without{Oval{{side * 23, -52}, 7, 10}, Oval{{side * 23, -53}, 3, 5.5f}}, bronze, 0.8f);
    }
    // The bowl covers the upper ends of the legs and the inner edges of the handles.
    brush.part(Oval{{0, -32}, 26, 18}, bronze);
    brush.part(Limb{{0, -18}, {0, 4}, 5, 3}, bronze);
    // The outer studs sit a little higher, in keeping with the curve of the bowl.
    for (float x : {-15.f, -5.f, 5.f, 15.f}) brush.flat(Oval{{x, -30 - std::fabs(x) * 0.15f}, 2.6f, 2.2f}, kGold);
    brush.part(Oval{{0, -45}, 23, 7}, darker(kGold, 0.15f));
    brush.flat(Oval{{0, -45}, 18, 4.4f}, Color::hex(0x4a4038));
    for (float x : {-7.f, 0.f, 7.f}) {
        brush.flat(Limb{{x * 0.7f, -45}, {x, -66}, 0.9f, 0.8f}, kLacquer);
        brush.glow(Oval{{x, -67}, 0.8f, 0.8f}, 3, Color::hex(0xffb050));
    }
    // Smoke in 17 soft puffs that sway farther, grow wider and turn fainter as they rise. At the
    // last, 32 up, the strength is still 0.076; it would reach 0 near 43, so a taller plume needs
    // a slower fall.
    for (float up = 0; up < 34; up += 2)
        brush.glow(Oval{{std::sin(up / 6) * up * 0.2f, -70 - up}, 0.5f, 0.5f}, 3 + up * 0.2f, fade(Color(), 0.3f - up * 0.007f));
}

void paintBanner(Brush brush, int variant) {
    const Color cloth = oneOf({0xb8382e, 0x35609c}, variant);
    brush.part(Patch({{-11, 4}, {-8, -8}, {8, -8}, {11, 4}}, 1.5f), kStone);
    brush.part(Limb{{0, -8}, {0, -132}, 2.4f, 1.8f}, kTimber, 0.9f);
    brush.part(Patch({{-14, -120}, {14, -120}, {15, -56}, {1, -44}, {-13, -56}}, 1), kGold, 0.9f);
    // The gold cloth beneath is larger and shows as a hem. An edge of 0 leaves out the dark line
    // that would otherwise run between the two.
    brush.part(Patch({{-11, -120}, {11, -120}, {12, -57}, {1, -48}, {-10, -57}}, 0.5f), cloth, 0, 0.3f);
    brush.flat(Without{Oval{{0, -96}, 8, 8}, Oval{{0, -96}, 6, 6}}, kGold);
    for (float y : {-96.f, -76.f, -66.f}) brush.flat(Patch({{-2.6f, y}, {0.4f, y - 3.4f}, {3.4f, y}, {0.4f, y + 3.4f}}, 0.3f), kGold);
    brush.part(Limb{{-19, -121}, {19, -121}, 1.8f, 1.8f}, kTimber, 0.8f);
    brush.part(Limb{{0, -132}, {0, -143}, 3, 0.4f}, kGold, 0.8f);
}

void paintGoods(Brush brush, int variant) {
    const Color wood = Color::hex(0xb08450);
    // Mirrors the whole heap: even variants have the crates on the right, odd ones on the left.
    const float side = variant % 2 ? 1.f : -1.f;
    // The second crate's foot at -24 falls within the first one's lid, which spans -29 to -20, so
    // it seems to stand on top. It has to be painted second.
    for (Vec2 at : {Vec2{-14 * side, 2}, {-9 * side, -24}}) {
        brush.part(block(at.x - 15, at.y - 31, at.x + 15, at.y - 22), lighter(wood, 0.25f), 0.9f, 0.2f);
        brush.part(block(at.x - 15, at.y - 22, at.x + 15, at.y), wood, 0.9f, 0.4f);
        for (float way : {-1.f, 1.f}) brush.flat(Limb{at + Vec2{-13 * way, -20}, at + Vec2{13 * way, -2}, 1.4f, 1.4f}, darker(wood, 0.3f));
    }
    jar(brush, {19 * side, 4}, 14, Color::hex(0x7a5a48));
    // The small jar stands lowest in the picture, hence nearest, and so comes last.
    jar(brush, {4 * side, 10}, 9, Color::hex(0x6a94a0));
}

void paintLantern(Brush brush, int) {
    brush.part(Patch({{-12, 3}, {-10, -3}, {10, -3}, {12, 3}}, 2), kStone);
    brush.part(Limb{{0, -4}, {0, -30}, 4.6f, 4}, kStone);
    brush.part(Patch({{-9, -31}, {9, -31}, {7, -35}, {-7, -35}}, 1.5f), kStone);
    // The halo goes before the housing, so it shines around it and not over it.
    brush.glow(Oval{{0, -43}, 7, 7}, 20, fade(Color::hex(0xffc860), 0.5f));
    brush.part(block(-7.5f, -50, 7.5f, -36), darker(kStone, 0.25f));
    brush.flat(block(-4.5f, -48, 4.5f, -38), Color::hex(0xffe6a0));
    // Takes just the outline, without the shadow and ribs that roof() would add.
    brush.part(roofShape(-50, 18, 4, 12), mix(kStone, Color::hex(0x5a6a78), 0.5f));
    brush.part(Oval{{0, -64}, 2.6f, 3.2f}, kStone, 0.8f);
}

}  // namespace art
