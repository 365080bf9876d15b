// The start of the client, from the first line to the first scene. Device::setPlatform and View::open come before.
#pragma once
#include "engine/types.h"

namespace StartApp {

inline constexpr Size kPcClient{1700, 955};        // the space in which its layouts stand
void run();

}  // namespace StartApp
