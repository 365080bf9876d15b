// The drawing calls that the graphics library gets: they can be recorded, or left out so that only our own work is measured.
#pragma once
#include <functional>
#include <vector>

struct Recorder {
    std::vector<std::function<int()>> calls;
    bool on = false;
    bool silent = false;                           // nothing is drawn
};
inline Recorder recorder;
