// Links in rich texts: "event:", a verb and its arguments with "_" between them, or a link command with ",".
#pragma once
#include <string_view>

#include "engine/node.h"

namespace MyUtil {

void clickUrl(std::string_view link, Node target = {});        // the target is the text that holds the link

}  // namespace MyUtil
