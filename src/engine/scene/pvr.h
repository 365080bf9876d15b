// Textures in the ".pvr" container, versions 2 and 3, plain or in the zlib-packed ".pvr.ccz".
#pragma once
#include <string_view>

struct SDL_Surface;

namespace Pvr {
bool isOne(std::string_view bytes);
SDL_Surface* read(std::string_view bytes);         // null, with an SDL error, when it can't be read; the pixels are RGBA32
}
