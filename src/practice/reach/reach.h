// Proves that a player gets to every window and page: the veteran walks the ways that res/reach lists.
#pragma once
#include <string>

namespace Reach {

// Walks the ways to the windows whose name or folder fits the pattern, and answers how many there were. Throws with every way
// that does not lead to its window or meets an error. The folder is emptied, and takes the player's files.
std::string walkWays(const std::string& folder, const std::string& pattern);

}  // namespace Reach
