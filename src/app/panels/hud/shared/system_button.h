// What the buttons of the top grid and of the function grid take from their row of SysOpens.
#pragma once
#include <string>

#include "engine/widgets.h"

namespace SystemButton {

constexpr float kSide = 72;

std::string picture(const Value& row);
Button create(const Value& row);                   // named by the row's id; its field "data" is the row
void runOpeningCommand(const Value& row, bool again);      // of a row with "needOpen"; again: its button was there already

}  // namespace SystemButton
