// Check boxes that are bound to a setting or to a text beside them.
#pragma once
#include <string_view>

#include "engine/widgets.h"

namespace MyUtil {

// The box shows the setting (1 is on) and saves each change at once. Its field "is_play" is true while it is off: what the
// box skips is then to be played.
void createCheckBox(CheckBox box, std::string_view key);

// A tap on the text "txt" in the box, or on another node, toggles the box; silently without "event".
void bindText2CheckBox(CheckBox box, bool event = true);
void bindNode2CheckBox(Node node, CheckBox box, bool event = true);

}  // namespace MyUtil
