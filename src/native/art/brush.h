// Painting figures part by part, each with a dark edge. Coordinates are points from where the figure stands, x to the
// right and y down, so most of it lies above 0.
#pragma once
#include <cmath>
#include <numbers>

#include "engine/rects.h"
#include "engine/scene/painter.h"

namespace art {

inline constexpr float kTurn = 2 * std::numbers::pi_v<float>;  // a whole one, in radians

// A shape answers how far a point lies outside of it; inside that is below 0.
struct Oval {
    Vec2 centre;
    float rx = 1, ry = 1, turn = 0;                // radians, clockwise
    float operator()(float x, float y) const {
        x -= centre.x;
        y -= centre.y;
        if (turn != 0) {
            const float cosine = std::cos(turn), sine = std::sin(turn);
            const float turnedX = x * cosine + y * sine;
            y = y * cosine - x * sine;
            x = turnedX;
        }
        float far = shape::length(x / rx, y / ry);
        return far < 1e-4f ? -std::min(rx, ry) : far * (far - 1) / std::max(1e-4f, shape::length(x / (rx * rx), y / (ry * ry)));
    }
    Rect bounds() const {
        float r = turn != 0 ? std::max(rx, ry) : 0, w = std::max(rx, r), h = std::max(ry, r);
        return {centre.x - w, centre.y - h, 2 * w, 2 * h};
    }
};

struct Limb {                                      // round at both ends, as thick as said at each
    Vec2 from, to;
    float thick = 4, thin = 4;
    float operator()(float x, float y) const {
        const auto [share, far] = shape::nearestOn(from, to, x, y);
        return far - (thick + (thin - thick) * share);
    }
    Rect bounds() const {
        float r = std::max(thick, thin);
        return {std::min(from.x, to.x) - r, std::min(from.y, to.y) - r, std::fabs(to.x - from.x) + 2 * r, std::fabs(to.y - from.y) + 2 * r};
    }
};

struct Patch {                                     // a polygon with round corners
    shape::Polygon outline;
    float round = 2;
    Patch(std::vector<Vec2> points, float radius = 2) : outline{std::move(points)}, round(radius) {}
    float operator()(float x, float y) const { return outline(x, y) - round; }
    Rect bounds() const {
        float left = 1e9f, top = 1e9f, right = -1e9f, bottom = -1e9f;
        for (Vec2 point : outline.points) {
            left = std::min(left, point.x);
            right = std::max(right, point.x);
            top = std::min(top, point.y);
            bottom = std::max(bottom, point.y);
        }
        return {left - round, top - round, right - left + 2 * round, bottom - top + 2 * round};
    }
};

inline Patch block(float left, float top, float right, float bottom) {
    return Patch({{left, top}, {right, top}, {right, bottom}, {left, bottom}}, 0.5f);
}

template <class A, class B> struct Without {       // one shape where the other is not
    A a;
    B b;
    float operator()(float x, float y) const { return std::max(a(x, y), -b(x, y)); }
    Rect bounds() const { return a.bounds(); }
};

template <class A, class B> struct Within {        // one shape where the other is too
    A a;
    B b;
    float operator()(float x, float y) const { return std::max(a(x, y), b(x, y)); }
    Rect bounds() const { return a.bounds(); }
};

template <class A, class B> struct Joined {        // two shapes that flow into each other
    A a;
    B b;
    float soft = 4;
    float operator()(float x, float y) const {
        const float first = a(x, y), second = b(x, y), near = std::max(0.f, soft - std::fabs(first - second));
        return std::min(first, second) - near * near / (4 * soft);
    }
    Rect bounds() const {
        const Rect both = around(a.bounds(), b.bounds());
        return {both.x - 1, both.y - 1, both.w + 2, both.h + 2};
    }
};

inline Color mix(Color a, Color b, float share) {
    auto part = [&](uint8_t x, uint8_t y) {
        return static_cast<uint8_t>(std::lround(static_cast<float>(x) + (static_cast<float>(y) - static_cast<float>(x)) * share));
    };
    return {part(a.r, b.r), part(a.g, b.g), part(a.b, b.b), part(a.a, b.a)};
}
inline Color darker(Color color, float by) { return mix(color, {20, 14, 30, color.a}, by); }
inline Color lighter(Color color, float by) { return mix(color, {255, 246, 225, color.a}, by); }

inline Color oneOf(std::initializer_list<uint32_t> colors, int variant) {
    return Color::hex(colors.begin()[static_cast<size_t>(variant) % colors.size()]);
}

class Brush {
public:
    Brush(Painter& painter, Vec2 origin) : painter_(painter), origin_(origin) {}

    // Lit from the upper left, with an edge in a darker tone of its own colour.
    template <class Shape> void part(const Shape& shape, Color color, float edge = 1.1f, float shade = 0.55f) {
        Rect area = shape.bounds();
        within(area, edge + 1);
        Color ink = darker(color, 0.68f);
        if (edge > 0) painter_.fill([&](float x, float y) { return shape(x - origin_.x, y - origin_.y) - edge; }, ink);
        auto placed = [&](float x, float y) { return shape(x - origin_.x, y - origin_.y); };
        within(area, 0);
        painter_.fill(placed, {lighter(color, 0.16f), darker(color, 0.36f * shade)});
        within(area, 1);
        float reach = std::min(area.w, area.h) * 0.45f;
        painter_.paint(fade(darker(color, 0.5f), shade), [&](float x, float y) {      // the side away from the light
            float inside = placed(x, y);
            if (inside > 0.5f) return 0.f;
            float shifted = placed(x + reach * 0.55f, y + reach * 0.35f);
            return std::clamp(0.5f - inside, 0.f, 1.f) * std::clamp(shifted / reach + 0.35f, 0.f, 1.f);
        });
    }
    template <class Shape> void flat(const Shape& shape, Color color) {
        within(shape.bounds(), 1);
        painter_.fill([&](float x, float y) { return shape(x - origin_.x, y - origin_.y); }, color);
    }
    template <class Shape> void glow(const Shape& shape, float reach, Color color) {
        within(shape.bounds(), reach);
        painter_.paint(color, [&](float x, float y) {
            float far = std::clamp(1 - std::max(0.f, shape(x - origin_.x, y - origin_.y)) / reach, 0.f, 1.f);
            return far * far;
        });
    }
    void move(Vec2 by) { origin_ = origin_ + by; }

private:
    void within(const Rect& r, float pad) { painter_.within({r.x + origin_.x - pad, r.y + origin_.y - pad, r.w + 2 * pad, r.h + 2 * pad}); }

    Painter& painter_;
    Vec2 origin_;
};

}  // namespace art
