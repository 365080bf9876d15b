// The taps of a way through the client, each written as one word: res/reach/by_taps.txt tells how.
#pragma once
#include <functional>
#include <optional>
#include <set>
#include <string>

#include "engine/node.h"

namespace Reach {

// Scrolls it into view. Its middle, or a corner where something else lies there; nothing when it is all covered.
std::optional<Vec2> spotOn(const Node& target);

void tap(const std::string& word);                 // waits for it, and for the walk that follows; throws when it does not come
void waitFor(const std::string& complaint, const std::function<bool()>& there);
std::set<std::string> shownPanels();               // windows, pages and parts of the HUD

}  // namespace Reach
