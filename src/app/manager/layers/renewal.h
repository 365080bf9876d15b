// For what must not go on showing what it was drawn with.
#pragma once
#include <string>

namespace LayerManager {

void renew(const std::string& name);               // an open window is built anew in its place, without a sound or a movement

}  // namespace LayerManager
