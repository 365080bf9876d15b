#include "native/art/effect.h"

#include <array>

#include "engine/skin.h"

namespace art {

namespace {

struct Band {                                      // a ring lying on the ground
    Vec2 centre;
    float rx, ry, thick;
    float operator()(float x, float y) const { return std::fabs(Oval{centre, rx, ry}(x, y)) - thick; }
    Rect bounds() const { return {centre.x - rx - thick, centre.y - ry - thick, 2 * (rx + thick), 2 * (ry + thick)}; }
};

// Sparks that rise from a ring, each at its own time.
void sparks(Brush& brush, Color color, float moment, float wide, float high) {
    for (int i = 0; i < 9; ++i) {
        float own = std::fmod(moment + static_cast<float>(i) * 0.381966f, 1.f), angle = static_cast<float>(i) * 2.39996f;
        Vec2 at{std::cos(angle) * wide, std::sin(angle) * wide * 0.35f - own * high};
        float much = std::sin(own * kTurn / 2);
        brush.glow(Oval{at, 0.8f, 1.2f}, 3.5f, fade(lighter(color, 0.5f), much));
    }
}

Color coreOf(Color color) { return lighter(color, 0.75f); }
float swellAt(float moment) { return std::sin(std::clamp(moment, 0.f, 1.f) * kTurn / 2); }  // from 0 to 1 and back

void ring(Brush& brush, Color color, float moment) {
    brush.glow(Oval{{0, 0}, 30, 12}, 14, fade(color, 0.25f));
    for (int i = 0; i < 12; ++i) {         // beads that run around
        float angle = (static_cast<float>(i) + moment * 2) * kTurn / 12;
        brush.glow(Oval{{std::cos(angle) * 38, std::sin(angle) * 16}, 1.5f, 1.2f}, 4, fade(coreOf(color), i % 2 ? 0.9f : 0.55f));
    }
    brush.glow(Band{{0, 0}, 38, 16, 0.6f}, 5, fade(color, 0.8f));
    sparks(brush, color, moment, 34, 46);
}

void burst(Brush& brush, Color color, float moment) {
    const float grown = std::sqrt(moment);
    brush.glow(Oval{{0, 0}, 6 + grown * 12, 6 + grown * 12}, 22, fade(color, 0.7f * swellAt(moment)));
    for (int i = 0; i < 10; ++i) {
        float angle = static_cast<float>(i) * kTurn / 10 + 0.2f, far = 10 + grown * 38, length = 16 * (1 - moment) + 3;
        Vec2 way{std::sin(angle), std::cos(angle)};
        brush.glow(Limb{way * (far - length), way * far, 0.6f, 1.8f}, 4, fade(coreOf(color), 1 - moment * moment));
    }
}

void pillar(Brush& brush, Color color, float moment) {
    brush.glow(Oval{{0, 18}, 26, 9}, 8, fade(color, 0.5f));
    brush.glow(Limb{{0, 16}, {0, -44}, 9, 5}, 13, fade(color, 0.55f));
    brush.glow(Limb{{0, 16}, {0, -50}, 2.5f, 1}, 6, fade(coreOf(color), 0.75f));
    brush.move({0, 14});
    sparks(brush, color, moment, 17, 62);
}

void slash(Brush& brush, Color color, float moment) {
    for (float side : {0.f, 2.6f}) {
        float turn = moment * 4.5f + side;
        for (int i = 0; i < 14; ++i) {
            float angle = turn - static_cast<float>(i) * 0.13f, share = 1 - static_cast<float>(i) / 14;
            brush.glow(Oval{{std::cos(angle) * 40, std::sin(angle) * 26}, 1 + share * 2.2f, 1 + share * 2.2f}, 4 * share + 1,
                       fade(mix(color, coreOf(color), share), share * (1 - moment * 0.6f)));
        }
    }
}

void flame(Brush& brush, Color color, float moment) {
    brush.glow(Oval{{0, 14}, 20, 8}, 16, fade(color, 0.4f));
    for (int i = 0; i < 7; ++i) {
        float own = std::fmod(moment + static_cast<float>(i) * 0.29f, 1.f), x = (static_cast<float>(i) - 3) * 8;
        float high = 30 * std::sin(own * kTurn / 2) * (1 - std::fabs(x) / 50);
        brush.glow(Limb{{x, 14}, {x + std::sin(own * 9) * 4, 10 - high}, 5, 1}, 5, fade(mix(color, coreOf(color), 0.35f), 0.6f));
    }
}

void ice(Brush& brush, Color color, float moment) {
    brush.glow(Oval{{0, 14}, 30, 10}, 10, fade(color, 0.35f * swellAt(moment)));
    for (int i = 0; i < 7; ++i) {
        float x = (static_cast<float>(i) - 3) * 11;
        float rise = std::clamp(moment * 3 - std::fabs(x) / 40, 0.f, 1.f) * (moment > 0.75f ? (1 - moment) * 4 : 1);
        float high = (42 - std::fabs(x) * 0.6f) * rise, foot = 14 + (i % 2 ? 5.f : -3.f);
        if (high < 2) continue;
        brush.part(Patch({{x - 4.5f, foot}, {x * 1.15f, foot - high}, {x + 4.5f, foot}}, 0.6f), mix(color, coreOf(color), 0.45f), 0.6f,
                   0.35f);
        brush.flat(Limb{{x - 1.5f, foot - 2}, {x * 1.12f - 0.4f, foot - high * 0.85f}, 0.8f, 0.3f}, fade(Color::hex(0xffffff), 0.7f));
    }
}

}  // namespace

Color lightColor(int number) {
    constexpr uint32_t kColors[] = {0xffc04a, 0x5fc8ff, 0xff6a4a, 0xb980ff, 0x6ff09a, 0xfff0a0, 0xff80c0, 0x80f0f0};
    return Color::hex(kColors[static_cast<unsigned>(number) * 2654435761u >> 29]);
}

void paintLight(Brush brush, Light kind, Color color, float moment) {
    switch (kind) {
        case Light::Ring: return ring(brush, color, moment);
        case Light::Burst: return burst(brush, color, moment);
        case Light::Pillar: return pillar(brush, color, moment);
        case Light::Slash: return slash(brush, color, moment);
        case Light::Flame: return flame(brush, color, moment);
        default: return ice(brush, color, moment);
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
    Color silk = mix(Skin::quality(quality), Color::hex(0x7a5a48), quality ? 0.12f : 0.45f), cord = Color::hex(0xf0cf7a);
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
