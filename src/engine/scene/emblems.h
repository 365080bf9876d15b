// Round stand-ins that tell buttons apart: a coloured orb, a drawing or a character on it, a caption across its foot.
#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/scene/surfaces.h"

struct Emblem {
    Color color;
    std::string glyph;                             // a surface, or a character
    std::string caption;
};

inline Color tinted(Color color, Color tint) {
    auto mix = [](uint8_t a, uint8_t b) { return static_cast<uint8_t>(a * b / 255); };
    return {mix(color.r, tint.r), mix(color.g, tint.g), mix(color.b, tint.b), tint.a};
}

inline Color paler(Color color) {
    auto pale = [](uint8_t part) { return static_cast<uint8_t>(part + (255 - part) * 2 / 5); };
    return {pale(color.r), pale(color.g), pale(color.b), color.a};
}

// What a file of res says of each name: "name what it says", a line each, as in emblems.txt, glyphs.txt and captions.txt.
using NamedLines = std::map<std::string, std::string, std::less<>>;
NamedLines readNamedLines(std::string_view path);

namespace Emblems {

constexpr std::string_view kPrefix = "emblem:";

// By a name of res/emblems.txt, or by the prefix and what such a line says.
std::optional<Emblem> find(std::string_view name, const std::string& defaultCaption);
Emblem ofName(const std::string& caption);         // for what has no line: its first character, on a colour of its own
void draw(Canvas& canvas, const Emblem& emblem, const Transform& at, Size size, Color tint);

const Surface* findSurface(std::string_view name); // the orb's parts and the drawings

}  // namespace Emblems
