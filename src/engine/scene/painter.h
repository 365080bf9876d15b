// Paints small pictures by the program itself: shapes given by the distance to their edge, smooth at every
// size. Coordinates are design units from the upper left corner, y down.
#pragma once
#include <cmath>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/types.h"

struct SDL_Surface;

struct Ramp {                                      // from the picture's top to its bottom
    Color top, bottom;
    Ramp(Color plain) : top(plain), bottom(plain) {}
    Ramp(Color from, Color to) : top(from), bottom(to) {}
};

constexpr Color fade(Color color, float share) {
    color.a = static_cast<uint8_t>(static_cast<float>(color.a) * share + 0.5f);
    return color;
}

// A shape answers how far a point lies from its edge, negative inside.
namespace shape {

inline float length(float x, float y) { return std::sqrt(x * x + y * y); }

struct Box {                                       // with round corners
    Rect area;
    float radius = 0;
    float operator()(float x, float y) const {
        float dx = std::fabs(x - area.x - area.w / 2) - area.w / 2 + radius, dy = std::fabs(y - area.y - area.h / 2) - area.h / 2 + radius;
        return std::min(std::max(dx, dy), 0.f) + length(std::max(dx, 0.f), std::max(dy, 0.f)) - radius;
    }
    Box inside(float by) const { return {{area.x + by, area.y + by, area.w - 2 * by, area.h - 2 * by}, std::max(0.f, radius - by)}; }
};

struct Notched {                                   // a box whose corners step inwards, as on old frames
    Rect area;
    float notch = 0;
    float operator()(float x, float y) const {
        float dx = std::fabs(x - area.x - area.w / 2) - area.w / 2, dy = std::fabs(y - area.y - area.h / 2) - area.h / 2;
        float tall = std::max(dx + notch, dy), wide = std::max(dx, dy + notch);
        return std::min(tall, wide);
    }
};

struct Circle {
    Vec2 centre;
    float radius = 0;
    float operator()(float x, float y) const { return length(x - centre.x, y - centre.y) - radius; }
};

struct Nearest { float share, far; };              // where on a line, from its start to its end, and how far away that is
inline Nearest nearestOn(Vec2 from, Vec2 to, float x, float y) {
    const float ax = x - from.x, ay = y - from.y, bx = to.x - from.x, by = to.y - from.y;
    const float share = std::clamp((ax * bx + ay * by) / std::max(1e-6f, bx * bx + by * by), 0.f, 1.f);
    return {share, length(ax - bx * share, ay - by * share)};
}

struct Line {                                      // with round ends
    Vec2 from, to;
    float width = 1;
    float operator()(float x, float y) const { return nearestOn(from, to, x, y).far - width / 2; }
};

struct Polygon {
    std::vector<Vec2> points;
    float operator()(float x, float y) const;
};
Polygon star(Vec2 centre, float radius, int rays = 5, float waist = 0.45f);
Polygon diamond(Vec2 centre, float halfWidth, float halfHeight);

}  // namespace shape

class Painter {
public:
    // Width, height and margin in pixels; the picture reaches beyond its size by the margin on every side. With an
    // edge, all columns that are further than that from both sides are alike, and painted once.
    Painter(int width, int height, float density, int margin = 0, int edge = 0);

    Size size() const { return size_; }
    // From now on only this area is painted, and ramps go from its top to its bottom.
    void within(const Rect& area);
    float hairline(float width = 1) const { return std::max(width, 1 / density_); }   // never thinner than a pixel

    template <class Shape> void fill(const Shape& shape, Ramp ramp) {
        paint(ramp, [&](float x, float y) { return std::clamp(0.5f - shape(x, y) * density_, 0.f, 1.f); });
    }
    // A line along the edge, inside of it.
    template <class Shape> void stroke(const Shape& shape, float width, Ramp ramp) {
        float half = hairline(width) / 2;
        Rect hole;
        if constexpr (std::is_same_v<Shape, shape::Box>) hole = shape.inside(std::max(shape.radius, 2 * half) + 1).area;
        paint(ramp, [&](float x, float y) { return std::clamp(0.5f - (std::fabs(shape(x, y) + half) - half) * density_, 0.f, 1.f); }, hole);
    }
    // Light or shadow around the shape that fades out over the reach.
    template <class Shape> void glow(const Shape& shape, float reach, Ramp ramp) {
        paint(ramp, [&](float x, float y) {
            float d = shape(x, y);
            return d < 0 ? 0.f : soft(1 - d / reach);
        });
    }
    // The same inwards from the edge.
    template <class Shape> void innerGlow(const Shape& shape, float reach, Ramp ramp) {
        paint(ramp, [&](float x, float y) {
            float d = shape(x, y);
            return std::clamp(0.5f - d * density_, 0.f, 1.f) * soft(1 + d / reach);
        });
    }
    // Light that is strongest at a point, cut off by the shape.
    template <class Shape> void spot(const Shape& shape, Vec2 at, Size reach, Color color) {
        paint(color, [&](float x, float y) {
            float far = shape::length((x - at.x) / reach.w, (y - at.y) / reach.h);
            return far >= 1 ? 0.f : std::clamp(0.5f - shape(x, y) * density_, 0.f, 1.f) * soft(1 - far);
        });
    }
    // Anything else: how much of the colour stands at a point, 0-1. In the hole there is none, which saves asking.
    template <class Share> void paint(Ramp ramp, const Share& share, const Rect& hole = {}) {
        each(hole, [&, color = Pixel()](float x, float y, Pixel& pixel, bool newRow) mutable {
            if (newRow) color = mix(ramp, std::clamp((y - top_) / std::max(1.f, ramp_), 0.f, 1.f));
            float much = share(x, y) * color.a;
            if (much <= 0) return;
            pixel.r += (color.r - pixel.r) * much;
            pixel.g += (color.g - pixel.g) * much;
            pixel.b += (color.b - pixel.b) * much;
            pixel.a += (1 - pixel.a) * much;
        });
    }

    // Paints with fewer pixels and spreads them out: for soft grounds that would take long else. Comes first, and takes
    // the place of all that is there.
    template <class Paint> void softly(int factor, const Paint& paint) {
        Painter small(std::max(2, width_ / factor), std::max(2, rows_ / factor), density_ / static_cast<float>(factor));
        paint(small);
        spread(small);
    }
    void cut(const shape::Box& box) {              // nothing stays outside of it
        each(box.inside(box.radius + 1).area, [&](float x, float y, Pixel& pixel, bool) {
            float inside = std::clamp(0.5f - box(x, y) * density_, 0.f, 1.f);
            if (inside < 1) pixel = {pixel.r * inside, pixel.g * inside, pixel.b * inside, pixel.a * inside};
        });
    }

    SDL_Surface* finish() const;

private:
    struct Pixel { float r = 0, g = 0, b = 0, a = 0; };        // colours already weighted by a
    static float soft(float t) {
        t = std::clamp(t, 0.f, 1.f);
        return t * t * (3 - 2 * t) * t;
    }
    static Pixel mix(const Ramp& ramp, float down);
    void spread(const Painter& small);
    template <class Do> void each(const Rect& hole, Do&& what) {
        size_t from = firstColumn_, to = 0;        // the columns in the hole
        while (from < lastColumn_ && columns_[from] < hole.x) ++from;
        for (to = from; to < lastColumn_ && columns_[to] < hole.x + hole.w;) ++to;
        for (int row = firstRow_; row < lastRow_; ++row) {
            float y = (static_cast<float>(row) + 0.5f) / density_ - margin_;
            Pixel* line = &pixels_[static_cast<size_t>(row) * columns_.size()];
            bool holed = y >= hole.y && y < hole.y + hole.h, newRow = true;
            for (size_t i = firstColumn_; i < lastColumn_; ++i) {
                if (holed && i == from) i = to;
                if (i < lastColumn_) what(columns_[i], y, line[i], std::exchange(newRow, false));
            }
        }
    }

    Size size_;
    float density_, margin_;
    int width_, rows_, edge_;
    int firstRow_ = 0, lastRow_;                   // of the area that is painted
    size_t firstColumn_ = 0, lastColumn_;
    float top_ = 0, ramp_;
    std::vector<float> columns_;                   // where each painted column stands
    std::vector<Pixel> pixels_;
};
