// Words in a colour, and the green and red that tell whether a condition is met.
//
//     colored(title, "#00FFFF")        colored(title, Skin::textGold)        colored(price, hasDiamonds(price))
//
// The words are markup: what a player wrote goes through shownName() or escapeMarkup() first.
#pragma once
#include <concepts>
#include <string>
#include <string_view>

#include "core/format.h"
#include "engine/types.h"

inline constexpr char kMetColor[] = "#00FF00", kNotMetColor[] = "#FF0000";

inline const char* metColor(bool met) { return met ? kMetColor : kNotMetColor; }       // for markup
inline Color metTint(bool met) { return met ? Color{0, 255, 0} : Color{255, 0, 0}; }   // for a plain text

inline std::string colored(const Value& markup, std::string_view color) {
    return formatText("<font color='%s'>%s</font>", {color, markup});
}
inline std::string colored(const Value& markup, Color color) { return colored(markup, color.text()); }
// A plain bool would also take a colour that is written as a literal.
std::string colored(const Value& markup, std::same_as<bool> auto met) { return colored(markup, metColor(met)); }
