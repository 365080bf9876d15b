// Characters: measured at their design size, so that layouts are the same on every screen, and drawn from
// atlases made at the screen's density.
#pragma once
#include <string>
#include <string_view>

#include "engine/types.h"

class Canvas;

namespace Glyphs {

struct Style {
    std::string font;                              // a file, or "title"; empty or unknown: the system's Chinese font
    float size = 20;
    float outline = 0;
    Color outlineColor{0, 0, 0, 255};
    float letterSpacing = 0;
};

float width(std::string_view text, const Style& style);       // of one line
float lineHeight(const Style& style);
float ascent(const Style& style);
// One line from its lower left corner.
void draw(Canvas& canvas, const Transform& at, Vec2 corner, std::string_view text, const Style& style, Color color);
Color readable(Color color);                       // what text of that colour is drawn in, for the line under it

// The same, character by character.
class Ruler {
public:
    explicit Ruler(const Style& style);
    float width(char32_t c) const;

private:
    void* font_;
    float size_, spacing_;
};
bool mayBreak(char32_t before, char32_t after);                // a line may end between these two

// The next character; moves "at" behind it. Bytes that are no UTF-8 read as U+FFFD.
char32_t next(std::string_view text, size_t& at);
std::string first(std::string_view text);          // the first character; nothing of an empty text

}  // namespace Glyphs
