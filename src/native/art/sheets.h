// Numbered art: the sheets of bodies, weapons, wings and effects with the frames in them.
//
// The number of a figure's part is its id * 100 + the action's state. A sheet is a picture ("cloth/100000.png") with a
// list beside it ("cloth/100000.json": a row for each of up to five directions, of frames [x, y, width, height,
// offset x, offset y, 2 when it stands turned]). Where there is none, the program paints one.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/widgets.h"

class FrameData {
public:
    enum Field { X, Y, Width, Height, OffsetX, OffsetY, Turn, kFields };
    static constexpr int kTurned = 2;

    FrameData() = default;                         // nothing
    explicit operator bool() const { return frames_ > 0; }
    int FrameCount() const { return frames_; }
    int DirCount() const { return directions_; }
    int GetValue(int direction, int frame, int field) const;
    bool painted() const { return !values_; }

private:
    friend struct SheetReader;
    int frames_ = 0, directions_ = 0;
    Size cell_;                                    // of a painted sheet, whose frames are all alike
    Vec2 feet_;
    std::shared_ptr<const std::vector<int>> values_;
};

// Who wears a part, for the painted ones.
struct Wearer {
    int creature = -1;                             // an art::Creature; below 0 it is a person
    int job = 0;
    bool male = true, old = false;
    int hat = 0;                                   // an art::Hat
    uint32_t coat = 0;                             // a creature's colour; without one "tint" chooses
    int tint = -1;                                 // -1: the number of its look
};

namespace CCBinManager {
FrameData getFrameData(int group, int number);
}
namespace CCCacheManager {
// The name of the picture to load. Of a painted sheet it has only the row of one direction, since most are never seen; for a
// large figure in a window with "fine" times as many pixels. What is not on the device is asked for.
std::string addImage(std::string_view sheet, const Wearer& wearer, int direction);
std::string addImage(std::string_view sheet, int direction = 0, int fine = 1);
bool has(std::string_view sheet);                  // on the device, with its list
void fetch(std::string_view sheet, std::function<void()> came = {});   // from the operator's server, where there is one
inline int arrivals = 0;                           // counts the sheets that came
}

namespace CCAnimManager {
// Plays a numbered effect on an image, whose position is where it happens. The end is called after the last loop; 0 loops
// have none.
bool getBinAnimateAsync(const Node& sprite, int group, int effect, int direction = 0, int loops = 0, bool jpeg = false, bool retain = false,
                        std::function<void()> ended = {});
void remAllAnimate();                              // what is no longer shown
double seconds(int effect);                        // of one loop
}

Wearer wearerNamed(int clothId, std::string_view name);        // a creature

// From now on this body is painted so, or as the creature of that name.
void describeWearer(int clothId, const Wearer& wearer);
void nameCreature(int clothId, std::string_view name);
// Of the painted creature with this body, in points; 0 for a person.
float paintedCreatureHeight(int clothId);

// The gate to another map: the numbered effect, or a painted gate.
void playGate(const Node& place, int effect);

// Shows one frame on an image that is a child of the figure's sprite and has loaded the direction's picture.
void showFrame(const Image& image, const FrameData& data, int direction, int frame);
