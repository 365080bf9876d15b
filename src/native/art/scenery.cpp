/*
 * Turns a kind of ground into a record of what stands on it: picture name, size, foot point,
 * shadow and a function that paints it. Nothing is painted here at once; whoever holds the record
 * calls its function with a brush and a variant. A tree takes more steps: the map's look and a
 * chance give its kind, and the kind selects a plain function made from a template. The tree, rock
 * and bush painters keep no state, draw around a foot at 0, 0 and count y as negative upwards.
 */
#include "native/art/scenery.h"

#include <array>

#include "native/art/buildings.h"
#include "native/art/noise.h"
#include "native/world/map.h"

namespace art {

namespace {

// The order matters: tree() uses the number as an index into its painters and as part of the
// picture's name.
enum class Tree { Round, Pine, Blossom, Bamboo, Maple };

// Centre and radius of one clump of leaves, before crown() shifts and flattens it.
struct Blob { float x, y, r; };

// A crown of leaves: dark ones below and behind, light ones above, with specks of light.
void crown(Brush& brush, std::initializer_list<Blob> blobs, Color leaves, float shift) {
    // Each layer goes over the whole crown before the next begins. In a single loop the dark
    // underside of one blob would cover the light top of its neighbour.
    for (const Blob& b : blobs) brush.part(Oval{{b.x + shift, b.y + 5}, b.r + 1.5f, b.r * 0.86f}, darker(leaves, 0.34f), 1.2f, 0.3f);
    for (const Blob& b : blobs) brush.part(Oval{{b.x + shift, b.y}, b.r, b.r * 0.82f}, leaves, 0, 0.5f);
    for (const Blob& b : blobs)
        brush.flat(Oval{{b.x + shift - b.r * 0.25f, b.y - b.r * 0.28f}, b.r * 0.56f, b.r * 0.4f}, fade(lighter(leaves, 0.45f), 0.45f));
    // Runs on from blob to blob, so that the specks of the next one start at another angle and do
    // not repeat the same pattern.
    int i = 0;
    for (const Blob& b : blobs)
        for (int leaf = 0; leaf < 9; ++leaf, ++i) {
            // A fixed turn of about 137.5 degrees, with the root of the step as distance, spreads
            // the specks evenly over the blob. Leaf 0 lies in its centre, leaf 8 at 0.94 * 0.85 =
            // 0.8 of the radius.
            float angle = static_cast<float>(i) * 2.39996f;
            float far = std::sqrt(static_cast<float>(leaf) / 9) * b.r * 0.85f;
            Vec2 at{b.x + shift + std::cos(angle) * far, b.y + std::sin(angle) * far * 0.8f};
            brush.flat(Limb{at, at + Vec2{2.6f, 1.4f}, 1.5f, 0.7f}, fade(leaf % 2 ? lighter(leaves, 0.35f) : darker(leaves, 0.35f), 0.7f));
        }
}

void trunk(Brush& brush, float wide, float high, Color bark) {
    // The two roots meet at y = -7, and the stem is painted after them to cover the joint.
    brush.part(Limb{{-wide * 0.9f, 1}, {0, -7}, 2.6f, wide * 0.7f}, bark, 0.9f);
    brush.part(Limb{{wide, 1}, {0, -7}, 2.6f, wide * 0.7f}, bark, 0.9f);
    brush.part(Limb{{0, -2}, {0, -high}, wide, wide * 0.62f}, bark);
}

constexpr Color kBark = Color::hex(0x7a5638);

void pine(Brush& brush, int variant) {
    trunk(brush, 5, 40, kBark);
    const Color needles = oneOf({0x4a8a50, 0x3f7f5a}, variant);
    // From the bottom up, so that each tier covers the tip of the one below. Tier 0 spans y -24 to
    // -64 and is 38 wide to each side; tier 3 spans -96 to -136 and is 15.5 wide.
    for (float tier : {0.f, 1.f, 2.f, 3.f}) {
        const float low = -24 - tier * 24;
        const float wide = 38 - tier * 7.5f;
        brush.part(Patch({{-wide, low}, {0, low - 40}, {wide, low}, {wide * 0.4f, low + 6}, {-wide * 0.35f, low + 6}}, 3),
                   mix(needles, lighter(needles, 0.3f), tier / 5));
        for (float side : {-0.6f, -0.15f, 0.35f})
            brush.flat(Limb{{wide * side, low - 3}, {wide * side * 0.55f, low - 15}, 1.6f, 0.6f}, fade(lighter(needles, 0.5f), 0.5f));
    }
}

void bamboo(Brush& brush) {
    // For each cane: x at the ground, height, and how far the top leans sideways.
    for (auto [x, high, lean] : {std::array{-20.f, 112.f, -6.f}, {-6.f, 138.f, 3.f}, {10.f, 122.f, 7.f}, {23.f, 98.f, 11.f}}) {
        const Color cane = mix(Color::hex(0x7fb85a), Color::hex(0x5a9a50), std::fabs(x) / 30);
        brush.part(Limb{{x, 0}, {x + lean, -high}, 3, 2}, cane, 0.8f);
        for (float knot = 14; knot < high; knot += 17) {
            // Knots follow the lean. On the first cane the knot at 14 lies at -20 - 6 * 14 / 112 =
            // -20.75.
            const float middle = x + lean * knot / high;
            brush.flat(Limb{{middle - 3, -knot}, {middle + 3, -knot}, 0.8f, 0.8f}, darker(cane, 0.4f));
        }
        for (int leaf = 0; leaf < 9; ++leaf) {
            // Leaves sit on the upper half only, from 0.5 to 0.98 of the height, on alternating
            // sides.
            const float up = high * (0.5f + static_cast<float>(leaf) * 0.06f);
            const float side = leaf % 2 ? 1.f : -1.f;
            const Vec2 root{x + lean * up / high, -up};
            const Vec2 tip = root + Vec2{side * (17 + static_cast<float>(leaf % 3) * 4), 7 - static_cast<float>(leaf % 4) * 3};
            brush.part(Limb{root, tip, 2.9f, 0.5f}, lighter(cane, leaf % 3 ? 0.05f : 0.25f), 0.6f, 0.3f);
        }
    }
}

Color leavesOf(Tree kind, int variant) {
    if (kind == Tree::Blossom) return oneOf({0xf2a8c4, 0xf7c3d4, 0xee98b4, 0xf5b4cc}, variant);
    if (kind == Tree::Maple) return oneOf({0xe0793a, 0xd0503a, 0xe8a53c, 0xc9603a}, variant);
    return oneOf({0x5fa04a, 0x4f9350, 0x76ac48, 0x549a5c}, variant);
}

void leafyTree(Brush& brush, Tree kind, int variant) {
    trunk(brush, 6.5f, 52, kind == Tree::Blossom ? Color::hex(0x6a4a44) : kBark);
    // The branches come before the crown, which hides their ends.
    brush.part(Limb{{0, -40}, {-20, -62}, 4, 2}, kBark, 0.9f);
    brush.part(Limb{{0, -42}, {21, -66}, 4, 2}, kBark, 0.9f);
    const Color leaves = leavesOf(kind, variant);
    // Moves only the crown, to the right for odd variants and to the left for even ones, while the
    // trunk stays in place.
    const float shift = variant % 2 ? 2.f : -2.f;
    crown(brush, {{-27, -66, 21}, {27, -68, 20}, {-13, -88, 22}, {15, -90, 21}, {0, -68, 25}, {1, -106, 17}}, leaves, shift);
}

Tree treeOf(std::string_view look, int variant) {
    if (look == "bamboo") return variant % 3 ? Tree::Bamboo : Tree::Pine;
    if (look == "autumn") return variant % 4 ? Tree::Maple : Tree::Pine;
    if (look == "steppe" || look == "snow" || look == "dusk") return Tree::Pine;
    if (look == "palace") return Tree::Blossom;
    // Looks not named above mix their trees: of four variants in a row one is a pine, one a
    // blossom and two are round. Variant 5 gives 5 % 4 = 1, a blossom.
    if (variant % 4 == 0) return Tree::Pine;
    return variant % 4 == 1 ? Tree::Blossom : Tree::Round;
}

void paintTree(Brush brush, Tree kind, int variant) {
    if (kind == Tree::Pine) pine(brush, variant);
    else if (kind == Tree::Bamboo) bamboo(brush);
    else leafyTree(brush, kind, variant);
}

void paintRock(Brush brush, int variant) {
    const Color stone = oneOf({0x9a9aa2, 0xa89c8c, 0x8c979c}, variant);
    // Size and mirroring together give four shapes: variants 0 and 2 are small, 1 and 3 full size,
    // and 2 and 3 are mirrored.
    const float size = variant % 2 ? 1.f : 0.82f;
    const float mirror = variant % 4 < 2 ? 1.f : -1.f;
    // Scales and mirrors points only. The radii of the ovals below do not pass through it and have
    // to be multiplied by the size themselves.
    auto at = [&](float x, float y) { return Vec2{x * size * mirror, y * size}; };
    brush.part(Patch({at(-31, 4), at(-27, -17), at(-9, -33), at(12, -28), at(29, -11), at(31, 4)}, 4), stone);
    brush.flat(Patch({at(-24, -15), at(-8, -29), at(4, -24), at(-9, -10)}, 2), fade(lighter(stone, 0.5f), 0.55f));
    brush.part(Patch({at(12, 7), at(16, -7), at(29, -6), at(34, 6)}, 3), darker(stone, 0.1f));
    brush.flat(Oval{at(-16, -2), 8 * size, 3 * size}, fade(Color::hex(0x7fae58), 0.75f));
    brush.flat(Oval{at(3, 3), 10 * size, 2.6f * size}, fade(Color::hex(0x7fae58), 0.75f));
}

void paintWillow(Brush brush, int variant) {
    const Color leaves = Color::hex(0x8cbc58);
    trunk(brush, 7, 70, Color::hex(0x6a5038));
    crown(brush, {{-24, -98, 22}, {24, -100, 22}, {0, -114, 24}}, darker(leaves, 0.1f), 0);
    for (int twig = 0; twig < 26; ++twig) {
        // 7 and 26 have no common divisor, so the 26 twigs take 26 different places from -1 to 1,
        // in mixed order: the first three are at -1, -0.44 and 0.12. Twigs painted one after
        // another therefore do not lie side by side.
        const float side = static_cast<float>(twig * 7 % 26) / 12.5f - 1;
        const float own = chance(scramble(twig, variant, 9));
        // The square lowers the roots towards the edges, from -122 in the middle to -108, along
        // the round top of the crown.
        const Vec2 root{side * 30, -122 + side * side * 14};
        const Vec2 bend{side * 50, -92 - own * 8};
        const Vec2 end{side * 56 + 3, -62 + std::fabs(side) * 24 + own * 16};
        // Both limbs are 3.4 wide at the bend, so they join without a step.
        brush.part(Joined{Limb{root, bend, 1.5f, 3.4f}, Limb{bend, end, 3.4f, 0.9f}}, twig % 2 ? leaves : lighter(leaves, 0.22f), 0.4f, 0.2f);
    }
}

void paintBush(Brush brush, int variant) {
    constexpr uint32_t kFlowers[] = {0xf690b4, 0xfff4e0, 0xffd25a, 0xc8a0f0};
    crown(brush, {{-15, -9, 13}, {15, -9, 13}, {0, -17, 15}}, Color::hex(0x4f9350), 0);
    for (int flower = 0; flower < 11; ++flower) {
        // The same spiral as the specks in crown(), here over an oval of 24 by 12.
        const float angle = static_cast<float>(flower) * 2.39996f;
        const float far = std::sqrt(static_cast<float>(flower) / 11);
        const Vec2 at{std::cos(angle) * far * 24, -13 + std::sin(angle) * far * 12};
        // The variant must not be negative, as its remainder is an index.
        brush.part(Oval{at, 2.9f, 2.6f}, Color::hex(kFlowers[variant % 4]), 0.4f, 0.2f);
        brush.flat(Oval{at, 0.9f, 0.9f}, Color::hex(0xe89a30));
    }
}

// Puts the kind into the function's type, because the plain pointer in Scenery has no room for it.
template <Tree kind> void paintTreeOf(Brush brush, int variant) { paintTree(brush, kind, variant); }

Scenery tree(Tree kind) {
    // In the order of Tree; a new kind needs its entry at the same place.
    constexpr void (*kPainters[])(Brush, int) = {
        paintTreeOf<Tree::Round>, paintTreeOf<Tree::Pine>, paintTreeOf<Tree::Blossom>, paintTreeOf<Tree::Bamboo>, paintTreeOf<Tree::Maple>};
    const auto number = static_cast<size_t>(kind);
    // The kinds share one size and foot. The 156 above the foot have to hold the tallest, a bamboo
    // cane of 138.
    return {"tree" + std::to_string(number), {140, 168}, {70, 156}, kPainters[number], {44, 19}, true};
}

}  // namespace

// Only Ground::Tree heeds the look and the chance. The foot lies at half the picture's width in
// each entry, and ground on which nothing stands gives an empty optional.
std::optional<Scenery> sceneryOn(Ground ground, std::string_view look, int chance) {
    switch (ground) {
        case Ground::Tree: return tree(treeOf(look, chance));
        case Ground::Blossom: return tree(Tree::Blossom);
        case Ground::Willow: return Scenery{"willow", {140, 156}, {70, 144}, paintWillow, {50, 20}, true};
        case Ground::Bush: return Scenery{"bush", {68, 48}, {34, 36}, paintBush, {32, 13}, true};
        case Ground::Rock: return Scenery{"rock", {84, 56}, {42, 44}, paintRock, {44, 19}, true};
        case Ground::Lantern: return Scenery{"lantern", {70, 90}, {35, 78}, paintLantern, {24, 11}};
        case Ground::Banner: return Scenery{"banner", {48, 156}, {24, 147}, paintBanner, {22, 10}};
        case Ground::Goods: return Scenery{"goods", {76, 74}, {38, 60}, paintGoods, {42, 16}};
        case Ground::Well: return Scenery{"well", {92, 100}, {46, 85}, paintWell, {40, 17}};
        case Ground::Censer: return Scenery{"censer", {76, 134}, {38, 116}, paintCenser, {42, 18}};
        case Ground::Stall: return Scenery{"stall", {204, 124}, {102, 111}, paintStall, {104, 24}};
        case Ground::House: return Scenery{"house", {260, 168}, {130, 148}, paintHouse, {136, 36}};
        case Ground::Hall: return Scenery{"hall", {420, 282}, {210, 252}, paintHall, {220, 50}};
        case Ground::Pagoda: return Scenery{"pagoda", {168, 286}, {84, 266}, paintPagoda, {90, 34}};
        case Ground::Pavilion: return Scenery{"pavilion", {212, 200}, {106, 182}, paintPavilion, {104, 34}};
        case Ground::Arch: return Scenery{"arch", {380, 240}, {190, 229}, paintArch, {180, 12}};
        default: return {};
    }
}

}  // namespace art
