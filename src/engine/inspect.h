// What an eye sees of the scene and a finger finds there, for whoever judges windows without drawing them.
#pragma once
#include <string>
#include <vector>

#include "engine/node.h"

namespace Inspect {

struct Writing {
    Node node;                                     // a Text, or a RichText with all its runs
    std::string words;                             // as they are read
    std::vector<Rect> strokes;                     // what the characters of each line or run cover, on the screen
    int lines = 0;
    bool cramped = false;                          // too large for the size that it was given, even shrunk
    bool moving = false;                           // it, or what holds it, runs an action or is turned
};
std::vector<Writing> writings(Node root);          // the visible ones, also where they are scrolled away
std::vector<Node> buttons(Node root);              // all visible that answers a tap
Node touched(Node root, Vec2 point);               // what a finger meets first there
bool clips(Node node);

}  // namespace Inspect
