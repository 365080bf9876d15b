// What stands where in the practice game. Maps, the links between them, monsters and people are those of the design
// tables; the files beside this one each add their steps.
#pragma once
#include <string>

#include "practice/rules/call.h"

namespace Practice {

struct Place {
    std::string map;                               // empty: nowhere
    int x = 0, y = 0;
};

std::string newId(const Value& state, const std::string& prefix);

// travel.cpp
Place here(const Value& state);
Place placeOf(const std::string& id);              // of a link, map, person or monster, or of the flight that leads there
void go(Call& call, const Place& place);

// sight.cpp. A monster is its record of message 4002.
Value battleOn(const Value& state, const Value& map);          // of battles.json; nothing without one
Value monsters(const Value& state);                // the list of those on the player's map, also the fallen
Value spawn(Call& call, const Value& templateId, const Place& place, double life = 0);      // 0: that of its row
void showSight(Call& call);

// drops.cpp
// "thrown": the player's own item. It lies there until he taps it, and he finds it again as it was.
void drop(Call& call, const std::string& itemId, double count, const Place& beside, const Value& thrown = {});

}  // namespace Practice
