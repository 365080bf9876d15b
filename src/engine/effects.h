// Numbered frame animations of the game's art: bursts, glows, figures.
//
// The frames of an effect stand in one picture, "effect/409001.png"; "effect/409001.json" beside it tells where:
// {"directions": 1, "seconds": 0.08, "frames": [[x, y, width, height, xOffset, yOffset, flag], ...]}, the frames of
// one direction after those of the other. Offsets lead from the middle of the node to the frame's upper left corner,
// y down; flag 2 is a frame that is stored turned clockwise.
#pragma once
#include <array>
#include <functional>
#include <memory>
#include <vector>

#include "engine/node.h"

namespace Effects {

enum Group { Cloth, Weapon, Wing, Effect };        // each has a folder of its own

struct FrameData {
    int frameCount = 0, directionCount = 1;
    double seconds = 0.08;                         // each frame
    std::vector<std::array<int, 7>> frames;
    int value(int direction, int frame, int field) const;      // fields 0-6; 0 where there is none
};
std::shared_ptr<const FrameData> getFrameData(int group, int number);   // null when there is none

struct Options {
    int direction = 0;                             // 0-7; 5 to 7 are the frames of 3 to 1 mirrored
    int loops = 0;                                 // 0: until it is stopped
    Vec2 offset{};
    std::function<void()> ended = {};              // after the last loop
};
// Plays in the middle of the node, in place of what played there before. False when the files are not there; then
// nothing plays, and a stand-in can take its place: a soft glow that ends, too.
bool play(Node node, int group, int number, Options options = {});
void playStandIn(Node node, Options options = {});
void stop(Node node);                              // without "ended"
bool playing(Node node);

void purge();                                      // frame data of what no longer plays

}  // namespace Effects
