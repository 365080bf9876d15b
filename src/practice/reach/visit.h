// The veteran in a practice game of his own, on a device that has never played.
#pragma once
#include <string>

#include "practice/reach/way_list.h"
#include "practice/server.h"

namespace Reach {

Steps circumstancesOf(const Steps& steps);

class Visit {
public:
    // To the bare HUD, under the circumstances among these steps. The folder is emptied, and takes the player's files.
    Visit(const std::string& folder, const Steps& steps);
    ~Visit();

    void take(const std::string& step);            // throws when it can't be taken

    const Steps circumstances;

private:
    void logIn();
    std::string circumstance(const std::string& key, std::string usual) const;

    PracticeServer server_;
    std::string usualChannel_;
};

}  // namespace Reach
