/*
 * Paints the interface's small pictures in code, from circles, polygons, lines and functions that
 * give a strength for each point, and hands them out by name. findSurface() is the way in: it
 * looks the name up in a table built on the first call and returns the entry that holds the
 * painter. The painters keep no state and take their measures from p.size(), mostly as fractions
 * of the width, so one function serves many sizes. Within a painter the order of calls matters, as
 * later shapes cover earlier ones.
 */
#include "engine/scene/icons.h"

#include <numbers>
#include <unordered_map>

#include "engine/scene/inks.h"

namespace {

using namespace inks;
using namespace shape;

void ingot(Painter& p, Color top, Color bottom, Color edge) {      // the old boat-shaped money
    float s = p.size().w;
    // The hill spans 0.25 to 0.67 of the height, and the boat's rim is at 0.52 in the middle. The
    // boat must therefore come second, to hide the hill's lower part and its outline.
    Circle hill{{s * 0.5f, s * 0.46f}, s * 0.21f};
    p.fill(hill, Ramp(top, bottom));
    p.stroke(hill, s * 0.035f, edge);
    Polygon boat{{{s * 0.04f, s * 0.36f},
                  {s * 0.24f, s * 0.47f},
                  {s * 0.5f, s * 0.52f},
                  {s * 0.76f, s * 0.47f},
                  {s * 0.96f, s * 0.36f},
                  {s * 0.84f, s * 0.68f},
                  {s * 0.68f, s * 0.79f},
                  {s * 0.32f, s * 0.79f},
                  {s * 0.16f, s * 0.68f}}};
    p.fill(boat, Ramp(top, bottom));
    p.stroke(boat, s * 0.035f, edge);
    p.fill(Line{{s * 0.3f, s * 0.61f}, {s * 0.5f, s * 0.64f}, s * 0.04f}, ink(0xffffff, 150));
}
void goldIngot(Painter& p) { ingot(p, ink(0xfff0a8), ink(0xd98a1a), ink(0x8a4e0a)); }
void boundIngot(Painter& p) { ingot(p, ink(0xffffff), ink(0x8fa6c4), ink(0x4a5d78)); }
void coin(Painter& p) {
    float s = p.size().w;
    Circle disc{{s / 2, s / 2}, s * 0.44f};
    p.fill(disc, Ramp(ink(0xffd98a), ink(0xb5731f)));
    p.stroke(disc, s * 0.05f, ink(0x7a4510));
    // The hole is a dark square painted on the disc, not a gap in it. The light frame below starts
    // 0.04 further out on each side.
    Box hole{{s * 0.37f, s * 0.37f, s * 0.26f, s * 0.26f}, 0};
    p.fill(hole, ink(0x3a2208));
    p.stroke(Box{{s * 0.33f, s * 0.33f, s * 0.34f, s * 0.34f}, 0}, s * 0.04f, ink(0xfff0c4));
}
void gem(Painter& p) {
    float s = p.size().w;
    Polygon stone{{{s * 0.26f, s * 0.2f}, {s * 0.74f, s * 0.2f}, {s * 0.95f, s * 0.44f}, {s * 0.5f, s * 0.9f}, {s * 0.05f, s * 0.44f}}};
    p.fill(stone, Ramp(ink(0xb4f0ff), ink(0x1f6fd0)));
    // In fractions of the side, scaled by s in the loop. The first line joins the stone's two side
    // corners, the others run from it to the tip or the upper edge, so they have to follow when
    // the polygon changes.
    constexpr std::pair<Vec2, Vec2> kFacets[]{
        {{0.05f, 0.44f}, {0.95f, 0.44f}}, {{0.34f, 0.44f}, {0.5f, 0.9f}},  {{0.66f, 0.44f}, {0.5f, 0.9f}},
        {{0.34f, 0.44f}, {0.42f, 0.2f}},  {{0.66f, 0.44f}, {0.58f, 0.2f}},
    };
    for (auto [from, to] : kFacets) p.fill(Line{from * s, to * s, s * 0.03f}, ink(0xffffff, 140));
    // Last, so that it covers the ends of the facet lines that meet the edge.
    p.stroke(stone, s * 0.045f, ink(0x0e3f80));
}
void starPicture(Painter& p) {
    float s = p.size().w;
    // The same centre and radius as in starEmpty(), so that a full star replaces an empty one
    // without a shift. Change both together.
    Polygon shape = star({s / 2, s * 0.53f}, s * 0.48f);
    p.fill(shape, Ramp(ink(0xfff2ae), ink(0xf0a020)));
    p.stroke(shape, s * 0.05f, ink(0x9a5a0c));
}
void starEmpty(Painter& p) {
    float s = p.size().w;
    Polygon shape = star({s / 2, s * 0.53f}, s * 0.48f);
    p.fill(shape, ink(0x0d131c, 200));
    p.stroke(shape, s * 0.05f, ink(0x5c6e86));
}
void redDot(Painter& p) {                          // towards the upper right, clear of the words and marks of what it sits on
    float s = p.size().w;
    // The disc ends at 0.62 + 0.33 = 0.95 on the right and 0.38 - 0.33 = 0.05 at the top, which
    // leaves a margin for the outline.
    Circle disc{{s * 0.62f, s * 0.38f}, s * 0.33f};
    p.fill(disc, Ramp(ink(0xff7a5c), ink(0xd01f14)));
    p.stroke(disc, s * 0.065f, ink(0xffe0d0, 230));
}
void lock(Painter& p) {
    float s = p.size().w;
    // A whole ring from 0.19 to 0.61 of the height. The body, painted afterwards from 0.44 down,
    // leaves only the bow to be seen.
    Circle bow{{s / 2, s * 0.40f}, s * 0.21f};
    p.stroke(bow, s * 0.08f, ink(0xb8c6d8));
    Box body{{s * 0.22f, s * 0.44f, s * 0.56f, s * 0.42f}, s * 0.07f};
    p.fill(body, Ramp(kGoldLight, ink(0xa97832)));
    p.fill(Circle{{s / 2, s * 0.62f}, s * 0.065f}, ink(0x3a2810));
    p.fill(Line{{s / 2, s * 0.62f}, {s / 2, s * 0.74f}, s * 0.055f}, ink(0x3a2810));
}
void add(Painter& p) {
    float s = p.size().w;
    float width = s * 0.12f;
    p.fill(Line{{s * 0.22f, s / 2}, {s * 0.78f, s / 2}, width}, kGoldLight);
    p.fill(Line{{s / 2, s * 0.22f}, {s / 2, s * 0.78f}, width}, kGoldLight);
}
void arrow(Painter& p, float dx, float dy) {       // a chevron that points there
    float s = p.size().w;
    float c = s / 2;
    Vec2 tip{c + dx * s * 0.26f, c + dy * s * 0.26f};
    for (float side : {1.f, -1.f}) {
        // Swapping dx and dy gives the sideways direction only along an axis; on a diagonal both
        // arms would fall on one line. To the right with s = 100 the tip is at (76, 50) and the
        // arms end at (34, 84) and (34, 16).
        Vec2 end{c - dx * s * 0.16f + dy * side * s * 0.34f, c - dy * s * 0.16f + dx * side * s * 0.34f};
        p.fill(Line{tip, end, s * 0.2f}, ink(0x1a1206, 160));
        p.fill(Line{tip, end, s * 0.12f}, kGoldLight);
    }
}
void arrowLeft(Painter& p) { arrow(p, -1, 0); }
void arrowRight(Painter& p) { arrow(p, 1, 0); }
void arrowUp(Painter& p) { arrow(p, 0, -1); }
void arrowDown(Painter& p) { arrow(p, 0, 1); }
void spinner(Painter& p) {                         // turned while something loads
    float s = p.size().w;
    p.paint(kGoldLight, [&](float x, float y) {
        float far = length(x - s / 2, y - s / 2);
        // From 0 to 1 around the circle, starting at the left and going over the top (0.25), the
        // right (0.5) and the bottom (0.75), so the ring brightens clockwise and breaks off at the
        // left.
        float turn = std::atan2(y - s / 2, x - s / 2) / (2 * std::numbers::pi_v<float>)+0.5f;
        // A band 0.06 of the side to either part of the radius, with an edge one unit soft: for s
        // = 100 it is full up to 5.5 from the middle line and gone at 6.5.
        return std::clamp(s * 0.06f + 0.5f - std::fabs(far - s * 0.4f), 0.f, 1.f) * turn;
    });
}
void ring(Painter& p) {                            // a large one, on which slots stand, is a band between two lines
    constexpr float kLeastBand = 150;
    const float s = p.size().w;
    const float width = s * 0.07f;
    const Circle outer{{s / 2, s / 2}, s / 2 - 1};
    // The two lines below have fixed widths, 2.5 and 1.2, and would fill the band of a small ring:
    // at a side of 50 it is only 3.5 wide.
    if (s < kLeastBand) return p.stroke(outer, width, Ramp(kGoldLight, kGold));
    p.stroke(outer, width, fade(kGold, 0.16f));
    p.stroke(outer, 2.5f, Ramp(kGoldLight, kGold));
    // For a side of 200 the outer radius is 99 and the band 14 wide, so this line has the radius
    // 86.
    p.stroke(Circle{outer.centre, outer.radius - width + 1}, 1.2f, Ramp(kGoldLight, kGold));
}
void dais(Painter& p) {                            // a circle of light on the ground, under a figure
    const float w = p.size().w / 2, h = p.size().h / 2;
    // 0 in the middle and 1 where the ellipse touches the sides, whatever the proportions of the
    // area.
    auto far = [&](float x, float y) { return length((x - w) / w, (y - h) / h); };
    // The glow is full up to 0.375 of the way out and fades to nothing at the rim. The shadow
    // after it is full up to 0.19 and ends at 0.44.
    p.paint(ink(0x7fb4e8, 120), [&](float x, float y) { return std::clamp((1 - far(x, y)) * 1.6f, 0.f, 1.f); });
    p.paint(ink(0x060a12, 170), [&](float x, float y) { return std::clamp((0.44f - far(x, y)) * 4, 0.f, 1.f); });
    for (float circle : {0.84f, 0.7f}) {
        // The number is both the circle's radius and its strength, so the outer one is brighter.
        // Multiplying by h turns the distance back into units, which keeps the line about equally
        // thin at any height.
        p.paint(Ramp(fade(kGold, 0.2f), fade(kGoldLight, circle)),
                [&](float x, float y) { return std::clamp(1.1f - std::fabs(far(x, y) - circle) * h * 1.4f, 0.f, 1.f); });
    }
}
void disc(Painter& p) {
    Circle shape{{p.size().w / 2, p.size().h / 2}, p.size().w / 2 - 1};
    p.fill(shape, Ramp(ink(0x2f4058, 235), ink(0x151d2a, 235)));
    p.stroke(shape, std::max(1.2f, p.size().w * 0.03f), Ramp(kGoldLight, kGoldDark));
}
template <class Shape> void mark(Painter& p, const Shape& shape) {         // on a map: white, so that it takes any colour
    p.fill(shape, Ramp(ink(0xffffff), ink(0xd8d8d8)));
    // Below a side of 15 the minimum of 1.2 takes over, so that small marks keep a visible
    // outline.
    p.stroke(shape, std::max(1.2f, p.size().w * 0.08f), ink(0x10141c));
}
void markDot(Painter& p) { mark(p, Circle{{p.size().w / 2, p.size().h / 2}, p.size().w / 2}); }
void markGate(Painter& p) { mark(p, diamond({p.size().w / 2, p.size().h / 2}, p.size().w / 2, p.size().h / 2)); }
void markArrow(Painter& p) {                       // points to the right
    float s = p.size().w;
    // The third corner, at 0.28, lies ahead of the tail ends at 0.05 and makes the notch in the
    // back.
    mark(p, Polygon{{{s, s / 2}, {s * 0.05f, s * 0.92f}, {s * 0.28f, s / 2}, {s * 0.05f, s * 0.08f}}});
}
void markFlag(Painter& p) {                        // its pole stands on the middle of the lower edge
    float s = p.size().w;
    Polygon cloth{{{s / 2, s * 0.04f}, {s, s * 0.28f}, {s / 2, s * 0.54f}}};
    p.fill(cloth, Ramp(ink(0xff7a5c), ink(0xd01f14)));
    // After the cloth, whose straight side runs along the middle of the pole and is covered by it.
    p.fill(Line{{s / 2, s * 0.06f}, {s / 2, s * 0.95f}, s * 0.09f}, ink(0x2a1a0c));
}
void question(Painter& p) {
    float s = p.size().w;
    p.fill(Circle{{s / 2, s / 2}, s * 0.46f}, Ramp(ink(0x35465d), ink(0x1d2838)));
    p.stroke(Circle{{s / 2, s / 2}, s * 0.46f}, s * 0.05f, kGold);
    p.paint(kGoldLight, [&](float x, float y) {    // the hook: most of a small circle
        float far = std::fabs(length(x - s * 0.5f, y - s * 0.40f) - s * 0.13f);
        // Leaves out the lower left quarter. The remaining arc ends at the bottom, 0.40 + 0.13 =
        // 0.53, just where the stem begins.
        return x < s * 0.5f && y > s * 0.40f ? 0.f : std::clamp(s * 0.035f + 0.5f - far, 0.f, 1.f);
    });
    p.fill(Line{{s * 0.5f, s * 0.53f}, {s * 0.5f, s * 0.61f}, s * 0.07f}, kGoldLight);
    p.fill(Circle{{s * 0.5f, s * 0.73f}, s * 0.045f}, kGoldLight);
}
// The face is a template argument so that each one is a plain painter for the table. It has to be
// 1 to 6, as it picks the row of kPips.
template <int Face> void dice(Painter& p) {
    constexpr const char* kPips[]{"....x....", "x.......x", "x...x...x", "x.x...x.x", "x.x.x.x.x", "x.xx.xx.x"};
    float s = p.size().w;
    Box body = whole(p, s * 0.2f).inside(s * 0.05f);
    p.fill(body, Ramp(ink(0xfdf4de), ink(0xd8c49a)));
    p.stroke(body, s * 0.03f, Ramp(kGoldLight, kGoldDark));
    for (int i = 0; i < 9; ++i) {
        // The nine characters fill a grid of three by three, row by row: i = 5 is column 2, row 1,
        // at (0.73, 0.5) of the side.
        Vec2 place{s * (0.27f + 0.23f * static_cast<float>(i % 3)), s * (0.27f + 0.23f * static_cast<float>(i / 3))};
        // One and four are red, as on Chinese dice.
        bool red = Face == 1 || Face == 4;
        if (kPips[Face - 1][i] == 'x')
            p.fill(Circle{place, s * (Face == 1 ? 0.13f : 0.075f)},
                   red ? Ramp(ink(0xe2493a), ink(0xa81f1a)) : Ramp(ink(0x3a3f4c), ink(0x1b1e27)));
    }
}

}  // namespace

// Null for an unknown name. Otherwise the pointer leads into the table, which never changes after
// it is built, so callers may keep it but must not free it.
const Surface* Icons::findSurface(std::string_view name) {
    constexpr auto kSquare = Surface::Square;
    // The keys only refer to their text, which works because they are literals; a name put
    // together at run time would have to be stored elsewhere.
    static const std::unordered_map<std::string_view, Surface> all = {
        {"dais", {dais}},
        {"icon.ingot", {goldIngot, 0, 0, kSquare}},
        {"icon.ingot.bound", {boundIngot, 0, 0, kSquare}},
        {"icon.coin", {coin, 0, 0, kSquare}},
        {"icon.gem", {gem, 0, 0, kSquare}},
        {"icon.star", {starPicture, 0, 0, kSquare}},
        {"icon.star.empty", {starEmpty, 0, 0, kSquare}},
        {"icon.reddot", {redDot, 0, 0, kSquare}},
        {"icon.lock", {lock, 0, 0, kSquare}},
        {"icon.add", {add, 0, 0, kSquare}},
        {"icon.left", {arrowLeft, 0, 0, kSquare}},
        {"icon.right", {arrowRight, 0, 0, kSquare}},
        {"icon.up", {arrowUp, 0, 0, kSquare}},
        {"icon.down", {arrowDown, 0, 0, kSquare}},
        {"icon.loading", {spinner, 0, 0, kSquare}},
        {"icon.ring", {ring, 0, 0, kSquare}},
        {"icon.disc", {disc, 0, 0, kSquare}},
        {"mark.dot", {markDot, 0, 0, kSquare}},
        {"mark.gate", {markGate, 0, 0, kSquare}},
        {"mark.arrow", {markArrow, 0, 0, kSquare}},
        {"mark.flag", {markFlag, 0, 0, kSquare}},
        {"icon.question", {question, 0, 0, kSquare}},
        {"icon.dice.1", {dice<1>, 0, 0, kSquare}},
        {"icon.dice.2", {dice<2>, 0, 0, kSquare}},
        {"icon.dice.3", {dice<3>, 0, 0, kSquare}},
        {"icon.dice.4", {dice<4>, 0, 0, kSquare}},
        {"icon.dice.5", {dice<5>, 0, 0, kSquare}},
        {"icon.dice.6", {dice<6>, 0, 0, kSquare}},
    };
    auto found = all.find(name);
    return found == all.end() ? nullptr : &found->second;
}
