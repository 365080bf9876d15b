/*
 * Paints one four-legged animal as a stack of simple shapes, with its build taken from a table of
 * proportions. paintBeast looks up the row for a creature and makes a short-lived Beast, whose
 * paint() puts down tail, legs, trunk and head. Nothing sorts by depth, so the order of the calls
 * decides what covers what, and it changes with the way the animal faces. Points are given in the
 * body's own space and go through BodyView::at, which turns them into the picture. The gait shifts
 * the same points, so movement needs no shapes of its own.
 */
#include "native/art/beast.h"

#include <algorithm>
#include <array>

namespace art {

namespace {

constexpr Color kBlack = Color::hex(0x302c38), kIvory = Color::hex(0xfff4dc), kGold = Color::hex(0xf0c050);

enum class Ears { Pointed, Round, Long };
enum class Tail { Bushy, Thin, Stub };
// More than a pattern: a breed's mark also steers other choices. Patches blackens the limbs,
// Antlers gilds the tail, Tusks changes the snout and leaves out the pale chest, and Shell
// replaces the trunk's markings and leaves out the ears. A new breed that reuses a mark gets all
// of that with it.
enum class Mark { None, Stripes, Spots, Patches, Tusks, Antlers, Shell };

// Sizes are in points. legs is the height of the trunk's middle above the ground, neck how far the
// head's centre lies above that, and head the radius from which ears, eyes and muzzle are scaled.
struct Breed {
    Creature kind;
    float length, girth, legs, neck, head, snout;  // length: half of the body's
    Ears ears;
    Tail tail;
    Mark mark;
};
// The first row also serves creatures that have no row, so it has to stay a plain build that suits
// them.
constexpr Breed kBreeds[] = {
    {Creature::Beast, 13, 10.5f, 25, 12, 11.5f, 8, Ears::Pointed, Tail::Bushy, Mark::None},
    {Creature::Boar, 12, 14.5f, 22, 4, 13, 6, Ears::Pointed, Tail::Stub, Mark::Tusks},
    {Creature::Cat, 14, 11.5f, 23, 12, 14, 2.5f, Ears::Round, Tail::Thin, Mark::Stripes},
    {Creature::Leopard, 15, 10, 27, 12, 12, 3, Ears::Round, Tail::Thin, Mark::Spots},
    {Creature::Bear, 10, 16, 23, 12, 14.5f, 3.5f, Ears::Round, Tail::Stub, Mark::None},
    {Creature::Panda, 10, 16, 23, 12, 14.5f, 3, Ears::Round, Tail::Stub, Mark::Patches},
    {Creature::Hare, 4, 9.5f, 12, 8, 9.5f, 1.5f, Ears::Long, Tail::Stub, Mark::None},
    {Creature::Deer, 12, 9.5f, 29, 19, 10, 6, Ears::Pointed, Tail::Bushy, Mark::Antlers},
    {Creature::Turtle, 13, 9, 14, 9, 9, 2, Ears::Round, Tail::Stub, Mark::Shell},
};

// Keeps references to the brush, view, breed and gait, so all four must outlive it. paintBeast
// uses it as a temporary within one expression, where they do.
class Beast {
public:
    Beast(Brush& brush, const BodyView& view, const Breed& breed, Color fur, const Gait& go)
        : brush_(brush), view_(view), breed_(breed), go_(go), fur_(fur), pale_(lighter(fur, 0.7f)), back_(breed.legs + go.lift) {}

    void paint() {
        const bool away = view_.toEye < -0.3f;
        // From back to front: the legs on the far side, then whichever end points away from the
        // eye, then the trunk, then the nearer end.
        legs(-view_.near());
        if (away) head();
        else tail();
        // Straight from the front or back the near legs are painted here, before the trunk. In the
        // turned views, where toRight is about 0.7 or 1, body() melts them into the trunk instead.
        // The shell's path leaves body() early, so its near legs must be painted here in every
        // view.
        if (view_.toRight < 0.1f || breed_.mark == Mark::Shell) legs(view_.near());
        body();
        if (away) tail();
        else head();
    }

private:
    Color limbs() const { return breed_.mark == Mark::Patches ? kBlack : fur_; }
    // Measures from the head's centre. The head takes the whole dart, the front of the trunk half
    // of it and the feet 0.3, so a dart stretches the animal forward instead of sliding it along.
    Vec2 onHead(float right, float forward, float up) const {
        return view_.at(right, breed_.length + breed_.girth * 0.6f + go_.dart + forward, back_ + breed_.neck + up);
    }

    Limb leg(float side, float end) const {
        const float aside = side * breed_.girth * 0.56f;
        // side * end is equal for legs that stand diagonally opposite, so those swing together as
        // in a trot. With legs of 25 and a stride of 1 a foot moves 7.5 points. Feet stay at
        // height 3 whatever the lift, so lift lengthens the legs.
        const float step = go_.stride * side * end * breed_.legs * 0.3f;
        return {view_.at(aside, end * breed_.length + go_.dart * 0.5f, back_ - breed_.girth * 0.4f),
                view_.at(aside, end * (breed_.length + 1) + step + go_.dart * 0.3f, 3), breed_.girth * 0.5f, breed_.girth * 0.3f};
    }

    void paw(const Limb& leg, Color color) {
        // view_.at has no constant term, so it turns an offset just as well as a point.
        brush_.part(Oval{leg.to + view_.at(0, 1.5f, -0.5f), leg.thin + 1.2f, leg.thin * 0.85f}, color, 0.8f, 0.3f);
    }

    void legs(float side) {
        // The farther pair comes first: the fore legs when the animal faces away, otherwise the
        // hind legs.
        for (float end : view_.toEye < 0 ? std::array{1.f, -1.f} : std::array{-1.f, 1.f}) {
            brush_.part(leg(side, end), darker(limbs(), 0.2f));
            paw(leg(side, end), mix(limbs(), pale_, breed_.mark == Mark::Patches ? 0 : 0.4f));
        }
    }

    // Seen from the side, the near legs grow out of the trunk.
    void body() {
        const Limb trunk{view_.at(0, -breed_.length, back_), view_.at(0, breed_.length + go_.dart * 0.5f, back_ + 1.5f),
                         breed_.girth * 0.92f, breed_.girth};
        // The neck starts where the trunk ends and stops just behind and below the head's centre,
        // where the skull covers its end.
        const Joined withNeck{trunk, Limb{trunk.to, onHead(0, -2, -3), breed_.girth * 0.8f, breed_.head * 0.66f}};
        const Limb hind = leg(view_.near(), -1);
        const Limb fore = leg(view_.near(), 1);
        if (breed_.mark == Mark::Shell) return shell(withNeck);
        if (view_.toRight < 0.1f) {
            brush_.part(withNeck, fur_);
        } else {
            // One joined shape gets one dark edge around the whole. Painted one by one, each leg
            // would draw its edge across the trunk.
            brush_.part(Joined{withNeck, Joined{hind, fore}}, fur_, 1.1f, 0.4f);
            for (const Limb& near : {hind, fore}) {
                if (breed_.mark == Mark::Patches) brush_.flat(near, kBlack);
                paw(near, breed_.mark == Mark::Patches ? kBlack : pale_);
            }
        }
        // Within takes its bounds from its first shape, so the small one goes first and the
        // painted area stays small. The second keeps the pale chest from spilling over the
        // outline.
        if (view_.toEye > -0.3f && breed_.mark != Mark::Tusks)
            brush_.flat(Within{Oval{view_.at(0, breed_.length + breed_.girth * 0.8f + go_.dart * 0.5f, back_), breed_.girth * 0.55f,
                                    breed_.girth * 0.8f},
                               withNeck},
                        fade(pale_, 0.85f));
        if (breed_.mark == Mark::Stripes && view_.toRight > 0.1f)
            for (float along : {-1.f, -0.45f, 0.1f, 0.65f}) {
                // Stripes start a point above the trunk's upper edge and are cut by it, so they
                // seem to come over the back.
                const Vec2 spine = view_.at(0, along * breed_.length, back_ + breed_.girth + 1);
                const Vec2 flank = view_.at(breed_.girth * 0.8f, along * breed_.length - 2, back_ + 1);
                brush_.flat(Within{Limb{spine, flank, 2.2f, 0.4f}, trunk}, kBlack);
            }
        if (breed_.mark == Mark::Spots && view_.toRight > 0.1f)
            for (int spot = -4; spot <= 3; ++spot) {
                // Odd spots sit higher, which gives two staggered rows. For negative odd numbers
                // spot % 2 is -1, which still counts as true.
                const Vec2 at = view_.at(breed_.girth * 0.4f, static_cast<float>(spot) * 4.6f, back_ + (spot % 2 ? 7.f : 0.5f));
                // The hole is off centre, so the ring is uneven: 1.9 points thick on the left and
                // 0.7 on the right.
                brush_.flat(Within{Without{Oval{at, 2.6f, 2.3f}, Oval{at + Vec2{0.6f, 0.3f}, 1.3f, 1.1f}}, trunk}, kBlack);
            }
        if (breed_.mark == Mark::None || breed_.mark == Mark::Tusks)
            brush_.glow(Within{Limb{trunk.from + Vec2{0, -trunk.thick}, trunk.to + Vec2{0, -trunk.thin}, 4, 6}, trunk}, 1,
                        fade(darker(fur_, 0.5f), 0.45f));
    }

    // Has a template parameter because the trunk with its neck is a nested Joined type. The dome's
    // size is fixed here and not taken from the breed; it only widens from 19 to 24 as the animal
    // turns sideways.
    void shell(const auto& under) {
        const Color horn = darker(mix(fur_, Color::hex(0x5a6a3a), 0.5f), 0.15f);
        const Oval dome{{0, -back_ - 6}, 19 + 5 * view_.toRight, 16};
        brush_.part(under, fur_);
        brush_.part(Oval{dome.centre + Vec2{0, 8}, dome.rx + 2, 8}, lighter(horn, 0.4f));
        // The wide oval bites off the dome's lowest 5 points in the middle, and the paler rim
        // painted before shows through there.
        brush_.part(Without{dome, Oval{dome.centre + Vec2{0, 24}, 60, 13}}, horn);
        // x is a share of the dome's width and y is in points, so the side plates move outwards as
        // the dome widens.
        for (Vec2 plate : {Vec2{0, -7}, {-0.6f, 0}, {0.6f, 0}, {0, 4}})
            brush_.part(Oval{dome.centre + Vec2{plate.x * dome.rx, plate.y}, 5.6f, 4.2f}, lighter(horn, 0.2f), 0.6f, 0.2f);
    }

    void tail() {
        const float rump = -breed_.length - breed_.girth * 0.7f;
        const float wag = go_.stride * 3 + go_.lift * 2;
        const Vec2 root = view_.at(0, rump, back_ + 3);
        // The sway doubles towards the end: a stride of 1 moves the bend by 3 points and the tip
        // by 6.
        const Vec2 bend = view_.at(wag, rump - 11, back_ + 8);
        const Vec2 tip = view_.at(5 + wag * 2, rump - 14, back_ + 22);
        if (breed_.tail == Tail::Stub)
            return brush_.part(Oval{view_.at(0, rump - 3, back_ + 2), 4, 4}, breed_.ears == Ears::Long ? pale_ : limbs(), 0.9f);
        const bool bushy = breed_.tail == Tail::Bushy;
        // Both pieces have the same thickness at the bend, so the tail's outline runs on without a
        // step.
        const Joined whole{Limb{root, bend, 2.8f, bushy ? 6.4f : 2.6f}, Limb{bend, tip, bushy ? 6.4f : 2.6f, bushy ? 1.2f : 2.6f}, 2};
        brush_.part(whole, breed_.mark == Mark::Antlers ? kGold : fur_, 1, 0.35f);
        brush_.flat(Within{Oval{tip, bushy ? 8.f : 4.f, bushy ? 8.f : 4.f}, whole}, bushy ? pale_ : kBlack);
    }

    void ear(float side) {
        const float size = breed_.head;
        const Vec2 root = onHead(side * size * 0.6f, -2, size * 0.62f);
        const Color inside = Color::hex(0xe0989a);
        if (breed_.ears == Ears::Round) {
            // Only a round-eared breed without a mark has ears in its fur colour; the others get
            // black ones.
            brush_.part(Oval{root + Vec2{0, -2.5f}, 4.8f, 4.8f}, breed_.mark == Mark::None ? fur_ : kBlack, 0.9f);
            if (view_.toEye > -0.3f && breed_.mark != Mark::Patches) brush_.flat(Oval{root + Vec2{0, -2.5f}, 2.5f, 2.6f}, inside);
            return;
        }
        const bool hare = breed_.ears == Ears::Long;
        const Vec2 tip = onHead(side * size * 0.82f, hare ? -6.f : -3.f, size + (hare ? 13.f : 7.f));
        brush_.part(Limb{root, tip, hare ? 2.6f : 4.8f, hare ? 3.2f : 0.8f}, darker(fur_, 0.1f), 0.9f);
        // The inner ear ends short of the tip, by 5 or 30 percent of the length, so that a border
        // of fur is left.
        if (view_.toEye > -0.3f)
            brush_.flat(Limb{root, tip + (root - tip) * (hare ? 0.05f : 0.3f), hare ? 1.f : 2.4f, hare ? 1.6f : 0.4f}, inside);
    }

    void head() {
        const float size = breed_.head;
        // Ears and antlers come before the skull, which hides their roots, and the far side comes
        // before the near one.
        for (float side : {-view_.near(), view_.near()}) {
            if (breed_.mark != Mark::Shell) ear(side);
            if (breed_.mark != Mark::Antlers) continue;
            const Vec2 fork = onHead(side * 5, -1, size + 8);
            brush_.part(Joined{Limb{onHead(side * 3, 0, size - 2), onHead(side * 8, -5, size + 17), 1.9f, 0.8f},
                               Limb{fork, onHead(side * 3, 5, size + 14), 1.4f, 0.7f}, 1},
                        kGold, 0.8f);
        }
        const Joined skull{Oval{onHead(0, 0, 0), size, size * 0.9f}, Oval{onHead(0, 0, -size * 0.32f), size * 1.1f, size * 0.52f}, 2};
        brush_.part(skull, fur_, 1.1f, 0.3f);
        // From behind there is no face to paint.
        if (view_.toEye < -0.5f) return;
        const bool boar = breed_.mark == Mark::Tusks;
        if (!boar) brush_.flat(Within{Oval{onHead(0, size * 0.45f, -size * 0.45f), size * 0.95f, size * 0.48f}, skull}, fade(pale_, 0.9f));
        if (breed_.mark == Mark::Stripes)
            for (float up : {0.58f, 0.76f, 0.92f})
                brush_.flat(Within{Limb{onHead(-3.4f, size * 0.5f, size * up), onHead(3.4f, size * 0.5f, size * up), 0.7f, 0.7f}, skull},
                            kBlack);
        eyes();
        // With a head of 11.5 and a snout of 8 the nose lies 16.3 points ahead. Facing the eye,
        // that only lowers it by 4.6 points, so the snout foreshortens by itself.
        const Vec2 nose = onHead(0, size * 0.72f + breed_.snout, -size * 0.18f);
        brush_.part(Limb{onHead(0, size * 0.6f, -size * 0.2f), nose, size * 0.38f, size * (boar ? 0.4f : 0.3f)},
                    boar ? lighter(fur_, 0.3f) : pale_, 0.5f, 0.2f);
        const Vec2 tip = nose + Vec2{view_.toRight * 2.6f, -1.2f};
        brush_.flat(Oval{tip, boar ? 3.6f : 2.2f, boar ? 2.8f : 1.6f}, boar || breed_.ears == Ears::Long ? Color::hex(0xd07a80) : kBlack);
        if (!boar) return;
        for (float side : {-1.f, 1.f})
            brush_.part(Limb{onHead(side * 5.5f, size * 0.8f, -6), onHead(side * 8.5f, size + 4, 1), 1.8f, 0.6f}, kIvory, 0.7f);
    }

    void eyes() {
        const float size = breed_.head;
        for (float side : {-1.f, 1.f}) {
            // Skips an eye that has turned behind the head. For a head of 14 seen from the side
            // the far eye has a depth of -6.7 and is left out; half turned it has about 0.2 and
            // stays.
            if (view_.depth(side * size * 0.48f, size * 0.5f) < -1) continue;
            const Vec2 eye = onHead(side * size * 0.48f, size * 0.5f, size * 0.26f);
            if (breed_.mark == Mark::Patches) brush_.flat(Oval{eye + Vec2{0, 0.6f}, 3.8f, 5, side * -0.4f}, kBlack);
            brush_.flat(Oval{eye, 2.2f, 2.7f}, Color::hex(0x241820));
            brush_.flat(Oval{eye + Vec2{0, 1}, 1.3f, 1.2f}, Color::hex(0xc8842c));
            brush_.flat(Oval{eye + Vec2{-0.5f, -0.9f}, 0.9f, 1}, Color());
        }
    }

    Brush& brush_;
    const BodyView& view_;
    const Breed& breed_;
    const Gait& go_;
    Color fur_, pale_;
    float back_;                                   // the height of the trunk's middle
};

}  // namespace

// Paints a dark rim, the iris and an upright pupil, each over the last. The dart moves the eyes
// but is left out of the depth test, so darting never makes an eye appear or vanish.
void paintEyes(Brush& brush, const BodyView& view, float apart, float forward, float up, float dart, float size, Color color) {
    for (float side : {-1.f, 1.f}) {
        if (view.depth(side * apart, forward) < -1) continue;
        const Vec2 eye = view.at(side * apart, forward + dart, up);
        brush.flat(Oval{eye, size + 0.9f, size + 1.1f}, Color::hex(0x241820));
        brush.flat(Oval{eye, size, size + 0.2f}, color);
        brush.flat(Oval{eye + Vec2{0.2f, 0.2f}, size * 0.4f, size * 0.8f}, Color::hex(0x1a1010));
    }
}

// A creature without a row is painted with the first row's build, in the fur colour it was given.
void paintBeast(Brush& brush, const BodyView& view, Creature kind, Color fur, const Gait& go) {
    const Breed* breed = std::ranges::find(kBreeds, kind, &Breed::kind);
    Beast(brush, view, breed == std::end(kBreeds) ? kBreeds[0] : *breed, fur, go).paint();
}

}  // namespace art
