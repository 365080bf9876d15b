// Colours as numbers, and texts without their markup.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include "core/value.h"
#include "engine/types.h"

namespace game {

// Colours as numbers 0xRRGGBB
Color getColor(uint32_t rgb);
Color getColor4(uint32_t rgb);
Color getColorAndAlpha(uint32_t argb);             // above 0xFFFFFF the top byte is the alpha
std::string getColor16(const Value& red = {}, const Value& green = {}, const Value& blue = {});   // "RRGGBB"; a missing part is 255

struct PlainText { std::string text; int tags; };
PlainText clearHtmlText(std::string_view text);

}  // namespace game
