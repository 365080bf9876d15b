// The screen: a design area that is scaled to the window, and the frame that draws it.
#pragma once
#include <functional>
#include <string>

#include "engine/types.h"

namespace View {

struct Options {
    bool window = true;                            // false: frames are drawn into memory only
    Size design{1134, 750};
    Size pixels{1134, 750};                        // of the window, or of the picture in memory
    std::string title;
};
bool open(const Options& options);                 // again: changes what is open
void close();

// Everything of the design area is always visible; a window of another shape shows more of the scene on two sides.
void setDesign(Size design);
Size design();
Size visible();                                    // design units
Vec2 origin();                                     // lower left corner of the visible area
inline Rect screen() { return {origin().x, origin().y, visible().w, visible().h}; }        // that area in the scene
inline Vec2 centre() { return screen().centre(); }
void resize(Size pixels);                          // as if the player had resized the window
void onResize(std::function<void()> handler);      // one handler, the application's
void onAway(std::function<void(bool away)> handler);   // the player left the program (home key, minimised) or came back; one handler
void setAway(bool away);                           // as if the player had done so

// One turn of everything: input, what onFrame added, timers, actions, drawing, removal of dead nodes.
// False when the player closed the window.
bool frame(bool draw = true);
void onFrame(std::function<void()> handler);       // polled once a frame, in the order added (sockets, HTTP ...)
void clearFrameHandlers();
void setFrameRate(int framesPerSecond);
void setRunning(bool on);                          // off: frame() only listens to the window, for a game in the background
bool savePicture(const std::string& path);         // the last drawn frame as PNG
void openAddress(const std::string& url);          // in the system's browser; http and https only

// The system's clipboard; without a window, one of the program's own.
void setClipboard(const std::string& text);
std::string clipboard();

}  // namespace View
