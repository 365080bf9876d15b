// Things that fly over the screen to where they now belong.
#pragma once
#include "core/value.h"

namespace MyUtil {

void runRMBAction(const Value& itemId);            // a red packet, into the bag

}  // namespace MyUtil
