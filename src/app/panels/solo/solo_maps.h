// The kinds of personal boss maps, numbered as the server does.
#pragma once

enum SoloMapType { kAscension = 0, kHonour = 1, kTarnicAscension = 3, kTarnicHonour = 4, kHolySoul = 10 };
