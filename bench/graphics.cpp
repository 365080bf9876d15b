/*
 * Puts functions of the same names before a set of SDL's drawing calls, so that these can be
 * recorded, left out or both. Each finds the library's own function once, through dlsym, and hands
 * pass() a closure that calls it; the shared recorder decides what becomes of the closure. As a
 * recorded closure runs later, whatever a pointer argument leads to is copied into it. Renderer
 * and texture stay bare pointers and must outlive the recording.
 */
#include "graphics.h"

#include <SDL.h>
#include <dlfcn.h>

namespace {

// The two switches are independent: a silent recorder that is on still collects. The 0 of a silent
// call is SDL's sign of success, so the caller goes on as usual.
template <class Call> int pass(const Call& call) {
    if (recorder.on) recorder.calls.push_back(call);
    return recorder.silent ? 0 : call();
}

}  // namespace

// These stand before the library's own and hand on to them.
#define REAL(f) static const auto real = reinterpret_cast<decltype(&f)>(dlsym(RTLD_NEXT, #f))
extern "C" {
int SDL_SetTextureColorMod(SDL_Texture* texture, Uint8 r, Uint8 g, Uint8 b) {
    REAL(SDL_SetTextureColorMod);
    return pass([=] { return real(texture, r, g, b); });
}
int SDL_SetTextureAlphaMod(SDL_Texture* texture, Uint8 a) {
    REAL(SDL_SetTextureAlphaMod);
    return pass([=] { return real(texture, a); });
}
int SDL_SetTextureBlendMode(SDL_Texture* texture, SDL_BlendMode mode) {
    REAL(SDL_SetTextureBlendMode);
    return pass([=] { return real(texture, mode); });
}
int SDL_SetRenderDrawBlendMode(SDL_Renderer* renderer, SDL_BlendMode mode) {
    REAL(SDL_SetRenderDrawBlendMode);
    return pass([=] { return real(renderer, mode); });
}
int SDL_SetRenderDrawColor(SDL_Renderer* renderer, Uint8 r, Uint8 g, Uint8 b, Uint8 a) {
    REAL(SDL_SetRenderDrawColor);
    return pass([=] { return real(renderer, r, g, b, a); });
}
int SDL_RenderClear(SDL_Renderer* renderer) {
    REAL(SDL_RenderClear);
    return pass([=] { return real(renderer); });
}
int SDL_RenderSetClipRect(SDL_Renderer* renderer, const SDL_Rect* clip) {
    REAL(SDL_RenderSetClipRect);
    // A null clip turns clipping off, so the flag travels beside the copied rectangle. Its address
    // is taken only when the closure runs, since the caller's rectangle may be gone by then.
    return pass([=, on = clip != nullptr, rect = clip ? *clip : SDL_Rect()] { return real(renderer, on ? &rect : nullptr); });
}
int SDL_RenderFillRectF(SDL_Renderer* renderer, const SDL_FRect* area) {
    REAL(SDL_RenderFillRectF);
    return pass([=, area = *area] { return real(renderer, &area); });
}
int SDL_RenderCopy(SDL_Renderer* renderer, SDL_Texture* texture, const SDL_Rect* from, const SDL_Rect* to) {
    REAL(SDL_RenderCopy);
    // Both rectangles are read here for the copy, so neither may be null.
    return pass([=, from = *from, to = *to] { return real(renderer, texture, &from, &to); });
}
int SDL_RenderCopyF(SDL_Renderer* renderer, SDL_Texture* texture, const SDL_Rect* from, const SDL_FRect* to) {
    REAL(SDL_RenderCopyF);
    return pass([=, from = *from, to = *to] { return real(renderer, texture, &from, &to); });
}
int SDL_RenderCopyExF(SDL_Renderer* renderer, SDL_Texture* texture, const SDL_Rect* from, const SDL_FRect* to, double angle,
                      const SDL_FPoint*, SDL_RendererFlip flip) {
    REAL(SDL_RenderCopyExF);
    // The pivot is not handed on: with null, SDL turns the picture about the middle of its target.
    return pass([=, from = *from, to = *to] { return real(renderer, texture, &from, &to, angle, nullptr, flip); });
}
int SDL_RenderGeometry(SDL_Renderer* renderer, SDL_Texture* texture, const SDL_Vertex* vertices, int count, const int* order,
                       int orderCount) {
    REAL(SDL_RenderGeometry);
    // Copying vertices and order for every call would weigh on the measured frame, so it is done
    // only while recording.
    if (!recorder.on) return recorder.silent ? 0 : real(renderer, texture, vertices, count, order, orderCount);
    return pass([=, v = std::vector(vertices, vertices + count), o = std::vector(order, order + orderCount)] {
        return real(renderer, texture, v.data(), count, o.data(), orderCount);
    });
}
void SDL_RenderPresent(SDL_Renderer* renderer) {
    REAL(SDL_RenderPresent);
    // The library's function returns nothing, but pass() wants an int: the comma supplies 0.
    pass([=] { return real(renderer), 0; });
}
}
