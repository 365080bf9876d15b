/*
 * Paints round emblems from code and draws them in layers: an orb, a drawing or character on it,
 * and a caption. `find` and `ofName` turn a name or caption into an Emblem that holds only a
 * colour and texts. `draw` then works out the sizes and asks Skin for the layers by name, "orb" or
 * "glyph." and so on, whose paint functions `findSurface` supplies. The two text files of res are
 * each read on first use and kept in static maps, so later edits to them do not show while the
 * program runs.
 */
#include "engine/scene/emblems.h"

#include <algorithm>
#include <map>
#include <sstream>

#include "core/value.h"
#include "engine/files.h"
#include "engine/scene/glyphs.h"
#include "engine/scene/painter.h"
#include "engine/skin.h"

namespace {

using namespace shape;

struct Hue {
    std::string_view name;
    uint32_t rgb;
};
// `find` looks these up by name, `ofName` by position. Reordering or adding rows therefore
// recolours emblems that have no hue of their own, and the last row must stay the one to leave
// out.
constexpr Hue kHues[] = {{"red", 0xe0483c},  {"orange", 0xee8430}, {"gold", 0xdca428}, {"green", 0x4cb050}, {"teal", 0x28aca8},
                         {"blue", 0x3c88e8}, {"purple", 0x9860e4}, {"pink", 0xe8609c}, {"slate", 0x6c84a4}};
constexpr size_t kLivelyHues = std::size(kHues) - 1;           // slate would look switched off

// The orb --------------------------------------------------------------------------------------------------------

Circle ball(const Painter& p) { return {{p.size().w / 2, p.size().h / 2}, p.size().w / 2 - 1}; }

void orb(Painter& p) {
    float side = p.size().w;
    p.fill(ball(p), Ramp(Color{200, 200, 200}, Color{70, 70, 70}));
    p.spot(ball(p), {side / 2, side * 0.3f}, {side * 0.62f, side * 0.55f}, Color{255, 255, 255, 200});
    p.innerGlow(ball(p), side * 0.24f, Color{0, 0, 0, 190});
}

void rim(Painter& p) {
    // In between, the width follows the side: 60 gives 2.16, while sides below about 39 stay at
    // 1.4 and those above about 89 at 3.2.
    float width = std::clamp(p.size().w * 0.036f, 1.4f, 3.2f);
    Circle edge = ball(p);
    // The dark stroke lies one further out and is two wider, and it comes first, so that the gold
    // covers its inner part and leaves a dark edge outside.
    p.stroke(Circle{edge.centre, edge.radius + 1}, width + 2, Color{10, 12, 18, 210});
    p.stroke(edge, width, Ramp(Color::hex(0xffe6ad), Color::hex(0x8d6a34)));
}

void well(Painter& p) {
    p.fill(ball(p), Ramp(Color{10, 15, 23, 170}, Color{22, 31, 44, 170}));
    p.stroke(ball(p), 1.5f, Ramp(Color{160, 180, 205, 150}, Color{82, 99, 123, 150}));
}

void gloss(Painter& p) {                           // of glass over an orb
    float side = p.size().w;
    p.spot(ball(p), {side * 0.34f, side * 0.22f}, {side * 0.3f, side * 0.2f}, Color{255, 255, 255, 190});
    p.spot(ball(p), {side * 0.6f, side * 0.94f}, {side * 0.45f, side * 0.22f}, Color{255, 235, 200, 90});
}

// Rays and a fine ring around a large orb, which covers the middle; white, to be coloured.
constexpr float kHaloSize = 1.56f;                 // in orbs
void halo(Painter& p) {
    constexpr float kRays = 16, kOrb = 1 / kHaloSize;
    const float radius = p.size().w / 2;
    const Vec2 middle{radius, radius};
    p.softly(3, [&](Painter& small) {
        small.paint(Color{255, 255, 255, 200}, [&](float x, float y) {
            // Falls from 1 at the orb's edge to 0 at the surface's edge. The orb reaches 1 / 1.56,
            // about 0.64 of the radius, and everything nearer is clamped to 1.
            const float near = std::clamp((1 - length(x - radius, y - radius) / radius) / (1 - kOrb), 0.f, 1.f);
            // The count of rays has to be whole, or the pattern would break where the angle jumps
            // from pi to minus pi.
            const float ray = 0.5f + 0.5f * std::cos(std::atan2(y - radius, x - radius) * kRays);
            return near * (0.4f * near + 0.5f * ray * ray);
        });
    });
    const float ring = radius * (kOrb + 0.09f);
    p.stroke(Circle{middle, ring}, 1.2f, Color{255, 255, 255, 220});
    for (Vec2 way : {Vec2{1, 0}, {0, 1}, {-1, 0}, {0, -1}}) {
        const Vec2 at = middle + way * ring;
        p.within({at.x - 8, at.y - 8, 16, 16});
        p.fill(diamond(at, 6, 6), Color{255, 255, 255});
    }
}

void shade(Painter& p) { p.fill(ball(p), Color{0, 0, 0, 175}); }

// Drawings -------------------------------------------------------------------------------------------------------

constexpr float kGrid = 24, kGridMargin = 1.5f;    // the margin holds the dark edge

struct Stroke {
    // Below zero inside the shape, in units of the drawing's grid and not in pixels.
    std::function<float(float x, float y)> distance;
    bool cuts = false;
};

// Takes the numbers in pairs from `first` on and drops an odd one at the end.
std::vector<Vec2> pointsOf(const std::vector<float>& numbers, size_t first) {
    std::vector<Vec2> points;
    for (size_t at = first; at + 1 < numbers.size(); at += 2) points.push_back({numbers[at], numbers[at + 1]});
    return points;
}

std::function<float(float, float)> shapeOf(char kind, std::vector<float> n) {
    // Numbers left out count as zero, and the cases below can read the first five without
    // checking. "c 12 12 5" thus becomes 12, 12, 5, 0, 0.
    n.resize(std::max<size_t>(n.size(), 5));
    switch (kind) {
        case 'c': return Circle{{n[0], n[1]}, n[2]};
        case 'o':
            // A ring is the distance to the circle's line less half the thickness: "o 12 12 8 2"
            // covers radii from 7 to 9.
            return [circle = Circle{{n[0], n[1]}, n[2]}, half = n[3] / 2](float x, float y) { return std::fabs(circle(x, y)) - half; };
        case 'b': return Box{{n[0], n[1], n[2], n[3]}, n[4]};
        case 's': return star({n[0], n[1]}, n[2], std::max(3, static_cast<int>(n[3])));
        case 'p': return Polygon{pointsOf(n, 0)};
        default:
            // Any other letter is an open line through the points, with its width as the first
            // number, so the points begin at the second.
            return [points = pointsOf(n, 1), width = n[0]](float x, float y) {
                float nearest = kGrid;
                for (size_t i = 1; i < points.size(); ++i) nearest = std::min(nearest, Line{points[i - 1], points[i], width}(x, y));
                return nearest;
            };
    }
}

std::vector<Stroke> strokesOf(const std::string& drawing) {
    std::vector<Stroke> strokes;
    std::istringstream all(drawing);
    for (std::string text; std::getline(all, text, ';');) {
        std::istringstream words(text);
        std::string kind;
        if (!(words >> kind)) continue;
        std::vector<float> numbers;
        for (float number; words >> number;) numbers.push_back(number);
        // The last letter of the first word picks the shape and a leading minus makes it cut: "-c
        // 12 12 4" takes a disc out of what came before.
        strokes.push_back({shapeOf(kind.back(), std::move(numbers)), kind[0] == '-'});
    }
    return strokes;
}

void paintDrawing(Painter& p, const std::string& drawing) {
    // The grid and both margins make 27 units, so a surface 54 wide has 2 pixels to a unit.
    float unit = p.size().w / (kGrid + 2 * kGridMargin);
    auto distance = [unit, strokes = strokesOf(drawing)](float x, float y) {
        float nearest = kGrid;
        for (const Stroke& stroke : strokes) {
            float far = stroke.distance(x / unit - kGridMargin, y / unit - kGridMargin);
            // Order counts: a cut removes only from strokes before it, and later strokes can cover
            // the hole again.
            nearest = stroke.cuts ? std::max(nearest, -far) : std::min(nearest, far);
        }
        return nearest * unit;
    };
    // The dark edge is the same shape grown by 0.9 units and moved down by 0.3, so it reaches 1.2
    // units below and fits the margin of 1.5. It has to be painted before the light shape that
    // covers it.
    p.fill([&](float x, float y) { return distance(x, y - unit * 0.3f) - unit * 0.9f; }, Color{10, 8, 12, 130});
    p.fill(distance, Ramp(Color{255, 255, 255}, Color::hex(0xffe2a8)));
}

// Emblems --------------------------------------------------------------------------------------------------------

Transform moved(const Transform& at, Vec2 by) { return Transform{1, 0, 0, 1, by.x, by.y}.then(at); }

void write(Canvas& canvas, const Transform& at, Vec2 middle, const std::string& words, const Glyphs::Style& style, Color tint) {
    Vec2 corner{middle.x - Glyphs::width(words, style) / 2, middle.y - Glyphs::lineHeight(style) / 2};
    Glyphs::draw(canvas, at, corner, words, style, tinted(Color::hex(0xfff3d6), tint));
}

}  // namespace

NamedLines readNamedLines(std::string_view path) {
    NamedLines lines;
    // A file that cannot be read counts as empty and gives an empty map.
    std::istringstream text(Files::read(path).value_or(""));
    for (std::string line; std::getline(text, line);) {
        size_t blank = line.find(' ');
        // The name ends at the first blank and the rest is kept as it stands. Lines without a
        // blank are skipped, and of two lines with one name the later wins.
        if (blank != std::string::npos && line[0] != '#') lines[line.substr(0, blank)] = line.substr(blank + 1);
    }
    return lines;
}

namespace Emblems {

const Surface* findSurface(std::string_view name) {
    // Turns other names away before the map is built, so they never cause the file to be read.
    if (!name.starts_with("orb") && !name.starts_with("glyph.")) return nullptr;
    // Built once and not changed afterwards, so the pointers handed out stay valid.
    static const auto all = [] {
        auto square = [](std::function<void(Painter&)> paint) { return Surface{.paint = std::move(paint), .fit = Surface::Square}; };
        std::map<std::string, Surface, std::less<>> made{
            {"orb", square(orb)},         {"orb.rim", square(rim)},     {"orb.well", square(well)},
            {"orb.shade", square(shade)}, {"orb.gloss", square(gloss)}, {"orb.halo", square(halo)}};
        for (const auto& line : readNamedLines("res/glyphs.txt"))
            made["glyph." + line.first] = square([drawing = line.second](Painter& p) { paintDrawing(p, drawing); });
        return made;
    }();
    auto found = all.find(name);
    return found == all.end() ? nullptr : &found->second;
}

std::optional<Emblem> find(std::string_view name, const std::string& defaultCaption) {
    static const NamedLines lines = readNamedLines("res/emblems.txt");
    auto line = lines.find(name);
    if (line == lines.end() && !name.starts_with(kPrefix)) return {};
    // Both sources give the same three words: hue, glyph, caption. "emblem:red coin Shop" reads as
    // red, coin and Shop. Each ends at a blank, so a caption from here is a single word.
    std::istringstream words(line == lines.end() ? std::string(name.substr(kPrefix.size())) : line->second);
    std::string hue, glyph, caption;
    words >> hue >> glyph >> caption;

    // Starts from what the caption alone would give, so an unknown hue keeps the hashed colour and
    // the glyph "-" keeps the first character. The caption "-" is removed only after that.
    Emblem emblem = ofName(caption.empty() ? defaultCaption : caption);
    if (caption == "-") emblem.caption.clear();
    // A drawing of that name wins; without one, the word itself is written as text.
    if (glyph != "-") emblem.glyph = findSurface("glyph." + glyph) ? "glyph." + glyph : glyph;
    if (auto known = std::ranges::find(kHues, hue, &Hue::name); known != std::end(kHues)) emblem.color = Color::hex(known->rgb);
    return emblem;
}

Emblem ofName(const std::string& caption) {
    // The same caption gets the same colour each time, one of the first eight hues.
    return {Color::hex(kHues[hashText(caption) % kLivelyHues].rgb), Glyphs::first(caption), caption};
}

static void drawOrb(Canvas& canvas, Color color, const Transform& at, Vec2 corner, float side, Color tint) {
    constexpr float kLeastShowpiece = 130;
    const bool isShowpiece = side >= kLeastShowpiece;
    if (isShowpiece) {
        // A side of 150 gives 42 on each side and a halo of 234, which is 1.56 times the orb.
        const float around = std::round(side * (kHaloSize - 1) / 2);
        const float halo = side + 2 * around;
        Skin::draw(canvas, "orb.halo", moved(at, corner - Vec2{around, around}), {halo, halo}, tinted(paler(color), tint));
    }
    // The orb is painted in greys and gets its colour here, while the gloss and the rim take only
    // the caller's tint and keep their own.
    Skin::draw(canvas, "orb", moved(at, corner), {side, side}, tinted(color, tint));
    if (isShowpiece) Skin::draw(canvas, "orb.gloss", moved(at, corner), {side, side}, fade(tint, 0.55f));
    Skin::draw(canvas, "orb.rim", moved(at, corner), {side, side}, tint);
}

// A drawing of that size, or a character.
static void drawGlyph(Canvas& canvas, const std::string& glyph, const Transform& at, Vec2 middle, float size, float fontSize, Color tint) {
    if (glyph.starts_with("glyph.")) {
        Skin::draw(canvas, glyph, moved(at, {middle.x - size / 2, middle.y - size / 2}), {size, size}, tint);
    } else {
        Glyphs::Style style{.font = "title", .size = fontSize, .outline = 1, .outlineColor = {10, 8, 12, 150}};
        write(canvas, at, middle, glyph, style, tint);
    }
}

void draw(Canvas& canvas, const Emblem& emblem, const Transform& at, Size size, Color tint) {
    constexpr float kLeastReadable = 9.7f, kThickLetters = 13.5f;           // in pixels of the screen
    const float room = std::min(size.w, size.h);
    Glyphs::Style caption{
        .font = "", .size = std::clamp(std::floor(room * 0.25f), 13.f, 17.f), .outline = 2, .outlineColor = {12, 12, 18, 245}};
    // The caption's height on the screen, from the vertical scale and the density. Size 15 at
    // scale 0.5 and density 1 is 7.5, too small to read, so the caption is left out and the orb
    // takes the whole room.
    const float high = caption.size * std::hypot(at.c, at.d) * canvas.density();
    const bool captioned = !emblem.caption.empty() && high >= kLeastReadable;

    const float side = std::round(captioned ? room * 0.92f : room);
    // Centred across, with its top at the top of the centred square. In a room of 100 a captioned
    // orb is 92 wide and starts at 4, 8, which leaves the space below for the caption.
    const Vec2 corner{(size.w - side) / 2, (size.h + room) / 2 - side};
    const Vec2 middle{size.w / 2, corner.y + side * (captioned ? 0.55f : 0.5f)};
    drawOrb(canvas, emblem.color, at, corner, side, tint);
    drawGlyph(canvas, emblem.glyph, at, middle, std::round(side * (captioned ? 0.62f : 0.68f)), std::floor(side * 0.5f), tint);
    if (!captioned) return;

    // Only ever shrinks: a caption 115 wide at size 17, in a width of 100, is scaled by 92 / 115
    // to 13.6 and floored to 13. `high` still holds the height before this.
    caption.size = std::floor(caption.size * std::min(1.f, size.w * 0.92f / Glyphs::width(emblem.caption, caption)));
    const Vec2 place{size.w / 2, (size.h - room) / 2 + caption.size * 0.56f};
    write(canvas, at, place, emblem.caption, caption, tint);
    if (high >= kThickLetters) return;
    caption.outline = 0;                           // thin strokes let the outline through, and look grey
    write(canvas, at, place, emblem.caption, caption, tint);
}

}  // namespace Emblems
