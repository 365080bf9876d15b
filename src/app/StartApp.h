// The start of the client, from the first line to the first scene. Device::setPlatform and View::open come before.
#pragma once
#include "core/durations.h"
#include "engine/types.h"

namespace StartApp {

inline constexpr Size kPcClient{1700, 955};        // the space in which its layouts stand
inline constexpr int kZone = 8 * kHourSeconds;     // its days and hours are the server's, wherever the device is
void run();

}  // namespace StartApp
