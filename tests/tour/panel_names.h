// What becomes of a window's name that no panel has.
#pragma once
#include <set>
#include <string>

// Fails the test for each that is not in missing_panels.h. A build of only some systems lacks many, so there they are only noted.
void tellUnknown(std::set<std::string> names, const std::string& by);
