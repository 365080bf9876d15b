/*
 * Draws creatures, plants and objects from limbs, ovals and patches, and decides from a name which
 * kind and colour to use. The naming functions strip the name to its core and search word lists
 * that are loaded once and kept. paintCreature finds the kind's row in kKinds, works out view,
 * colour and gait, packs them into a Pose and calls the row's painter. Painters lay shapes from
 * back to front, so the order of their calls is what hides far parts behind near ones. Heights
 * given to view.at grow upward, while in the brush's own coordinates up is negative y.
 */
#include "native/art/creature.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <sstream>
#include <string>
#include <vector>

#include "core/value.h"
#include "engine/files.h"
#include "native/art/beast.h"
#include "native/art/person.h"
#include "native/const.h"

namespace art {

namespace {

// Three loose numbers that each loop names for itself: right, forward and height in toad and
// mushroom, but x, height and size in treant, and x, height and lean in ore.
struct Spot { float x, y, z = 0; };

// Turns a state and a moment into the numbers that the painters add to their positions. Walking
// swings the first between -1 and 1 and takes the second from its absolute value, so the body
// rises once for each step, up to 2.5.
Gait gait(int state, float moment) {
    if (state == Const::STATE_WALK || state == Const::STATE_RUN)
        return {std::sin(moment * kTurn), std::fabs(std::sin(moment * kTurn)) * 2.5f, 0};
    // This is a range test, so each state numbered from STATE_ATTACK to STATE_YINCHANG moves as a
    // blow. Halving the angle gives one push out and back instead of a full swing to both sides.
    if (state >= Const::STATE_ATTACK && state <= Const::STATE_YINCHANG)
        return {0.3f, std::sin(moment * kTurn / 2) * 5, std::sin(moment * kTurn / 2) * 11};
    // Any other state breathes: the rise runs between 0 and 1.2 and never goes below the ground
    // line.
    return {0, 0.6f + 0.6f * std::sin(moment * kTurn), 0};
}

// Order matters here: far wing, tail, crest, body, head, beak and eyes, then the near wing over
// them all.
void bird(Brush& brush, const BodyView& view, Color plume, const Gait& go, float moment) {
    float high = 46 + go.lift * 2;
    float beat = std::sin(moment * kTurn) * 10;
    auto wing = [&](float side) {
        Vec2 root = view.at(side * 6, 0, high + 3);
        // Counts down so that the longest feather is painted last, over the others. Feather 3
        // reaches 27 out and takes 0.55 of the beat, while feather 0 reaches 36 out and takes all
        // of it, so the wing bends as it flaps.
        for (float feather : {3.f, 2.f, 1.f, 0.f}) {
            Vec2 tip = view.at(side * (36 - feather * 3), -4 - feather * 5, high + 20 - feather * 7.5f + beat * (1 - feather * 0.15f));
            // Both halves of a feather meet here with the same width, 4.6, so the joint does not
            // show as a step.
            Vec2 middle = root + (tip - root) * 0.55f;
            brush.part(Limb{middle, tip, 4.6f, 1.2f}, lighter(plume, 0.35f - feather * 0.08f), 0.8f, 0.3f);
            brush.part(Limb{root, middle, 3.4f, 4.6f}, darker(plume, 0.12f), 0.5f, 0.2f);
        }
    };
    wing(-view.near());
    // The middle plume comes last and lies over the outer two. It also hangs lowest, at high - 22
    // against high - 17.
    for (float side : {-1.f, 1.f, 0.f}) {          // the plumes of its tail
        Vec2 end = view.at(side * 9, -30, high - 22 + std::fabs(side) * 5);
        brush.part(Limb{view.at(0, -8, high - 3), end, 2, 3.8f}, darker(plume, 0.2f), 0.8f);
        brush.flat(Oval{end, 2, 2}, Color::hex(0xf0c860));
    }
    for (float back : {0.f, 4.f})                  // and of its crest
        brush.part(Limb{view.at(0, 11 + go.dart - back, high + 14), view.at(0, 7 + go.dart - back * 2, high + 23 - back), 1, 2},
                   Color::hex(0xf0c860), 0.7f);
    brush.part(Limb{view.at(0, -5, high - 2), view.at(0, 6 + go.dart, high + 2), 8.5f, 9.5f}, plume);
    brush.part(Oval{view.at(0, 11 + go.dart, high + 9), 8, 7.8f}, lighter(plume, 0.15f));
    // Turned well away, the beak and eyes are left out, because they would otherwise be painted on
    // top of the head that should hide them.
    if (view.toEye > -0.5f) {
        brush.part(Limb{view.at(0, 17 + go.dart, high + 7), view.at(0, 25 + go.dart, high + 4), 2.8f, 0.7f}, Color::hex(0xf0b040), 0.8f);
        paintEyes(brush, view, 4.2f, 8, high + 10, 9 + go.dart, 1.7f);
    }
    wing(view.near());
}

// The coils and tail are placed in the brush's own coordinates and hardly change as the snake
// turns, while the raised neck and head go through view and follow the direction.
void snake(Brush& brush, const BodyView& view, Color scales, const Gait& go, float moment) {
    float sway = std::sin(moment * kTurn) * 3;
    const float behind = -view.near();
    brush.part(Limb{{behind * 18, -3}, {behind * 33, -13 - sway}, 4.5f, 0.8f}, scales);      // its tail
    // Coils are stacked from the ground up, each smaller and over the last: half-widths 24, 19 and
    // 14 at heights 6, 13 and 20. The middle one is darker to set them apart, and the sway grows
    // with i, so the lowest stays put.
    for (int i = 0; i < 3; ++i)
        brush.part(Oval{{sway * 0.3f * static_cast<float>(i), -6 - static_cast<float>(i) * 7.f},
                        24 - static_cast<float>(i) * 5.f,
                        10 - static_cast<float>(i)},
                   mix(scales, darker(scales, 0.25f), static_cast<float>(i % 2)));
    Vec2 low = view.at(0, 2, 24);
    // Each joint takes a larger share of the dart the higher it sits: none at the lowest, 0.4 here
    // and all of it at the top. The neck thus leans into a strike while the coils stay where they
    // are.
    Vec2 middle = view.at(0, -3 + go.dart * 0.4f, 42);
    Vec2 top = view.at(0, 8 + go.dart, 56 + go.lift);
    const Vec2 neck = view.at(0, 2 + go.dart * 0.6f, 46 + go.lift * 0.5f);
    const bool away = view.toEye < -0.3f;
    brush.part(Limb{low, middle, 7.5f, 7}, scales);
    brush.part(Limb{middle, top, 7, 6.5f}, scales);
    // The hood is flat, so its half-width follows the view: 8 when toEye is 0, and 15 when toEye
    // is 1 or -1.
    brush.part(Oval{neck, 8 + 7 * std::fabs(view.toEye), 12}, darker(scales, away ? 0 : 0.2f));       // its hood
    auto diamond = [&](Vec2 at, float size) {      // of the pattern along its back
        const std::vector<Vec2> corners{at + Vec2{0, -1.5f * size}, at + Vec2{size, 0}, at + Vec2{0, 1.5f * size}, at + Vec2{-size, 0}};
        brush.part(Patch(corners, 0.5f), Color::hex(0xf0c860), 0.8f, 0.2f);
    };
    // The pattern is on the back, so it shows from behind, and the pale belly below takes the
    // opposite test. Both must follow the neck and hood, which would cover them.
    if (away) {
        diamond(neck, 4.5f);
        diamond(view.at(0, -4, 27), 2.8f);
    }
    if (view.toEye > -0.3f)
        brush.flat(Limb{view.at(0, 7, 26), view.at(0, 5 + go.dart * 0.4f, 44), 3.4f, 3}, fade(Color::hex(0xfff0c0), 0.8f));
    // The tongue goes down before the head, so that the head covers its root.
    if (view.toEye > -0.5f) {
        brush.flat(Limb{view.at(0, 19 + go.dart, 54 + go.lift), view.at(0, 26 + go.dart, 50 + go.lift), 0.8f, 0.6f}, Color::hex(0xe04050));
    }
    brush.part(Oval{view.at(0, 11 + go.dart, 57 + go.lift), 9.5f, 7.6f}, scales);
    paintEyes(brush, view, 5, 9, 60 + go.lift, 6 + go.dart, 1.8f, Color::hex(0xff7a3a));
}

// The far legs come first and the near legs last, with the body between them.
void spider(Brush& brush, const BodyView& view, Color shell, const Gait& go) {
    auto legs = [&](float side) {
        for (int i = 0; i < 4; ++i) {
            float along = -9 + static_cast<float>(i) * 7.f;
            // Neighbouring legs step in opposite directions. Legs with the same i on both sides
            // move together, since side plays no part here.
            float step = go.stride * (i % 2 ? 4.f : -4.f);
            Vec2 knee = view.at(side * 19, along * 1.3f, 26 + go.lift);
            Vec2 foot = view.at(side * 28, along * 1.7f + step, 1);
            brush.part(Limb{view.at(side * 7, along * 0.6f, 15), knee, 2.6f, 2.1f}, darker(shell, 0.3f), 0.8f);
            brush.part(Limb{knee, foot, 2.1f, 0.9f}, darker(shell, 0.3f), 0.8f);
        }
    };
    legs(-view.near());
    bool away = view.toEye < -0.3f;
    // The hind part sits 14 behind the middle. It is painted before the front part when the spider
    // faces the viewer and after it, eyes included, when it faces away.
    auto back = [&] {
        brush.part(Oval{view.at(0, -14, 20 + go.lift), 15, 13}, shell);
        brush.flat(Oval{view.at(0, -15, 25 + go.lift), 4.5f, 3.4f}, Color::hex(0xe8574a));
    };
    if (!away) back();
    brush.part(Oval{view.at(0, 5 + go.dart, 15 + go.lift), 10.5f, 9}, lighter(shell, 0.1f));
    paintEyes(brush, view, 3.6f, 9, 18 + go.lift, 4 + go.dart, 2, Color::hex(0xff5040));
    if (away) back();
    legs(view.near());
}

void spirit(Brush& brush, const BodyView& view, Color mist, const Gait& go, float moment) {
    // It floats: its base height drifts between 9 and 15, and the other parts are placed from this
    // value, so they move together.
    float high = 12 + std::sin(moment * kTurn) * 3;
    float sway = std::sin(moment * kTurn) * 5;
    brush.glow(Oval{{0, -high - 26}, 10, 18}, 16, fade(mist, 0.4f));
    // The lower end swings sideways and shifts against the dart, so that the wisp trails behind
    // when the spirit lunges.
    brush.part(Limb{{0, -high - 20}, {sway - go.dart * view.toRight, -high + 6}, 13, 2}, mist);
    brush.part(Limb{{0, -high - 36}, {0, -high - 20}, 14.5f, 13}, mist);
    for (float side : {-1.f, 1.f})
        brush.part(Limb{view.at(side * 11, 0, high + 24), view.at(side * 17, 7 + go.dart * 0.4f, high + 19 + go.lift), 4.5f, 2}, mist, 0.8f);
    // From behind there is no face, and eyes and mouth are the last things painted, so the painter
    // can stop. Anything to be seen from every side must go above this line.
    if (view.toEye < -0.3f) return;
    for (float side : {-1.f, 1.f}) {
        // An eye that has turned round the edge of the head is dropped on its own, so a side view
        // can show a single eye.
        if (view.depth(side * 5, 11) < 1) continue;
        Vec2 eye = view.at(side * 5, 12, high + 39);
        brush.glow(Oval{eye, 2, 2.6f}, 4, fade(Color::hex(0xfff0a0), 0.7f));
        brush.flat(Oval{eye, 2.2f, 3}, Color::hex(0xfffbe0));
    }
    brush.flat(Oval{view.at(0, 13, high + 31), 2.6f, 3.4f}, darker(mist, 0.7f));
}

// It sits, and hops as it goes.
void toad(Brush& brush, const BodyView& view, Color skin, const Gait& go) {
    // The absolute value makes both halves of a stride a hop. Parts below take different shares of
    // it, from all for the trunk to 0.3 for the hind feet, so the toad stretches as it leaves the
    // ground.
    const float up = std::fabs(go.stride) * 5 + go.lift;
    const bool away = view.toEye < -0.3f;
    auto limbs = [&](float side) {
        brush.part(Oval{view.at(side * 17, -7, 10 + up * 0.6f), 11, 9}, darker(skin, 0.18f));
        brush.part(Oval{view.at(side * 20, 3, 3 + up * 0.3f), 8, 3}, darker(skin, 0.1f), 0.8f);
        brush.part(Limb{view.at(side * 12, 12 + go.dart, 16 + up), view.at(side * 14, 16 + go.dart, 3 + up * 0.5f), 4, 3}, skin, 0.8f);
    };
    auto head = [&] {
        for (float side : {-view.near(), view.near()})
            brush.part(Oval{view.at(side * 10, 8 + go.dart, 40 + up), 6, 6}, lighter(skin, 0.08f), 0.9f);
        const Oval skull{view.at(0, 10 + go.dart, 30 + up), 18, 11};
        brush.part(skull, lighter(skin, 0.08f));
        // Seen from behind, only the eye bumps and the skull are wanted. Throat, mouth and eyes
        // would show through the back of the head.
        if (away) return;
        // Throat and mouth slide sideways with the view. At toRight 1 the mouth line would run to
        // 23 from the centre, past the skull's half-width of 18, so both are given together with
        // the skull as their bound.
        brush.flat(Within{Oval{skull.centre + Vec2{view.toRight * 6, 8}, 17, 8}, skull}, fade(Color::hex(0xfff4d0), 0.85f));
        brush.flat(
            Within{Limb{skull.centre + Vec2{-15 + view.toRight * 8, 2}, skull.centre + Vec2{15 + view.toRight * 8, 2}, 0.8f, 0.8f}, skull},
            darker(skin, 0.6f));
        paintEyes(brush, view, 10, 12, 41 + up, go.dart, 2.8f, Color::hex(0xf0c050));
    };
    limbs(-view.near());
    // The head is in front of the trunk, so it goes behind the trunk's paint when the toad looks
    // away and over it at the end when it looks at the viewer.
    if (away) head();
    brush.part(Oval{view.at(0, -2, 18 + up), 22, 14}, skin);
    // The warts sit on the back, as their negative forward values show. They come after the trunk
    // and before a facing head, which may then cover them.
    for (auto [right, forward, high] :
         std::initializer_list<Spot>{{-8.f, -10.f, 28.f}, {6.f, -8.f, 30.f}, {0.f, -14.f, 22.f}, {12.f, -10.f, 22.f}})
        brush.flat(Oval{view.at(right, forward, high + up), 2.6f, 2}, lighter(skin, 0.35f));
    limbs(view.near());
    if (!away) head();
}

void mushroom(Brush& brush, const BodyView& view, Color cap, const Gait& go) {
    // Multiplying the stride by side sends the two feet in opposite directions. They do not take
    // the lift, so they stay on the ground while stalk and cap bob.
    for (float side : {-1.f, 1.f}) brush.part(Oval{view.at(side * 6, go.stride * side * 6, 3), 5, 3.8f}, Color::hex(0xc09a70));
    float up = go.lift * 1.5f;
    brush.part(Limb{{0, -8 - up}, {0, -22 - up}, 11, 9.5f}, Color::hex(0xf5e4c4), 1.1f, 0.35f);

    Oval dome{view.at(0, go.dart * 0.5f, 33 + up), 24, 15};
    brush.part(dome, cap);
    paintEyes(brush, view, 4.6f, 9, 13 + up, 0, 2, Color::hex(0xfff4d0));
    // Spots that have turned to the far side of the cap fail the depth test and are skipped.
    // Without it they would be painted on the front of the dome.
    for (auto [right, forward, high] :
         std::initializer_list<Spot>{{0.f, 8.f, 40.f}, {13.f, 2.f, 35.f}, {-13.f, 3.f, 34.f}, {5.f, -9.f, 41.f}})
        if (view.depth(right, forward) > -6)
            brush.flat(Oval{view.at(right, forward, high + up), 3.6f, 2.8f}, fade(Color::hex(0xffffff), 0.85f));
}

void golem(Brush& brush, const BodyView& view, Color stone, const Gait& go) {
    // Every stone uses the same six uneven corners, stretched by w and h around its middle, so one
    // outline serves for feet, arms, trunk and head.
    auto rock = [&](Vec2 at, float w, float h, Color tone) {
        brush.part(Patch({at + Vec2{-w, h * 0.5f}, at + Vec2{-w * 0.7f, -h * 0.8f}, at + Vec2{w * 0.3f, -h}, at + Vec2{w, -h * 0.2f},
                          at + Vec2{w * 0.6f, h}, at + Vec2{-w * 0.4f, h}},
                         3),
                   tone);
    };
    for (float side : {-view.near(), view.near()}) rock(view.at(side * 11, go.stride * side * 7, 9), 7, 7, darker(stone, 0.15f));
    // An arm is two separate stones. The dart moves the lower one alone, so the fist strikes while
    // the shoulder holds.
    auto arm = [&](float side) {
        rock(view.at(side * 25, 2, 46 + go.lift), 6, 7, stone);
        rock(view.at(side * 28, 6 + go.dart, 26 + go.lift * 2), 8, 9, lighter(stone, 0.06f));
    };
    arm(-view.near());
    rock({0, -36 - go.lift}, 20, 19, stone);
    // The patches of moss are placed in the brush's coordinates, at x -9 and 7.2, so they look the
    // same from all directions. They must come after the trunk and before the head.
    for (float spot : {-0.5f, 0.4f}) brush.flat(Oval{{spot * 18, -46 - go.lift}, 5, 2.4f}, fade(Color::hex(0x7fae58), 0.8f));
    rock(view.at(0, 7 + go.dart * 0.4f, 62 + go.lift), 10, 8, lighter(stone, 0.1f));
    paintEyes(brush, view, 4.2f, 9, 62 + go.lift, 6 + go.dart * 0.4f, 1.8f, Color::hex(0x6fe8ff));
    arm(view.near());
}

// A tree that walks on its roots.
void treant(Brush& brush, const BodyView& view, Color leaves, const Gait& go) {
    // The bark has a fixed colour, so the coat changes the leaves alone.
    const Color bark = Color::hex(0x7a5638);
    const float up = go.lift;
    for (float side : {-view.near(), view.near()}) {
        const float step = go.stride * side * 7;
        brush.part(Limb{view.at(side * 5, 0, 20 + up), view.at(side * 13, step + 4, 3), 7, 3}, darker(bark, 0.15f));
        brush.part(Limb{view.at(side * 4, -2, 14 + up), view.at(side * 17, step - 7, 2), 4.5f, 1.6f}, darker(bark, 0.25f), 0.8f);
    }
    auto arm = [&](float side) {
        const Vec2 elbow = view.at(side * 27, 4 + go.dart * 0.4f, 50 + up);
        const Vec2 hand = view.at(side * 32, 12 + go.dart, 33 + up * 2);
        brush.part(Limb{view.at(side * 9, 0, 55 + up), elbow, 5, 4}, bark);
        brush.part(Limb{elbow, hand, 4, 2.6f}, bark);
        // The outer fingers end 7 below the hand and the middle one 9, which gives the hand a
        // rounded tip.
        for (float finger : {-5.f, 0.f, 5.f})
            brush.part(Limb{hand, hand + Vec2{finger, 9 - std::fabs(finger) * 0.4f}, 1.9f, 0.7f}, darker(bark, 0.1f), 0.7f);
        brush.part(Oval{elbow + Vec2{side * 2, -5}, 6, 4.6f}, leaves, 0.8f);
    };
    arm(-view.near());
    brush.part(Limb{{0, -13 - up}, {0, -62 - up}, 14, 12}, bark);
    for (float seam : {-8.f, -3.f, 6.f}) brush.flat(Limb{{seam, -16 - up}, {seam * 0.8f, -34 - up}, 0.9f, 0.5f}, darker(bark, 0.45f));
    // The crown does not turn with the body, and its left side is lighter whichever way the treant
    // faces. The large middle ball comes last and covers the seams between the others.
    for (auto [x, high, size] :
         std::initializer_list<Spot>{{-19.f, 74.f, 14.f}, {19.f, 75.f, 14.f}, {-10.f, 88.f, 14.f}, {11.f, 89.f, 13.f}, {0.f, 78.f, 16.f}})
        brush.part(Oval{{x, -high - up}, size, size * 0.82f}, x < 0 ? lighter(leaves, 0.1f) : leaves);
    if (view.toEye > -0.3f) {
        paintEyes(brush, view, 5, 12, 54 + up, 0, 2.4f, Color::hex(0xffb040));
        brush.flat(Limb{view.at(-4.5f, 13, 42 + up), view.at(4.5f, 13, 42 + up), 2.2f, 2.2f}, darker(bark, 0.7f));
    }
    arm(view.near());
}

void ore(Brush& brush, Color crystal) {
    brush.part(Patch({{-20, 2}, {-15, -12}, {-2, -16}, {14, -11}, {21, 2}}, 3), Color::hex(0x6d6a78));
    // The lean moves the tip alone: the left crystal stands at -9 and ends at -16. The tallest is
    // last so that it stands in front of the other two.
    for (auto [x, high, lean] : std::initializer_list<Spot>{{-9.f, 26.f, -7.f}, {9.f, 24.f, 8.f}, {0.f, 38.f, 1.f}}) {
        brush.glow(Limb{{x, -10}, {x + lean, -high}, 3, 1}, 8, fade(crystal, 0.45f));
        brush.part(Patch({{x - 4, -8}, {x + lean - 3, -high + 5}, {x + lean, -high}, {x + lean + 3, -high + 6}, {x + 4, -8}}, 0.8f), crystal);
        brush.flat(Limb{{x - 1.5f, -11}, {x + lean - 1, -high + 6}, 0.8f, 0.5f}, fade(Color::hex(0xffffff), 0.7f));
    }
}

// The same sway is added to leaf tips, stem top and blossom but not to their feet, so the plant
// bends from the ground and the flower stays on its stem.
void herb(Brush& brush, Color flower, float moment) {
    float sway = std::sin(moment * kTurn) * 1.5f;
    for (Vec2 leaf : {Vec2{-15, -13}, {15, -14}, {-9, -24}, {10, -25}})
        brush.part(Limb{{leaf.x * 0.15f, -2}, leaf + Vec2{sway, 0}, 4.5f, 1}, Color::hex(0x4fa04a), 0.9f);
    brush.part(Limb{{0, -2}, {sway, -34}, 1.7f, 1.3f}, Color::hex(0x3f8a3f), 0.8f);
    brush.glow(Oval{{sway, -37}, 5, 5}, 9, fade(flower, 0.5f));
    for (int i = 0; i < 5; ++i) {
        // Five petals sit on a circle of radius 6. Sine for x and negative cosine for y put the
        // first one straight above the centre; the yellow middle is painted afterwards over their
        // inner edges.
        float angle = static_cast<float>(i) * kTurn / 5;
        brush.part(Oval{{sway + std::sin(angle) * 6, -37 - std::cos(angle) * 6}, 4.4f, 4.4f}, flower, 0.8f);
    }
    brush.part(Oval{{sway, -37}, 3, 3}, Color::hex(0xffe070), 0.6f);
}

// Caps like shelves on short stalks, with rings as of a tree and a pale rim.
void fungus(Brush& brush, Color cap) {
    struct Shelf { float x, high, wide; };
    // The largest and highest cap is last and overlaps the lower ones. The feet of the stalks are
    // drawn in to 0.35 of x, so a cap at -13 grows from about -4.6 and all three seem to share one
    // root.
    for (auto [x, high, wide] : std::initializer_list<Shelf>{{-13.f, 17.f, 9.f}, {13.f, 13.f, 8.f}, {1.f, 31.f, 15.f}}) {
        brush.part(Limb{{x * 0.35f, 0}, {x - wide * 0.2f, -high + 2}, 3.6f, 3}, darker(cap, 0.3f), 0.9f);
        const Oval rim{{x, -high}, wide, wide * 0.5f};
        brush.part(rim, Color::hex(0xf6dc9c));
        // Each layer is smaller and slightly higher than the one before. For a width of 15 the rim
        // is 15 by 7.5 and the cap 13.4 by 6.45, which leaves the pale edge showing, mostly at the
        // bottom.
        brush.flat(Oval{{x, -high - 1}, wide - 1.6f, wide * 0.43f}, cap);
        brush.flat(Oval{{x, -high - 1.3f}, wide * 0.66f, wide * 0.29f}, lighter(cap, 0.28f));
        brush.flat(Oval{{x, -high - 1.6f}, wide * 0.46f, wide * 0.19f}, darker(cap, 0.12f));
        brush.flat(Limb{{x - wide * 0.5f, -high - wide * 0.22f}, {x - wide * 0.1f, -high - wide * 0.32f}, 0.8f, 0.6f},
                   fade(Color::hex(0xffffff), 0.6f));
    }
}

void chest(Brush& brush, Color wood) {
    Color gold = Color::hex(0xf0bf50);
    brush.part(Patch({{-18, 0}, {-18, -15}, {18, -15}, {18, 0}}, 2), wood);
    brush.part(Patch({{-19, -16}, {-15, -27}, {15, -27}, {19, -16}}, 2.5f), lighter(wood, 0.1f));
    for (float x : {-12.f, 12.f}) brush.flat(Limb{{x, 0}, {x * 0.93f, -28}, 1.6f, 1.6f}, gold);
    // This band covers the gap between the box, which ends at -15, and the lid, which begins at
    // -16. The lock has to come after it.
    brush.flat(Limb{{-19, -15.5f}, {19, -15.5f}, 1.4f, 1.4f}, gold);
    brush.part(Oval{{0, -14}, 4.4f, 4.8f}, gold, 0.9f);
    brush.flat(Oval{{0, -13.4f}, 1.2f, 1.8f}, Color::hex(0x4a2a18));
}

// On a pole, with a wave running through its cloth.
void banner(Brush& brush, Color cloth, float moment) {
    constexpr float kTop = -92, kCloth = 34, kWide = 40;
    const float wave = std::sin(moment * kTurn) * 3;
    brush.part(Oval{{0, 0}, 11, 5}, Color::hex(0x8a8078));
    brush.part(Limb{{0, -1}, {0, kTop}, 2.4f, 2}, Color::hex(0x7a5232));
    // The wave is added to the three outer corners and not to the two at x 1, so the cloth stays
    // fixed to its pole. The middle corner is drawn in by 9, which cuts the notch in the end.
    brush.part(Patch({{1, kTop + 3},
                      {kWide, kTop + 6 + wave},
                      {kWide - 9, kTop + 3 + kCloth / 2 + wave},
                      {kWide, kTop + kCloth + wave},
                      {1, kTop + kCloth}},
                     1.5f),
               cloth);
    brush.part(Oval{{0, kTop}, 3.6f, 3.6f}, Color::hex(0xf0bf50), 0.8f);
}

void fire(Brush& brush, float moment) {
    struct Flame { float wide, high; uint32_t color; };
    for (float side : {-1.f, 1.f}) brush.part(Limb{{side * 18, 1}, {side * -12, -8}, 4, 3.4f}, Color::hex(0x6a4028));
    brush.glow(Oval{{0, -20}, 10, 14}, 22, fade(Color::hex(0xff9030), 0.5f));
    // From the largest flame to the smallest, so that the pale core ends up on top.
    for (auto [wide, high, color] : std::initializer_list<Flame>{{12.f, 44.f, 0xf0602au}, {8.5f, 33.f, 0xffa030u}, {5.f, 22.f, 0xfff0a0}}) {
        // Adding the height to the angle puts the three tips out of step with each other, though
        // they share one moment.
        float tip = std::sin(moment * kTurn + high) * 4;
        brush.flat(Limb{{0, -9 - wide * 0.5f}, {tip, -high}, wide, 1}, Color::hex(color));
    }
}

void cart(Brush& brush, const BodyView& view, Color cloth, const Gait& go, float moment) {
    auto wheel = [&](float side) {
        Vec2 hub = view.at(side * 15, -2, 11);
        // A wheel narrows as the cart turns towards the viewer. The floor of 0.35 keeps it at
        // least 3.85 wide to either side, so it never shrinks to a line.
        float flat = std::max(0.35f, std::fabs(view.toRight));
        brush.part(Oval{hub, 11 * flat, 11}, Color::hex(0x6a4028));
        brush.flat(Oval{hub, 7.5f * flat, 7.5f}, Color::hex(0xb98a58));
        for (int i = 0; i < 3; ++i) {
            // Each of the three lines crosses the whole hub and so makes two spokes, which is why
            // they are a sixth of kTurn apart. Without a stride the moment is multiplied by 0 and
            // the wheel stands still.
            float angle = static_cast<float>(i) * kTurn / 6 + moment * kTurn * (go.stride != 0 ? 1.f : 0.f);
            Vec2 spoke{std::cos(angle) * 7.5f * flat, std::sin(angle) * 7.5f};
            brush.flat(Limb{hub + spoke, hub + spoke * -1, 1, 1}, Color::hex(0x6a4028));
        }
    };
    wheel(-view.near());
    Vec2 a = view.at(-14, -20, 18);
    Vec2 b = view.at(14, -20, 18);
    Vec2 c = view.at(14, 18, 18);
    Vec2 d = view.at(-14, 18, 18);
    brush.part(Patch({a, b, c, d}, 5), Color::hex(0x8a5a34));
    for (auto [right, forward, up] : std::initializer_list<Spot>{{-5, -9, 30}, {6, -7, 31}, {0, 7, 29}})
        brush.part(Oval{view.at(right, forward, up), 11, 10}, cloth);
    brush.part(Limb{view.at(0, -18, 24), view.at(0, -18, 62), 1.4f, 1.2f}, Color::hex(0x6a4028), 0.7f);
    Vec2 flag = view.at(0, -18, 60);
    // The flag always points to the right of the picture, since its other corners are offsets from
    // the mast and not places in the view.
    brush.part(Patch({flag, flag + Vec2{20, 4 + go.lift}, flag + Vec2{0, 14}}, 1), Color::hex(0xd0402f), 0.8f);
    wheel(view.near());
}

// A fighter with his sword, which is behind him when he turns away.
void upright(Brush& brush, Creature kind, int tint, int direction, const PersonPose& pose) {
    // A tint that leaves 3 when divided by 4, such as 3 or 7, gives a woman; the same tint also
    // picks the robe.
    PersonLook look{.job = Fighter, .male = tint % 4 != 3, .robe = tint};
    if (kind == Creature::Undead) look.kin = Kin::Undead;
    if (kind == Creature::Demon) {
        look.kin = Kin::Demon;
        // Demons are kept to a few robes of their own: tint 4 gives 5 + 1 = 6.
        look.robe = 5 + tint % 3;
    }
    // This relies on the numbering of directions: those below DIR_RIGHT are the ones seen from
    // behind.
    const bool away = direction < Const::DIR_RIGHT;
    if (away) paintWeapon(brush, Fighter, tint, direction, pose);
    paintPerson(brush, look, direction, pose);
    if (!away) paintWeapon(brush, Fighter, tint, direction, pose);
}

// Without the owner of "白虎(清风)", and the rank and level of "[魔将]\n狼王[20级]".
std::string_view ownName(std::string_view name) {
    // Without a line break rfind gives npos, and adding 1 wraps it to 0, so nothing is removed.
    // The result is a view into the caller's text and must not outlive it.
    name.remove_prefix(name.rfind('\n') + 1);
    // The wide bracket is searched for as a whole string, because find_first_of would match its
    // bytes one by one inside other characters. If no bracket is found the length is npos and the
    // rest is kept; a name that starts with a bracket becomes empty.
    return name.substr(0, std::min(name.find_first_of("(["), name.find("（")));
}

// Gathers what any painter may need, so that all rows of kKinds can share one function type. It
// holds the view by reference and is good only while that view lives.
struct Pose { Creature kind; const BodyView& view; Color coat; Gait go; float moment; int tint, direction, state; };

using Coats = std::array<uint32_t, 6>;             // 0 ends a shorter list
constexpr Coats kFurs{0x8a94a8, 0xd98a3f, 0xe8e4dc, 0x6a5a70, 0xb0503a, 0x7fa8c8};
constexpr Coats kHides{0x8a5f44, 0x6f6a76, 0xa8705a, 0x5a4f5a, 0xb98a6a, 0x6f7f5a};
// For kinds whose painters do not read the coat.
constexpr Coats kNone{};

void beast(Brush& brush, const Pose& is) { paintBeast(brush, is.view, is.kind, is.coat, is.go); }
// People take their pose from state and moment directly and leave the gait unused.
void person(Brush& brush, const Pose& is) { upright(brush, is.kind, is.tint, is.direction, PersonPose::at(is.state, is.moment)); }

// One row of the table that ties a kind to its word, size, colours and painter. A new Creature
// needs a row here, because kindOf relies on finding one.
struct Kind {
    Creature kind;
    std::string_view name;                         // in res/creatures.txt
    // The painters do not read this, so it has to be changed by hand when a drawing grows or
    // shrinks.
    float height;
    Coats coats;                                   // where its name tells of none
    void (*paint)(Brush& brush, const Pose& is);
};

// clang-format off
const Kind kKinds[] = {
    {Creature::Beast, "beast", 60, kFurs, beast},
    {Creature::Boar, "boar", 52, kHides, beast},
    {Creature::Cat, "cat", 58, kFurs, beast},
    {Creature::Leopard, "leopard", 60, kFurs, beast},
    {Creature::Bear, "bear", 58, kHides, beast},
    {Creature::Panda, "panda", 58, {0xf4f0e8}, beast},
    {Creature::Hare, "hare", 46, kFurs, beast},
    {Creature::Deer, "deer", 76, kFurs, beast},
    {Creature::Turtle, "turtle", 42, kFurs, beast},
    {Creature::Toad, "toad", 50, {0x7f9a4a, 0xa8884a, 0x5a8a6a, 0x9a6a4a},
     [](Brush& brush, const Pose& is) { toad(brush, is.view, is.coat, is.go); }},
    {Creature::Bird, "bird", 78, {0x5a4a78, 0xd0583a, 0xf0ece4, 0x3f6f9a, 0xe0a040, 0x4a8f6a},
     [](Brush& brush, const Pose& is) { bird(brush, is.view, is.coat, is.go, is.moment); }},
    {Creature::Snake, "snake", 72, {0x4f9a58, 0x8a5fb0, 0x3f8aa8, 0xc0503f, 0xd0a040, 0x5a6078},
     [](Brush& brush, const Pose& is) { snake(brush, is.view, is.coat, is.go, is.moment); }},
    {Creature::Spider, "spider", 42, {0x4a3f58, 0x7a4030, 0x3f5f50, 0x8a7040, 0x5a3f6f, 0x6a6f7a},
     [](Brush& brush, const Pose& is) { spider(brush, is.view, is.coat, is.go); }},
    {Creature::Spirit, "spirit", 70, {0x8fd0e8, 0xb09af0, 0x9fe8b8, 0xf0a0b0, 0xd8dcf0, 0xf0c890},
     [](Brush& brush, const Pose& is) { spirit(brush, is.view, is.coat, is.go, is.moment); }},
    {Creature::Mushroom, "mushroom", 54, {0xd0483f, 0x7f5fc0, 0x3f8fb0, 0xe09a3a, 0x5fa050, 0xc05f8f},
     [](Brush& brush, const Pose& is) { mushroom(brush, is.view, is.coat, is.go); }},
    {Creature::Golem, "golem", 78, {0x8f8a94, 0x9a7f68, 0x6f8a80, 0x7a7fa0, 0xa86a58, 0x6a6a70},
     [](Brush& brush, const Pose& is) { golem(brush, is.view, is.coat, is.go); }},
    {Creature::Treant, "treant", 102, {0x5f9a48, 0x8a9a3f, 0x4a8a68, 0xb8783a},
     [](Brush& brush, const Pose& is) { treant(brush, is.view, is.coat, is.go); }},
    {Creature::Ore, "ore", 48, {0x6fd0ff, 0xffa84a, 0xc88aff, 0x7ff0a0, 0xff7a8a, 0xfff08a},
     [](Brush& brush, const Pose& is) { ore(brush, is.coat); }},
    {Creature::Herb, "herb", 50, {0xff8ab0, 0xb08aff, 0xffffff, 0xffb04a, 0x7fc8ff, 0xff6a5a},
     [](Brush& brush, const Pose& is) { herb(brush, is.coat, is.moment); }},
    {Creature::Fungus, "fungus", 40, {0xb0482c},
     [](Brush& brush, const Pose& is) { fungus(brush, is.coat); }},
    {Creature::Chest, "chest", 36, {0x9a5f34, 0x7a3f5f, 0x3f5f7a},
     [](Brush& brush, const Pose& is) { chest(brush, is.coat); }},
    {Creature::Banner, "banner", 100, {0xd0483f, 0x3f6f9a},
     [](Brush& brush, const Pose& is) { banner(brush, is.coat, is.moment); }},
    {Creature::Fire, "fire", 54, kNone, [](Brush& brush, const Pose& is) { fire(brush, is.moment); }},
    {Creature::Cart, "cart", 68, {0xd8c8a0, 0xa8c0d8, 0xd8a8a0},
     [](Brush& brush, const Pose& is) { cart(brush, is.view, is.coat, is.go, is.moment); }},
    {Creature::Demon, "demon", 104, kNone, person},
    {Creature::Undead, "undead", 98, kNone, person},
    {Creature::Person, "person", 98, kNone, person},
};
// clang-format on

Color coatOf(const Kind& kind, int tint) {
    // The place of the first 0 is the number of colours; a full list has none and gives 6. The
    // toad has 4, so tint 10 takes the colour at index 2.
    const auto count = static_cast<unsigned>(std::ranges::find(kind.coats, 0u) - kind.coats.begin());
    // An empty list must be caught first, since the remainder by 0 is undefined. The cast to
    // unsigned keeps a tint of -1 from giving a negative index.
    return Color::hex(count == 0 ? 0 : kind.coats[static_cast<unsigned>(tint) % count]);
}

// The result of the search is used without a check, which holds because every enumerator has a
// row. The order of the rows is free.
const Kind& kindOf(Creature kind) { return *std::ranges::find(kKinds, kind, &Kind::kind); }

// The lines of res/creatures.txt: what a name may hold, and what it then is.
struct Words {
    // The first word of a row is its meaning, and the words after it are the pieces of names that
    // lead to it.
    struct Line { std::string meaning; std::vector<std::string> any; };
    // Both lists keep the order of the file, and find depends on it: narrower words must stand
    // above broader ones that would also match.
    std::vector<Line> kinds, coats;

    // The file is read at the first call and kept until the program ends, so later changes to it
    // are not seen, and pointers returned by find stay valid.
    static const Words& read() {
        static const Words all;
        return all;
    }
    // The meaning of the first line of which the name has a word; none: nothing.
    static const std::string* find(const std::vector<Line>& lines, std::string_view name) {
        // Owner, rank and level are cut off first, so that words in them cannot decide the kind or
        // colour. A word counts wherever it stands within the name.
        const std::string_view own = ownName(name);
        for (const Line& line : lines)
            for (const std::string& word : line.any)
                if (own.find(word) != std::string_view::npos) return &line.meaning;
        return nullptr;
    }

private:
    Words() {
        // If the file cannot be read, both lists stay empty: kinds then come from the number and
        // colours from the kind's own list.
        std::istringstream text(Files::read("res/creatures.txt").value_or(""));
        for (std::string row; std::getline(text, row);) {
            std::istringstream words(row);
            Line line;
            // Skips blank rows and remarks. The # must stand apart as the first word, because the
            // whole word is compared.
            if (!(words >> line.meaning) || line.meaning == "#") continue;
            for (std::string word; words >> word;) line.any.push_back(word);
            // A meaning that starts with 0x, in small letters, is a colour; anything else is taken
            // as the name of a kind.
            const bool isCoat = line.meaning.starts_with("0x");
            (isCoat ? coats : kinds).push_back(std::move(line));
        }
    }
};

}  // namespace

// Tries the words of the name first, then the pet numbers, then a plain choice by number, so it
// always gives some kind.
Creature creatureNamed(std::string_view name, int number) {
    if (const std::string* said = Words::find(Words::read().kinds, name)) {
        const Kind* kind = std::ranges::find(kKinds, *said, &Kind::name);
        // A meaning that no row of kKinds bears is passed over, and the number decides as if no
        // word had matched.
        if (kind != std::end(kKinds)) return kind->kind;
    }
    // For example, 150007 / 10000 is 15, so it is a pet.
    if (isPet(number)) return Creature::Beast;
    constexpr Creature kCommon[] = {Creature::Beast, Creature::Mushroom, Creature::Spirit, Creature::Demon,
                                    Creature::Boar,  Creature::Spider,   Creature::Golem};
    // The same number always gives the same kind: 10 leaves 3, a Demon. The cast keeps a negative
    // number inside the array, and the 7 must match its length.
    return kCommon[static_cast<unsigned>(number) % 7];
}

uint32_t coatNamed(std::string_view name) {
    const std::string* coat = Words::find(Words::read().coats, name);
    // In base 16 strtoul accepts the 0x in front. Since 0 stands for no colour, pure black cannot
    // be asked for.
    return coat ? static_cast<uint32_t>(std::strtoul(coat->c_str(), nullptr, 16)) : 0;
}

// Hashes the bare name, so creatures that differ only in owner, rank or level share a tint from 0
// to 999. A name that is empty once stripped gives -1, as no name does.
int tintNamed(std::string_view name) {
    constexpr uint64_t kTints = 1000;
    const std::string_view own = ownName(name);
    return own.empty() ? -1 : static_cast<int>(hashText(own) % kTints);
}

float heightOf(Creature kind) { return kindOf(kind).height; }

// A coat other than 0 wins over the kind's own colours; otherwise the tint picks one of them.
void paintCreature(Brush brush, Creature kind, int tint, uint32_t coat, int direction, int state, float moment) {
    const Kind& row = kindOf(kind);
    const BodyView view(direction);
    // The Pose is a temporary that refers to the local view. Both last until the painter returns,
    // so a painter must not keep either.
    row.paint(brush, {kind, view, coat ? Color::hex(coat) : coatOf(row, tint), gait(state, moment), moment, tint, direction, state});
}

}  // namespace art
