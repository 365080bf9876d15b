// Node trees from layout files ("uilayout/UI_x.xml" serves the name "UI_x.csb").
#pragma once
#include "engine/node.h"

namespace Layout {

// Tries the path as given, then below "uilayout/"; an empty node when there is none or it does not parse.
Node load(std::string_view path);
Node parse(std::string_view xml, std::string_view path = "layout");
bool exists(std::string_view path);

}  // namespace Layout
