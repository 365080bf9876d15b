// The plain confirmation box, for where no panel can open: at the login, when the connection is lost, at the exit.
#pragma once
#include <functional>
#include <string_view>

#include "engine/node.h"

namespace Com_prompt {

// Over the parent, usually scene::root(). Each button closes the box, then calls its function.
Node alert(Node parent, std::string_view text, std::function<void()> ok, std::function<void()> cancel = {},
           std::string_view okTitle = "确认", std::string_view cancelTitle = "取消", int = 0);
Node alertOk(Node parent, std::string_view text, std::function<void()> ok = {}, std::string_view okTitle = "确认", int = 0);

}  // namespace Com_prompt

// Darkens all that lies below and keeps touches from it. What is added to it stands on top.
Node coverScreen(Node parent, int z = 10);

// The outermost panel that holds a node, since a page stands in a window; without any, the node itself.
Node windowOf(Node node);

// A layout in the middle of the screen, over the window it belongs to. A tap beside it closes it, or does nothing.
Node popUp(Node window, std::string_view layout, bool closesBeside = true);
