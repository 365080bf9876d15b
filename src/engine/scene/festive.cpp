// Lacquer with golden waves and sparks: what tells an event from the everyday windows while its painting is missing.
#include "engine/scene/festive.h"

#include <algorithm>
#include <map>

#include "engine/scene/inks.h"

namespace {

using namespace inks;
using namespace shape;

constexpr float kCorner = 7;

struct Lacquer {
    Color top, bottom, light;
};
constexpr Lacquer kWine{Color::hex(0x4e1a26), Color::hex(0x2a121e), Color::hex(0xe0562e)};
constexpr Lacquer kViolet{Color::hex(0x33235c), Color::hex(0x1b1636), Color::hex(0xb850b8)};
constexpr Lacquer kJade{Color::hex(0x14434a), Color::hex(0x0f252f), Color::hex(0x38b090)};
constexpr Lacquer kNight{Color::hex(0x282648), Color::hex(0x141a2a), Color::hex(0x7a4a86)};

Rect areaOf(const Painter& p) { return {0, 0, p.size().w, p.size().h}; }

// Rows of rings that overlap like scales, each row in front of the one above. Answers how much of a line is at a point.
float waves(float x, float y, float radius) {
    constexpr float kRings = 3;
    const float step = radius / 2;
    const int nearest = static_cast<int>(y / step);
    for (int row = nearest + 2; row >= nearest; --row) {
        const float across = std::fmod(x + static_cast<float>(row % 2) * radius, 2 * radius) - radius;
        const float far = length(across, y - static_cast<float>(row) * step);
        if (far > radius + 1) continue;
        const float gap = radius / kRings;
        const float ring = std::max(1.f, std::round(far / gap)) * gap;
        return std::clamp(1.1f - std::fabs(far - ring), 0.f, 1.f);
    }
    return 0;
}

// Spread evenly and yet in no rows, and the same each time.
void sparks(Painter& p, const Rect& field, int count) {
    constexpr float kAcross = 0.7548777f, kDown = 0.5698403f;
    for (int i = 1; i <= count; ++i) {
        const auto n = static_cast<float>(i);
        const Vec2 at{field.x + field.w * std::fmod(n * kAcross, 1.f), field.y + field.h * std::fmod(n * n * kDown, 1.f)};
        const float reach = 3 + static_cast<float>(i % 3) * 1.6f;
        p.within(Rect{at.x - reach, at.y - reach, 2 * reach, 2 * reach}.cut(areaOf(p)));
        p.fill(star(at, reach, 4, 0.28f), fade(kGoldLight, i % 2 ? 0.42f : 0.22f));
    }
    p.within(areaOf(p));
}

void frame(Painter& p, float strength) {
    const Box box{areaOf(p), kCorner};
    p.cut(box);
    p.stroke(box, 1, Ramp(fade(kGold, strength), fade(kGoldDark, strength)));
}

// Calm and dark at the left, where the words stand.
void banner(Painter& p, const Lacquer& lacquer) {
    const float w = p.size().w;
    const float h = p.size().h;
    p.softly(4, [&](Painter& small) {
        const Box all{{-9, -9, w + 18, h + 18}, 0};
        small.fill(all, Ramp(lacquer.top, lacquer.bottom));
        small.spot(all, {w * 0.84f, h}, {w * 0.6f, h * 2.2f}, fade(lacquer.light, 0.5f));
    });
    p.within({w / 2, 0, w / 2, h});
    p.paint(Ramp(fade(kGold, 0.02f), fade(kGold, 0.3f)), [&](float x, float y) { return waves(x, y, 30) * std::max(0.f, 2 * x / w - 1); });
    sparks(p, {w * 0.5f, 6, w * 0.48f, h * 0.2f}, 7);
    frame(p, 0.75f);
}

// Light from above, and waves in the lower corners: the middle is for words and buttons.
void poster(Painter& p) {
    const float w = p.size().w;
    const float h = p.size().h;
    p.softly(6, [&](Painter& small) {
        const Box all{{-9, -9, w + 18, h + 18}, 0};
        small.fill(all, Ramp(kNight.top, kNight.bottom));
        small.spot(all, {w / 2, h * 0.12f}, {std::max(w, h) * 0.7f, h * 0.95f}, fade(kNight.light, 0.5f));
    });
    const float sea = std::min(h * 0.3f, 120.f);
    p.within({0, h - sea, w, sea});
    p.paint(Ramp(fade(kGold, 0), fade(kGold, 0.26f)), [&](float x, float y) {
        const float aside = 2 * x / w - 1;
        return waves(x, y, 36) * aside * aside;
    });
    const int count = static_cast<int>(w * h / 60000) + 1;
    sparks(p, {12, 12, w * 0.16f, h * 0.62f}, count);
    sparks(p, {w * 0.84f - 12, 24, w * 0.16f, h * 0.56f}, count + 1);
    frame(p, 0.45f);
}

// Rays around what a poster shows off.
void halo(Painter& p) {
    constexpr float kRays = 14;
    const float radius = p.size().w / 2;
    p.softly(3, [&](Painter& small) {
        small.paint(Color::hex(0xffc060), [&](float x, float y) {
            const float near = 1 - length(x - radius, y - radius) / radius;
            if (near <= 0) return 0.f;
            const float ray = std::clamp(0.5f + 1.4f * std::cos(std::atan2(y - radius, x - radius) * kRays), 0.f, 1.f);
            const float outside = std::min(1.f, (1 - near) * 3.5f);    // the rays do not meet in a point
            return near * near * (0.32f * ray * outside * outside + 0.36f * near);
        });
    });
}

}  // namespace

const Surface* Festive::findSurface(std::string_view name) {
    static const std::map<std::string_view, Surface> all = {
        {"banner", {[](Painter& p) { banner(p, kWine); }}},
        {"banner.violet", {[](Painter& p) { banner(p, kViolet); }}},
        {"banner.jade", {[](Painter& p) { banner(p, kJade); }}},
        {"poster", {poster}},
        {"halo", {halo, 0, 0, Surface::Square}},
    };
    auto found = all.find(name);
    return found == all.end() ? nullptr : &found->second;
}
