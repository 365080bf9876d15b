// What the screens of the war for the holy domain share.
#pragma once
#include <string>

#include "app/util.h"
#include "core/value.h"

namespace CityWar {

inline constexpr char kBattle[] = "hd024", kSignUp[] = "hd024_1";      // its two activities
inline constexpr char kHolyCity[] = "m82601", kOuterCity[] = "m90201", kInnerCity[] = "m90202";
inline constexpr size_t kTableRows = 10;

// "morv_s2" shows as "s2".
inline std::string serverOf(const Value& text) {
    std::string server = text.str();
    return server.substr(server.rfind('_') + 1);
}

// A text of several lines as markup.
inline std::string joinLines(const Value& lines) {
    std::string markup;
    for (const Value& line : lines.items()) util::addPart(markup, "<br/>", line.str());
    return markup;
}

}  // namespace CityWar
