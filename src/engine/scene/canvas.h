// Draws into the frame. Coordinates are design units with y up; the canvas turns them into pixels.
#pragma once
#include <array>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/types.h"

struct SDL_Renderer;
struct SDL_Texture;
struct Pixels;                                     // see pictures.h
struct Shading;

// A part of a texture, as a sheet's frame is. Empty when there is no such picture.
struct Picture {
    std::shared_ptr<Pixels> pixels;
    Rect part;                                     // in the texture, y down
    Size size;                                     // natural size, in design units
    bool turned = false;                           // stands in its sheet turned clockwise
    explicit operator bool() const { return pixels != nullptr; }
    Picture cut(const Rect& region) const;         // only this part, measured from its upper left corner, y down
};

class Canvas {
public:
    struct State { bool gray = false, additive = false; const Shading* shading = nullptr; };

    Canvas(SDL_Renderer* renderer, Size pixels, Size visible, Vec2 origin);

    void setState(State state) { state_ = state; }
    const State& state() const { return state_; }
    const Shading* shading() const;                // of pictures; texts take the colour that shaded() answers
    Color shaded(Color color) const;
    bool visible(const Transform& at, Size size) const;        // some of it lies in the frame and the clip
    void pushClip(const Rect& world);
    void popClip();
    float density() const { return density_; }                 // pixels per design unit

    void fill(const Transform& at, const Rect& area, Color color);
    void gradient(const Transform& at, const Rect& area, Color top, Color bottom);
    void picture(const Picture& picture, const Transform& at, const Rect& area, Color tint);
    void slices(const Picture& picture, const Transform& at, Size size, float left, float top, float right, float bottom, Color tint);
    // A share of the picture as a pie from twelve o'clock, clockwise or not. 0-1.
    void pie(const Picture& picture, const Transform& at, Size size, float share, bool reverse, Color tint);
    void texture(SDL_Texture* texture, Size whole, const Rect& part, const Transform& at, const Rect& area, Color tint);

    // For pictures made for exactly their place on the screen: where an area lies in whole pixels, y down, and
    // a copy to there without any scaling.
    Rect pixels(const Transform& at, const Rect& area) const;
    void copy(SDL_Texture* texture, const Rect& part, Vec2 pixel, Color tint);

private:
    Vec2 toPixels(Vec2 p) const { return {(p.x - origin_.x) * density_, height_ - (p.y - origin_.y) * density_}; }
    void applyClip();
    void quad(SDL_Texture* texture, Size whole, const std::array<Vec2, 4>& corners, const Rect& part, bool turned, Color tint);

    SDL_Renderer* renderer_;
    bool wholePixels_ = false;                     // the renderer knows no fractions of a pixel
    float density_, height_;
    Vec2 origin_;
    Rect screen_;
    std::vector<Rect> clips_;
    State state_;
};
