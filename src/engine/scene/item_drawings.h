// What stands for an item without a picture: the drawing that "res/items.txt" gives for its name, and a character of the name.
#pragma once
#include <string>
#include <string_view>

struct ItemDrawing {
    std::string surface;                           // empty: the name tells of no drawing
    std::string character;                         // or a sum of money; empty: the drawing says it all
    bool framed = false;                           // the character stands within the drawing, not at its corner

    static ItemDrawing of(std::string_view name);
    static ItemDrawing ofSkill(std::string_view name);         // by "res/skills.txt"
};
