// What the list of buffs says of one: mostly the words of its row, for some what the player's own state makes of it.
#pragma once
#include <string>
#include <vector>

#include "core/value.h"

struct BuffTexts {
    std::string name;
    std::string title;                             // the name with its layers
    std::string text;                              // in the list
    std::string tip;                               // while its icon is pressed
};
BuffTexts buffTexts(const Value& buff);

std::vector<std::string> vipIcons();               // of the cards that run, then of the VIP level
