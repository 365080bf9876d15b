/*
 * Recolours a single colour or a whole surface in place, as a Shading says. Looks that need one
 * pixel go through shaded(), with a texture's pixel beside it where one is used; outline and blur
 * go through spread(), which reads the neighbours from a copy made beforehand. The nodes merely
 * carry a shared Shading, which of() and set() reach.
 */
#include "engine/shading.h"

#include <SDL.h>

#include <algorithm>
#include <vector>

#include "engine/scene/data.h"
#include "engine/scene/pictures.h"

namespace {

constexpr Color kIce{104, 176, 236};

Color mix(Color a, Color b, int share) {           // of b, 0-255
    auto part = [share](int x, int y) { return static_cast<uint8_t>(x + (y - x) * share / 255); };
    return {part(a.r, b.r), part(a.g, b.g), part(a.b, b.b), a.a};
}

// The colour itself at half the light, black and white at the ends.
Color lit(Color color, int light, uint8_t alpha) {
    // Light 64 gives a share of 128, so a red of 200 becomes 100; light 128 leaves the colour as
    // it is. mix() keeps the alpha of its first colour, hence the alpha is set afterwards.
    Color shown = light < 128 ? mix({0, 0, 0}, color, light * 2) : mix(color, {}, (light - 128) * 2);
    shown.a = alpha;
    return shown;
}

// Owns the surface that load() returns and frees it, so it must not be copied: two owners would
// free it twice.
struct Texture {
    SDL_Surface* surface = nullptr;
    explicit Texture(const std::string& picture) {
        if (Picture found = Pictures::find(picture)) surface = found.pixels->load();
    }
    ~Texture() { SDL_FreeSurface(surface); }
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;
    Color at(int x, int y, Color otherwise) const {
        if (!surface) return otherwise;
        // The texture repeats like tiles: at a width of 64, column 70 reads column 6. Rows are
        // stepped by pitch, as they may be padded.
        const uint8_t* p = static_cast<uint8_t*>(surface->pixels) + y % surface->h * surface->pitch + x % surface->w * 4;
        return {p[0], p[1], p[2], p[3]};
    }
};

Color shaded(Color color, const Shading& how, Color texture) {
    int light = luminance(color);
    // Here the amount is a share from 0 to 1, while spread() takes it as a distance in pixels.
    int share = static_cast<int>(std::clamp(how.amount, 0.f, 1.f) * 255);
    switch (how.look) {
        case Shading::Gray: return {luminance(color), luminance(color), luminance(color), color.a};
        case Shading::Ice: return lit(texture, std::min(255, light + 40), color.a);
        case Shading::ChangeColor: return lit(how.color, light, color.a);
        case Shading::MixTexture: return mix(color, texture, share);
        case Shading::Dark: return mix(color, {0, 0, 0}, share);
        default: return color;
    }
}

// What depends on the pixels around
Color spread(const std::vector<Color>& pixels, int width, int height, int x, int y, const Shading& how) {
    // At most 17 x 17 pixels are summed, which fits an int easily. At the borders the window is
    // cut, and count holds the pixels really seen: 4 in a corner at reach 1.
    int reach = std::clamp(static_cast<int>(how.amount), 0, 8);
    int red = 0, green = 0, blue = 0, alpha = 0, count = 0, strongest = 0;
    for (int v = std::max(0, y - reach); v <= std::min(height - 1, y + reach); ++v)
        for (int u = std::max(0, x - reach); u <= std::min(width - 1, x + reach); ++u, ++count) {
            Color near = pixels[static_cast<size_t>(v * width + u)];
            // Weighting by alpha keeps invisible pixels from tinting the result. An opaque red of
            // 200 beside a transparent pixel stays 200, and only the alpha halves, to 127.
            red += near.r * near.a;
            green += near.g * near.a;
            blue += near.b * near.a;
            alpha += near.a;
            strongest = std::max<int>(strongest, near.a);
        }
    Color own = pixels[static_cast<size_t>(y * width + x)];
    if (how.look == Shading::OutLine) {
        // The pixel lies over the edge colour by its own alpha, so a clear pixel near an opaque
        // one turns into pure edge.
        Color edge = mix(how.color, own, own.a);
        edge.a = static_cast<uint8_t>(strongest);
        return edge;
    }
    if (alpha == 0) return own;
    return {static_cast<uint8_t>(red / alpha), static_cast<uint8_t>(green / alpha), static_cast<uint8_t>(blue / alpha),
            static_cast<uint8_t>(alpha / count)};
}

}  // namespace

// The weights add up to 256, so the shift divides exactly and white stays 255.
uint8_t luminance(Color c) { return static_cast<uint8_t>((c.r * 77 + c.g * 151 + c.b * 28) >> 8); }

// A lone colour has no neighbours, so outline and blur return it unchanged.
Color shade(Color color, const Shading& how) { return shaded(color, how, how.look == Shading::Ice ? kIce : color); }

void shade(SDL_Surface& surface, const Shading& how) {
    Texture texture(how.texture);
    int width = surface.w, height = surface.h;
    std::vector<Color> before;
    bool spreads = how.look == Shading::OutLine || how.look == Shading::Blur;
    auto at = [&](int x, int y) { return static_cast<uint8_t*>(surface.pixels) + y * surface.pitch + x * 4; };
    // The surface is overwritten as the loop goes, so without the copy finished pixels would flow
    // into those after them. It is filled row by row, as spread() indexes it.
    if (spreads)
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x) before.push_back({at(x, y)[0], at(x, y)[1], at(x, y)[2], at(x, y)[3]});
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            uint8_t* p = at(x, y);
            Color own{p[0], p[1], p[2], p[3]};
            Color now = spreads ? spread(before, width, height, x, y, how)
                                : shaded(own, how, texture.at(x, y, how.look == Shading::Ice ? kIce : own));
            p[0] = now.r;
            p[1] = now.g;
            p[2] = now.b;
            p[3] = now.a;
        }
}

std::shared_ptr<Shading> Shading::of(Node node) { return node.data() ? node.data()->shading : nullptr; }
void Shading::set(Node node, std::shared_ptr<Shading> shading) {
    if (NodeData* data = node.data()) data->shading = std::move(shading);
}
