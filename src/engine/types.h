// Points, sizes and colours. The origin is the lower left corner and y grows upwards.
#pragma once
#include <algorithm>
#include <cstdint>
#include <string>
#include <string_view>

struct Vec2 {
    float x = 0, y = 0;
    friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
    friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
    friend Vec2 operator*(Vec2 a, float k) { return {a.x * k, a.y * k}; }
    friend bool operator==(Vec2, Vec2) = default;
};

struct Size {
    float w = 0, h = 0;
    friend bool operator==(Size, Size) = default;
};

struct Rect {
    float x = 0, y = 0, w = 0, h = 0;
    bool contains(Vec2 p) const { return p.x >= x && p.y >= y && p.x < x + w && p.y < y + h; }
    Vec2 centre() const { return {x + w / 2, y + h / 2}; }
    Rect cut(const Rect& o) const {
        float left = std::max(x, o.x), bottom = std::max(y, o.y);
        return {left, bottom, std::max(0.f, std::min(x + w, o.x + o.w) - left), std::max(0.f, std::min(y + h, o.y + o.h) - bottom)};
    }
    friend bool operator==(const Rect&, const Rect&) = default;
};

struct Color {
    uint8_t r = 255, g = 255, b = 255, a = 255;
    static constexpr Color hex(uint32_t rgb) {     // 0xRRGGBB
        return {static_cast<uint8_t>(rgb >> 16), static_cast<uint8_t>(rgb >> 8), static_cast<uint8_t>(rgb), 255};
    }
    static Color parse(std::string_view text, Color fallback);   // "#FAE9C4", "FAE9C4" or "#FAE9C4C0"
    static Color parse(std::string_view text) { return parse(text, Color()); }
    std::string text() const;                      // "#FAE9C4"
    friend bool operator==(Color, Color) = default;
};

// A position in the plane after scaling, turning and moving: x' = a x + c y + tx, y' = b x + d y + ty.
struct Transform {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;
    Vec2 apply(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    Transform then(const Transform& outer) const { // this one first, then the outer one
        return {outer.a * a + outer.c * b,
                outer.b * a + outer.d * b,
                outer.a * c + outer.c * d,
                outer.b * c + outer.d * d,
                outer.a * tx + outer.c * ty + outer.tx,
                outer.b * tx + outer.d * ty + outer.ty};
    }
    Transform inverse() const;
    Rect bounds(Size size) const;                  // of the rectangle from the origin
    bool upright() const { return b == 0 && c == 0; }
};
