#include "engine/scene/window_events.h"

#include <SDL.h>

namespace WindowEvents {

bool handle(Size, Vec2, Size) {
    SDL_Event event;
    while (SDL_PollEvent(&event))
        if (event.type == SDL_QUIT) return false;
    return true;
}

}  // namespace WindowEvents
