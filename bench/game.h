// The one game that the benchmarks of windows and world share: the veteran's, with a full bag, against the practice server, on a
// clock that they move.
#pragma once
#include "practice/server.h"

// Processor time in ms, so that other programs on the machine count little. The practice server's share is in it.
struct Took {
    double millis = 0;                             // drawing apart, but with all texts and lists laid out
    double drawn = 0;  // with the next frame drawn, up to the graphics library: characters and stand-ins are painted
};

class Stopwatch {
public:
    Stopwatch();
    Took stopAndDraw() const;

private:
    double start_;
};

PracticeServer& playingGame();
Took firstLogin();                                 // of that game, when nothing had been read or painted for it yet
Took logInAgain();
void fillBag();                                    // up to the last slot, with equipment of all kinds
