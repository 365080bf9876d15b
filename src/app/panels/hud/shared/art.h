// Pictures of the HUD that are named by data, and what stands for them while the art is missing.
#pragma once
#include <string>

#include "engine/skin.h"
#include "engine/textures.h"

inline std::string artOr(const std::string& picture, const std::string& standIn) {
    if (Textures::exists(picture)) return picture;
    Skin::tellMissing(picture, {});
    return standIn;
}
