/*
 * Turns shapes and pictures given in design units into SDL render calls in pixels. A drawing call
 * sends its corners through the transform and then toPixels(); upright areas become SDL rectangles
 * or copies where they can, while rotated ones and turned sheet parts go through quad() as two
 * triangles. What setState() stored colours and blends the later calls, so it has to be set before
 * drawing. clips_ is a stack with the whole screen at its bottom, and SDL's clip is set anew on
 * each push and pop, which have to come in pairs.
 */
#include "engine/scene/canvas.h"

#include <SDL.h>

#include <cmath>
#include <numbers>

#include "engine/scene/pictures.h"
#include "engine/shading.h"

namespace {

Color tinted(Color color, const Canvas::State& state) {
    if (state.gray) color.r = color.g = color.b = luminance(color);
    return color;
}

SDL_BlendMode blendOf(const Canvas::State& state) { return state.additive ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND; }

// Without a tint, for triangles: their corners carry it.
void prepare(SDL_Texture* texture, const Canvas::State& state, Color tint = {}) {
    // SDL keeps these settings in the texture from one draw to the next, so all three are set each
    // time.
    SDL_SetTextureColorMod(texture, tint.r, tint.g, tint.b);
    SDL_SetTextureAlphaMod(texture, tint.a);
    SDL_SetTextureBlendMode(texture, blendOf(state));
}

// Counter-clockwise from the lower left one.
std::array<Vec2, 4> cornersOf(const Transform& at, const Rect& area) {
    const float right = area.x + area.w, top = area.y + area.h;
    return {at.apply({area.x, area.y}), at.apply({right, area.y}), at.apply({right, top}), at.apply({area.x, top})};
}

SDL_Rect wholeRect(const Rect& rect) {
    return {static_cast<int>(rect.x), static_cast<int>(rect.y), static_cast<int>(rect.w), static_cast<int>(rect.h)};
}

constexpr int kTwoTriangles[] = {0, 1, 2, 0, 2, 3};  // of four corners

}  // namespace

Picture Picture::cut(const Rect& region) const {
    if (!pixels->frames.empty()) {
        float width = pixels->frames[0]->size.w;
        // Frames count as lying side by side in one strip: at a width of 100, region.x 250 means
        // frame 2 from x 50. An x past the end takes the last frame.
        size_t frame = std::min(static_cast<size_t>(std::max(0.f, region.x) / width), pixels->frames.size() - 1);
        return {pixels->frames[frame], {region.x - static_cast<float>(frame) * width, region.y, region.w, region.h}, {region.w, region.h}};
    }
    // In a turned part the picture's y runs from right to left and its x downwards. With size 40
    // by 20, part at 100, 200 and region 5, 2, 10, 6 the cut is 112, 205, 6, 10.
    Rect cut = turned ? Rect{part.x + size.h - region.y - region.h, part.y + region.x, region.h, region.w}
                      : Rect{part.x + region.x, part.y + region.y, region.w, region.h};
    return {pixels, cut, {region.w, region.h}, turned};
}

Canvas::Canvas(SDL_Renderer* renderer, Size pixels, Size visible, Vec2 origin)
    : renderer_(renderer),
      density_(pixels.h / visible.h),
      height_(pixels.h),
      origin_(origin),
      screen_{origin.x, origin.y, visible.w, visible.h} {
    SDL_RendererInfo info;
    wholePixels_ = SDL_GetRendererInfo(renderer, &info) == 0 && (info.flags & SDL_RENDERER_SOFTWARE);
    clips_.push_back(screen_);
    applyClip();
}

const Shading* Canvas::shading() const {
    static const Shading gray{Shading::Gray, {}, {}, 0};
    // Gray wins over the state's own shading.
    return state_.gray ? &gray : state_.shading;
}

// Leaves gray out, since the drawing calls apply that to the tint themselves.
Color Canvas::shaded(Color color) const { return state_.shading ? shade(color, *state_.shading) : color; }

bool Canvas::visible(const Transform& at, Size size) const {
    Rect box = at.bounds(size).cut(clips_.back());
    return box.w > 0 && box.h > 0;
}

void Canvas::pushClip(const Rect& world) {
    // Cut with the clip below it, so an inner clip can't draw outside the outer one.
    clips_.push_back(clips_.back().cut(world));
    applyClip();
}

void Canvas::popClip() {
    clips_.pop_back();
    applyClip();
}

void Canvas::applyClip() {
    if (clips_.size() == 1) {
        SDL_RenderSetClipRect(renderer_, nullptr);
        return;
    }
    const Rect& clip = clips_.back();
    Vec2 topLeft = toPixels({clip.x, clip.y + clip.h});
    SDL_Rect rect{static_cast<int>(std::lround(topLeft.x)), static_cast<int>(std::lround(topLeft.y)),
                  static_cast<int>(std::lround(clip.w * density_)), static_cast<int>(std::lround(clip.h * density_))};
    if (rect.w <= 0 || rect.h <= 0) rect = {-1, -1, 1, 1};     // an empty rectangle would mean no clip
    SDL_RenderSetClipRect(renderer_, &rect);
}

void Canvas::fill(const Transform& at, const Rect& area, Color color) { gradient(at, area, color, color); }

void Canvas::gradient(const Transform& at, const Rect& area, Color top, Color bottom) {
    top = tinted(top, state_);
    bottom = tinted(bottom, state_);
    const auto corners = cornersOf(at, area);
    SDL_SetRenderDrawBlendMode(renderer_, blendOf(state_));
    if (at.upright() && top == bottom) {
        const Vec2 low = toPixels(corners[0]), high = toPixels(corners[2]);
        // Edges are rounded, not sizes, so neighbours that share an edge meet: 10.4 to 20.6
        // becomes x 10 and width 11, and the next one starts at 21.
        SDL_FRect rect{std::round(std::min(low.x, high.x)), std::round(std::min(low.y, high.y)), 0, 0};
        rect.w = std::round(std::max(low.x, high.x)) - rect.x;
        rect.h = std::round(std::max(low.y, high.y)) - rect.y;
        SDL_SetRenderDrawColor(renderer_, top.r, top.g, top.b, top.a);
        SDL_RenderFillRectF(renderer_, &rect);
        return;
    }
    SDL_Vertex vertices[4];
    for (int i = 0; i < 4; ++i) {
        Vec2 p = toPixels(corners[i]);
        Color c = i < 2 ? bottom : top;
        vertices[i] = {{p.x, p.y}, {c.r, c.g, c.b, c.a}, {0, 0}};
    }
    SDL_RenderGeometry(renderer_, nullptr, vertices, 4, kTwoTriangles, 6);
}

void Canvas::picture(const Picture& picture, const Transform& at, const Rect& area, Color tint) {
    if (!picture) return;
    SDL_Texture* texture = picture.pixels->texture(shading());
    if (!texture) return;
    // A turned part needs its texture corners shifted, which the plain copy in texture() can't do.
    if (!picture.turned) return this->texture(texture, picture.pixels->size, picture.part, at, area, tint);
    quad(texture, picture.pixels->size, cornersOf(at, area), picture.part, true, tint);
}

void Canvas::texture(SDL_Texture* texture, Size whole, const Rect& part, const Transform& at, const Rect& area, Color tint) {
    const auto corners = cornersOf(at, area);
    if (!at.upright()) return quad(texture, whole, corners, part, false, tint);
    prepare(texture, state_, tinted(tint, state_));
    Vec2 a = toPixels(corners[0]), b = toPixels(corners[2]);
    // Both edges are floored to whole pixels; the 0.01 keeps an edge such as 10.995, meant to be
    // 11, from falling to 10.
    if (wholePixels_)                              // the renderer would round place and size apart, and leave gaps between neighbours
        for (float* edge : {&a.x, &a.y, &b.x, &b.y}) *edge = std::floor(*edge + 0.01f);
    // A mirroring transform swaps the corners, so place and size come from the smaller edge and
    // the distance.
    SDL_FRect target{std::min(a.x, b.x), std::min(a.y, b.y), std::fabs(b.x - a.x), std::fabs(b.y - a.y)};
    const SDL_Rect source = wholeRect(part);
    // The corner that was lower left stands elsewhere when the transform mirrors.
    int flip = (at.a < 0 ? SDL_FLIP_HORIZONTAL : 0) | (at.d < 0 ? SDL_FLIP_VERTICAL : 0);
    if (flip) SDL_RenderCopyExF(renderer_, texture, &source, &target, 0, nullptr, static_cast<SDL_RendererFlip>(flip));
    else SDL_RenderCopyF(renderer_, texture, &source, &target);
}

// Looks at two opposite corners only, so the transform must be upright and not mirrored; otherwise
// the size comes out wrong or negative.
Rect Canvas::pixels(const Transform& at, const Rect& area) const {
    Vec2 a = toPixels(at.apply({area.x, area.y + area.h}));
    Vec2 b = toPixels(at.apply({area.x + area.w, area.y}));
    float left = std::round(a.x), top = std::round(a.y);
    return {left, top, std::round(b.x) - left, std::round(b.y) - top};
}

void Canvas::copy(SDL_Texture* texture, const Rect& part, Vec2 pixel, Color tint) {
    prepare(texture, state_, tinted(tint, state_));
    const SDL_Rect source = wholeRect(part);
    // The target takes its size from the source, which rules out scaling; pixel should hold whole
    // numbers, as fractions are cut off.
    SDL_Rect target{static_cast<int>(pixel.x), static_cast<int>(pixel.y), source.w, source.h};
    SDL_RenderCopy(renderer_, texture, &source, &target);
}

void Canvas::quad(SDL_Texture* texture, Size whole, const std::array<Vec2, 4>& corners, const Rect& part, bool turned, Color tint) {
    tint = tinted(tint, state_);
    // The corners carry the tint; set on the texture too, it would count twice.
    prepare(texture, state_);
    float left = part.x / whole.w;
    float right = (part.x + part.w) / whole.w;
    float top = part.y / whole.h;
    float bottom = (part.y + part.h) / whole.h;
    SDL_FPoint upright[4] = {{left, bottom}, {right, bottom}, {right, top}, {left, top}};
    SDL_Vertex vertices[4];
    for (int i = 0; i < 4; ++i) {
        Vec2 p = toPixels(corners[i]);
        // For a turned part each corner takes the texture corner before it: the lower left one, 0,
        // reads upright[3], the upper left of the part.
        vertices[i] = {{p.x, p.y}, {tint.r, tint.g, tint.b, tint.a}, upright[turned ? (i + 3) % 4 : i]};
    }
    SDL_RenderGeometry(renderer_, texture, vertices, 4, kTwoTriangles, 6);
}

void Canvas::slices(const Picture& picture, const Transform& at, Size size, float left, float top, float right, float bottom, Color tint) {
    if (!picture) return;
    if (picture.turned || (left <= 0 && right <= 0 && top <= 0 && bottom <= 0))
        return this->picture(picture, at, {0, 0, size.w, size.h}, tint);
    SDL_Texture* texture = picture.pixels->texture(shading());
    if (!texture) return;
    // Margins wider than the target shrink together: 20 and 20 in a width of 30 give 0.75, so 15
    // each and no middle. The lower limit of 1 avoids dividing by zero.
    float squeezeX = std::min(1.f, size.w / std::max(1.f, left + right));
    float squeezeY = std::min(1.f, size.h / std::max(1.f, top + bottom));
    const Rect& part = picture.part;
    float sourceX[4] = {part.x, part.x + left, part.x + part.w - right, part.x + part.w};
    // Runs from bottom to top like targetY, though the texture counts y down, so row 0 is the
    // lower edge in both.
    float sourceY[4] = {part.y + part.h, part.y + part.h - bottom, part.y + top, part.y};
    float targetX[4] = {0, left * squeezeX, size.w - right * squeezeX, size.w};
    float targetY[4] = {0, bottom * squeezeY, size.h - top * squeezeY, size.h};
    for (int column = 0; column < 3; ++column)
        for (int row = 0; row < 3; ++row) {
            Rect area{targetX[column], targetY[row], targetX[column + 1] - targetX[column], targetY[row + 1] - targetY[row]};
            Rect source{sourceX[column], sourceY[row + 1], sourceX[column + 1] - sourceX[column], sourceY[row] - sourceY[row + 1]};
            if (area.w > 0 && area.h > 0 && source.w > 0 && source.h > 0)
                this->texture(texture, picture.pixels->size, source, at, area, tint);
        }
}

void Canvas::pie(const Picture& picture, const Transform& at, Size size, float share, bool reverse, Color tint) {
    if (share <= 0) return;
    if (share >= 1 && picture) return this->picture(picture, at, {0, 0, size.w, size.h}, tint);
    tint = tinted(tint, state_);
    SDL_Texture* texture = picture ? picture.pixels->texture(shading()) : nullptr;
    if (texture) prepare(texture, state_);
    else SDL_SetRenderDrawBlendMode(renderer_, blendOf(state_));
    constexpr float kTurn = 2 * std::numbers::pi_v<float>;
    // 48 steps are 7.5 degrees each, so step 6 lies at 45 degrees; a step size that misses the
    // corners would cut them off.
    constexpr float kStep = kTurn / 48;            // meets the corners
    float end = kTurn * std::min(share, 1.f);
    int steps = std::max(1, static_cast<int>(std::ceil(end / kStep)));
    std::vector<SDL_Vertex> vertices;
    auto add = [&](float u, float v) {             // a point of the unit square, v up
        Vec2 p = toPixels(at.apply({u * size.w, v * size.h}));
        SDL_FPoint source{};
        if (texture)
            source = {(picture.part.x + u * picture.part.w) / picture.pixels->size.w,
                      (picture.part.y + (1 - v) * picture.part.h) / picture.pixels->size.h};
        vertices.push_back({{p.x, p.y}, {tint.r, tint.g, tint.b, tint.a}, source});
    };
    add(0.5f, 0.5f);
    for (int i = 0; i <= steps; ++i) {
        float angle = std::min(end, kStep * static_cast<float>(i)) * (reverse ? -1.f : 1.f);
        float x = std::sin(angle), y = std::cos(angle);
        // Stretches the direction until its longer side is 0.5: at 45 degrees both are 0.707,
        // reach is 0.707 and the point is the corner 1, 1.
        float reach = 0.5f / std::max(std::fabs(x), std::fabs(y));  // out to the square's edge
        add(0.5f + x * reach, 0.5f + y * reach);
    }
    std::vector<int> order;
    // A fan round the centre, vertex 0; steps + 1 points lie on the edge, so i + 1 stays in range.
    for (int i = 1; i <= steps; ++i) order.insert(order.end(), {0, i, i + 1});
    SDL_RenderGeometry(renderer_, texture, vertices.data(), static_cast<int>(vertices.size()), order.data(), static_cast<int>(order.size()));
}
