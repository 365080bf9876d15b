// The pixels behind pictures: loaded once, made into a texture when first drawn.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/scene/canvas.h"
#include "engine/shading.h"

struct SDL_Surface;

struct Pixels {
    std::function<SDL_Surface*()> load;            // again for another renderer, and for each shading
    Size size;
    std::vector<std::shared_ptr<Pixels>> frames;   // side by side, where they are made one by one; the whole then has no texture
    int epoch = -1;
    std::vector<std::pair<Shading, SDL_Texture*>> textures;    // those that were drawn
    ~Pixels();
    SDL_Texture* texture(const Shading* shading = nullptr);
};

uint8_t luminance(Color color);
Color shade(Color color, const Shading& how);
void shade(SDL_Surface& surface, const Shading& how);

namespace Pictures {
Picture find(std::string_view name);               // the frame of a sheet, else the file
int epoch();                                       // counts renderers
void setRenderer(SDL_Renderer* renderer);
SDL_Renderer* renderer();
}  // namespace Pictures
