// Link commands of design tables, tasks and guides: a verb and its arguments, as {"goto", "m10101", 40, 46}.
#pragma once
#include "core/value.h"

namespace MyUtil {

void clickTaskAction(const Value& command);        // anything but a known command does nothing

}  // namespace MyUtil
