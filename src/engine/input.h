// Touches and keys that concern the whole screen. Widgets get theirs through Node::onClick and onTouch.
#pragma once
#include "engine/node.h"

namespace Input {

// Sees touches in drawing order, nodes on top first, and goes on while its node is invisible; it ends with the
// node. "began" answers whether it claims the touch (without it: always); the other calls come only for claimed
// touches. A listener that swallows keeps the touch it claims from everything below.
struct Listener {
    std::function<bool(const Touch&)> began;
    std::function<void(const Touch&)> moved, ended, cancelled;
    bool swallow = false;
};
void listen(Node owner, Listener listener);
void takeAsGesture(const Touch& touch);            // while it moves: its end taps nothing

const Touch& lastTap();                            // the end of the last one that pressed something
bool isActing();                                   // what runs now answers a touch or a key

// Key codes are those of the design data. No key is raised while an edit box has the focus.
constexpr int kEscape = 6;
constexpr int keyCode(char key) {                  // 'A' and 'a' are the same key
    char small = key >= 'A' && key <= 'Z' ? static_cast<char>(key + 'a' - 'A') : key;
    return small >= 'a' && small <= 'z' ? 124 + small - 'a' : 72 + small - ',';
}
void onKey(Node owner, std::function<void(int code, bool down)> handler);

// Fed by the window and by tests.
void touch(Touch::Phase phase, Vec2 point, int id = 0);
void tap(Vec2 point);                              // began and ended at once
void cancelTouches();                              // the window has gone away: nobody will tell of their end
void wheel(Vec2 point, float notches);             // up is positive
void key(int code, bool down);

// For the focused edit box.
void text(std::string_view typed);
void compose(std::string_view typing);             // shown while an input method still waits for the choice
void erase(bool next = false);                     // the character before the cursor, or behind it
void enter();
void moveCursor(int characters, bool select = false);          // "select": what it passes is selected
void moveCursorByLines(int lines);                 // down is positive
void selectAll();
void copy(bool cut = false);                       // what is selected, else the whole text, unless it is a password
void paste();

}  // namespace Input
