// The colours that the skin's surfaces and icons have in common, and the outline that most of them begin with.
#pragma once
#include <algorithm>

#include "engine/scene/painter.h"

namespace inks {

constexpr Color ink(uint32_t rgb, int alpha = 255) {
    Color color = Color::hex(rgb);
    color.a = static_cast<uint8_t>(alpha);
    return color;
}
inline constexpr Color kWhite = ink(0xffffff);
inline constexpr Color kLine = ink(0x4b5c73), kLineDark = ink(0x2c3849);
inline constexpr Color kGold = ink(0xd6ae66), kGoldLight = ink(0xffe6ad), kGoldDark = ink(0x7d6136);

inline shape::Box whole(const Painter& p, float radius) {
    return {{0, 0, p.size().w, p.size().h}, std::min(radius, std::min(p.size().w, p.size().h) / 2)};
}

}  // namespace inks
