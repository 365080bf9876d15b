// The look of everything that has no picture of its own: one dark, readable, consistent style.
#pragma once
#include <string_view>

#include "engine/types.h"

class Canvas;

namespace Skin {

// Surfaces by name: "window", "title", "panel", "cell", "cell.selected", "button", "button.pressed",
// "button.primary", "tab", "tab.selected", "check", "check.on", "bar", "bar.fill", "slider.knob", "input",
// "close", "item.0" to "item.7" (quality) ...
void draw(Canvas& canvas, std::string_view surface, const Transform& at, Size size, Color tint);

// The stand-in for a missing picture: by its name an icon, a head, a bar, a background ...
void drawMissing(Canvas& canvas, std::string_view picture, const Transform& at, Size size, Color tint);

extern const Color text, textDim, textTitle, textGood, textBad, textGold;

}  // namespace Skin
