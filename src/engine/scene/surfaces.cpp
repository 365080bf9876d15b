/*
 * Paints the plates, sunk fields, bars, item cells and backgrounds of the interface, and hands
 * them out by name. Most rectangles go through plate or well, coloured bars through barFill and
 * filled cells through item, so that the small functions differ mainly in colours and radii.
 * Surfaces::find looks in one table that pairs each painting function with its cap, margin and
 * fit, and then asks icons, emblems and festive. Those numbers describe what the function paints:
 * whoever changes a radius or a glow has to look at its entry in the table too.
 */
#include "engine/scene/surfaces.h"

#include <unordered_map>

#include "engine/scene/emblems.h"
#include "engine/scene/festive.h"
#include "engine/scene/icons.h"
#include "engine/scene/inks.h"
#include "engine/skin.h"

namespace {

using namespace inks;
using namespace shape;

// Raised or sunk plates ------------------------------------------------------------------------------------------

void plate(Painter& p, float radius, Ramp body, Ramp edge, float shine) {
    Box box = whole(p, radius);
    p.fill(box, body);
    if (shine > 0) {                               // light falls on the upper edge
        float width = p.hairline(1);
        Box under = box.inside(width);
        // The lit rim is what lies inside the plate but not inside the same shape moved down by
        // one line. The last condition keeps the light to the upper half, since the moved shape
        // also leaves a sliver along the sides.
        p.paint(fade(kWhite, shine), [&](float x, float y) {
            Box lower{{under.area.x, under.area.y + width, under.area.w, under.area.h}, under.radius};
            return under(x, y) < 0 && lower(x, y) > -width / 2 && y < under.area.h / 2 ? 1.f : 0.f;
        });
    }
    // The edge comes last, so that neither the body nor the light covers it.
    p.stroke(box, 1, edge);
}

void well(Painter& p, float radius, Ramp body, Color edge) {
    Box box = whole(p, radius);
    p.fill(box, body);
    p.paint(ink(0x000000, 110), [&](float x, float y) { return box(x, y) < 0 ? std::max(0.f, 1 - y / 7) * 0.8f : 0.f; });
    p.stroke(box, 1, Ramp(fade(edge, 0.55f), edge));
}

void window(Painter& p) {
    Box box = whole(p, 10);
    // The shadow starts 6 points down but ends only 2 points above the lower side, so it seems to
    // hang below the window. It is painted first, for the body to cover what falls under it, and
    // the margin of 16 in the table is as wide as this glow.
    Box shadow{{2, 6, p.size().w - 4, p.size().h - 8}, 12};
    p.glow(shadow, 16, ink(0x000000, 190));
    p.fill(box, Ramp(ink(0x212d3d), ink(0x121924)));
    p.stroke(box, 1.5f, Ramp(ink(0x0a0e14), ink(0x06090d)));
    p.stroke(box.inside(1.5f), 1, Ramp(fade(kGold, 0.9f), fade(kGoldDark, 0.75f)));
    Notched frame{{7, 7, p.size().w - 14, p.size().h - 14}, 9};
    p.stroke(frame, 1, Ramp(fade(kGold, 0.34f), fade(kGold, 0.16f)));
}

void title(Painter& p) {                           // lies on the upper end of a window
    float w = p.size().w;
    float h = p.size().h;
    float middle = w / 2;
    // The box is twice as high as the picture, so its lower round corners fall outside and only
    // the upper ones show, following those of the window.
    Box box{{2.5f, 2.5f, w - 5, h * 2}, 7.5f};
    p.paint(Ramp(ink(0x3a4d66), ink(0x2a394d)), [&](float x, float y) {
        // 0 in the middle and 1 at both sides. The first factor below softens the edge over one
        // point, the second fades towards the sides (halfway out 0.75 is left), the third darkens
        // downwards to 0.65 at the foot.
        float far = std::fabs(x - middle) / middle;
        return std::clamp(0.5f - box(x, y), 0.f, 1.f) * (1 - far * far) * (1 - 0.35f * y / h);
    });
    float line = p.hairline(1);
    p.paint(kGold, [&](float x, float y) {
        float far = std::fabs(x - middle) / middle;
        // The line fades faster than the ground above it: it is gone at 1 / 1.08, about 93% of the
        // way to the side.
        return y >= h - line && y < h ? std::max(0.f, 1 - far * 1.08f) * 0.85f : 0.f;
    });
    p.spot(box, {middle, h}, {w * 0.3f, 16}, fade(kGold, 0.3f));
    // Centred on the line and painted after it, so that the diamond covers the line where both
    // meet.
    p.fill(diamond({middle, h - line / 2}, 6, 3.4f), kGoldLight);
}

void panel(Painter& p) {
    plate(p, 7, Ramp(ink(0x233042, 235), ink(0x1a2432, 235)), Ramp(fade(kLine, 0.75f), fade(kLineDark, 0.9f)), 0.05f);
}
void list(Painter& p) { well(p, 7, Ramp(ink(0x0c121b, 190), ink(0x101823, 190)), ink(0x3a4a5f, 200)); }
void input(Painter& p) { well(p, 5, Ramp(ink(0x090d14, 235), ink(0x0d131d, 235)), ink(0x56687f)); }
// The inner glow widens the band at the ends in which columns differ, so the table has a cap of 12
// here against 8 for the plain input.
void inputFocus(Painter& p) {
    well(p, 5, Ramp(ink(0x0b1018), ink(0x101722)), kGold);
    p.innerGlow(whole(p, 5), 5, fade(kGold, 0.25f));
}
void highlight(Painter& p) {                       // a golden frame around what is to be tapped
    p.innerGlow(whole(p, 10), 12, fade(kGoldLight, 0.7f));
    p.stroke(whole(p, 10), 2, Ramp(ink(0xfff3d0), kGoldLight));
}
void cell(Painter& p) { plate(p, 6, Ramp(ink(0x2a384c), ink(0x202b3b)), Ramp(ink(0x4a5b72), ink(0x333f51)), 0.07f); }
void cellSelected(Painter& p) {
    plate(p, 6, Ramp(ink(0x5a4222), ink(0x382a18)), Ramp(kGoldLight, kGold), 0.1f);
    // The glow reaches 12 points inwards, further than the round corners, hence a cap of 16 in the
    // table instead of the 10 of a plain cell.
    p.innerGlow(whole(p, 6), 12, ink(0xffb54a, 110));
}
void row(Painter& p) { p.fill(whole(p, 4), Ramp(ink(0x243143, 150), ink(0x202b3b, 150))); }
void rowAlternate(Painter& p) { p.fill(whole(p, 4), Ramp(ink(0x18212e, 130), ink(0x151d29, 130))); }

void header(Painter& p) {                          // over the columns of a table
    Box box = whole(p, 4);
    p.fill(box, Ramp(ink(0x34455c, 230), ink(0x263447, 230)));
    float line = p.hairline(1);
    // Depends on y alone, so the line runs the whole width and the columns between the caps stay
    // alike.
    p.paint(fade(kGold, 0.6f), [&](float, float y) { return y >= p.size().h - line ? 1.f : 0.f; });
}

void tip(Painter& p) {
    Box box = whole(p, 8);
    p.glow(Box{{1, 4, p.size().w - 2, p.size().h - 2}, 10}, 12, ink(0x000000, 170));
    p.fill(box, Ramp(ink(0x1b2431), ink(0x10161f)));
    p.stroke(box, 1, Ramp(fade(kGold, 0.85f), fade(kGoldDark, 0.8f)));
}

void toast(Painter& p) {                           // a message over the game: dark in the middle, no edges
    float middle = p.size().w / 2;
    float h = p.size().h;
    p.paint(ink(0x06090e, 235), [&](float x, float) {
        float far = std::fabs(x - middle) / middle;
        // Full strength over the inner two thirds of each half, then a fade to nothing at the
        // side: at far = 0.8 it is 0.6.
        return std::clamp((1 - far) * 3.f, 0.f, 1.f);
    });
    float line = p.hairline(1);
    p.paint(fade(kGold, 0.7f), [&](float x, float y) {
        float far = std::fabs(x - middle) / middle;
        // The two lines end before the ground does, at 1 / 1.2 or about 83% of the way to the
        // side.
        return y < line || y >= h - line ? std::max(0.f, 1 - far * 1.2f) : 0.f;
    });
}

void vignette(Painter& p) {                        // over the whole screen: white at its edges, clear in the middle
    // The box lies 8 points outside the picture on each side, so the border of the glow itself
    // stays out of sight and only its fading part is seen.
    p.softly(12,
             [](Painter& small) { small.innerGlow(Box{{-8, -8, small.size().w + 16, small.size().h + 16}, 0}, 170, ink(0xffffff, 150)); });
}

void hud(Painter& p) { plate(p, 8, Ramp(ink(0x131b27, 196), ink(0x0c121b, 212)), Ramp(ink(0x8ea3bf, 80), ink(0x52637b, 70)), 0.05f); }

void divider(Painter& p) {
    // One hairline around the middle of the height, brightest in the centre and fading evenly to
    // nothing at both ends. As each column has its own strength, it has no cap in the table.
    float middle = p.size().w / 2;
    float y0 = p.size().h / 2;
    float half = p.hairline(1) / 2;
    p.paint(fade(kGold, 0.55f),
            [&](float x, float y) { return std::fabs(y - y0) <= half ? std::max(0.f, 1 - std::fabs(x - middle) / middle) : 0.f; });
}

void stamp(Painter& p) {                           // white, for its node to colour
    Box box = whole(p, 7);
    p.fill(box, Ramp(ink(0x1c1c1c, 200), ink(0x101010, 200)));
    p.stroke(box, 2, Ramp(kWhite, kWhite));
    p.stroke(box.inside(4), 1, Ramp(fade(kWhite, 0.45f), fade(kWhite, 0.45f)));
}

void ornament(Painter& p) {                        // where a title has no words
    divider(p);
    float y = p.size().h / 2;
    p.fill(diamond({p.size().w / 2, y}, 7, 4), kGold);
}

// What is pressed ------------------------------------------------------------------------------------------------

void button(Painter& p) { plate(p, 7, Ramp(ink(0x466080), ink(0x2b3c53)), Ramp(ink(0x93a9c4), ink(0x566a85)), 0.16f); }
// The ramp is turned round, dark above and lighter below, and a shine of 0 makes plate leave out
// the lit rim. With the dark inner glow the button looks pushed in. The glow also needs the larger
// cap of 14 in the table.
void buttonPressed(Painter& p) {
    plate(p, 7, Ramp(ink(0x223044), ink(0x31445d)), Ramp(ink(0x5f7590), ink(0x6f86a4)), 0);
    p.innerGlow(whole(p, 7), 6, ink(0x000000, 110));
}
void primary(Painter& p) { plate(p, 7, Ramp(ink(0xb07d35), ink(0x754c1b)), Ramp(kGoldLight, ink(0xc39449)), 0.25f); }
void primaryPressed(Painter& p) {
    plate(p, 7, Ramp(ink(0x6a4417), ink(0x8a5d24)), Ramp(ink(0xc39449), ink(0xd9ac60)), 0);
    p.innerGlow(whole(p, 7), 6, ink(0x201000, 120));
}
void danger(Painter& p) { plate(p, 7, Ramp(ink(0xa8473c), ink(0x6e251f)), Ramp(ink(0xf0a898), ink(0xb1594d)), 0.2f); }

void tab(Painter& p) { plate(p, 6, Ramp(ink(0x283548), ink(0x1d2736)), Ramp(ink(0x4b5c73), ink(0x333f51)), 0.06f); }
void tabSelected(Painter& p) { plate(p, 6, Ramp(ink(0x8d6730), ink(0x553a18)), Ramp(kGoldLight, ink(0xb98d48)), 0.2f); }

// Half the length of each stroke is a share of the shorter side, the thickness 7.5% of it but at
// least 2 points. With a share of 0.17 a button of 40 points gets a reach of 6.8 and strokes 3
// thick; at 20 points the thickness would be 1.5 and is raised to 2.
void cross(Painter& p, Color color, float share) {
    float w = p.size().w;
    float h = p.size().h;
    float reach = std::min(w, h) * share;
    float width = std::max(2.f, std::min(w, h) * 0.075f);
    // A side of 1 gives the stroke falling to the right, -1 the rising one.
    for (float side : {1.f, -1.f}) p.fill(Line{{w / 2 - reach, h / 2 - reach * side}, {w / 2 + reach, h / 2 + reach * side}, width}, color);
}
void close(Painter& p) {
    Circle disc{{p.size().w / 2, p.size().h / 2}, std::min(p.size().w, p.size().h) / 2};
    p.fill(disc, Ramp(ink(0x35465d), ink(0x1d2838)));
    p.stroke(disc, 1.2f, Ramp(kGoldLight, kGoldDark));
    cross(p, kGoldLight, 0.17f);
}

void check(Painter& p) { well(p, 5, Ramp(ink(0x0b1018), ink(0x121a26)), ink(0x7387a0)); }
void checkOn(Painter& p) {
    Size s = p.size();
    plate(p, 5, Ramp(ink(0x7c5a28), ink(0x513716)), Ramp(kGoldLight, kGold), 0);
    float width = std::max(2.f, s.h * 0.13f);
    // The short and the long stroke share the point at 43% and 70%, so both have to be moved
    // together or the tick comes apart.
    p.fill(Line{{s.w * 0.26f, s.h * 0.53f}, {s.w * 0.43f, s.h * 0.70f}, width}, kGoldLight);
    p.fill(Line{{s.w * 0.43f, s.h * 0.70f}, {s.w * 0.75f, s.h * 0.31f}, width}, kGoldLight);
}
// The radius comes from the height alone. This fits because the table marks both radios as Square;
// in a picture narrower than high the disc would be cut at the sides.
void radio(Painter& p) {
    Circle disc{{p.size().w / 2, p.size().h / 2}, p.size().h / 2};
    p.fill(disc, Ramp(ink(0x0b1018), ink(0x121a26)));
    p.stroke(disc, 1.2f, ink(0x7387a0));
}
void radioOn(Painter& p) {
    Circle disc{{p.size().w / 2, p.size().h / 2}, p.size().h / 2};
    p.fill(disc, Ramp(ink(0x2c2416), ink(0x1c160d)));
    p.stroke(disc, 1.4f, kGold);
    disc.radius *= 0.5f;
    p.fill(disc, Ramp(kGoldLight, kGold));
}

// Bars -----------------------------------------------------------------------------------------------------------

void bar(Painter& p) { well(p, 99, Ramp(ink(0x06090e, 230), ink(0x0d131c, 230)), ink(0x4a5b71)); }
void barFill(Painter& p, uint32_t top, uint32_t bottom) {
    float h = p.size().h;
    // Keeps the fill off the rim of the bar under it. A bar of 12 points leaves 8 for the fill,
    // one of 6 leaves 4; with 2 points on each side a thin bar would lose most of its colour.
    float in = h > 8 ? 2.f : 1.f;
    Box box = whole(p, 99).inside(in);
    p.fill(box, Ramp(ink(top), ink(bottom)));
    // A gloss on the upper 45%, one point inside the fill. It weakens from 1 at the top to 0.55
    // and then stops at once, which gives the look of a hard reflection.
    p.paint(ink(0xffffff, 48), [&](float x, float y) { return box.inside(1)(x, y) < 0 && y < h * 0.45f ? 1 - y / h : 0.f; });
}
void barGold(Painter& p) { barFill(p, 0xd9a23e, 0x8a5a1a); }
void barRed(Painter& p) { barFill(p, 0xe8604c, 0x96241c); }
void barBlue(Painter& p) { barFill(p, 0x5aa5ea, 0x22569c); }
void barGreen(Painter& p) { barFill(p, 0x78cc6a, 0x2f7a34); }
void barPurple(Painter& p) { barFill(p, 0xb878ea, 0x63309c); }
void barOrange(Painter& p) { barFill(p, 0xf59a48, 0xb0501a); }
void barPale(Painter& p) { barFill(p, 0xfff6e0, 0xcfc0a0); }       // the trail that a loss leaves

void knob(Painter& p) {
    // The disc is 2 points smaller than the picture allows, to leave room for its shadow: the
    // table gives the knob no margin.
    Circle disc{{p.size().w / 2, p.size().h / 2}, std::min(p.size().w, p.size().h) / 2 - 2};
    p.glow(Circle{{disc.centre.x, disc.centre.y + 1}, disc.radius}, 4, ink(0x000000, 170));
    p.fill(disc, Ramp(ink(0xfff0cc), ink(0xb98b45)));
    p.stroke(disc, 1, Ramp(kWhite, ink(0x7d5a24)));
}
void scrollbar(Painter& p) { p.fill(whole(p, 99), ink(0xa9bad0, 150)); }

// Item cells by quality ------------------------------------------------------------------------------------------

template <int quality> void item(Painter& p) {
    Color color = quality == 4 ? ink(0xffb726) : Skin::quality(quality);       // a yellow glow would look green on ink
    // A quarter of the colour, lifted a little towards blue. The highest result is 63 + 14 = 77,
    // so the casts lose nothing. Quality 4 gives 71, 55, 23.
    Color dark = {static_cast<uint8_t>(color.r / 4 + 8), static_cast<uint8_t>(color.g / 4 + 10), static_cast<uint8_t>(color.b / 4 + 14), 255};
    Box box = whole(p, p.size().h * 0.1f);
    p.fill(box, Ramp(ink(0x141b27), dark));
    // The centre lies just below the lower edge, so the light seems to rise from the foot of the
    // cell.
    p.spot(box, {p.size().w / 2, p.size().h * 1.05f}, {p.size().w * 0.9f, p.size().h * 0.9f}, fade(color, quality ? 0.55f : 0.25f));
    p.stroke(box, 1, ink(0x05080c));
    // Halfway between the colour and white. The sums are made as int, so they pass 255 without
    // wrapping before they are halved.
    Color light = {static_cast<uint8_t>((color.r + 255) / 2), static_cast<uint8_t>((color.g + 255) / 2),
                   static_cast<uint8_t>((color.b + 255) / 2), 255};
    float strong = quality ? 1.f : 0.55f;
    // The frame grows with the cell but is never thinner than 1.4 points: a height of 50 would
    // give 1.2 and is raised, a height of 100 gives 2.4.
    p.stroke(box.inside(1), std::max(1.4f, p.size().h * 0.024f), Ramp(fade(light, strong), fade(color, strong * 0.9f)));
}
// Uses the same radius as item and itemSelected, a tenth of the height, so that the corners match
// when one replaces or covers another.
void slot(Painter& p) {                            // no item in it
    well(p, p.size().h * 0.1f, Ramp(ink(0x0d131c, 225), ink(0x161f2c, 225)), ink(0x46566b));
}
void itemSelected(Painter& p) {
    Box box = whole(p, p.size().h * 0.1f);
    p.innerGlow(box, p.size().h * 0.14f, fade(kGoldLight, 0.7f));
    p.stroke(box, 2, Ramp(ink(0xfff3d0), kGoldLight));
}

// A calm ground for windows and pages whose painting is missing: a moon over mountains in the mist ---------------

float ridge(float t) {                             // 0-1, with steep peaks as ink painters like them
    float height = 0, share = 0.5f;
    for (int i = 0; i < 6; ++i, share *= 0.52f, t = t * 1.93f + 1.7f) {
        float wave = std::fabs(std::sin(t));
        height += share * (1 - wave);
    }
    return height;
}

void landscape(Painter& p) {
    float w = p.size().w, h = p.size().h;
    // Reaches 9 points beyond the picture on all sides, so that no soft edge of the box shows at
    // the border.
    Box all{{-9, -9, w + 18, h + 18}, 0};
    p.fill(all, Ramp(ink(0x1b2838), ink(0x141d2a)));
    Vec2 moon{w * 0.76f, h * 0.24f};
    float radius = std::min(w, h) * 0.065f;
    p.spot(all, moon, {std::max(h * 0.75f, w * 0.4f), h * 0.75f}, ink(0x8fb0d4, 62));
    constexpr float kLeastWithMoon = 640;          // behind the texts of a page its disc would look like a stain
    // The disc has its full strength up to four fifths of the radius and fades over the last
    // fifth. The wide light around the moon is painted at any height.
    if (h >= kLeastWithMoon)
        p.paint(ink(0xcfdced, 34),
                [&](float x, float y) { return std::clamp((radius - length(x - moon.x, y - moon.y)) / radius * 5, 0.f, 1.f); });
    // From the farthest range to the nearest, each over the ones before. From layer 0 to 3 the
    // foot sinks from 0.66 to 1.05 of the height, the peaks shrink from 0.40 to 0.25 of it, and
    // the opacity grows from 120 to 195.
    for (int layer = 0; layer < 4; ++layer) {
        auto depth = static_cast<float>(layer);
        float foot = h * (0.66f + 0.13f * depth);
        float high = h * (0.40f - 0.05f * depth);
        float wide = std::max(160.f, h) * (0.62f - 0.07f * depth);
        std::vector<float> tops;                   // one for each point across
        // Working out the ridge once for each column spares doing it for each point. The two
        // entries beyond the width keep the index below within the vector up to x = w + 1.
        for (float x = 0; x < w + 2; ++x) tops.push_back(foot - high * ridge(x / wide + depth * 3.1f + 0.4f));
        p.paint(ink(layer % 2 ? 0x0e1622 : 0x101a27, 120 + 25 * layer), [&](float x, float y) {
            // The distance below the crest. Over the first 2 points the colour comes in gradually,
            // which smooths the outline; at 1.15 times the height of the peaks it is gone.
            float below = y - tops[static_cast<size_t>(x)];
            // The mist swallows the foot of each mountain.
            return below <= 0 ? 0.f : std::min(below / 2, 1.f) * std::max(0.f, 1 - below / (high * 1.15f));
        });
    }
    p.spot(all, {w / 2, h * 1.02f}, {w * 0.8f, h * 0.35f}, ink(0x3a506b, 70));
}

void backdrop(Painter& p) {
    constexpr float kHighestPlate = 64;            // so low a painting is the plate of a title
    // A picture of 300 by 60 becomes a toast, as 300 is more than 3 * 60; one of 150 by 60 still
    // gets the landscape.
    if (p.size().h <= kHighestPlate && p.size().w > 3 * p.size().h) return toast(p);
    p.softly(3, landscape);
    // The corners are cut after the landscape has filled them, and the edge is drawn after the
    // cut, which would otherwise take part of it away.
    p.cut(whole(p, 6));
    p.stroke(whole(p, 6), 1, ink(0x46566b, 130));
}

using Table = std::unordered_map<std::string_view, Surface>;
// Built at the first call and not changed afterwards, so pointers to its entries stay good. The
// keys are views and must be literals or live as long. An entry lists painter, cap, margin and
// fit; one with a painter alone has a cap of 0, as title, toast and divider need, whose shading
// depends on the distance from the middle.
const Table& table() {
    constexpr auto kSquare = Surface::Square;
    static const Table all = {
        {"window", {window, 24, 16}},
        {"title", {title}},
        {"panel", {panel, 10}},
        {"list", {list, 10}},
        {"cell", {cell, 10}},
        {"cell.selected", {cellSelected, 16}},
        {"row", {row, 6}},
        {"row.alternate", {rowAlternate, 6}},
        {"header", {header, 6}},
        {"tip", {tip, 14, 12}},
        {"toast", {toast}},
        {"vignette", {vignette}},
        {"hud", {hud, 12}},
        {"divider", {divider}},
        {"stamp", {stamp}},
        {"highlight", {highlight, 24}},
        {"ornament", {ornament}},
        {"backdrop", {backdrop}},

        {"button", {button, 10}},
        {"button.pressed", {buttonPressed, 14}},
        {"button.primary", {primary, 10}},
        {"button.primary.pressed", {primaryPressed, 14}},
        {"button.danger", {danger, 10}},
        {"tab", {tab, 10}},
        {"tab.selected", {tabSelected, 10}},
        {"close", {close, 0, 0, kSquare}},
        {"check", {check, 0, 0, kSquare}},
        {"check.on", {checkOn, 0, 0, kSquare}},
        {"radio", {radio, 0, 0, kSquare}},
        {"radio.on", {radioOn, 0, 0, kSquare}},
        {"input", {input, 8}},
        {"input.focus", {inputFocus, 12}},

        {"bar", {bar, Surface::kRound}},
        {"bar.fill", {barGold, Surface::kRound}},
        {"bar.red", {barRed, Surface::kRound}},
        {"bar.blue", {barBlue, Surface::kRound}},
        {"bar.green", {barGreen, Surface::kRound}},
        {"bar.purple", {barPurple, Surface::kRound}},
        {"bar.orange", {barOrange, Surface::kRound}},
        {"bar.pale", {barPale, Surface::kRound}},
        {"slider.knob", {knob, 0, 0, kSquare}},
        {"scrollbar", {scrollbar, Surface::kRound}},

        {"item", {slot, 0, 0, kSquare}},
        {"item.0", {item<0>, 0, 0, kSquare}},
        {"item.1", {item<1>, 0, 0, kSquare}},
        {"item.2", {item<2>, 0, 0, kSquare}},
        {"item.3", {item<3>, 0, 0, kSquare}},
        {"item.4", {item<4>, 0, 0, kSquare}},
        {"item.5", {item<5>, 0, 0, kSquare}},
        {"item.6", {item<6>, 0, 0, kSquare}},
        {"item.7", {item<7>, 0, 0, kSquare}},
        {"item.selected", {itemSelected, 0, 0, kSquare}},
    };
    return all;
}

}  // namespace

// A name in the table here wins over the same name elsewhere; after it icons, emblems and festive
// are asked in this order and the first hit counts. The caller gets a pointer into the table and
// must not free it.
const Surface* Surfaces::find(std::string_view name) {
    auto found = table().find(name);
    if (found != table().end()) return &found->second;
    for (auto findElsewhere : {Icons::findSurface, Emblems::findSurface, Festive::findSurface})
        if (const Surface* surface = findElsewhere(name)) return surface;
    return nullptr;
}
