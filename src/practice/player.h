// Plays the client like a person at the screen: finds what is shown by name, taps, types, waits for what must come. For
// tests, for pictures of panels and for the check of the main road.
#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/node.h"

class PracticeServer;

namespace Player {

// The first shown node of that name, or button with that title, or link with these words, questions and windows before what lies
// under them. With a position: that item of a list, or that one of several nodes of the same name.
Node find(std::string_view node, int position = 0);
std::string textOf(std::string_view node, int position = 0);

struct Target {
    std::string name;
    int position = 0;
};
Target readTarget(const std::string& word);        // "list_item:3" is the third item

void scrollTo(const Node& node);                   // brings it into view, whatever lists it stands in

inline constexpr double kBetweenTaps = 0.4;        // seconds; the client refuses taps that follow each other faster

// These throw what the player would complain about. Taps scroll to their target first.
void tap(std::string_view node, int position = 0);
void type(std::string_view editBox, std::string_view text);
// Presses, waits so long, moves in a third of a second and lets go: drag(find("list_skill", 2), find("img_slot_3")).
void drag(Node from, Node to, double hold = 0);
void drag(Vec2 from, Vec2 to, double hold = 0);    // points of the screen
void until(std::string_view what, const std::function<bool()>& there, double seconds = 20);

void pass(double seconds);                         // frames; the clock runs by itself or is moved

// From the first scene on.
void enterGame();                                  // with a new character, or the one that was created before
void skipWelcome();                                // so that a new character does not set out on its first task
void enterAsVeteran();                             // the practice game's; on another server, with the first character

void playMainRoad(PracticeServer& server);         // all that a new player meets first; main_road.cpp

}  // namespace Player
