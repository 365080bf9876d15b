/*
 * Draws the named surfaces of a skin at any size, from pictures kept in one cache. Skin::draw()
 * turns a name into a surface, drawSurface() works out its size in pixels, and paintedFor() finds
 * or creates the entry, whose painting waits until load() is called. A surface with caps needs one
 * picture for a height: the caps are copied and the columns between them repeated to the width.
 * The entries belong to one density, and a change of it empties the cache.
 */
#include "engine/skin.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <set>
#include <unordered_map>
#include <vector>

#include "core/report.h"
#include "engine/scene/painter.h"
#include "engine/scene/pictures.h"
#include "engine/scene/surfaces.h"

namespace {

constexpr int kMiddle = 256;                       // pixels of the alike columns that a picture holds; wider surfaces repeat them
constexpr int kLongestSide = 8192;                 // pixels
constexpr size_t kMostBytes = 48u << 20;

// A surface painted for one height, and for one width when its columns differ.
struct Painted {
    std::shared_ptr<Pixels> pixels;
    int edge = 0;                                  // pixels of each cap with its margin; 0: the picture is the whole surface
    int margin = 0;
    size_t bytes = 0;
    uint64_t used = 0;
};

// A width of 0 stands for a picture that serves many widths. The surface is known by its address,
// so it must stay in place while entries exist.
struct Key {
    const Surface* surface;
    int width, height;
    bool operator==(const Key&) const = default;
};
struct KeyHash {
    size_t operator()(const Key& key) const {
        return reinterpret_cast<size_t>(key.surface) * 31 + static_cast<size_t>(key.width) * 0x9e3779b1u +
               static_cast<size_t>(key.height) * 0x85ebca6bu;
    }
};

// The clock counts uses, not time, so no two entries share a value. bytes is the sum over the
// entries and must change with them.
struct Cache {
    std::unordered_map<Key, Painted, KeyHash> painted;
    float density = 0;
    size_t bytes = 0;
    uint64_t clock = 0;
} cache;

// Drops the entries used before the median one, about half of them by number, not by bytes: of
// ten, the five oldest go. A single entry is its own median and stays.
void forgetOldest() {
    std::vector<uint64_t> ages;
    for (const auto& [key, painted] : cache.painted) ages.push_back(painted.used);
    std::nth_element(ages.begin(), ages.begin() + static_cast<std::ptrdiff_t>(ages.size() / 2), ages.end());
    uint64_t middle = ages[ages.size() / 2];
    std::erase_if(cache.painted, [&](const auto& entry) {
        if (entry.second.used >= middle) return false;
        cache.bytes -= entry.second.bytes;
        return true;
    });
}

const Painted& paintedFor(const Surface& surface, int width, int height, float density) {
    // Entries do not carry their density, so pictures of the former one would be taken for the new
    // one.
    if (cache.density != density) {
        cache.painted.clear();
        cache.bytes = 0;
        cache.density = density;
    }
    int margin = static_cast<int>(std::ceil(surface.margin * density));
    // A round cap reaches half the height, plus one unit of reserve. At density 2, height 40 and a
    // margin of 3 units, the margin is 6 pixels, the cap 11 units and the edge 6 + 22 = 28.
    float capUnits = surface.cap == Surface::kRound ? static_cast<float>(height) / density / 2 + 1 : surface.cap;
    int edge = margin + static_cast<int>(std::ceil(capUnits * density));
    // Repeating pays only if something is left between the caps; in that example from a width of
    // 45 on. Narrower surfaces get a picture of their own for each width.
    bool stretches = surface.cap != 0 && width + 2 * margin > 2 * edge;
    auto [entry, fresh] = cache.painted.try_emplace(Key{&surface, stretches ? 0 : width, height});
    Painted& painted = entry->second;
    painted.used = ++cache.clock;
    if (!fresh) return painted;

    painted.edge = stretches ? edge : 0;
    painted.margin = margin;
    int pictureWidth = stretches ? 2 * edge + kMiddle : width + 2 * margin;
    int pictureHeight = height + 2 * margin;
    painted.bytes = static_cast<size_t>(pictureWidth) * static_cast<size_t>(pictureHeight) * 4;
    painted.pixels = std::make_shared<Pixels>();
    painted.pixels->size = {static_cast<float>(pictureWidth), static_cast<float>(pictureHeight)};
    // Captures copies, not the entry, because the pixels are shared and may outlive it in the
    // cache. The painter's width excludes the margins: 2 * (28 - 6) + 256 = 300, and with both
    // margins 312, equal to pictureWidth.
    painted.pixels->load = [paint = surface.paint, stretches, width, height, margin, edge, density] {
        Painter painter(stretches ? 2 * (edge - margin) + kMiddle : width, height, density, margin, stretches ? edge : 0);
        paint(painter);
        return painter.finish();
    };
    cache.bytes += painted.bytes;
    // Erasing from the map leaves references to other elements valid, so painted can still be
    // returned.
    if (cache.bytes > kMostBytes) forgetOldest();  // never this one: it is the youngest
    return painted;
}

void drawSurface(Canvas& canvas, const Surface& surface, const Transform& at, Size size, Color tint) {
    // The largest square in the middle is drawn instead: 100 x 60 gives a side of 60, starting at
    // 20, 0. With equal sides the second call passes this test.
    if (surface.fit == Surface::Square && size.w != size.h) {
        float side = std::min(size.w, size.h);
        Vec2 corner = at.apply({(size.w - side) / 2, (size.h - side) / 2});
        Transform moved = at;
        moved.tx = corner.x;
        moved.ty = corner.y;
        return drawSurface(canvas, surface, moved, {side, side}, tint);
    }
    float density = canvas.density();
    bool plain = at.upright() && at.a == 1 && at.d == 1;           // neither scaled nor mirrored: pixel by pixel
    Rect place = plain ? canvas.pixels(at, {0, 0, size.w, size.h}) : Rect{0, 0, std::round(size.w * density), std::round(size.h * density)};
    if (place.w < 1 || place.h < 1 || place.w > kLongestSide || place.h > kLongestSide) return;
    const Painted& painted = paintedFor(surface, static_cast<int>(place.w), static_cast<int>(place.h), density);
    SDL_Texture* texture = painted.pixels->texture(canvas.shading());
    if (!texture) return;

    auto margin = static_cast<float>(painted.margin);
    auto edge = static_cast<float>(painted.edge);
    float width = place.w + 2 * margin, height = place.h + 2 * margin;
    // The picture begins one margin outside the surface, so both branches shift by it. Scaled
    // drawing gives its place in units, hence the division by density.
    auto part = [&](float from, float x, float w) {                // "w" pixels of the picture, to "x" pixels from the left
        if (plain) return canvas.copy(texture, {from, 0, w, height}, {place.x - margin + x, place.y - margin}, tint);
        canvas.texture(texture, painted.pixels->size, {from, 0, w, height}, at,
                       {(x - margin) / density, -margin / density, w / density, height / density}, tint);
    };
    if (!painted.edge) return part(0, 0, width);
    part(0, 0, edge);
    // The last piece is cut to fit: a total width of 700 with edges of 28 leaves 644 pixels, drawn
    // as 256, 256 and 132.
    for (float x = edge; x < width - edge; x += kMiddle) part(edge, x, std::min<float>(kMiddle, width - edge - x));
    part(painted.pixels->size.w - edge, width - edge, edge);
}

}  // namespace

Picture Surfaces::picture(const Surface& surface, Size size, float density) {
    auto pixels = [&](float units) { return std::clamp(static_cast<int>(std::round(units * density)), 1, kLongestSide); };
    // The picture returned shares ownership of the pixels, so it remains usable after the cache
    // has dropped the entry.
    const Painted& painted = paintedFor(surface, pixels(size.w), pixels(size.h), density);
    return {painted.pixels, {0, 0, painted.pixels->size.w, painted.pixels->size.h}, size};
}

namespace Skin {

const Color text = Color::hex(0xe8e4da);
const Color textDim = Color::hex(0x9a948a);
const Color textTitle = Color::hex(0xfae9c4);
const Color textGood = Color::hex(0x6fd66f);
const Color textBad = Color::hex(0xff6a5a);
const Color textGold = Color::hex(0xffc94d);

std::optional<Color> namedColor(std::string_view name) {
    struct Named { std::string_view name; Color color; };
    static const Named kNamed[] = {
        {"label", Color::hex(0xbe8f55)},
        {"value", Color::hex(0xe6d4bd)},
        {"title", textTitle},
        {"gold", textGold},
        {"dim", textDim},
        {"good", textGood},
        {"bad", textBad},
    };
    auto found = std::ranges::find(kNamed, name, &Named::name);
    return found == std::end(kNamed) ? std::nullopt : std::optional(found->color);
}

Color quality(int quality) {
    constexpr uint32_t kColors[] = {0xc9d2de, 0x3fbf4f, 0x379aff, 0xb94dff, 0xffcc00, 0xff7a1f, 0xff3b30, 0xff42f8};
    // Values outside 0 to 7 take the colour at the nearer end.
    return Color::hex(kColors[std::clamp(quality, 0, 7)]);
}

// Asks for the base name only, since draw() can derive both states from it.
bool has(std::string_view surface) {
    if (surface.ends_with(".pressed") || surface.ends_with(".disabled")) return has(surface.substr(0, surface.rfind('.')));
    return Surfaces::find(surface);
}

void draw(Canvas& canvas, std::string_view name, const Transform& at, Size size, Color tint) {
    const Surface* surface = Surfaces::find(name);
    if (!surface && name.ends_with(".pressed")) {
        surface = Surfaces::find(name.substr(0, name.rfind('.')));
        // Without a picture of its own, the pressed state is the base surface at three quarters of
        // the tint: 200 becomes 150.
        tint = {static_cast<uint8_t>(tint.r * 3 / 4), static_cast<uint8_t>(tint.g * 3 / 4), static_cast<uint8_t>(tint.b * 3 / 4), tint.a};
    } else if (!surface && name.ends_with(".disabled")) {
        Canvas::State state = canvas.state();
        canvas.setState({true, state.additive});
        tint.a = static_cast<uint8_t>(tint.a * 2 / 3);
        // The name without its ending goes through draw() again, so its own fallbacks apply. The
        // canvas state must be put back afterwards, or it would affect what is drawn next.
        draw(canvas, name.substr(0, name.rfind('.')), at, size, tint);
        return canvas.setState(state);
    }
    if (!surface) {
        // Drawing may repeat every frame, so each unknown name is reported once.
        static std::set<std::string, std::less<>> told;
        if (!told.contains(name)) {
            told.emplace(name);
            reportError("the skin has no surface \"" + std::string(name) + "\"");
        }
        surface = Surfaces::find("panel");
    }
    drawSurface(canvas, *surface, at, size, tint);
}

}  // namespace Skin
