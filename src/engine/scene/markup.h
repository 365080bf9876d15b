// Reads the markup of rich texts into runs.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/types.h"

struct Run {
    enum Kind : uint8_t { Words, Break, Picture };
    Kind kind = Words;
    std::string text;                              // words, or the name of the picture
    Color color;
    float size = 0;                                // of the font
    std::string font, href;
    bool underline = false;
    Size area;                                     // of the picture; 0: its own
};

// "base" has the looks of text outside all tags.
std::vector<Run> readMarkup(std::string_view markup, const Run& base);
