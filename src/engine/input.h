// Touches and keys that concern the whole screen. Widgets get theirs through Node::onClick and onTouch.
#pragma once
#include "engine/node.h"

namespace Input {

// Sees touches in drawing order, nodes on top first, and goes on while its node is invisible; it ends with the
// node. "began" answers whether it claims the touch; the other calls come only for claimed touches. A listener
// that swallows keeps the touch from everything below.
struct Listener {
    std::function<bool(const Touch&)> began;
    std::function<void(const Touch&)> moved, ended, cancelled;
    bool swallow = false;
};
void listen(Node owner, Listener listener);

// Key codes are those of the design data: Escape 6, A 124 ... No key is raised while an edit box has the focus.
void onKey(Node owner, std::function<void(int code, bool down)> handler);

// Fed by the window and by tests.
void touch(Touch::Phase phase, Vec2 point, int id = 0);
void tap(Vec2 point);                              // began and ended at once
void key(int code, bool down);
void text(std::string_view typed);                 // for the focused edit box
void erase();                                      // backspace there
void enter();                                      // return there

}  // namespace Input
