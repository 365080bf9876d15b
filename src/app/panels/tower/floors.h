// What the tower's window and its tracker both know of a floor.
#pragma once

namespace Tower {

inline int secondsFor(int floor) { return floor > 100 ? 120 : 60; }

}  // namespace Tower
