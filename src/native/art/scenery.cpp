#include "native/art/scenery.h"

#include <array>

namespace art {

namespace {

struct Blob { float x, y, r; };

// A crown of leaves: dark ones below and behind, light ones above, with specks of light.
void crown(Brush& brush, std::initializer_list<Blob> blobs, Color leaves, float shift) {
    for (const Blob& b : blobs) brush.part(Oval{{b.x + shift, b.y + 5}, b.r + 1.5f, b.r * 0.86f}, darker(leaves, 0.34f), 1.2f, 0.3f);
    for (const Blob& b : blobs) brush.part(Oval{{b.x + shift, b.y}, b.r, b.r * 0.82f}, leaves, 0, 0.5f);
    for (const Blob& b : blobs)
        brush.flat(Oval{{b.x + shift - b.r * 0.25f, b.y - b.r * 0.28f}, b.r * 0.56f, b.r * 0.4f}, fade(lighter(leaves, 0.45f), 0.45f));
    int i = 0;
    for (const Blob& b : blobs)
        for (int leaf = 0; leaf < 9; ++leaf, ++i) {
            float angle = static_cast<float>(i) * 2.39996f, far = std::sqrt(static_cast<float>(leaf) / 9) * b.r * 0.85f;
            Vec2 at{b.x + shift + std::cos(angle) * far, b.y + std::sin(angle) * far * 0.8f};
            brush.flat(Limb{at, at + Vec2{2.6f, 1.4f}, 1.5f, 0.7f}, fade(leaf % 2 ? lighter(leaves, 0.35f) : darker(leaves, 0.35f), 0.7f));
        }
}

void trunk(Brush& brush, float wide, float high, Color bark) {
    brush.part(Limb{{-wide * 0.9f, 1}, {0, -7}, 2.6f, wide * 0.7f}, bark, 0.9f);
    brush.part(Limb{{wide, 1}, {0, -7}, 2.6f, wide * 0.7f}, bark, 0.9f);
    brush.part(Limb{{0, -2}, {0, -high}, wide, wide * 0.62f}, bark);
}

Color oneOf(std::initializer_list<uint32_t> colors, int variant) {
    return Color::hex(colors.begin()[static_cast<size_t>(variant) % colors.size()]);
}

constexpr Color kBark = Color::hex(0x7a5638);

void pine(Brush& brush, int variant) {
    trunk(brush, 5, 40, kBark);
    const Color needles = oneOf({0x4a8a50, 0x3f7f5a}, variant);
    for (float tier : {0.f, 1.f, 2.f, 3.f}) {
        const float low = -24 - tier * 24, wide = 38 - tier * 7.5f;
        brush.part(Patch({{-wide, low}, {0, low - 40}, {wide, low}, {wide * 0.4f, low + 6}, {-wide * 0.35f, low + 6}}, 3),
                   mix(needles, lighter(needles, 0.3f), tier / 5));
        for (float side : {-0.6f, -0.15f, 0.35f})
            brush.flat(Limb{{wide * side, low - 3}, {wide * side * 0.55f, low - 15}, 1.6f, 0.6f}, fade(lighter(needles, 0.5f), 0.5f));
    }
}

void bamboo(Brush& brush) {
    for (auto [x, high, lean] : {std::array{-20.f, 112.f, -6.f}, {-6.f, 138.f, 3.f}, {10.f, 122.f, 7.f}, {23.f, 98.f, 11.f}}) {
        const Color cane = mix(Color::hex(0x7fb85a), Color::hex(0x5a9a50), std::fabs(x) / 30);
        brush.part(Limb{{x, 0}, {x + lean, -high}, 3, 2}, cane, 0.8f);
        for (float knot = 14; knot < high; knot += 17) {
            const float middle = x + lean * knot / high;
            brush.flat(Limb{{middle - 3, -knot}, {middle + 3, -knot}, 0.8f, 0.8f}, darker(cane, 0.4f));
        }
        for (int leaf = 0; leaf < 9; ++leaf) {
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
    brush.part(Limb{{0, -40}, {-20, -62}, 4, 2}, kBark, 0.9f);
    brush.part(Limb{{0, -42}, {21, -66}, 4, 2}, kBark, 0.9f);
    const Color leaves = leavesOf(kind, variant);
    const float shift = variant % 2 ? 2.f : -2.f;
    crown(brush, {{-27, -66, 21}, {27, -68, 20}, {-13, -88, 22}, {15, -90, 21}, {0, -68, 25}, {1, -106, 17}}, leaves, shift);
}

}  // namespace

Tree treeOf(std::string_view look, int variant) {
    if (look == "bamboo") return variant % 3 ? Tree::Bamboo : Tree::Pine;
    if (look == "autumn") return variant % 4 ? Tree::Maple : Tree::Pine;
    if (look == "steppe" || look == "snow" || look == "dusk") return Tree::Pine;
    if (look == "palace") return Tree::Blossom;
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
    const float size = variant % 2 ? 1.f : 0.82f;
    const float mirror = variant % 4 < 2 ? 1.f : -1.f;
    auto at = [&](float x, float y) { return Vec2{x * size * mirror, y * size}; };
    brush.part(Patch({at(-31, 4), at(-27, -17), at(-9, -33), at(12, -28), at(29, -11), at(31, 4)}, 4), stone);
    brush.flat(Patch({at(-24, -15), at(-8, -29), at(4, -24), at(-9, -10)}, 2), fade(lighter(stone, 0.5f), 0.55f));
    brush.part(Patch({at(12, 7), at(16, -7), at(29, -6), at(34, 6)}, 3), darker(stone, 0.1f));
    brush.flat(Oval{at(-16, -2), 8 * size, 3 * size}, fade(Color::hex(0x7fae58), 0.75f));
    brush.flat(Oval{at(3, 3), 10 * size, 2.6f * size}, fade(Color::hex(0x7fae58), 0.75f));
}

void paintLantern(Brush brush) {
    Color stone = Color::hex(0xb8b4ac);
    brush.part(Patch({{-12, 3}, {-10, -3}, {10, -3}, {12, 3}}, 2), stone);
    brush.part(Limb{{0, -4}, {0, -30}, 4.6f, 4}, stone);
    brush.part(Patch({{-9, -31}, {9, -31}, {7, -35}, {-7, -35}}, 1.5f), stone);
    brush.glow(Oval{{0, -43}, 7, 7}, 20, fade(Color::hex(0xffc860), 0.5f));
    brush.part(Patch({{-7, -36}, {7, -36}, {7, -50}, {-7, -50}}, 1), darker(stone, 0.25f));
    brush.flat(Patch({{-4, -38}, {4, -38}, {4, -48}, {-4, -48}}, 0.8f), Color::hex(0xffe6a0));
    brush.part(Patch({{-15, -50}, {-6, -59}, {6, -59}, {15, -50}}, 1.8f), mix(stone, Color::hex(0x5a6a78), 0.5f));
    brush.part(Oval{{0, -63}, 2.6f, 3.2f}, stone, 0.8f);
}

void paintHouse(Brush brush, int variant) {
    Color timber = Color::hex(0x8a4a34), plaster = Color::hex(0xf0e4cc), base = Color::hex(0xa8a49c), gold = Color::hex(0xe8b850);
    Color tiles = oneOf({0x4a6478, 0x3f7468, 0x7a4a44}, variant);
    brush.part(Patch({{-98, 14}, {-98, 1}, {98, 1}, {98, 14}}, 2), base);
    brush.part(Patch({{-90, 2}, {-90, -64}, {90, -64}, {90, 2}}, 1), plaster, 1.1f, 0.3f);
    for (float x : {-88.f, -34.f, 34.f, 88.f}) brush.part(Limb{{x, 2}, {x, -66}, 5, 5}, timber, 0.9f);
    brush.part(Patch({{-90, -58}, {90, -58}, {90, -66}, {-90, -66}}, 1), timber, 0.8f);
    brush.part(Patch({{-22, 3}, {-22, -48}, {22, -48}, {22, 3}}, 1), darker(timber, 0.3f));
    for (float x : {-11.f, 11.f}) {
        brush.part(Patch({{x - 9, 2}, {x - 9, -45}, {x + 9, -45}, {x + 9, 2}}, 0.5f), lighter(timber, 0.05f), 0.8f);
        brush.flat(Oval{{x * 0.35f, -20}, 2.2f, 2.2f}, gold);
    }
    for (float x : {-61.f, 61.f}) {                // windows with light behind their lattice
        brush.part(Patch({{x - 17, -14}, {x - 17, -46}, {x + 17, -46}, {x + 17, -14}}, 1), timber, 0.8f);
        brush.flat(Patch({{x - 14, -17}, {x - 14, -43}, {x + 14, -43}, {x + 14, -17}}, 0.5f), Color::hex(0xffe2a0));
        for (float bar : {-7.f, 0.f, 7.f}) brush.flat(Limb{{x + bar, -17}, {x + bar, -43}, 0.7f, 0.7f}, timber);
        for (float bar : {-25.f, -34.f}) brush.flat(Limb{{x - 14, bar}, {x + 14, bar}, 0.7f, 0.7f}, timber);
    }
    // The roof: sweeping eaves, rows of tiles, a ridge with upturned ends
    brush.flat(Patch({{-100, -56}, {100, -56}, {90, -66}, {-90, -66}}, 2), fade(Color::hex(0x1a1420), 0.45f));
    brush.part(Patch({{-120, -74}, {-104, -62}, {104, -62}, {120, -74}, {86, -92}, {62, -128}, {-62, -128}, {-86, -92}}, 2), tiles);
    for (int row = 0; row < 4; ++row) {
        float y = -70 - static_cast<float>(row) * 15, half = 104 - static_cast<float>(row) * 12;
        brush.flat(Limb{{-half, y}, {half, y}, 1.1f, 1.1f}, fade(darker(tiles, 0.6f), 0.55f));
    }
    for (int column = -10; column <= 10; ++column) {
        auto x = static_cast<float>(column);
        brush.flat(Limb{{x * 10.2f, -64}, {x * 5.9f, -126}, 1.5f, 1}, fade(lighter(tiles, 0.4f), 0.4f));
        brush.flat(Oval{{x * 10.2f, -63}, 2.7f, 2.5f}, lighter(tiles, 0.25f));
    }
    brush.part(Limb{{-66, -130}, {66, -130}, 4, 4}, darker(tiles, 0.25f));
    for (float side : {-1.f, 1.f}) {
        brush.part(Limb{{side * 66, -130}, {side * 78, -141}, 4, 1.5f}, darker(tiles, 0.25f), 0.9f);
        brush.part(Limb{{side * 112, -72}, {side * 126, -84}, 3, 1}, darker(tiles, 0.2f), 0.9f);
        brush.flat(Limb{{side * 30, -58}, {side * 30, -50}, 0.6f, 0.6f}, Color::hex(0x3a2420));
        brush.glow(Oval{{side * 30, -44}, 5, 6}, 8, fade(Color::hex(0xff8040), 0.5f));
        brush.part(Oval{{side * 30, -44}, 6, 7}, Color::hex(0xe04a34), 0.8f);
        brush.flat(Limb{{side * 30 - 3, -51}, {side * 30 + 3, -51}, 1, 1}, gold);
    }
    brush.part(Oval{{0, -137}, 5, 6}, gold, 0.9f);
}

}  // namespace art
