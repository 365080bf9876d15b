// The way to each window and page, as the two files of res/reach tell it.
#pragma once
#include <string>
#include <vector>

namespace Reach {

using Steps = std::vector<std::string>;

struct Way {
    std::string window;
    Steps steps;                                   // all of them, from the login on
    enum class Kind { byTaps, afterCause, onlyListed } kind = Kind::byTaps;
};

// Those of this device. Throws when a line is faulty, or a window or page of this build has none.
std::vector<Way> readWays(bool pc);

bool isCircumstance(const std::string& step);      // "day=3": holds from before the login
bool isServerStep(const std::string& step);        // a step of the practice game's rules
bool isCommand(const std::string& step);           // "gmtrade"

}  // namespace Reach
