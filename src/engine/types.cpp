/*
 * Turns colours into hex text and back, and inverts transforms and finds the upright box around a
 * transformed rectangle.
 */
#include "engine/types.h"

#include <charconv>
#include <cmath>
#include <cstdio>

Color Color::parse(std::string_view text, Color fallback) {
    if (text.starts_with('#')) text.remove_prefix(1);
    else if (text.starts_with("0x")) text.remove_prefix(2);
    uint32_t number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number, 16);
    // The whole text must be hex digits: "12G456" stops at the G and gives the fallback, as does
    // an empty text.
    if (error != std::errc() || end != text.data() + text.size()) return fallback;
    if (text.size() == 6) return hex(number);
    if (text.size() != 8) return fallback;
    // With "FAE9C4C0" the shift leaves FAE9C4 for the colour, and the low byte C0 becomes an alpha
    // of 192.
    Color color = hex(number >> 8);
    color.a = static_cast<uint8_t>(number);
    return color;
}

std::string Color::text() const {
    // Seven characters and the closing zero just fit; alpha is not written.
    char buffer[8];
    std::snprintf(buffer, sizeof buffer, "#%02X%02X%02X", r, g, b);
    return buffer;
}

Transform Transform::inverse() const {
    float area = a * d - b * c;
    if (area == 0) return {0, 0, 0, 0, -1e9f, -1e9f};          // squeezed to nothing: no point lies in it
    Transform t{d / area, -b / area, -c / area, a / area, 0, 0};
    // The move is undone last, so it goes through the inverted matrix with its sign turned.
    t.tx = -(t.a * tx + t.c * ty);
    t.ty = -(t.b * tx + t.d * ty);
    return t;
}

Rect Transform::bounds(Size size) const {
    // A negative scale mirrors: with a = -2, a width of 10 and tx = 0 the box starts at -20 and is
    // 20 wide.
    if (upright()) return {tx + std::min(0.f, a * size.w), ty + std::min(0.f, d * size.h), std::fabs(a * size.w), std::fabs(d * size.h)};
    Vec2 p[4] = {apply({0, 0}), apply({size.w, 0}), apply({0, size.h}), apply({size.w, size.h})};
    float left = p[0].x;
    float right = p[0].x;
    float bottom = p[0].y;
    float top = p[0].y;
    for (Vec2 q : p) {
        left = std::min(left, q.x);
        right = std::max(right, q.x);
        bottom = std::min(bottom, q.y);
        top = std::max(top, q.y);
    }
    return {left, bottom, right - left, top - bottom};
}
