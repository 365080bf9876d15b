/*
 * Builds what marks a target for the guide: an arrow or a bubble with words, a frame around the
 * target, and a frame that closes in on it. Arrow and bubble take the same path: the row's dir
 * picks a side, a copy of the model goes into the holder, and the label is made early because its
 * measured text sets the size of a bubble or of an arrow without a picture. stand then places the
 * whole against the target.
 */
#include "app/panels/guide/pointer.h"

#include <cmath>

#include "app/myutil/effects.h"
#include "app/ui/widgets/UIRichText.h"
#include "engine/actions.h"

namespace {

constexpr int kOverAll = 1000, kFrameOnly = 2;     // z; a row's "isLight"
constexpr float kPad = 10;
constexpr Vec2 kCentre{0.5f, 0.5f};

// This point of the pointer stands on that one of the target, both in shares of their sizes.
struct Side {
    Vec2 anchor = kCentre, at = kCentre;
    Vec2 away = {};                                // from the target
};

// Indexed by dir: left, right, below, above. Entry 0 sets the middle of the arrow's right edge on
// the middle of the target's left edge.
constexpr Side kArrowSides[]{
    {{1, 0.5f}, {0, 0.5f}, {-1, 0}}, {{0, 0.5f}, {1, 0.5f}, {1, 0}}, {{0.5f, 1}, {0.5f, 0}, {0, -1}}, {{0.5f, 0}, {0.5f, 1}, {0, 1}}};
// Entries 0 and 2 hang below the target, 1 and 3 stand above it. The first two extend to the right
// from the target's middle, the last two to the left.
constexpr Side kBubbleSides[]{
    {{0, 1}, {0.5f, 0}, {0, -1}}, {{0, 0}, {0.5f, 1}, {0, 1}}, {{1, 1}, {0.5f, 0}, {0, -1}}, {{1, 0}, {0.5f, 1}, {0, 1}}};
// The anchors lie inside the frame, not on its corners, so the frame reaches past the target's
// corner even where they meet.
constexpr Side kFrameCorners[]{{{0.84f, 0.8f}, {1, 1}}, {{0.16f, 0.2f}, {0, 0}}, {{0.16f, 0.8f}, {0, 1}}, {{0.84f, 0.2f}, {1, 0}}};

Side sideOf(const Side (&sides)[4], const Value& row, Side otherwise = {}) {
    int dir = row["dir"].i();
    // A dir outside 0 to 3 gives the fallback. The default one centres the pointer on the target,
    // and its zero direction leaves an arrow without any bobbing.
    return dir >= 0 && dir < std::ssize(sides) ? sides[dir] : otherwise;
}

Vec2 pointOf(Node node, Vec2 share) { return {node.width() * share.x, node.height() * share.y}; }

Node cloneFor(Node model, const Pointing& pointing) {
    return pointing.holder.add(model.clone(), kOverAll, "arrow_" + pointing.row["id"].str()).setVisible(true);
}

void stand(Node pointer, const Pointing& pointing, const Side& side, float distance) {
    // The distance is added in the target's own space and so follows its scale; the row's offsets
    // are added after the conversion, in the holder's space.
    Vec2 at = pointing.holder.toLocal(pointing.target.toWorld(pointOf(pointing.target, side.at) + side.away * distance));
    Vec2 offset{static_cast<float>(pointing.row["offsetX"].num()), static_cast<float>(pointing.row["offsetY"].num())};
    pointer.setAnchor(side.anchor).setPosition(at + offset);
}

UIRichText addLabel(Node pointer, const Value& row, float width) {
    UIRichText label = UIRichText::create({.width = width, .fontSize = 18, .fontColor = "#FFDE78", .disabelSwallowTouch = true}, pointer);
    label.setString(row["desc"]).setName("txt_desc");
    return label;
}

Size groundFor(const UIRichText& label) { return {label.textSize().w + 2 * kPad, label.textSize().h + 2 * kPad}; }

// The label's box is as wide as it may get, and its text stands at the left of it.
void centreOn(const UIRichText& label, Vec2 middle) { label.setAnchor({0, 0.5f}).setPosition(middle.x - label.textSize().w / 2, middle.y); }

const char* chevronAlong(Vec2 away) {
    // The chevron points at the target, against "away": an arrow to the left of it, with away.x at
    // -1, gets icon.right.
    if (away.x != 0) return away.x < 0 ? "icon.right" : "icon.left";
    return away.y < 0 ? "icon.up" : "icon.down";
}

// Without its picture an arrow is a plate with the words, and a chevron between that and the target.
void composeArrow(Node arrow, const UIRichText& label, Vec2 away) {
    Image ground = arrow.get<Image>("img_ground");
    Image chevron = arrow.get<Image>("img_point");
    // Without words the plate has no size and stays hidden, and the arrow shrinks to a square as
    // wide as the chevron.
    Size plate = label.markup().empty() ? Size{} : groundFor(label);
    float room = chevron.width();
    arrow.setSize(away.x != 0 ? Size{plate.w + room, std::max(plate.h, room)} : Size{std::max(plate.w, room), plate.h + room});
    // The plate moves away from the target by half the chevron's width, which frees a strip on the
    // near side. With a plate 100 wide, a chevron of 20 and away.x at -1, the arrow is 120 wide,
    // the plate's middle lies at 50 and the chevron's at 110.
    Vec2 middle = pointOf(arrow, kCentre) + away * (room / 2);
    ground.setSize(plate).setAnchor(kCentre).setPosition(middle).setVisible(plate.w > 0);
    chevron.load(chevronAlong(away)).setPosition(middle - away * (((away.x != 0 ? plate.w : plate.h) + room) / 2));
    centreOn(label, middle);
}

}  // namespace

Node createArrow(Node model, const Pointing& pointing) {
    constexpr float kLine = 400, kColumn = 20, kBob = 10;
    constexpr double kBobSeconds = 0.3;
    Side side = sideOf(kArrowSides, pointing.row);
    Node arrow = cloneFor(model, pointing);
    // Above or below the target, a width of 20 at font size 18 holds about one full-width
    // character a line, so the words run downwards.
    UIRichText label = addLabel(arrow, pointing.row, side.away.y != 0 ? kColumn : kLine);
    Image art = arrow.get<Image>("img_art");
    // The picture is loaded before loaded() is asked, since C++ evaluates the object of a chained
    // call before its arguments.
    art.load("arrow_" + std::to_string(pointing.row["dir"].i()) + ".png").setVisible(art.loaded());
    for (const char* standIn : {"img_ground", "img_point"}) arrow.get(standIn).setVisible(!art.loaded());
    if (art.loaded()) centreOn(label, pointOf(arrow.setSize(art.size()), kCentre));
    else composeArrow(arrow, label, side.away);

    stand(arrow, pointing, side, 0);
    // Both moves are relative and equal in length, so the arrow returns to its place after each
    // round and doesn't drift.
    Action out = act::moveBy(kBobSeconds, side.away * kBob);
    Action back = act::moveBy(kBobSeconds, side.away * -kBob);
    arrow.run(act::forever(act::sequence({act::sineOut(out), act::sineIn(back)})));
    // With isLight 2 the arrow exists but stays hidden; Panel_guide then doesn't start
    // hideWithTarget, which would show it again.
    return arrow.setVisible(pointing.row["isLight"] != kFrameOnly);
}

Node createBubble(Node model, const Pointing& pointing) {
    constexpr float kLine = 200, kEndless = 2000, kLetter = 20, kGap = 3, kChevron = 26;
    Side side = sideOf(kBubbleSides, pointing.row);
    Node bubble = cloneFor(model, pointing);
    UIRichText label = addLabel(bubble, pointing.row, kEndless);
    // The text is first measured on one long line, then split evenly: 500 wide makes 3 lines of
    // about 167, plus 20 to spare for uneven breaks.
    if (const float lines = std::ceil(label.textSize().w / kLine); lines > 1) label.setWidth(label.textSize().w / lines + kLetter);
    bubble.setSize(groundFor(label));
    centreOn(label, pointOf(bubble, kCentre));

    // Its tip hangs on the corner by which it stands.
    Image tip = bubble.get<Image>("arrow");
    tip.load("guide_buble_" + std::to_string(pointing.row["dir"].i()) + ".png").setVisible(pointing.row["isLight"] != kFrameOnly);
    if (!tip.loaded()) tip.load(chevronAlong(side.away)).setSize({kChevron, kChevron}).setColor(Color::hex(0xFFC94D));
    Vec2 inwards{side.anchor.x == 1 ? -kGap : kGap, side.anchor.y == 1 ? -kGap : kGap};
    // The tip's vertical anchor is the reverse of the bubble's, so it sits outside the edge and
    // overlaps it by 3. At a top left corner its own bottom left corner is what gets placed.
    tip.setAnchor({side.anchor.x, 1 - side.anchor.y}).setPosition(pointOf(bubble, side.anchor) + inwards);

    stand(bubble, pointing, side, kGap);
    if (pointing.row["effect"]) MyUtil::showBinEffect(pointing.row["effect"], bubble);
    return bubble;
}

Node createLight(Node model, Node target) {
    // As a child of the target the frame moves along with it. A target of 100 by 40 gets a frame
    // of 120 by 60.
    return target.add(model.clone(), kOverAll)
        .setSize({target.width() + 2 * kPad, target.height() + 2 * kPad})
        .setPosition(pointOf(target, kCentre))
        .setVisible(true);
}

void showGuideAction(Node frame, const Pointing& pointing) {
    constexpr float kFirstFactor = 10, kFactorStep = 0.3f, kLastMargin = 40;
    constexpr double kStepSeconds = 1.0 / 40, kRestSeconds = 0.3;
    Node target = pointing.target;
    Side corner = sideOf(kFrameCorners, pointing.row, kFrameCorners[2]);
    // The caller passes the same frame node for each pointer, so a run still going for an earlier
    // target must end first.
    frame.stopAllActions();
    frame.setVisible(false).setAnchor(corner.anchor);

    // The target may still be finding its place, and a tap on it may take it away.
    auto surround = [frame, target, corner](float factor) {
        frame.setSize({target.width() * factor, target.height() * factor});
        frame.setPosition(frame.parent().toLocal(target.toWorld(pointOf(target, corner.at)))).setVisible(target.shown());
    };
    std::vector<Action> steps;
    // For a target 100 wide the factor falls from 10 to 1.6; the next, 1.3, would be less than 40
    // wider and ends the loop. The steps are fixed with the width of this moment, though surround
    // measures again at each. A width of 0 gives no steps, just the rest and the hiding.
    for (float factor = kFirstFactor; target.width() * factor >= target.width() + kLastMargin; factor -= kFactorStep) {
        steps.push_back(act::call([surround, factor] { surround(factor); }));
        steps.push_back(act::delay(kStepSeconds));
    }
    steps.push_back(act::delay(kRestSeconds));
    steps.push_back(act::hide());
    frame.run(act::sequence(std::move(steps)));
}
