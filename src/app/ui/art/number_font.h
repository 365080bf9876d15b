// Numbers in the operator's bitmap fonts ("uifont/baoji.fnt"), in which a letter stands for a whole word.
#pragma once
#include <string>
#include <string_view>

#include "engine/node.h"

namespace NumberFont {

// Its anchor is its middle; its fields "font" and "text" tell what it shows. Without the font's file it is a text in that
// font's colour, with the words written out.
Node create(std::string_view font, const std::string& text);

}  // namespace NumberFont
