// Data that a design row holds as a text: {title="狼穴", list={{cmd={"npc", "N1010101"}}}, type=2}
#pragma once
#include <string_view>

#include "core/value.h"

// Braces with a named field are a record, whose other elements get the keys 1, 2 ...; all others are a list. Values are
// quoted texts, numbers, true and false. Nothing when the text holds anything else.
Value parseLiteral(std::string_view text);
