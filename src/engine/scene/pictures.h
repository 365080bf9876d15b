// The pixels behind pictures: loaded once, made into a texture when first drawn.
#pragma once
#include <functional>
#include <string>

#include "engine/scene/canvas.h"

struct SDL_Surface;

struct Pixels {
    std::function<SDL_Surface*()> load;            // again for another renderer, and for the grey copy
    Size size;
    int epoch = -1;
    SDL_Texture *normal = nullptr, *gray = nullptr;
    ~Pixels();
    SDL_Texture* texture(bool grayed);
};

namespace Pictures {
Picture find(std::string_view name);               // the frame of a sheet, else the file
int epoch();                                       // counts renderers
void setRenderer(SDL_Renderer* renderer);
SDL_Renderer* renderer();
}  // namespace Pictures
