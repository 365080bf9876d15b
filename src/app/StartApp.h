// The start of the client, from the first line to the first scene. Device::setPlatform and View::open come before.
#pragma once

namespace StartApp {

void run();

}  // namespace StartApp
