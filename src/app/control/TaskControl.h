// The tasks of the player.
#pragma once
#include "core/value.h"

namespace TaskControl {

Value getTaskById(Key id);                         // an accepted task, or nothing

}  // namespace TaskControl
