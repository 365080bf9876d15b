/*
 * Draws a person, a weapon and wings from simple shapes, for one direction and one pose.
 * PersonPose::at turns a state and a moment into angles and shifts; the paint functions map points
 * of the body, given as right, forward and height, to the picture through BodyView. What is
 * painted later covers what came before, so the order of calls in Person::paint puts limbs behind
 * or before the trunk. Person and Weapon both find the palm through hand, so they need the same
 * pose and direction, or the weapon leaves the fist.
 */
#include "native/art/person.h"

#include <algorithm>

#include "native/art/body_view.h"
#include "native/const.h"

namespace art {

namespace {

struct Robe { Color main, under, trim; };
// Person picks one of these by robe % 8, so that number and the count of entries must change
// together.
constexpr Robe kRobes[] = {
    {Color::hex(0xb23a32), Color::hex(0x3a2a30), Color::hex(0xe9b95a)}, {Color::hex(0x3f78b8), Color::hex(0xdfe8f0), Color::hex(0xf0d48a)},
    {Color::hex(0x3f9a78), Color::hex(0xe9ead6), Color::hex(0xe8c76a)}, {Color::hex(0x7d4fb0), Color::hex(0x2f2440), Color::hex(0xf2c0e0)},
    {Color::hex(0xe8e2d2), Color::hex(0x8a2f3a), Color::hex(0xd9a441)}, {Color::hex(0x3b3f52), Color::hex(0x8f97ad), Color::hex(0xe0a040)},
    {Color::hex(0xd9843a), Color::hex(0x5a3524), Color::hex(0xfff0b0)}, {Color::hex(0xd9729a), Color::hex(0xfbeef0), Color::hex(0xf5d27a)}};

enum class Crest { Flower, Goggles, TopHat, Crown, Halo };

struct Costume {
    int number;
    Robe robe;
    Crest crest;
};
constexpr Costume kCostumes[] = {
    {2, {Color::hex(0x2fb8c8), Color::hex(0xfff2c0), Color::hex(0xff8a5a)}, Crest::Flower},
    {3, {Color::hex(0xa8672e), Color::hex(0x2a3440), Color::hex(0x7fe8ff)}, Crest::Goggles},
    {4, {Color::hex(0xa81238), Color::hex(0x24121c), Color::hex(0xff9ab0)}, Crest::Flower},
    {5, {Color::hex(0x2a2c36), Color::hex(0xf4f4f4), Color::hex(0xd8b04a)}, Crest::TopHat},
    {7, {Color::hex(0xff6fb0), Color::hex(0x6fd8ff), Color::hex(0xfff06a)}, Crest::Flower},
    {8, {Color::hex(0x6a24a0), Color::hex(0x2a1440), Color::hex(0xffc23a)}, Crest::Crown},
    {11, {Color::hex(0xd0301e), Color::hex(0xffe9b0), Color::hex(0x2f9f86)}, Crest::Crown},
    {13, {Color::hex(0x1c1824), Color::hex(0xb01020), Color::hex(0xd02038)}, Crest::TopHat},
    {21, {Color::hex(0x3a6aff), Color::hex(0x9ff0ff), Color::hex(0xd8fbff)}, Crest::Halo},
    {39, {Color::hex(0xf0f4f8), Color::hex(0x50607a), Color::hex(0x6aaee8)}, Crest::Halo},
    {50, {Color::hex(0xe8a020), Color::hex(0xa02018), Color::hex(0xd83020)}, Crest::Crown},
    {51, {Color::hex(0x38b070), Color::hex(0xe4ffe8), Color::hex(0xa8ffc0)}, Crest::Halo},   // wind, fire, ice and thunder
    {52, {Color::hex(0xe04820), Color::hex(0x401410), Color::hex(0xffc040)}, Crest::Halo},
    {53, {Color::hex(0x50b0f0), Color::hex(0xf0fcff), Color::hex(0xc8f4ff)}, Crest::Halo},
    {54, {Color::hex(0x7040d0), Color::hex(0x201040), Color::hex(0xe0b0ff)}, Crest::Halo}};

// Numbers of 0 and below mean no costume, and the ordinary robe is worn. A number without a row of
// its own borrows one by remainder: 20 % 15 is 5, the row of number 8. Adding a row therefore
// changes borrowed looks. The pointer leads into a constant table and stays valid.
const Costume* costumeOf(int number) {
    if (number <= 0) return nullptr;
    const auto* known = std::ranges::find(kCostumes, number, &Costume::number);
    return known != std::end(kCostumes) ? known : &kCostumes[number % std::size(kCostumes)];
}

// Heights above the ground before bob is added; other points of the body are given relative to
// them.
constexpr float kShoulder = 55, kHip = 32, kHead = 75;

// Reach is the arm's angle from hanging straight down, forwards for positive values, on an arm 19
// long. At 0 the palm is at height 35; at 0.45 it is 8.3 forward and 36.9 high. Lean and bob are
// missing here, and both callers add them in the same way.
Vec2 hand(const BodyView& view, const PersonPose& pose, float side) {
    float reach = side > 0 ? pose.reach : pose.other;
    return view.at(side * 13.5f, std::sin(reach) * 19, kShoulder - 1 - std::cos(reach) * 19);
}

// A blow: back and up, then down in front, and to rest.
float swingAt(float moment) {
    // The two slopes meet at 2.5 when moment is 0.3, and the fall ends at the resting 0.6, so the
    // arm doesn't jump. Halfway down, at 0.45, the value is 1.55.
    if (moment < 0.3f) return 2.5f * moment / 0.3f;
    return moment < 0.6f ? 2.5f - 1.9f * (moment - 0.3f) / 0.3f : 0.6f;
}

Color skinOf(const PersonLook& look) {
    if (look.kin == Kin::Demon) return Color::hex(0x9a6fb8);
    return Color::hex(look.kin == Kin::Undead ? 0xb9c4a8 : 0xf6d2b0);
}

Color hairOf(const PersonLook& look) {
    if (look.kin == Kin::Demon) return Color::hex(0x8a2030);
    if (look.kin == Kin::Undead || look.old) return Color::hex(0xe0ded6);
    return Color::hex(look.male ? 0x2c2430 : 0x3a2320);
}

void paintHat(Brush& brush, Hat hat, Vec2 head, const Robe& robe, float narrow) {
    const Color silk = Color::hex(0x2a2838);
    const Color straw = Color::hex(0xd8b468);
    const Color steel = Color::hex(0xa8b4c4);
    const Vec2 brow = head + Vec2{0, -7};
    switch (hat) {
        case Hat::Official:
            for (float side : {-1.f, 1.f})
                brush.part(Limb{brow + Vec2{side * 10, -5}, brow + Vec2{side * 27 * narrow, -4}, 1.2f, 2.8f}, silk, 0.6f);
            brush.part(Oval{brow + Vec2{0, -11}, 8.5f, 8}, silk, 0.7f);
            // The second oval cuts away what lies below the brow, leaving half a dome with a
            // nearly level edge.
            brush.part(Without{Oval{brow, 15, 11}, Oval{brow + Vec2{0, 11}, 30, 11}}, silk, 0.7f);
            brush.part(Oval{brow + Vec2{0, -4}, 2.6f, 2.2f}, Color::hex(0x7fe0c0), 0.6f);
            break;
        case Hat::Straw:
            brush.part(Patch({brow + Vec2{-25, -1}, brow + Vec2{0, -15}, brow + Vec2{25, -1}, brow + Vec2{0, 1}}, 1.4f), straw, 0.9f, 0.35f);
            for (float rib : {-16.f, -6.f, 6.f, 16.f})
                brush.flat(Limb{brow + Vec2{0, -15}, brow + Vec2{rib, 0}, 0.3f, 0.5f}, darker(straw, 0.35f));
            break;
        case Hat::Helmet:
            brush.part(Limb{brow + Vec2{0, -13}, brow + Vec2{4, -20}, 2, 3.6f}, Color::hex(0xd8402f), 0.7f);
            brush.part(Without{Oval{brow + Vec2{0, 3}, 16.4f, 16}, Oval{brow + Vec2{0, 13}, 13, 13}}, steel, 0.9f);
            brush.part(Limb{brow + Vec2{0, -11}, brow + Vec2{0, 0}, 1.2f, 2.2f}, robe.trim, 0.6f);
            break;
        case Hat::None: break;
    }
}

// One picture of a person. A side is -1 for its left and 1 for its right.
struct Person {
    // This and the next two are references, so a Person must not outlive the call that made it.
    Brush& brush;
    const PersonLook& look;
    const PersonPose& pose;
    const BodyView view;

    // Members are set up in the order they are written, so view, look and costume have to stand
    // above the values worked out from them.
    const Costume* costume = costumeOf(look.costume);
    const Robe& robe = costume ? costume->robe : kRobes[look.robe % 8];
    const Color skin = skinOf(look);
    const Color hair = hairOf(look);
    // The limit lies below 0, so a pure side view counts as front and has its face drawn.
    const bool front = view.toEye > -0.3f;         // the face shows
    const bool turned = view.toRight > 0.1f;       // the right arm is the nearer one
    const float tilt = pose.lean * view.toRight;
    const float sway = pose.stride * 2.5f;
    const float narrow = 1 - 0.22f * std::fabs(view.toRight);  // seen from the side

    // From what is farthest from the eye to what is nearest.
    void paint() {
        // What hangs down the back goes first when the front shows, and over the trunk when the
        // back does.
        if (front) mantle();
        legs();
        if (front) longHair();
        // Both arms are painted once in each case. Turned to the right, the left arm goes behind
        // skirt and trunk and the right one before them; otherwise both go behind when the back
        // shows, or both before when the front does.
        if (turned) arm(-1);
        else if (!front) arms({1, -1});
        skirt();
        trunk();
        if (!front) mantle();
        if (!front) longHair();
        if (turned) arm(1);
        else if (front) arms({-1, 1});
        if (look.job == Fighter) shoulderPlates();
        if (costume) collar();
        head();
        headdress();
        if (costume) crest(costume->crest);
    }

    // Points of the upper body lean and bob with it.
    Vec2 up(float right, float forward, float high) const {
        // Bob lifts a point whole, while the shift by lean grows with height, so the body tips
        // from the feet: with lean 3 to the right, height 75 moves by 3.2. Feet and hems use
        // view.at directly and take no part in this.
        Vec2 point = view.at(right, forward, high + pose.bob);
        point.x += tilt * high / 70;
        return point;
    }

    void mantle() {
        // Movement drives the cloth: running at full stride gives 5 from sway and 4.5 from lean,
        // so the cape's hem flies 21.5 behind instead of 12. The lean of -2 before a blow draws it
        // in.
        const float flutter = std::fabs(sway) * 2 + pose.lean * 1.5f + pose.bob;
        if (look.job == Fighter && look.hat != Hat::Straw) cape(flutter);
        if (look.job == Taoist && !look.male)
            for (float side : {-1.f, 1.f}) scarf(side, flutter);
    }

    void cape(float flutter) {
        const Vec2 neck = up(0, -5, kShoulder + 2);
        const Vec2 hem = view.at(0, -12 - flutter, 13 + flutter * 0.5f);
        // Seen from the side the cloth is nearly edge on, so half its width shrinks from 18 to 8.
        const Vec2 half{8 + 10 * std::fabs(view.toEye), 0};
        const Patch cloth({neck - half * 0.5f, neck + half * 0.5f, hem + half, hem + Vec2{0, 3}, hem - half}, 1.5f);
        brush.part(cloth, darker(robe.main, front ? 0.4f : 0.12f));
    }

    // It floats over her shoulders, comes in a bow to her elbow, and waves down.
    void scarf(float side, float flutter) {
        constexpr int kSteps = 15;
        std::vector<Vec2> band;
        for (int step = -kSteps; step <= kSteps; ++step) {
            // Share runs from 0 to 1 and back, so the outline goes down one edge and up the other,
            // between heights 71 and 13. Because half changes sign with step, the two edges stay
            // apart.
            const float share = 1 - static_cast<float>(std::abs(step)) / kSteps;
            const float out = 21 * std::sqrt(std::min(1.f, share * 3.4f)) + std::sin(share * 11 + pose.bob * 1.5f) * 3 * share;
            const float half = 0.6f + 1.6f * std::fabs(std::sin(share * 7));
            band.push_back(up(side * out, -8 - flutter * share, kShoulder + 16 - share * 58) + Vec2{step < 0 ? half : -half, 0});
        }
        brush.part(Patch(std::move(band), 0.4f), Color::hex(0xffd8e6), 0.3f, 0.2f);
    }

    void legs() {
        // near gives the side closer to the eye, so the farther leg is painted first and the
        // nearer covers it. The sign of side makes the legs swing against each other.
        for (float side : {-view.near(), view.near()}) {
            const float step = pose.stride * side;
            const Vec2 hip = view.at(side * 5, 0, kHip - 4);
            // A foot lifts only while it is behind: at stride 1 the right one is 11 forward at
            // height 4, the left 11 back at height 7.
            const Vec2 foot = view.at(side * 5.5f, step * 11, 4 + std::max(0.f, -step) * 3);
            brush.part(Limb{hip, foot, 6, 4.5f}, robe.under);
            brush.part(Limb{foot + Vec2{0, -3}, foot + view.at(0, 3.5f, 0) + Vec2{0, 1}, 4.6f, 4}, darker(robe.under, 0.35f));
        }
    }

    void longHair() {
        if (look.male && look.job != Swordsman) return;
        const Vec2 root = up(0, -9, kHead - 2);
        const Vec2 end = up(0, -13 - std::fabs(sway), kHead - 36);
        brush.part(Limb{root, end, look.male ? 8.f : 11.f, 5}, hair);
    }

    void arm(float side) {
        const Vec2 shoulder = up(side * 10.5f, 0, kShoulder);
        // The same lean and bob as in Weapon::earlier; change one without the other and the hilt
        // slides out of the hand. The 0.8 is near what up gives at shoulder height, 55 / 70.
        const Vec2 palm = hand(view, pose, side) + Vec2{tilt * 0.8f, -pose.bob};
        const Vec2 elbow = (shoulder + palm) * 0.5f + Vec2{0, 2};
        if (look.job == Fighter) {
            brush.part(Limb{shoulder, elbow, 5.5f, 5}, robe.main);
            brush.part(Limb{elbow, palm + (elbow - palm) * 0.25f, 4.8f, 4.6f}, darker(robe.trim, 0.25f));
        } else {
            // The trim goes under the sleeve, which widens towards the wrist, so that a rim of it
            // shows.
            brush.part(Oval{palm + (elbow - palm) * 0.12f, 7.2f, 7.2f}, robe.trim);
            brush.part(Limb{shoulder, palm + (elbow - palm) * 0.42f, 5, 7.4f}, robe.main, 0.6f);
        }
        brush.part(Oval{palm + (palm - elbow) * 0.12f, 3.9f, 3.9f}, skin, 0.9f, 0.25f);
    }

    void arms(std::initializer_list<float> sides) {
        for (float side : sides) arm(side);
    }

    // Longer for those who do not fight at close quarters. Its opening shows what is worn below.
    void skirt() {
        const float hem = look.job == Fighter ? 15 : 6;
        const float wide = look.job == Fighter ? 12.5f : 14.5f;
        const Vec2 waist = up(0, 0, kHip + 4);
        const Vec2 low = view.at(0, 0, hem);
        // The left corner takes the full sway and the right one its share by toRight: facing right
        // both swing together, while towards the eye one corner alone moves.
        const Vec2 lowRight = low + Vec2{wide * narrow + sway * view.toRight, 0};
        const Vec2 lowLeft = low + Vec2{(-wide + 2) * narrow + sway, 1.5f};
        brush.part(Patch({waist + Vec2{-6.5f * narrow, 0}, waist + Vec2{6.5f * narrow, 0}, lowRight, lowLeft}, 2.5f), robe.main);
        if (costume) {
            // Here low is the corner passed in, not the middle of the hem outside. The band runs
            // from 8 to 26 percent of the way up to the waist.
            const auto above = [&](Vec2 low, float share) { return low + (waist - low) * share; };
            brush.flat(Patch({above(lowLeft, 0.26f), above(lowRight, 0.26f), above(lowRight, 0.08f), above(lowLeft, 0.08f)}, 1), robe.trim);
        }
        if (!front) return;
        const Vec2 slit = up(0, 7, kHip + 2);
        const Vec2 end = view.at(0, 11, hem);
        brush.flat(Patch({slit, end + Vec2{3.4f, 0.5f}, end + Vec2{-3.4f, 0.5f}}, 0.8f), robe.under);
        brush.flat(Limb{slit, end + Vec2{3.8f, 1}, 0.6f, 0.9f}, robe.trim);
        brush.flat(Limb{slit, end + Vec2{-3.8f, 1}, 0.6f, 0.9f}, robe.trim);
    }

    // With sash and collar.
    void trunk() {
        const Vec2 waist = up(0, 0, kHip + 4), chest = up(0, 0, kShoulder - 3);
        auto beside = [&](Vec2 middle, float x, float y) { return middle + Vec2{x * narrow, y}; };
        brush.part(Patch({beside(waist, -5.5f, 1), beside(chest, -8.5f, -1), beside(chest, 8.5f, -1), beside(waist, 5.5f, 1)}, 3), robe.main);
        brush.part(Limb{beside(waist, -7.5f, -1), beside(waist, 7.5f, -1), 2.3f, 2.3f}, robe.trim, 0.8f);
        if (!front) return;
        const Vec2 throat = up(0, 6, kShoulder + 3);
        const Vec2 cross = up(0, 9, kShoulder - 13);
        brush.flat(Patch({throat + Vec2{-4, 0}, throat + Vec2{4, 0}, cross}, 0.5f), robe.under);
        brush.flat(Limb{throat + Vec2{-4.6f, 0}, cross, 1, 0.8f}, robe.trim);
        brush.flat(Limb{throat + Vec2{4.6f, 0}, cross, 1, 0.8f}, robe.trim);
        brush.part(Oval{up(0, 9, kHip + 5), 2.4f, 2.8f}, Color::hex(0x7fe0c0), 0.7f);
    }

    void shoulderPlates() {
        for (float side : {-1.f, 1.f})
            brush.part(Oval{up(side * 11.5f, 0, kShoulder + 1), 5.8f * (0.75f + 0.25f * narrow), 4.8f}, darker(robe.trim, 0.1f));
    }

    // Broad over both shoulders.
    void collar() {
        // The tip of the collar lies on the chest or, seen from behind, on the back, so that it
        // stays on the visible side.
        const float forward = front ? 8.f : -8.f;
        const Vec2 neck = up(0, 0, kShoulder + 5), low = up(0, forward, kShoulder - 11);
        for (float side : {-view.near(), view.near()})
            brush.part(Patch({neck, up(side * 15, 0, kShoulder + 1), up(side * 13, forward * 0.5f, kShoulder - 5), low}, 1.5f), robe.trim,
                       0.8f);
        brush.part(Oval{low, 3, 3}, lighter(robe.main, 0.35f), 0.7f);
    }

    void crest(Crest kind) {
        const Vec2 top = up(0, -1, kHead + 13);
        const Color gold = Color::hex(0xffcf4a), silk = darker(robe.main, 0.2f);
        switch (kind) {
            case Crest::Flower: {
                // Changing sides keeps the flower on the same side of the picture whether the face
                // or the back shows.
                const Vec2 flower = up(front ? 10.f : -10.f, 4, kHead + 10);
                for (int leaf = 0; leaf < 5; ++leaf) {
                    const float angle = static_cast<float>(leaf) * kTurn / 5;
                    brush.part(Oval{flower + Vec2{std::cos(angle), std::sin(angle)} * 4, 3.6f, 3.6f}, robe.trim, 0.5f);
                }
                brush.flat(Oval{flower, 2.2f, 2.2f}, gold);
                break;
            }
            case Crest::Goggles:
                brush.part(Limb{up(-14, 0, kHead + 7), up(14, 0, kHead + 7), 2, 2}, Color::hex(0x3a2a20), 0.6f);
                for (float side : {-1.f, 1.f})
                    if (front) brush.part(Oval{up(side * 6, 12, kHead + 8), 4.8f, 4.4f}, robe.trim, 1.1f);
                break;
            case Crest::TopHat:
                brush.part(Patch({top + Vec2{-9, 2}, top + Vec2{-10, -17}, top + Vec2{10, -17}, top + Vec2{9, 2}}, 1.2f), silk, 0.9f);
                brush.flat(Limb{top + Vec2{-8.5f, -1}, top + Vec2{8.5f, -1}, 2, 2}, robe.trim);
                brush.part(Limb{top + Vec2{-16, 3}, top + Vec2{16, 3}, 2.2f, 2.2f}, silk, 0.8f);
                break;
            case Crest::Crown:
                brush.part(Patch({top + Vec2{-10, 4}, top + Vec2{-13, -10}, top + Vec2{-5, -3}, top + Vec2{0, -14}, top + Vec2{5, -3},
                                  top + Vec2{13, -10}, top + Vec2{10, 4}},
                                 0.8f),
                           gold, 0.8f);
                brush.flat(Oval{top + Vec2{0, 0}, 2.4f, 2.4f}, Color::hex(0xd0203a));
                break;
            case Crest::Halo:
                brush.glow(Without{Oval{top + Vec2{0, -9}, 15, 5}, Oval{top + Vec2{0, -9}, 12, 3.2f}}, 5, robe.trim);
                brush.flat(Without{Oval{top + Vec2{0, -9}, 14, 4.6f}, Oval{top + Vec2{0, -9}, 12, 3.2f}}, lighter(robe.trim, 0.5f));
                break;
        }
    }

    void head() {
        const Vec2 middle = up(0, 1.5f, kHead);
        brush.part(Oval{middle, 14, 14.2f}, skin, 1.1f, 0.2f);
        // The face comes before the hair, so the edge of the cap and the locks fall over it.
        if (front) face();

        // The hair is a cap that leaves the face free.
        const Oval cap{middle + Vec2{-view.toRight * 1.2f, -2.4f}, 15.2f, 14.4f};
        if (front) {
            // The opening moves with the gaze, by 6 times toRight, while the cap moves by 1.2 the
            // other way, which makes the head seem round.
            const Vec2 free = middle + Vec2{view.toRight * 6, view.toEye > 0.9f ? 6.5f : 5.5f};
            brush.part(Without{cap, Oval{free, 11.8f, 11.5f}}, hair, 0.7f);
            brush.flat(Limb{free + Vec2{-2, -12.5f}, free + Vec2{-6.5f, -6.5f}, 3.2f, 0.8f}, hair);
            brush.flat(Limb{free + Vec2{0, -12.5f}, free + Vec2{5.5f, -7.5f}, 3.2f, 0.7f}, hair);
        } else {
            brush.part(cap, hair, 0.7f);
        }
        brush.flat(Limb{middle + Vec2{-7, -11}, middle + Vec2{-1, -14}, 0.8f, 1.1f}, fade(Color::hex(0xffffff), 0.25f));
    }

    void face() {
        for (float side : {-1.f, 1.f}) eye(side);
        const Limb mouth{up(-1.2f, 13, kHead - 7) + Vec2{0, -2}, up(1.2f, 13, kHead - 7) + Vec2{0, -2}, 0.6f, 0.6f};
        brush.flat(mouth, Color::hex(0xb05a50));
        const Limb beard{up(0, 11, kHead - 9), up(0, 13, kHead - 27), 5.5f, 1};
        if (look.old && look.male) brush.part(beard, hair, 0.8f, 0.2f);
    }

    // With its brow and its cheek; that of a monster glows.
    void eye(float side) {
        const float depth = view.depth(side * 5.2f, 11);
        // An eye this far round the head is out of sight. The others narrow as they turn away:
        // depth 5.5 gives a thin of 0.5, and 0.45 is the least.
        if (depth < 2.5f) return;
        const Vec2 at = up(side * 5.2f, 12, kHead - 1.5f) + Vec2{0, -2};
        const float thin = std::clamp(depth / 11, 0.45f, 1.f);
        if (look.kin != Kin::Human) {
            brush.glow(Oval{at, 1.4f, 1.4f}, 3, Color::hex(look.kin == Kin::Demon ? 0xff5030 : 0x60ffb0));
            brush.flat(Oval{at, 1.7f * thin, 1.9f}, Color::hex(0xfff0c0));
            return;
        }
        brush.flat(Oval{at, 2.2f * thin, 3.3f}, Color::hex(0x2a1c28));
        brush.flat(Oval{at + Vec2{-0.5f, -1.2f}, 0.9f * thin, 1.1f}, Color::hex(0xffffff));
        brush.flat(Limb{at + Vec2{-2.6f * thin, -4.6f}, at + Vec2{2.6f * thin, -4.6f - (look.male ? side * 0.5f : 0)}, 0.7f, 0.5f}, hair);
        // The minus sign puts the cheek outwards, since the right eye of a face turned to us is on
        // the picture's left.
        brush.flat(Oval{at + Vec2{side * -1.6f, 4.6f}, 2.4f * thin, 1.3f}, fade(Color::hex(0xff8070), look.male ? 0.22f : 0.42f));
    }

    // A demon's horns; a taoist's cap, a man's knot, or a woman's two with a flower.
    void headdress() {
        // A hat replaces everything below, horns included.
        if (look.hat != Hat::None) return paintHat(brush, look.hat, up(0, 1.5f, kHead), robe, narrow);
        if (look.kin == Kin::Demon)
            for (float side : {-1.f, 1.f})
                brush.part(Limb{up(side * 8, 3, kHead + 10), up(side * 13, 3, kHead + 21), 3, 0.8f}, Color::hex(0xe8dcc0));
        const Vec2 crown = up(0, -3, kHead + 15);
        if (look.job == Taoist && look.male) {
            const Patch cap({crown + Vec2{-8, 2}, crown + Vec2{-6, -5}, crown + Vec2{6, -5}, crown + Vec2{8, 2}}, 1.5f);
            brush.part(cap, darker(robe.main, 0.35f));
            brush.flat(Limb{crown + Vec2{-7.5f, 2}, crown + Vec2{7.5f, 2}, 1.1f, 1.1f}, robe.trim);
        } else if (look.male) {
            brush.part(Oval{crown, 5, 5.2f}, hair);
            brush.part(Limb{crown + Vec2{-3.4f, 3.2f}, crown + Vec2{3.4f, 3.2f}, 1.7f, 1.7f}, robe.trim, 0.7f);
        } else {
            for (float side : {-1.f, 1.f}) brush.part(Oval{up(side * 9.5f, -2, kHead + 12), 4.8f, 5}, hair);
            if (!front) return;
            const Vec2 flower = up(look.job == Swordsman ? 8.f : -8.f, 6, kHead + 8);
            brush.part(Oval{flower, 2.6f, 2.6f}, robe.trim, 0.7f);
            brush.flat(Oval{flower, 1, 1}, Color::hex(0xffffff));
        }
    }
};

// Held in the right hand.
struct Weapon {
    Brush brush;
    const PersonPose& pose;
    BodyView view;
    int style;
    Color blade = Color::hex(kBlades[style % std::ssize(kBlades)]);
    Color wood = Color::hex(0x7a4a2a);

    static constexpr uint32_t kBlades[] = {0xdfe8f2, 0x9fe6ff, 0xffd27a, 0xc9a0ff, 0xff9a8a, 0xa8f5c0};

    // A point of it, so far from the hand.
    Vec2 along(float far) const { return earlier(0, far); }
    // The same when the arm was so much higher.
    Vec2 earlier(float by, float far) const {
        // Pointed at the eye it would be a stump, so it is held up and out.
        const float facing = view.toEye > 0 ? view.toEye * view.toEye : 0;
        // Towards the eye these add a shift for each point of length: at toEye 1 the point 40 from
        // the hand goes 15 left and 24 up.
        const Vec2 aside{-view.toEye * 0.12f - facing * 0.26f, -facing * 0.6f};
        PersonPose then = pose;
        then.reach += by;
        // With reach 0.45 and no blow the angle is 2.2 from straight down, so the weapon points
        // forwards and up.
        const float angle = then.reach + 1.75f - pose.swept * 0.5f;            // away from the arm; the wrist follows the blow
        const Vec2 palm = hand(view, then, 1) + Vec2{pose.lean * view.toRight * 0.8f, -pose.bob};
        return palm + view.at(0, std::sin(angle) * far, -std::cos(angle) * far) + aside * far;
    }

    void trail() {
        constexpr int kSteps = 7;
        std::vector<Vec2> sickle;
        // The outline starts where the arm was before the blow, 44 from the hand, and follows that
        // distance towards the weapon. From step 0 it returns along an inner edge, 18 from the
        // hand at the weapon and nearing 44 at the far end, so the light tapers to a point at its
        // oldest place.
        for (int step = -kSteps; step < kSteps; ++step) {
            const float share = 1 - static_cast<float>(std::abs(step)) / kSteps;       // 1 at the weapon
            sickle.push_back(earlier(pose.swept * (1 - share), step < 0 ? 44 : 44 - 26 * share));
        }
        brush.glow(Patch(std::move(sickle), 0.5f), 5, fade(lighter(blade, 0.45f), 0.62f));
    }

    void staff() {                           // with a light at its end
        brush.part(Limb{along(-16), along(34), 1.7f, 1.7f}, wood, 0.9f);
        brush.glow(Oval{along(38), 3, 3}, 9, fade(blade, 0.7f));
        brush.part(Oval{along(38), 4.6f, 4.6f}, blade, 0.9f);
        brush.flat(Oval{along(38) + Vec2{-1.2f, -1.4f}, 1.4f, 1.4f}, Color::hex(0xffffff));
    }

    void sword(bool broad) {
        const float wide = broad ? 3.6f : 2.1f;
        const float length = broad ? 40.f : 38.f;
        // Styles that are multiples of 6 have the first blade, and go without the glow.
        const bool plain = style % std::ssize(kBlades) == 0;
        if (!plain) brush.glow(Limb{along(8), along(length), wide, 1}, 5, fade(blade, 0.4f));
        brush.part(Limb{along(4), along(length), wide, broad ? 1.6f : 0.7f}, blade, 0.9f);
        brush.flat(Limb{along(6), along(length - 4), 0.6f, 0.4f}, fade(Color::hex(0xffffff), 0.8f));
        const Vec2 guard = along(4);
        const Vec2 beyond = along(5);
        // One step along the weapon, turned by a quarter, gives the direction of the guard; it
        // shortens along with the weapon when the view foreshortens that.
        const Vec2 cross{-(beyond.y - guard.y), beyond.x - guard.x};
        brush.part(Limb{guard + cross * 4.5f, guard + cross * -4.5f, 1.5f, 1.5f}, Color::hex(0xd8a545), 0.8f);
        brush.part(Limb{along(-6), along(2), 1.6f, 1.6f}, wood, 0.8f);
    }
};

}  // namespace

PersonPose PersonPose::at(int state, float moment) {
    PersonPose pose;
    float turn = moment * kTurn;
    switch (state) {
        case Const::STATE_WALK:
        case Const::STATE_RUN: {
            float much = state == Const::STATE_RUN ? 1.f : 0.65f;
            // The body is highest when the legs pass each other, twice in a cycle, and the right
            // arm swings back while the right leg goes forward: running at moment 0.25, stride is
            // 1, bob 0, reach -0.25 and other 0.9.
            pose.stride = std::sin(turn) * much;
            pose.bob = std::fabs(std::cos(turn)) * 2.4f * much;
            pose.lean = state == Const::STATE_RUN ? 3 : 1;
            pose.reach = 0.45f - pose.stride * 0.7f;
            pose.other = 0.1f + pose.stride * 0.8f;
            break;
        }
        case Const::STATE_ATTACK:
        case Const::STATE_ATTACK2:
        case Const::STATE_ATTACK3:
        case Const::STATE_ATTACK4: {
            pose.reach = 0.4f + swingAt(moment);
            pose.other = -0.3f;
            // Swept is the angle the trail covers, and it keeps its default while the arm goes up.
            // At moment 0.45 it is 0.95, from 0.6 it is 1.9, and from 0.7 on a rest of 0.7
            // remains.
            if (moment >= 0.3f) pose.swept = moment < 0.7f ? std::max(0.9f, 2.5f - swingAt(moment)) : 0.7f;
            pose.lean = moment < 0.3f ? -2 : 5 * (1 - moment);
            pose.stride = moment < 0.3f ? 0.1f : 0.6f;
            break;
        }
        case Const::STATE_YINCHANG:
            pose.reach = 1.9f + 0.15f * std::sin(turn);
            pose.other = 1.9f - 0.15f * std::sin(turn);
            pose.bob = 1 + std::sin(turn);
            break;
        // States not named above stand still and breathe, with a bob between 0 and 1.
        default:
            pose.bob = 0.5f + 0.5f * std::sin(turn);
            pose.reach += 0.04f * std::sin(turn);
            break;
    }
    return pose;
}

void paintPerson(Brush brush, const PersonLook& look, int direction, const PersonPose& pose) {
    Person{brush, look, pose, BodyView(direction)}.paint();
}

void paintWeapon(Brush brush, int job, int style, int direction, const PersonPose& pose) {
    Weapon weapon{brush, pose, BodyView(direction), style};
    // The trail goes first so that the weapon lies on top of it.
    if (pose.swept > 0) weapon.trail();
    if (job == Taoist) weapon.staff();
    else weapon.sword(job == Fighter);
}

void paintWings(Brush brush, int style, int direction, const PersonPose& pose) {
    BodyView view(direction);
    constexpr uint32_t kFeathers[] = {0xd79aff, 0xffc05a, 0xf6f2ff, 0x7ff0c0, 0xff7a6a, 0x8fd8ff};
    Color feather = Color::hex(kFeathers[style % 6]);
    float beat = 0.25f * std::sin(pose.bob * 1.5f) + pose.stride * 0.2f;
    // The fourth power is small except close to a side view, and the same for left and right: at
    // toRight 0.7 this is 0.17, at 1 or -1 the full 0.7.
    const float swept = 0.7f * std::pow(view.toRight, 4.f);            // back, lest they vanish behind the hair from the side
    for (float side : {-view.near(), view.near()}) {
        Vec2 root = view.at(side * 4, -6, kShoulder - 2 + pose.bob);
        // Feather 4 is 22 long and almost level; feather 0 is 44 long, nearly upright, the palest,
        // and is painted last.
        for (int i = 4; i >= 0; --i) {  // the long ones first
            float spread = 0.35f + static_cast<float>(i) * 0.36f + beat;
            float length = 44 - static_cast<float>(i) * 5.5f;
            const float out = std::sin(spread + 0.5f) * length;
            Vec2 tip = view.at(side * (6 + out), -10 - std::cos(spread) * 7 - out * swept, kShoulder + std::cos(spread) * length);
            Vec2 middle = root + (tip - root) * 0.62f + Vec2{0, 2};
            Color tone = mix(feather, Color::hex(0xffffff), 0.1f * static_cast<float>(4 - i));
            brush.part(Limb{middle, tip, 5.4f - static_cast<float>(i) * 0.5f, 1.2f}, tone, 0.8f, 0.3f);
            brush.part(Limb{root, middle, 3.2f, 5.4f - static_cast<float>(i) * 0.5f}, tone, 0.5f, 0.2f);
        }
    }
}

}  // namespace art
