// Pictures of windows and pages, and sheets of six, so that a whole system is looked over in a minute.
#pragma once
#include <string>

#include "engine/types.h"

// From the first scene on. The pattern is a regular expression that is searched in names such as "Panel_bag.1.Panel_bag_bag".
// It may also be the name of a system's folder. Throws at the end when something could not be shown.
void takeShots(const std::string& folder, const std::string& pattern, Size screen);
