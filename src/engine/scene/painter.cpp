/*
 * Keeps a picture as rows of floating-point pixels and turns it into an SDL surface at the end.
 * The constructor lays out the buffer, within() narrows the rows and columns that the painting
 * templates of the class walk through, and mix() gives them the colour of a row. Painting calls
 * blend over what earlier ones left, so their order shows. finish() only reads the buffer, puts
 * the left-out columns back and converts to bytes.
 */
#include "engine/scene/painter.h"

#include <SDL.h>
#include <numbers>

namespace shape {

// Takes the smallest distance to the sides, measured as lines of width 0, and makes it negative
// inside. A point is inside when a ray from it to the right crosses an odd number of sides.
// Without points the loop doesn't run and the result is 1e9, far outside.
float Polygon::operator()(float x, float y) const {
    float nearest = 1e9f;
    bool inside = false;
    for (size_t i = 0, last = points.size() - 1; i < points.size(); last = i++) {
        Vec2 a = points[i], b = points[last];
        nearest = std::min(nearest, Line{a, b, 0}(x, y));
        // The first test lets through only sides with one end above y and one not, so the division
        // never meets b.y - a.y of 0.
        if ((a.y > y) != (b.y > y) && x < (b.x - a.x) * (y - a.y) / (b.y - a.y) + a.x) inside = !inside;
    }
    return inside ? -nearest : nearest;
}

Polygon star(Vec2 centre, float radius, int rays, float waist) {
    Polygon result;
    for (int i = 0; i < rays * 2; ++i) {
        // Five rays make 10 points, 36 degrees apart and starting straight up; the odd ones are
        // pulled in to the waist.
        float angle = std::numbers::pi_v<float> * static_cast<float>(i) / static_cast<float>(rays);
        float reach = i % 2 ? radius * waist : radius;
        result.points.push_back({centre.x + std::sin(angle) * reach, centre.y - std::cos(angle) * reach});
    }
    return result;
}

Polygon diamond(Vec2 c, float halfWidth, float halfHeight) {
    return {{{c.x, c.y - halfHeight}, {c.x + halfWidth, c.y}, {c.x, c.y + halfHeight}, {c.x - halfWidth, c.y}}};
}

}  // namespace shape

Painter::Painter(int width, int height, float density, int margin, int edge)
    : size_{static_cast<float>(width) / density, static_cast<float>(height) / density},
      density_(density),
      margin_(static_cast<float>(margin) / density),
      width_(width + 2 * margin),
      rows_(height + 2 * margin),
      edge_(edge > 0 && 2 * edge < width_ ? edge : 0) {
    // With width_ 100 and edge_ 10, columns 0 to 10 and 90 to 99 are kept, 21 in all, and column
    // 10 stands for 10 to 89.
    for (int i = 0; i < width_; ++i)
        if (!edge_ || i <= edge_ || i >= width_ - edge_) columns_.push_back((static_cast<float>(i) + 0.5f) / density - margin_);
    pixels_.resize(columns_.size() * static_cast<size_t>(rows_));
    lastRow_ = rows_;
    lastColumn_ = columns_.size();
    ramp_ = size_.h;
}

void Painter::within(const Rect& area) {
    auto pixel = [&](float units, int most) { return std::clamp(static_cast<int>(std::floor((units + margin_) * density_)), 0, most); };
    firstRow_ = pixel(area.y, rows_);
    // The end is exclusive, so one more row is taken for an area that ends within a row.
    lastRow_ = std::min(rows_, pixel(area.y + area.h, rows_) + 1);
    auto column = [&](float x) { return static_cast<size_t>(std::lower_bound(columns_.begin(), columns_.end(), x) - columns_.begin()); };
    firstColumn_ = column(area.x);
    lastColumn_ = column(area.x + area.w);
    top_ = area.y;
    ramp_ = area.h;
}

// The colours come out as 0-1 and not yet weighted by a; paint() weights them as it blends.
Painter::Pixel Painter::mix(const Ramp& ramp, float down) {
    auto between = [&](uint8_t a, uint8_t b) {
        return (static_cast<float>(a) + (static_cast<float>(b) - static_cast<float>(a)) * down) / 255;
    };
    return {between(ramp.top.r, ramp.bottom.r), between(ramp.top.g, ramp.bottom.g), between(ramp.top.b, ramp.bottom.b),
            between(ramp.top.a, ramp.bottom.a)};
}

void Painter::spread(const Painter& small) {
    auto place = [](int at, int length, int shorter, float& part) {  // the pixel before, and how far behind it
        // Pixel centres are matched: pixel 3 of 8, taken from 4, gives 3.5 * 4 / 8 - 0.5 = 1.25,
        // so whole 1 and part 0.25. The upper limit keeps whole + 1 a valid index, which needs at
        // least two pixels; softly() sees to that.
        float position = std::clamp((static_cast<float>(at) + 0.5f) * static_cast<float>(shorter) / static_cast<float>(length) - 0.5f, 0.f,
                                    static_cast<float>(shorter) - 1.001f);
        int whole = static_cast<int>(position);
        part = position - static_cast<float>(whole);
        return static_cast<size_t>(whole);
    };
    auto blend = [](const Pixel& a, const Pixel& b, float t) {
        return Pixel{a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t, a.a + (b.a - a.a) * t};
    };
    auto stride = static_cast<size_t>(small.width_);
    std::vector<std::pair<size_t, float>> across;
    for (int i = 0; i < width_; ++i) {
        float part;
        size_t whole = place(i, width_, small.width_, part);
        across.emplace_back(whole, part);
    }
    std::vector<Pixel> line(stride);
    for (int row = 0; row < rows_; ++row) {
        float down;
        const Pixel* above = &small.pixels_[place(row, rows_, small.rows_, down) * stride];
        for (size_t i = 0; i < stride; ++i) line[i] = blend(above[i], above[i + stride], down);
        Pixel* out = &pixels_[static_cast<size_t>(row) * columns_.size()];
        for (size_t i = 0; i < columns_.size(); ++i) out[i] = blend(line[across[i].first], line[across[i].first + 1], across[i].second);
    }
}

SDL_Surface* Painter::finish() const {
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, width_, rows_, 32, SDL_PIXELFORMAT_RGBA32);
    if (!surface) return nullptr;
    uint32_t noise = 12345;
    for (int row = 0; row < rows_; ++row) {
        auto* out = static_cast<uint8_t*>(surface->pixels) + row * surface->pitch;
        const Pixel* line = &pixels_[static_cast<size_t>(row) * columns_.size()];
        for (int i = 0; i < width_; ++i, out += 4) {
            // With the 100 columns and edge 10 from above, column 50 skips 40 and reads 10, and
            // column 99 skips 79 and reads 20, the last one kept.
            int alike = !edge_ ? 0 : std::clamp(i - edge_, 0, width_ - 2 * edge_ - 1);     // columns left out before this one
            const Pixel& pixel = line[i - alike];
            noise = noise * 1664525 + 1013904223;  // dark ramps show steps unless they are roughened a little
            float grain = static_cast<float>(noise >> 16) / 65536.f;
            // The cast cuts off, so 100.25 plus a grain of 0 to 1 becomes 101 about one time in
            // four, and the average stays right.
            auto byte = [&](float value) { return static_cast<uint8_t>(std::clamp(value * 255 + grain, 0.f, 255.f)); };
            if (pixel.a >= 0.999f) {
                out[0] = byte(pixel.r);
                out[1] = byte(pixel.g);
                out[2] = byte(pixel.b);
                out[3] = 255;
            } else if (pixel.a > 0) {
                // The surface holds colours that are not weighted by opacity, so the weight is
                // divided out again.
                out[0] = byte(pixel.r / pixel.a);
                out[1] = byte(pixel.g / pixel.a);
                out[2] = byte(pixel.b / pixel.a);
                out[3] = static_cast<uint8_t>(pixel.a * 255 + 0.5f);
            }
        }
    }
    return surface;
}
